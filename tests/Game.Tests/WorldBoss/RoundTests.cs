/*
 * Plays a game client against its local server through a BossVisit and checks the round of the
 * world boss: which field is current, what a fight may report, what is paid after it and what the
 * board shows. A visit begins a given number of seconds after a field opened, and tests then move
 * the game's clock by hand, so each counts on how much of the half hour is left. With
 * Population.None the damage is the test's own; other visits have residents who fight along.
 */
namespace Tests.WorldBoss;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using LocalServer;

[Collection("client")]
public class RoundTests
{
    /// <summary>
    /// The walk begins at noon, half hour 24, when a field has just opened, and takes 336 steps of
    /// 1800 seconds. Fields open at half hours 24 and 40, two a day, so 14 fill the week. On day 0
    /// the formula gives field 1 up to noon, 2 up to 20:00 and 3 after that, which is the next
    /// day's first. Late on day 6 it gives (12 + 2) % 14 + 1 = 1, and the round closes.
    /// </summary>
    [Fact]
    public void The_current_field_is_the_open_or_next_one_all_through_the_week()
    {
        using var visit = new BossVisit(secondsOpen: 0, population: Population.None);
        for (int step = 0; step < 7 * 48; step++)
        {
            var field = Client.WorldBoss.GetCurrentField()!;
            int halfHour = (24 + step) % 48, day = Client.System.TicksSiceWeek / 86400;
            Assert.Equal((2 * day + (halfHour <= 24 ? 0 : halfHour <= 40 ? 1 : 2)) % 14 + 1, field.ID);
            Assert.Equal(halfHour is 24 or 40, field.IsOpening);
            visit.Game.Step(1800);
        }
    }

    [Fact]
    public void The_server_refuses_what_the_rules_forbid()
    {
        using var visit = new BossVisit(population: Population.None);
        int field = visit.Field.ID, closed = visit.Field.NextField!.ID;
        var rival = visit.Game.Join(40);
        Assert.Equal("挑战已结束！", rival.Refused("WorldBoss.ReportDamage", field, 500));
        Assert.Equal("太古邪神已被封印！", rival.Refused("WorldBoss.Start", closed, new JsonArray()));
        rival.Refused("WorldBoss.Start", field, new JsonArray(30801, 30801));
        rival.Refused("WorldBoss.Start", field, new JsonArray(102));
        rival.Refused("WorldBoss.BuyBuff", 30801, -1);
        visit.Game.Join(20).Refused("WorldBoss.Enter", field);

        // A fight must be on before the next reports, or they would be refused for that reason and
        // not for their numbers.
        rival.Ask("WorldBoss.Start", field, new JsonArray());
        rival.Refused("WorldBoss.ReportDamage", field, -1);
        Assert.Equal("队伍无需复活！", rival.Refused("WorldBoss.GemRevive", field));
        Assert.Equal("伤害超出了队伍的实力，无法确认！", rival.Refused("WorldBoss.BattleOver", field, long.MaxValue));
        // The refused report above didn't end the fight, so this one counts. Ten seconds later 7
        // more make 1000 + 7 = 1007, but the time of the fall stays that of the first report.
        long fell = (long)rival.Ask("WorldBoss.BattleOver", field, 1000)[2]!;
        visit.Game.Play(10, step: 1);
        var again = rival.Ask("WorldBoss.BattleOver", field, 7);
        Assert.Equal((1007, fell), ((long)again[1]!, (long)again[2]!));
        Assert.Equal("队伍尚未复活！", rival.Refused("WorldBoss.Start", field, new JsonArray()));
    }

