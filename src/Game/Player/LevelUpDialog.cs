/*
 * Show returns at once and leaves level and rewards untouched.
 */
namespace GameUI;

using GameClient;

public static class LevelUpDialog
{
    public static void Show(int oldLevel, List<RewardItemInfo> rewards) { }
}
