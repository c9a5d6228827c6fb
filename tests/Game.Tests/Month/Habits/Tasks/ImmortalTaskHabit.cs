namespace Tests.Month;

using GameClient;

/// <summary>When the fights are over, each task gets one hero of the reserve.</summary>
public sealed class ImmortalTaskHabit : Habit
{
    public override Stage When => Stage.Claim;
    public override string Function => "ImmortalTask";

    public override void Play(Visit visit)
    {
        if (Client.Me.Guild is null) return;
        visit.Do(Client.ImmortalTask.UpdateInfo);
        foreach (var task in Client.ImmortalTask.TaskInfoList)
        {
            if (task.CanGetReward) visit.Get<List<RewardItemInfo>>(task.GetReward);
            if (task.StartTime == 0 && Teams.Reserve().Intersect(task.GetAvailableHeros()).FirstOrDefault() is { } hero)
                visit.Do(done => task.Start(Teams.Best([hero]), done));
        }
    }

    public override IEnumerable<string> Beliefs() =>
        Client.ImmortalTask.TaskInfoList.Where(task => task.StartTime > 0)
            .Select(task => $"{task.Data.ID} with {task.HeroCount} heroes, since {task.StartTime} for {task.Duration} minutes");
}