    [Fact]
    public void The_mail_comes_once_after_a_month_and_grows_with_the_floors()
    {
        using var visit = new BossVisit(secondsOpen: 600, population: Population.None);
        var (game, field) = (visit.Game, visit.Field);
        // These two stand before the player, whose 1000 makes him third. Four lives of the boss
        // also give the four floors in the reward below: 45000 + 4 * 800 = 48200 of item 101.
        foreach (long damage in new[] { 4 * field.Data.Life, 2000 }) visit.Rival().Ask("WorldBoss.ReportDamage", field.ID, damage);
        field.Enter(_ => field.Start(_ => field.BattleOver(1000, null)));
        game.Until(() => field.Ranking == 3);
        var due = field.GetNowReward()!.Rewards.Select(line => (line.Data!.ID, line.GetAmount(field))).ToList();
        Assert.Contains((101, 45000 + 4 * 800), due);

        // 28 days, 1 day and the 6 further down make 35, which is five whole weeks, so the same
        // field is open again for the last fight. The restart and the new login come between to
        // show a mail that is sent twice.
        game.Time.Advance(TimeSpan.FromDays(28));
        game.Restart();
        game.Login();
        game.Time.Advance(TimeSpan.FromDays(1));
        game.Play(2);
        game.OnServer(me =>
        {
            string mail = Assert.Single(me.Mails, mail => (string?)mail!["Title"] == "太古邪神讨伐奖励")!.ToJsonString();
            Assert.All(due, line => Assert.Contains($"{line.ID},{line.Item2}", mail));
        });
        field = Client.WorldBoss.Item(field.ID)!;
        field.Enter(null);
        game.Until(() => field.IsEnter);
        // The field has the same ID as a month ago, but nothing of that round may be left in it.
        Assert.Equal((0, 0, 0), (field.TotalDamage, field.MyDamage, field.PlayedTimes));

        game.Time.Advance(TimeSpan.FromDays(6));
        field.Start(_ => field.BattleOver(500, null));
        game.Until(() => (field.TotalDamage, field.MyDamage) == (500, 500));
    }

    [Fact]
    public void Residents_clear_a_floor_about_every_minute_and_so_open_the_chests()
    {
        using var visit = new BossVisit(secondsOpen: 600);
        visit.OpenBoard();
        visit.Game.Tap("战况");
        visit.Game.Tap("Lv.3");
        visit.Game.See("任务完成");
        // Ten minutes at about a floor a minute give some ten floors; the range leaves room for a
        // faster or slower run.
        Assert.InRange(visit.Field.Floor, 6, 18);
        Assert.Equal(Enumerable.Range(1, 10), visit.Field.Leader.Select(leader => leader.Ranking));
        Assert.Equal("任务尚未完成！", visit.Game.Join(40).Refused("Task.GetTaskReward", 1110004));
    }

    [Fact]
    public void The_last_chest_is_reached_before_the_field_closes()
    {
        // Three minutes of the half hour are left, and the task for Lv.22 has to be done by then.
        using var visit = new BossVisit(secondsOpen: 27 * 60);
        visit.OpenBoard();
        visit.Game.Tap("战况");
        visit.Game.Tap("Lv.22");
        visit.Game.See("任务完成");
    }

    [Fact]
    public void The_standing_gives_way_to_the_sealed_boss_when_the_field_closes()
    {
        using var visit = new BossVisit(population: Population.None);
        visit.OpenBoard();
        visit.Game.Tap("战况");
        visit.Game.See("我的伤害");
        // The leap ends two seconds early, so that the field closes while the game runs with its
        // board open.
        visit.Game.Time.Advance(TimeSpan.FromSeconds(visit.Field.TimeBeforeClose - 2));
        visit.Game.See("封印生效");
        visit.Game.Tap("确定");
        visit.Game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_WorldBoss) && WorldBossBoard.ShowWorldBossInfo == visit.Field.NextField);
    }

    [Fact]
    public void The_board_stays_shut_while_a_boss_of_the_campaign_is_fought()
    {
        using var visit = new BossVisit();
        Client.Campaign.EnterDefaultHook();
        visit.Game.Until(() => Game.GameModeCampaign.Ins is not null);
        Client.Campaign.GetNowHookCampaign()!.FightBoss();
        WorldBossBoard.Show();
        visit.Game.See("等挑战大妖结束再来挑战吧！");
        Assert.NotEqual(UIType.Menu_WorldBoss, UI.Dialog.CurrentMenu);
    }
}
