/*
 * Takes guilds through founding, joining, duties, salary and devotions, and checks that client and
 * server agree. The client's player acts through the pages, while other sends requests straight to
 * the server: Ask for what is granted, Refused for what is not, and Pushes for what the server has
 * told him. The constructor gives each test a fresh host with both accounts and no residents. A
 * test usually changes something on one side and looks for it on the other; Found gives an account
 * a guild where its founding is not the subject.
 */
namespace Tests.Guild;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>Two and more real accounts, of which the client plays one. At this level none of them has a guild yet.</summary>
[Collection("client")]
public sealed class GuildTests : IDisposable
{
    /// <summary>
    /// Open, OnRequest and Closed are the join policies and Elder is a duty, as the numbers that
    /// requests carry. Level lies above the 15 that guilds here ask for, so only a higher demand
    /// keeps an account out.
    /// </summary>
    private const int Level = 25, Crest = 1130002, Open = 0, OnRequest = 1, Closed = 2, Elder = 5, Meat = 32201, Iron = 32205;

    private readonly GameHost game = new();
    private readonly OtherPlayer other;

    public GuildTests()
    {
        game.Begin(Level, Population.None);
        game.Login();
        other = game.Join(Level);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Read afresh at each use, since the player's guild changes during a test. Without a guild it
    /// is null in spite of the mark, so wait for one first.
    /// </summary>
    private static GuildInfo Mine => Client.Me.Guild!;

    [Fact]
    public void A_founder_lets_somebody_in_raises_him_hands_over_and_is_sent_away_by_him()
    {
        int gems = Client.Me.Gem.Amount;
        GuildBoard.Show();
        game.Tap("创建帮会");
        // A refusal must leave the dialog open, because the next name is typed into the same one.
        foreach (var (name, refusal) in new[] { ("  ", "请输入帮会名称"), ("外挂帮", "您输入的名字中包含敏感字符，请检查") })
        {
            game.Type("inputName", name);
            game.Tap("创建");
            game.See(refusal);
        }
        game.Type("inputName", "山 河");
        game.Tap("创建");
        game.Tap("butOK");
        game.Tap("成员");
        // The space inside the name has been dropped, and founding has cost 200 gems.
        Assert.Equal(("山河", GuildDuty.Master, gems - 200), (Mine.Name, Mine.MyDuty, Client.Me.Gem.Amount));

        game.Tap("管理");
        game.Tap("帮会设置");
        game.Tap("nextPolicy");
        game.Type("inputName", "山河盟");
        game.Tap("保存设置");
        game.Tap("butOK");
        game.Until(() => Mine.Name == "山河盟");
        // The new name costs 200 more, which makes 400 since the start.
        Assert.Equal(gems - 400, Client.Me.Gem.Amount);
        game.Tap("帮会公告");
        game.Type("inputNotice", "今晚捐献");
        game.Tap("保存公告");
        game.See("公告修改成功");

        // The request appears on the open page.
        game.Tap("入帮申请");
        // The changed policy makes the server answer false: he is not in at once but has to wait
        // for consent.
        Assert.False((bool)other.Ask("Guild.RequestJoinGuild", Mine.ID)[0]!);
        Assert.True(Client.Guild.NewRequestMark.IsNotify);
        game.Tap("同意");
        game.Tap("butOK");
        game.See("已同意");
        Assert.False(Client.Guild.NewRequestMark.IsNotify);
        Assert.Equal("山河盟", (string)other.Pushes("Guild.OnAccept").Single()[1]!);
        Assert.Equal("今晚捐献", (string)other.Ask("Guild.GetMyGuildInfo")[0]!["Notice"]!);

        game.Tap("成员管理");
        game.Tap(other.Id);
        foreach (var step in new[] { "升为长老", "butOK", "转让帮主", "butOK" }) game.Tap(step);
        // The button to leave shows that the founder is no longer master.
        game.See("退出帮会");
        Assert.Equal((UIType.Menu_GuildMember, GuildDuty.Elder), (UI.Dialog.CurrentMenu, Mine.MyDuty));
        Assert.Single(other.Pushes("Guild.OnMasterChange"));

        game.Tap("日志");
        game.See("帮会日志");
        // The new master sends the founder away while he reads the log. His open guild pages must
        // give way to the join page, which is then alone on the stack.
        other.Ask("Guild.KickoutMember", game.PlayerId);
        game.See("创建帮会");
        Assert.Equal([UIType.Menu_GuildJoinBoard], UI.Dialog.CurrentStack.GetTypeList());
        Assert.False(Client.Guild.NotifyMark.IsNotify);
        // The log has the newest entry first, so the four deeds stand in reverse order.
        Assert.Equal(new[] { GuildLogType.KickoutMember, GuildLogType.ChangeMaster, GuildLogType.DutyChange, GuildLogType.AcceptMember },
            other.Ask("Guild.GetEventLog")[0]!.AsArray().Take(4).Select(entry => (GuildLogType)(int)entry!["Type"]!));
    }

    [Fact]
    public void An_applicant_is_turned_away_asks_again_and_finds_himself_in_the_hall()
    {
        Found(other, Closed);
        GuildBoard.Show();
        game.Tap("不可加入");
        game.See("该帮会不接受加入！");

        // The guild opens up after the client has fetched its list, so the player searches again
        // to see it.
        other.Ask("Guild.ChangeSetting", Crest, OnRequest, 15);
        game.Tap("查找帮会");
        game.Type("labInput", "云");
        game.Tap("查找");
        game.Tap("申请加入");
        game.See("已申请");
        // A refusal must free the button, so that he can ask a second time.
        other.Ask("Guild.RefuceJoin", game.PlayerId);
        game.Tap("申请加入");
        game.See("已申请");
        other.Ask("Guild.AcceptAllJoin");
        game.See("领取俸禄");
        Assert.Equal((2, GuildDuty.Member), (Mine.CurrentMembers, Mine.MyDuty));

        game.Tap("成员");
        game.Tap("管理");
        game.Tap("帮会设置");
        // A plain member gets as far as the page but is told that he lacks the rank.
        game.See("需要更高权限");
        game.Tap("btnBack");
        game.Tap("退出帮会");
        game.Tap("butOK");
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main);
        Assert.Single(other.Pushes("Guild.OnMemberLeave"));
        // The master is alone again and may dissolve the guild. With no residents the list is
        // empty afterwards.
        other.Ask("Guild.DismissGuild");
        Assert.Empty(other.Ask("Guild.FindGuildList")[0]!.AsArray());
    }

