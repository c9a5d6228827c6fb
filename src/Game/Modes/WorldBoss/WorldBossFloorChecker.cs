namespace GameClient;

/// <summary>The floor that all players together have reached in the current field.</summary>
public class WorldBossFloorChecker : TaskChecker, INotShowInTaskList
{
    public override int TaskProgress => Client.WorldBoss.GetCurrentField()?.Floor ?? 0;
    public override EventEnum[] EventEnums => [EventEnum.Game_WorldBoss_FloorChanged];
    public override string FuncName => "WorldBoss";
}
