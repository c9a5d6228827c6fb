/*
 * Plays the modes in which he meets other players' teams: the arena, glory and the mines. Each
 * habit refreshes its mode first, because the choice of opponent or spot rests on that data, and
 * then fights with Teams.Best. A fight is begun by handing visit.Fight the action that starts the
 * game, and ends with visit.GoHome. The arena's Challenge is kept apart from Play, so that one
 * fight can be had without the daily round.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Two fights a visit, against the best place whose team is no stronger than his.</summary>
public sealed class ArenaHabit : Habit
{
    public override Stage When => Stage.Compete;
    public override string Function => "Arena";

    public override void Play(Visit visit)
    {
        var arena = Client.Arena;
        visit.Do(arena.RefreshInfo);
        visit.Do(done => arena.SaveDefenceTeam(Teams.Best(), done));
        // Worship is reported as done whatever the answer, so a refusal doesn't count as a failure
        // here.
        foreach (var idol in visit.Get<List<GameClient.ArenaEnemy>>(arena.GetLeaderBoard).Take(ModArena.WorshipRank))
            if (idol is { CanBeWorship: true, IsMe: false }) visit.Do(done => arena.WorshipPlayer(idol, _ => done(true)));
        for (int fight = 0; fight < 2 && arena.RemainPlayTimes > 0; fight++)
        {
            // The pause between fights must have run out; one second more keeps clear of the edge.
            visit.Wait(arena.PlayCDTime + 1);
            Challenge(visit);
        }
        if (visit.IsLastOfDay) visit.Notes.Add($"arena {arena.Ranking}");
    }

    /// <summary>
    /// Refreshes the rivals itself, so it can be called without Play. The team must be set before
    /// the game starts.
    /// </summary>
    public static void Challenge(Visit visit)
    {
        var (arena, team) = (Client.Arena, Teams.Best());
        visit.Do(arena.RefreshInfo);
        var rivals = arena.EnemyPlayers.OrderBy(rival => rival.Ranking).ToList();
        arena.SetBattleTeam(team);
        // Rivals are sorted by place, so the first one no stronger is the best within reach. If
        // places 5, 9 and 12 have 900, 700 and 400 points, a team of 750 takes on place 9. A team
        // of 300 finds none and gets the last, place 12.
        visit.Fight(() => visit.Do(done => arena.StartGame(rivals.Find(rival => rival.Team!.TotalBattlePoint <= team.TotalBattlePoint) ?? rivals[^1], done)));
        visit.GoHome();
    }

    public override IEnumerable<string> Beliefs() => [$"{Client.Arena.RemainPlayTimes} fights left"];
}

/// <summary>
/// Fights up to twice a visit while glory is open, with a new enemy drawn before each fight. The
/// second refresh comes after the fights, so that the chests and the score are read with their
/// results.
/// </summary>
public sealed class GloryHabit : Habit
{
    public override Stage When => Stage.Compete;
    public override string Function => "Glory";

    public override void Play(Visit visit)
    {
        var glory = Client.Glory;
        visit.Do(glory.RefreshInfo);
        if (!glory.IsOpen) return;
        visit.Do(done => glory.SaveDefenceTeam(Teams.Best(), done));
        for (int fight = 0; fight < 2 && glory.RemainPlayTimes > 0; fight++)
        {
            visit.Do(glory.RefreshEnemy);
            visit.Fight(() => visit.Do(glory.GloryInfo.StartGame));
            visit.GoHome();
        }
        visit.Do(glory.RefreshInfo);
        foreach (var chest in glory.GloryChests.Where(chest => chest?.State == GloryChestState.UnLocked)) visit.Get<List<RewardItemInfo>>(chest!.GetReward);
        if (visit.IsLastOfDay) visit.Notes.Add($"glory {glory.Score}");
    }

    public override IEnumerable<string> Beliefs() => [$"{Client.Glory.RemainPlayTimes} fights left"];
}

/// <summary>He holds the richest spot that is free or weakly guarded, and robs one a day.</summary>
public sealed class MineHabit : Habit
{
    private const int SecondsToSetOut = 10;

    public override Stage When => Stage.Compete;
    public override string Function => "Mine";

    public override void Play(Visit visit)
    {
        var (mine, team) = (Client.Mine, Teams.Best());
        var spots = Enumerable.Range(ModMine.MinePageMin, ModMine.MinePageMax)
            .SelectMany(area => visit.Get<List<MineInfo>>(done => mine.InitInfo(mine.GetRequireMinePage(Client.Me.Level), area, done)))
            .Where(spot => spot is { IsMyMine: false, InSafeTime: false, IsLocked: false }).OrderByDescending(spot => spot.Data.MineID).ToList();
        if (mine.MyMine is { HaveResource: true } or { IsOutDate: true }) visit.Get<List<RewardItemInfo>>(mine.GetOccupyReward);
        mine.SetBattleTeam(team);
        // The raid waits for the day's last visit. HaveResource is tested before IsWeak because
        // IsWeak has to ask for the spot's team.
        if (visit.IsLastOfDay && mine.RemainAttackTimes > 0 && spots.Find(spot => spot.HaveResource && IsWeak(spot)) is { } prey)
        {
            // Taken off the list so that the claim below can't pick the same spot.
            spots.Remove(prey);
            Attack(visit, prey, MineOperationType.Attack);
        }
        // He claims only when he holds no spot. The list runs from the highest MineID down, so the
        // first that is free or weak wins. Weak means under nine tenths of his strength: with 1000
        // points he goes for less than 900.
        if (mine.MyMine is not null || mine.RemainOccupyTimes < 1 || spots.Find(spot => !spot.IsOccupied || IsWeak(spot)) is not { } claim) return;
        visit.Do(done => mine.SaveTeam(team, done));
        Attack(visit, claim, MineOperationType.Occupy);

        // A resident whose time is over begins anew, and is safe again: that may have happened since the list came, or be about to.
        bool IsWeak(MineInfo spot) =>
            visit.Try(spot.GetTeam) && !spot.InSafeTime && spot.EndTime > Client.System.NowTimeStamp + SecondsToSetOut
                && spot.CurrentOwner!.Team!.TotalBattlePoint < team.TotalBattlePoint * 0.9;
    }

    /// <summary>
    /// The spot and the aim are set before the start. Only an occupied spot leads to a fight; a
    /// free one is simply taken.
    /// </summary>
    private static void Attack(Visit visit, MineInfo spot, MineOperationType aim)
    {
        Client.Mine.CurrentMine = spot;
        spot.OperationType = aim;
        if (spot.IsOccupied) visit.Fight(() => visit.Do(spot.StartGame));
        else visit.Do(spot.StartGame);
        visit.GoHome();
    }

    public override IEnumerable<string> Beliefs() => [$"{Client.Mine.RemainAttackTimes} raids and {Client.Mine.RemainOccupyTimes} claims left"];
}