    [Fact]
    public void Salary_and_devotions_count_for_the_player_s_day_whatever_his_guild()
    {
        string first = Found(other, Open);
        GuildBoard.Show();
        game.Tap("立即加入");
        int coins = Client.Me.GuildCoin.Amount;
        game.Tap("领取俸禄");
        game.Tap("确定");
        Assert.Equal((coins + 20, false), (Client.Me.GuildCoin.Amount, Client.Guild.DailyRewardMark.IsNotify));

        game.Tap("捐献");
        foreach (var slot in new[] { "slot1", "slot2", "slot3", "slot3" })
        {
            // The last character gives the index, so slot3 is entry 2. An empty slot asks for an
            // item; the second tap on slot3 meets a filled one and takes its lot back.
            bool wasEmpty = Newest.Of<GuildDevotionDialog>()!.DevotionItemList[slot[^1] - '1'].data is null;
            game.Tap(slot);
            if (wasEmpty) game.Tap("CustomAmountSelectItem");
        }
        game.Tap("btnDevotion");
        // The number tells what is left of the day: two lots out of three leave one.
        game.See("提交次数: 1/3");
        // The 30 coins are 20 of salary and 10 for the devotion.
        Assert.Equal((20, coins + 30, 80), (Mine.Level.Exp, Client.Me.GuildCoin.Amount, Client.Item.Item(Meat)!.NowAmount));

        other.Ask("Guild.GetDailyReward");
        other.Ask("Guild.Devote", Groups(Iron, Iron));
        // A master can't leave, so he hands the guild over first and then founds another.
        other.Ask("Guild.ChangeMaster", game.PlayerId);
        other.Ask("Guild.LeaveGuild");
        Assert.NotEqual(first, Found(other, Open, "别处"));
        Assert.Equal("今天的俸禄已经领过了哦", other.Refused("Guild.GetDailyReward"));
        // He has given two lots in his old guild. One is left for the day, so two more are too
        // many, new guild or not.
        Assert.Equal("今日次数已用完！", other.Refused("Guild.Devote", Groups(Iron, Iron)));

        // The next day brings back both the three lots and the salary.
        game.Time.Advance(TimeSpan.FromDays(1));
        game.See("提交次数: 3/3");
        Assert.True(Client.Guild.DailyRewardMark.IsNotify);

        // A guild that has grown pays more.
        game.OnServer(me => me.World.Get<LocalServer.Modules.Guild>().AddExp(me, 2000));
        UI.Dialog.CloseUI();
        game.Tap("领取俸禄");
        game.Tap("确定");
        // To the 30 coins of the first day come 40, twice the former salary, for the higher level.
        Assert.Equal(coins + 30 + 40, Client.Me.GuildCoin.Amount);
    }

