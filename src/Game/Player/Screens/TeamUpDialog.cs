/*
 * Accepts the level states before and after, and returns without effect.
 */
namespace GameUI;

using GameClient;

public static class TeamUpDialog
{
    public static void Show(PlayerLevelState before, PlayerLevelState after) { }
}
