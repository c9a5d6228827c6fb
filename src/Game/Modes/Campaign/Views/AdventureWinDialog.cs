/*
 * Accepts the results of a win and shows nothing; onDone isn't invoked.
 */
namespace GameUI;

using GameClient;

public static class AdventureWinDialog
{
    public static void Show(Action? onDone) { }
    public static void Show(List<RewardItemInfo> rewards, List<EquipInfo> equips, int gold, int exp) { }
}
