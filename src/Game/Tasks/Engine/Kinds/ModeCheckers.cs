namespace GameClient;

// Conditions about the towers, the ladders, dispatch and ring quests, honour and the mansion.

/// <summary>Met only on the floor that is the goal; <see cref="MazeTowerChecker"/> is met above it, too.</summary>
public class AtMazeTowerChecker : TaskChecker
{
    public override int TaskProgress => Client.Maze.CurMazeID == TaskGoal ? TaskGoal : 0;
    public override EventEnum[] EventEnums => [EventEnum.Game_Maze_Win];
    public override string FuncName => "Maze";
}

/// <summary>Fights that came to an end, won or lost.</summary>
public class PlayConquestChecker() : CountChecker("PlayConquest", EventEnum.Game_Conquest_End)
{
    public override string FuncName => "Conquest";
}

public class ArenaStartChecker() : CountChecker("ArenaStart", EventEnum.Game_Arena_Start)
{
    public override string FuncName => "Arena";
}

public class PlayArenaChecker() : CountChecker("PlayArena", EventEnum.Game_Arena_Start)
{
    public override string FuncName => "Arena";
}

public class PlayMineChecker() : CountChecker("PlayMine", EventEnum.Game_Mine_Start)
{
    public override string FuncName => "Mine";
}

public class WorshipChecker() : CountChecker("Worship", EventEnum.Achieve_Worship);

public class PlayImmortalChecker() : CountChecker("PlayImmortal", EventEnum.ImmortalTask_Start)
{
    public override string FuncName => "ImmortalTask";
}

public class FinishImmortalChecker() : CountChecker("FinishImmortal", EventEnum.ImmortalTask_GetTaskReward)
{
    public override string FuncName => "ImmortalTask";
}

public class FinishRingTaskChecker() : CountChecker("FinishRingTask", EventEnum.RingTask_GetTaskReward)
{
    public override string FuncName => "RingTask";
}

/// <summary>How many of an item were handed in; of any item for 0.</summary>
public class DevoteItemChecker() : NumberCountChecker("DevoteItem", EventEnum.Item_DevoteItem)
{
    protected override long Count(EventEnum type, object?[] args) => args is [int item, int amount, ..] && (Wanted == 0 || item == Wanted) ? amount : 0;
}

public class GetImmortalHonourChecker() : CountChecker("GetImmortalHonour", EventEnum.Player_HonourChange)
{
    protected override long Count(EventEnum type, object?[] args) => args is [int before, int after, ..] ? after - before : 0;
}

/// <summary>The honour that the player holds, and what his ranks of office have cost.</summary>
public class TotalImmortalHonourChecker : TaskChecker
{
    public override int TaskProgress =>
        Client.Me.Honour + Client.Officer.GetOfficers.Values.Where(rank => rank.Level <= Client.Me.Officer?.Level).Sum(rank => rank.Honour);

    public override EventEnum[] EventEnums => [EventEnum.Player_HonourChange];
}

/// <summary>The level of the mansion's chest terrace.</summary>
public class AdmireStarLevelChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.Home?.AdmireStar?.Level ?? 0;
    public override EventEnum[] EventEnums => [EventEnum.AdmireStar_LevelUp];
    public override string FuncName => "Home.AdmireStar";
}
