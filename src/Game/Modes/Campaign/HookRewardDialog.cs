/*
 * Gives callers one static entry point, taking a HookReward and its equipment.
 */
namespace GameUI;

using GameClient;

public static class HookRewardDialog
{
    public static void Show(HookReward reward, List<EquipInfo> equips) { }
}
