/*
 * Takes a hook reward and its equipment, and displays nothing.
 */
namespace GameUI;

using GameClient;

public static class HookRewardDialog
{
    public static void Show(HookRewardInfo reward, List<EquipInfo> equips) { }
}
