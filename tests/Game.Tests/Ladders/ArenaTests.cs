/*
 * Plays the arena from two sides. The tested player uses the screens and the client's arena model,
 * while the accounts that game.Join returns send their requests straight to the server and read
 * the raw JSON answers. A fight of such an account needs GetEnemy, then Start, then a report of
 * Win or Fail; StartAgainst and Report cover these steps. Entering, fighting and counting for the
 * tested player come from LadderPlay. The tests look at places, pay, logs, daily limits and what
 * happens while the player is away.
 */
namespace Tests.Ladders;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer;

[Collection("client")]
public class ArenaTests : LadderPlay
{
    private static ModArena Arena => Client.Arena;

    private void OpenArena() => Open(ArenaBoard.Show, UIType.Menu_Arena);

    /// <summary>
    /// Goes only as far as the start of the fight. The test has to bring it to an end itself, by
    /// winning, surrendering or letting the time run out.
    /// </summary>
    private void Challenge()
    {
        game.Tap("挑战");
        game.Tap("开始战斗");
    }

    /// <summary>
    /// Ends a started fight with "Win" or "Fail". In the answer to a win, entry 0 is the new place
    /// and entry 2 the pay for places gained.
    /// </summary>
    private static JsonArray Report(OtherPlayer player, string result, string enemy) => player.Ask("Arena." + result, enemy, new JsonArray(), new JsonArray());
    private static int PlaceOf(OtherPlayer player) => (int)player.Ask("Arena.GetArenaState")[0]!;

    /// <summary>
    /// The server accepts a start only against somebody it has offered, so GetEnemy cannot be left
    /// out.
    /// </summary>
    private static void StartAgainst(OtherPlayer player, string enemy)
    {
        player.Ask("Arena.GetEnemy");
        player.Ask("Arena.Start", enemy);
    }

    [Fact]
    public void Beating_another_account_takes_its_place_and_title_and_both_logs_tell_of_it()
    {
        // Without residents the ladder is empty. The rival enters first and holds place 1, and the
        // player who opens the arena after him gets place 2.
        Enter(population: Population.None);
        var rival = game.Join(level: 60);
        Assert.Equal(1, PlaceOf(rival));
        rival.Ask("Player.TitleRob", (int)TitleRobType.Arena, 1);
        OpenArena();
        Assert.Equal((2, rival.Id, Client.Campaign.Team.TotalBattlePoint), (Arena.Ranking, Arena.EnemyPlayers.Single().PlayerID, Arena.GetDefenceBattlePower()));

        int gems = Gems;
        Challenge();
        Win();
        game.Tap("收下");
        game.Tap("确定");
        Await(UIType.Menu_Arena);
        // The two have changed places. One place gained pays one gem, and four fights of the day
        // are left.
        Assert.Equal((1, 2, gems + 1, 4), (Arena.Ranking, PlaceOf(rival), Gems, Arena.RemainPlayTimes));
        Assert.Equal((1, 1), (Counted("ArenaWin"), Counted("ArenaChampion")));

        var log = rival.Ask("Arena.GetBattleLog")[0]!.AsArray().Single()!;
        // The log is written from the rival's side: he lost to the player and dropped by one
        // place.
        Assert.Equal((game.PlayerId, false, -1), ((string)log["ID"]!, (bool)log["Win"]!, (int)log["RankingChange"]!));
        Assert.Contains(rival.Ask("Arena.GetFullBattleLog", (long)log["Time"]!)[0]!["Enemys"]!.AsArray(), line => (long)line!["Damage"]! > 0);

        game.Tap("排行榜");
        game.Until(() => Arena.NotifyMark.IsNotify);
        game.Tap("抢夺称号");
        game.Until(() => !Arena.NotifyMark.IsNotify && !GameHost.IsShown("抢夺称号"));
        // The first row is now the player himself, and he cannot worship himself.
        Assert.False(ArenaBoard.instance!.loopListRanking.GetItemList().OfType<ArenaRankingItem>().First().WorshipBtn.Active);
        Assert.Single(rival.Pushes("Player.TitleRob"));
    }

