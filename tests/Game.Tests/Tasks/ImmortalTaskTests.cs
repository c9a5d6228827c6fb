/*
 * Tests the tasks that send heroes away for a time: choosing a team, waiting, giving up, paying to
 * finish and taking the reward. The constructor logs in and opens the board, so each test starts
 * with 派遣 on the screen. Three tests work through the board and the client's task list; the last
 * sends a second player's requests straight to the server to check what it refuses.
 */
namespace Tests.Tasks;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer.Modules;

[Collection("client")]
public sealed class ImmortalTaskTests : IDisposable
{
    private readonly GameHost game = new();

    public ImmortalTaskTests()
    {
        game.Begin(level: 60);
        game.Login();
        ImmortalTaskBoard.Show();
        game.See("派遣");
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Read anew on each use, because the list of before a restart isn't the one that the client
    /// shows afterwards.
    /// </summary>
    private static List<ImmortalTaskInfo> Tasks => Client.ImmortalTask.TaskInfoList;

    [Fact]
    public void A_team_is_away_for_the_time_shown_outlasts_a_renewal_and_brings_what_was_promised()
    {
        var hero = Tasks[0].GetAvailableHeros().First(hero => !hero.IsInHook);
        game.Tap("派遣");
        game.Tap($"{hero.Data.ID}");
        game.See("时间 -10%");
        game.Tap("开始任务");
        // The renewal must spare the task under way, and the restart then shows that the server
        // has kept it, too.
        game.Tap("刷新任务");
        game.See("刷新次数：1/3");
        game.Restart();
        game.Login();
        var task = Tasks[0];
        Assert.Equal((ImmortalTaskState.Doing, true), (task.GetState(), Client.ImmortalTask.IsWorkingHero(hero.Data.ID)));

        game.Time.Advance(TimeSpan.FromSeconds(task.LeftSeconds + 1));
        game.Until(() => task.NotifyMark.IsNotify);
        Assert.Equal((task, false), (Tasks[0], Client.ImmortalTask.IsWorkingHero(hero.Data.ID)));
        // These are copied first, because taking the reward gives the same task object new Data
        // with another ID.
        var (id, honour, promised) = (task.Data.ID, Client.Me.Honour + task.Honour, task.RewardList.ConvertAll(line => (line.Data, line.Amount)));
        List<RewardItemInfo>? paid = null;
        task.GetReward((_, lines) => paid = lines);
        game.Until(() => paid is not null);
        // The last line paid isn't part of RewardList, so it is left out; the honour is checked by
        // the player's total below.
        Assert.Equal(promised, paid!.SkipLast(1).Select(line => (line.Data, line.Amount)));
        Assert.Equal((honour, ImmortalTaskState.None, false), (Client.Me.Honour, task.GetState(), task.NotifyMark.IsNotify));
        Assert.NotEqual(id, task.Data.ID);
    }

    [Fact]
    public void The_list_stays_where_it_was_while_a_team_is_chosen()
    {
        static ScrollView List() => ShownElements.Find("initTaskPos").First().GetAbove<ScrollView>()!;
        // A high guild has more tasks than fit on the screen.
        game.OnServer(static me => me.World.Get<Guild>().Require(me).Level = 10);
        game.Tap("刷新任务");
        game.Until(static () => Tasks.Count > 5);
        game.Play(1);
        List().Position = new(0, 0.3f);
        game.Play(1);
        var place = List().Position.Y;
        // If the list hadn't really moved, the comparison at the end would prove nothing.
        Assert.InRange(place, 0.2f, 0.4f);
        UiInput.Click(ShownElements.Find("goFightButton").Last());
        game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_FightPrepare));
        UI.Dialog.CloseUI();
        game.Play(1);
        Assert.Equal(place, List().Position.Y, 0.01f);
    }

    [Fact]
    public void A_task_is_given_up_for_nothing_and_finished_at_once_for_the_price_shown()
    {
        var task = Tasks[0];
        TeamInfo team = new();
        team.SetHeros(task.GetAvailableHeros().Where(hero => !hero.IsInHook).Take(5));
        task.Start(team, null);
        game.Tap("放弃");
        game.Tap("butOK");
        game.Until(() => task.GetState() == ImmortalTaskState.None);
        Assert.False(team.HasWorkingHero);

        task.Start(team, null);
        game.Tap("立即完成");
        // Worked out before the purchase, and with the reward, which may hold gems itself: 100
        // gems, a cost of 20 and 30 gems among the rewards make 110.
        int gems = Client.Me.Gem.Amount - task.FinishNowCost + task.RewardList.Where(line => line.Data == Client.Me.Gem.Data).Sum(line => line.Amount);
        game.Tap("butOK");
        game.Tap("确定");
        Assert.Equal(gems, Client.Me.Gem.Amount);
    }

    [Fact]
    public void The_server_sends_only_free_heroes_and_pays_only_in_time()
    {
        var other = game.Join(level: 60);
        var tasks = other.Ask("Immortal.UpdateInfo")[0]!.AsArray();
        int id = (int)tasks[0]!["ID"]!, type = (int)tasks[0]!["Require"]![0]!;
        var fighting = other.Snapshot["Campaign"]!["Team"]!.AsArray().Select(hero => (int?)hero).ToList();
        // Picks a hero outside the campaign team whose HeroType has every bit of the required
        // type: for a type of 6, 7 & 6 is 6 and fits, while 4 & 6 is 4 and doesn't.
        int spare = other.Snapshot["Hero"]!.AsObject().Select(hero => int.Parse(hero.Key))
            .First(hero => !fighting.Contains(hero) && (Client.Hero.Item(hero)!.Data.HeroType & type) == type);

        foreach (JsonArray team in new JsonArray[] { [], [fighting[0]], [spare, spare], [1] }) other.Refused("Immortal.Start", id, team);
        // The maze team is saved while the hero is still free, so that Maze.Start further down
        // meets a saved team with a busy hero.
        other.Ask("Maze.SaveTeam", new JsonArray(spare));
        other.Ask("Conquest.GetState");
        other.Ask("Immortal.Start", id, new JsonArray(spare, null));
        other.Refused("Immortal.Start", (int)tasks[1]!["ID"]!, new JsonArray(spare));
        foreach (var route in new[] { "Campaign.SetTeam", "WorldBoss.SetTeam", "Hero.Defuse" })
            Assert.Equal("英雄当前在勤务殿任务中", other.Refused(route, new JsonArray(spare)));
        foreach (var route in new[] { "Maze.SaveTeam", "Trial.SetTeam" }) Assert.Equal("英雄当前在勤务殿任务中", other.Refused(route, new JsonArray(spare)));
        // A JsonNode can have only one parent, so the ID is cloned before it goes into the
        // request.
        Assert.Equal("英雄当前在勤务殿任务中", other.Refused("Maze.Start", other.Snapshot["Maze"]!["MazeID"]!.DeepClone()));
        Assert.Equal("英雄当前在勤务殿任务中", other.Refused("Conquest.Start", 1, new JsonArray(spare)));
        Assert.Equal("任务尚未完成！", other.Refused("Immortal.GetReward", id));
        game.Time.Advance(TimeSpan.FromHours(8));
        other.Ask("Immortal.GetReward", id);
        Assert.Equal("任务不存在！", other.Refused("Immortal.GetReward", id));
        other.Ask("Guild.LeaveGuild");
        Assert.Equal("你当前不在帮会中！", other.Refused("Immortal.UpdateInfo"));
    }
}
