namespace Tests.Month;

using GameClient;

/// <summary>Claims daily tasks, achievements, the tower's tasks and the timed tasks.</summary>
public sealed class TaskHabit : Habit
{
    private static readonly TaskMode[] Modes = Enum.GetValues<TaskMode>();

    public override Stage When => Stage.Claim;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        while (Modes.SelectMany(Client.Task.GetTask).FirstOrDefault(task => task.CanGetReward) is { } task) visit.Get<List<RewardItemInfo>>(task.GetReward);
        if (!Visit.IsOpen("LimitTimeTask")) return;
        while (Client.LimitTimeTask.GetShowTask() is { CanGetReward: true } timed) visit.Get<List<RewardItemInfo>>(timed.GetReward);
    }

    public override IEnumerable<string> Beliefs() =>
        Client.Task.Tasks.Where(task => task.State == TaskState.Rewarded).Select(task => $"{task.Data.ID} is claimed")
            .Append($"score {Client.Task.DailyScoreGet}");
}
