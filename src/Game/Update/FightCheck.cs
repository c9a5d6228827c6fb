namespace GameClient;

/// <summary>
/// Every fight asks here whether its resources are ready. They always are: what is still on its way is waited for by
/// whoever loads it.
/// </summary>
public static class FightCheck
{
    /// <summary>The completion runs before this returns.</summary>
    public static void CheckFight(TeamInfo? myTeam, TeamInfo? enemyTeam, Action? onDone, bool isClosePage = false) => onDone?.Invoke();
    public static void CheckAdventure(TeamInfo? myTeam, LevelData? levelData, Action? onDone, bool isClosePage = false) => onDone?.Invoke();
    public static bool IsResDone() => true;
}
