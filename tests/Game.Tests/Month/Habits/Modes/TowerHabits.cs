namespace Tests.Month;

using Game;
using GameClient;

/// <summary>One run of each open chapter a visit, on the highest level that he may enter and hasn't lost today.</summary>
public sealed class TrialHabit : Habit
{
    private readonly Dictionary<int, int> lostOnDay = [];

    public override Stage When => Stage.Compete;
    public override string Function => "Trial";

    public override void Play(Visit visit)
    {
        foreach (var chapter in Client.Trial.GetAllChapters().Where(chapter => chapter.TodayCanEnter))
        {
            var level = chapter.Trials.Values.LastOrDefault(level => level.CanEnter && lostOnDay.GetValueOrDefault(level.Data.MapID) != visit.Day);
            if (level is null || Teams.Best(level.GetAvailableHeros()) is not { Leader: not null } team) continue;
            visit.Do(done => level.SaveTeam(team, done));
            visit.Do(level.StartGame);
            visit.Until(() => GameModeTrial.Ins is { IsReported: true }, level.Data.Time + 60);
            if (GameModeTrial.Ins!.IsWon is false)
            {
                lostOnDay[level.Data.MapID] = visit.Day;
                visit.Notes.Add($"trial {level.Data.MapID} lost");
            }
            visit.GoHome();
        }
    }

    public override IEnumerable<string> Beliefs() => Client.Trial.GetAllChapters()
        .Select(chapter => $"{chapter.Name}: {chapter.Trials.Values.Count(level => level.IsWin)} won, {chapter.RemainPlayTimes} runs left");
}

/// <summary>One climb a day, in the evening, with the strongest who still stand.</summary>
public sealed class ConquestHabit : Habit
{
    public override Stage When => Stage.Compete;
    public override string Function => "Conquest";

    public override void Play(Visit visit)
    {
        var conquest = Client.Conquest;
        if (!visit.IsLastOfDay || conquest.RemainResetTimes < 1) return;
        visit.Do(conquest.ResetConquest);
        int passed = 0;
        while (visit.Get<ConquestInfo>(conquest.FetchCurrent) is { State: ConquestState.UnPass } stage
            && Teams.Best(conquest.GetAvailableHeros(isAlive: true)) is { Leader: not null } team)
        {
            conquest.SetTeam(team);
            bool isWon = visit.Fight(() => visit.Do(stage.StartGame));
            visit.GoHome();
            if (isWon) visit.Get<List<RewardItemInfo>>(stage.GetReward);
            else if (team.Members.Any(hero => hero.ConquestLife > 0)) break;
            passed += isWon ? 1 : 0;
        }
        visit.Notes.Add($"conquest {passed}");
    }
}
