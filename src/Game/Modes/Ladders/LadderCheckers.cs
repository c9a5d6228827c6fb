/*
 * Counts ladder events for goals: arena wins, surrenders and first places, and fights for mines.
 * The win checkers read the event's first argument, which is true for a victory.
 */
namespace GameClient;

public class ArenaWinChecker() : CountChecker("ArenaWin", EventEnum.Game_Arena_End)
{
    public override string FuncName => "Arena";
    protected override long Count(EventEnum type, object?[] args) => Once(args is [true, ..]);
}

public class ArenaSurrenderChecker() : CountChecker("ArenaSurrender", EventEnum.Game_Arena_Surrender)
{
    public override string FuncName => "Arena";
}

/// <summary>Wins that took the first place from somebody.</summary>
public class ArenaChampionChecker() : CountChecker("ArenaChampion", EventEnum.Game_Arena_End)
{
    public override string FuncName => "Arena";
    /// <summary>
    /// With the first place now and 5 before, the win counts; defending it from 1 doesn't.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args) => Once(args is [true, ..] && Client.Arena is { Ranking: 1, ArenaInfo.OldRanking: > 1 });
}

/// <summary>Won fights for a spot, of the <see cref="MineOperationType"/> that is the parameter.</summary>
public class MineAttackChecker() : NumberCountChecker("MineAttack", EventEnum.Game_Mine_End)
{
    public override string FuncName => "Mine";
    /// <summary>
    /// MineInfo sends this event after a fight, so a free spot that is simply taken doesn't count.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args) => Once(args is [true, MineOperationType done] && (int)done == Wanted);
}