    [Fact]
    public void Who_worships_the_champion_on_his_card_has_done_so_on_the_ladder()
    {
        Enter();
        OpenArena();
        game.Tap("排行榜");
        game.See("魁首");
        game.Tap("魁首");
        game.Tap("btnWorship");
        game.WaitForAnswers();
        game.Tap("btnClose");
        game.Until(() => ArenaBoard.instance!.loopListRanking.GetItemList().OfType<ArenaRankingItem>().First().WorshipBtn.Get<Graphic>()!.IsGrey);
    }

    [Fact]
    public void The_champion_has_as_many_wins_on_his_card_as_on_the_ladder()
    {
        Enter();
        List<ArenaEnemy>? ladder = null;
        Arena.GetLeaderBoard((_, rows) => ladder = rows);
        Arena.GetTopOnePlayerInfo(null);
        // The ladder and the card are two separate requests, so both answers have to be there
        // before their numbers can be compared.
        game.Until(() => ladder is not null && Arena.TopOnePlayer is not null);
        Assert.Equal((ladder![0].PlayerID, ladder[0].WinCount), (Arena.TopOnePlayer!.PlayerID, Arena.TopOnePlayer.WinCount));
    }

    [Fact]
    public void A_tap_on_a_card_turns_the_camera_to_its_hero()
    {
        Enter();
        OpenArena();
        Challenge();
        Clash();
        // The cards are counted from 1 and the heroes from 0, so card 3 belongs to HeroList[2].
        game.Tap("lookAtHero #3");
        Assert.Same(Hero.HeroList[2], GameModeArenaCamera.Ins!.CharacterTarget);
    }

    [Fact]
    public void Of_two_who_fight_for_one_place_the_first_to_win_gets_it()
    {
        Enter(population: Population.None);
        OpenArena();
        // The player has opened the arena already and holds place 1; the two who join get places 2
        // and 3. Both start against him before either of them reports.
        var (first, second) = (game.Join(level: 60), game.Join(level: 60));
        StartAgainst(first, game.PlayerId);
        StartAgainst(second, game.PlayerId);

        // Each is paid for the places that he has really gained: the second meets a champion who has dropped to place 2.
        Assert.Equal([(1, 1), (2, 1)], new[] { first, second }.Select(one => Report(one, "Win", game.PlayerId)).Select(won => ((int)won[0]!, (int)won[2]!)));
        OpenArena();
        Assert.Equal((1, 2, 3), (PlaceOf(first), PlaceOf(second), Arena.Ranking));

        // A place that one has had before brings nothing more.
        StartAgainst(second, first.Id);
        Report(second, "Win", first.Id);
        StartAgainst(first, second.Id);
        // The second has just reached place 1 and been beaten again. The first returns to a place
        // he held before, so he gains nothing.
        Assert.Equal(0, (int)Report(first, "Win", second.Id)[2]!);
    }

    [Fact]
    public void Whoever_is_worshipped_collects_as_much_once()
    {
        Enter(population: Population.None);
        OpenArena();
        game.Join(level: 60).Ask("Arena.Worship", game.PlayerId);
        (int collected, float gold) = (0, Client.Me.Gold.NowValue);
        Arena.BeWorshipGetMoney((_, amount) => collected += amount);
        game.Until(() => collected > 0);
        Assert.Equal(gold + collected, Client.Me.Gold.NowValue);
        // An amount of 0 cannot be told from an answer that has not come, so a flag records that
        // the second request was answered.
        bool isAnswered = false;
        Arena.BeWorshipGetMoney((_, amount) => isAnswered = amount == 0);
        game.Until(() => isAnswered);
    }