    [Fact]
    public void The_server_checks_every_duty_and_text_itself()
    {
        var (elder, member, stranger) = (game.Join(Level), game.Join(Level), game.Join(Level));
        string id = Found(other, Open);
        // Both must join while the guild is open. Afterwards it asks for level 26, which turns the
        // stranger of 25 away.
        elder.Ask("Guild.RequestJoinGuild", id);
        member.Ask("Guild.RequestJoinGuild", id);
        other.Ask("Guild.ChangeDuty", elder.Id, Elder);
        other.Ask("Guild.ChangeSetting", Crest, OnRequest, Level + 1);

        // The cases run in order in one world, so a case that went through by mistake could upset
        // the later ones. Where the refusal is null, its wording does not matter.
        const string duty = "此操作需要更高权限！";
        (OtherPlayer Who, string Action, JsonNode?[] Arguments, string? Refusal)[] cases =
        [
            (stranger, "RequestJoinGuild", [id], "侠士等级不足！"),
            (stranger, "GetEventLog", [], "你当前不在帮会中！"),
            (stranger, "CreateGuild", ["云社", Crest, ""], "该帮会名称已被使用！"),
            (stranger, "CreateGuild", ["<b>帮", Crest, ""], "内容含有非法字符！"),
            (stranger, "CreateGuild", ["别处", 101, ""], null),
            (member, "CreateGuild", ["别处", Crest, ""], "你已经在帮会中！"),
            (member, "GetRequestJoinList", [], duty),
            (member, "ChangeNotice", ["我的"], duty),
            (member, "KickoutMember", [elder.Id], duty),
            (member, "GuildApplyMaster", [], "帮主连续7天未上线，才能申请成为帮主！"),
            (member, "Devote", [new JsonArray(new JsonArray(Iron, 1))], null),
            (member, "Devote", [Groups(30401)], null),
            (elder, "ChangeDuty", [member.Id, Elder], duty),
            (elder, "ChangeMaster", [member.Id], duty),
            (elder, "KickoutMember", [other.Id], duty),
            (elder, "ChangeInvition", ["来"], duty),
            (elder, "DismissGuild", [], duty),
            (elder, "AcceptJoin", [stranger.Id], "该申请已失效！"),
            (elder, "ChangeNotice", ["<size=500>"], "内容含有非法字符！"),
            (other, "ChangeDuty", [elder.Id, 10], null),
            (other, "KickoutMember", [stranger.Id], "该侠士不是帮会成员！"),
            (other, "LeaveGuild", [], "帮主不能退出帮会！"),
            (other, "DismissGuild", [], "帮会还有其他成员，不能解散哦"),
        ];
        foreach (var (who, action, arguments, refusal) in cases)
        {
            string said = who.Refused("Guild." + action, arguments);
            if (refusal is not null) Assert.Equal((action, refusal), (action, said));
        }
        // An elder may still send away a plain member, so the refusals above were about those he
        // tried them on.
        elder.Ask("Guild.KickoutMember", member.Id);
    }

    [Fact]
    public void A_request_is_void_once_its_applicant_has_another_guild()
    {
        // The calls are nested because Mine exists only after the guild's data has been fetched.
        Client.Guild.CreateGuild("山河盟", Crest, "", _ => Client.Guild.GetMyGuildInfo(_ => Mine.ChangeSetting(Crest, GuildJoinPolicy.NeedAccept, 15, null)));
        game.Until(() => Client.Me.Guild?.JoinPolicy == GuildJoinPolicy.NeedAccept);
        other.Ask("Guild.RequestJoinGuild", Mine.ID);
        GuildManageBoard.Show();
        game.Tap("入帮申请");
        game.Tap("同意");
        // The applicant founds his own guild while the question is still open, so the consent
        // comes too late and must add nobody.
        Found(other, Open);
        game.Tap("butOK");
        game.See("暂时没有人申请入帮");
        Assert.Equal((1, false), (Mine.CurrentMembers, Client.Guild.NewRequestMark.IsNotify));
    }

    [Fact]
    public void Who_was_let_in_with_all_waits_no_longer_though_the_list_can_t_be_fetched()
    {
        Client.Guild.CreateGuild("山河盟", Crest, "", _ => Client.Guild.GetMyGuildInfo(_ => Mine.ChangeSetting(Crest, GuildJoinPolicy.NeedAccept, 15, null)));
        game.Until(() => Client.Me.Guild?.JoinPolicy == GuildJoinPolicy.NeedAccept);
        other.Ask("Guild.RequestJoinGuild", Mine.ID);
        GuildManageBoard.Show();
        game.Tap("入帮申请");
        game.See("同意");
        // Comes only after the request is on the page, which needed the list. From here on the
        // page has to empty itself without it.
        game.Refuse("Guild.GetRequestJoinList", "稍后再试");
        game.Tap("全部同意");
        game.See("暂时没有人申请入帮");
        Assert.Equal((2, false), (Mine.CurrentMembers, Client.Guild.NewRequestMark.IsNotify));
    }

    /// <summary>
    /// Makes one pair of item and amount 10 for each entry: Groups(Iron, Iron) gives
    /// [[32205,10],[32205,10]].
    /// </summary>
    private static JsonArray Groups(params int[] items) => [.. items.Select(item => new JsonArray(item, 10))];

    /// <summary>
    /// Founds a guild for the account and sets its policy with a demand of level 15. The guild's ID
    /// is the second value of the server's answer.
    /// </summary>
    private static string Found(OtherPlayer master, int policy, string name = "云社")
    {
        string id = (string)master.Ask("Guild.CreateGuild", name, Crest, "")[1]!;
        master.Ask("Guild.ChangeSetting", Crest, policy, 15);
        return id;
    }
}