    [Fact]
    public void A_result_counts_once_and_only_against_the_chosen_opponent()
    {
        Enter();
        var rival = game.Join(level: 60);
        string enemy = (string)rival.Ask("Arena.GetEnemy")[0]![0]!["ID"]!;
        // The player is not among those offered to the rival. Further down, a win is refused
        // against anybody but the one the fight was started with, and again after the failure has
        // used the fight up.
        Assert.Equal("对手已变化，请刷新！", rival.Refused("Arena.Start", game.PlayerId));
        rival.Ask("Arena.Start", enemy);
        Assert.Equal(NoFight, rival.Refused("Arena.Win", game.PlayerId, new JsonArray(), new JsonArray()));
        Report(rival, "Fail", enemy);
        Assert.Equal(NoFight, rival.Refused("Arena.Win", enemy, new JsonArray(), new JsonArray()));
    }

    [Fact]
    public void Gems_buy_the_end_of_a_cool_down_a_full_log_and_new_fights()
    {
        Enter(level: 20);
        // Set before the arena is opened. With 3 of 5 fights played two are left: one is
        // surrendered, the other runs out of time, and then a ticket has to be bought.
        game.OnServer(me => me.Today["Arena_Played"] = 3);
        OpenArena();
        int gems = Gems;
        Challenge();
        Surrender();
        LeaveFight(UIType.Menu_Arena);
        game.Tap("挑战");
        game.See("战斗CD未结束，您当前不能参加挑战");
        game.Tap("重置冷却");
        game.Tap("butOK");
        game.See("刷新对手");
        gems -= Arena.ResetCDGemCost;
        Assert.Equal(gems, Gems);

        // The last fight of the day runs out of time.
        Challenge();
        Clash().AreaTime = 0.1f;
        // The end of the fight may show as another menu or as a dialog above it, so the wait
        // accepts either.
        game.Until(() => UI.Dialog.CurrentMenu != UIType.Menu_ArenaPlay || UI.Dialog.CurrentDialog != UIType.None);
        LeaveFight(UIType.Menu_Arena);
        game.Tap("购买门票");
        game.Tap("butOK");
        game.See("刷新对手");
        gems -= Arena.BuyTicketGemCost;
        // A ticket brings back the full number of fights for the day, not a single one.
        Assert.Equal((gems, Arena.PlayLimit), (Gems, Arena.RemainPlayTimes));
        Challenge();
        Surrender();
        LeaveFight(UIType.Menu_Arena);

        game.Tap("战报");
        game.Tap("labPastTime #2");
        game.Tap("查看");
        game.Tap("btnClose");
        // The same log is opened a second time without paying: LogPay is taken from the gems once.
        game.Tap("labPastTime #2");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_Damage);
        Assert.Equal((gems - Arena.LogPay, 1, 0), (Gems, Counted("ArenaSurrender"), Counted("ArenaWin")));
    }

    [Fact]
    public void The_server_holds_the_limits_of_a_day()
    {
        Enter(level: 20);
        var player = game.Join(level: 20);
        string enemy = (string)player.Ask("Arena.GetEnemy")[0]![0]!["ID"]!;
        Assert.Equal("挑战次数有剩余，无需购买门票", player.Refused("Arena.BuyTicket"));
        Assert.Equal("战斗冷却时间已结束，无需重置", player.Refused("Arena.ResetCD"));
        // Each start sets off the cool-down, and each reset ends it. After the last round no
        // cool-down is running, so the refusal that follows comes from the limit of fights.
        for (int fight = 0; fight < Arena.PlayLimit; fight++)
        {
            player.Ask("Arena.Start", enemy);
            Assert.Equal("战斗CD未结束，您当前不能参加挑战", player.Refused("Arena.Start", enemy));
            player.Ask("Arena.ResetCD");
        }
        player.Refused("Arena.Start", enemy);

        string[] best = [.. player.Ask("Arena.GetLeaderBoard")[1]!.AsArray().Select(row => (string)row!["ID"]!)];
        player.Ask("Arena.Worship", best[2]);
        // After one worship the same man, the next on the board and the player himself are refused
        // alike.
        foreach (var other in new[] { best[2], best[3], player.Id }) Assert.Equal("现在不能膜拜该侠士！", player.Refused("Arena.Worship", other));
    }

    [Fact]
    public void No_team_of_a_ladder_takes_a_hero_who_is_dispatched()
    {
        Enter();
        var player = game.Join(level: 60);
        var errand = player.Ask("Immortal.UpdateInfo")[0]![0]!;
        int type = (int)errand["Require"]![0]!;
        var fighting = player.Snapshot["Campaign"]!["Team"]!.AsArray().Select(hero => (int?)hero).ToList();
        // Looks for a hero outside the fighting team who has all the type bits that the errand
        // asks for: with a demand of 2, a hero of type 6 fits because 6 & 2 is 2.
        int away = player.Snapshot["Hero"]!.AsObject().Select(hero => int.Parse(hero.Key))
            .First(hero => !fighting.Contains(hero) && (Client.Hero.Item(hero)!.Data.HeroType & type) == type);
        player.Ask("Immortal.Start", (int)errand["ID"]!, new JsonArray(away));

        foreach (var mode in new[] { "Arena", "Glory", "Mine" })
            Assert.Equal("英雄当前在勤务殿任务中", player.Refused(mode + ".SetTeam", new JsonArray(fighting[0], away)));
    }

    [Fact]
    public void A_better_place_is_never_paid_less()
    {
        Enter();
        // Each step is paired with the next, (1, 2), (2, 3) and so on, which is enough to cover
        // the whole list. This relies on the lists beginning with the best place.
        foreach (var places in (List<RankingReward>[])[Arena.RewardList, Client.Glory.RewardList])
            foreach (var (better, worse) in places.Zip(places.Skip(1)))
                Assert.All(worse.Items, less => Assert.Contains(better.Items, more => more.Data == less.Data && more.Amount >= less.Amount));
    }

    [Fact]
    public void Each_night_is_paid_once_however_long_the_player_is_away()
    {
        Enter(population: Population.None);
        OpenArena();
        // Noted before the clock is moved. Nobody else is on the ladder, so the place and with it
        // the reward are the same every night, and 16 days must bring 16 equal letters.
        string promised = Lines(Arena.GetNowArenaReward()!.Items);
        game.Time.Advance(TimeSpan.FromDays(16));
        game.Restart();
        game.Login();
        Assert.Equal(Enumerable.Repeat(promised, 16), Mailed("练武台排名奖励"));
    }

    [Fact]
    public void Residents_come_to_challenge()
    {
        Enter(population: Population.Lively);
        OpenArena();
        Skip(TimeSpan.FromHours(1));
        WatchLastFight();
    }

    private void WatchLastFight()
    {
        game.Tap("战报");
        game.Tap("labPastTime");
        game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_Damage);
    }

    [Fact]
    public void Logs_that_an_older_version_has_put_into_the_standing_join_the_others_by_their_time()
    {
        Enter(population: Population.None);
        OpenArena();
        var rival = game.Join(level: 60);
        // A lost attack by the rival leaves one real log with heroes in the player's history.
        StartAgainst(rival, game.PlayerId);
        Report(rival, "Fail", game.PlayerId);
        game.Server.Stage(1, world =>
        {
            JsonObject Record(string name) => world.Records.Find<JsonObject>("Arena." + name, game.PlayerId, forChange: true)!;
            // Has to be read before the history is overwritten below. It goes into the standing as
            // a copy, because a JSON node can have only one parent.
            var last = Record("ArenaHistory")["Logs"]!.AsArray().Single()!;
            Record("ArenaStanding")["Logs"] = new JsonArray(last.DeepClone());
            // The history keeps ten logs from one to ten hours before the real one. The newest now
            // lies in the standing, and if the two lists were not merged by time, the first row
            // would be a log without heroes and the view of the damage would not open.
            Record("ArenaHistory")["Logs"] = new JsonArray([.. Enumerable.Range(1, 10).Select(hours => Earlier(last, hours))]);
        });
        game.Restart();
        game.Login();
        OpenArena();
        WatchLastFight();

        // It has no heroes to look at.
        static JsonNode Earlier(JsonNode log, int hours)
        {
            var earlier = log.DeepClone();
            earlier["Time"] = (long)log["Time"]! - hours * 3600;
            earlier["Heros"] = earlier["Enemys"] = null;
            return earlier;
        }
    }
}
