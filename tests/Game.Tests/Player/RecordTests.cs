/*
 * Checks how a PlayerInfo is read from JSON and written again, how VIP limits and the days of a
 * card are counted, and how reports and invite codes are sent. The constructor logs in and shows
 * the main screen before each test, because the tests use the tables and the player that the
 * static Client holds. Read makes a player from JSON without the server. The last test works the
 * dialogs and compares the requests they cause with an exact list.
 */
namespace Tests.Player;

using System.Text.RegularExpressions;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>Players as the server describes them, and what one can do with their cards.</summary>
[Collection("client")]
public sealed class RecordTests : IDisposable
{
    private readonly GameHost game = new();

    public RecordTests()
    {
        game.Login();
        UI.Load.CloseUI();
        MainUI.Show();
        game.Play(1);
    }

    public void Dispose() => game.Dispose();

    private static PlayerInfo Read(string json)
    {
        var player = new PlayerInfo();
        player.InitInfo(json);
        return player;
    }

    [Fact]
    public void A_player_is_read_from_little_or_much()
    {
        var plain = Read("""{"ID":"p1","Nickname":"","Level":10}""");
        // A missing avatar or frame gives the default one. An empty nickname gives 游客@ and the ID,
        // and the highest hero level is the player's own, here 10.
        Assert.Equal((Client.Player.DefaultAvatar, Client.Player.DefaultFrame, 0, 0, 10, "游客@p1"),
            (plain.AvatarID, plain.FrameID, (int)plain.VIPLevel, plain.VIPLevel.PaidGem, plain.MaxHeroLevel, plain.GetNickName()));
        Assert.Equal((null, null, null, ""), (plain.Title, plain.TitleBuff, plain.FrameBuff, plain.GetOfficerDesc));
        // An empty nickname will do, but a missing one throws.
        Assert.Throws<JInvalidTypeException>(() => Read("""{"ID":"p1","Level":10}"""));

        var rich = Read("""
            {"ID":"p2","Nickname":"Yun","Level":12,"AvatarID":500003,"FrameID":319004,"TitleID":320001,"VipLevel":3,"OfficerLevel":2,"BattlePower":900,
             "Guild":{"ID":"g1","Name":"Qing","Members":{"p2":{"ID":"p2","Nickname":"Yun","Level":12,"Duty":10}}}}
            """);
        // The JSON names no paid gems. For VIP level 3 they come from entry 2 of the list.
        Assert.Equal((12, 12, "程羽", Client.VIP.VIPList[2].PaidGem, "（<color=#B5B8A6>县尉</color>）"),
            (rich.Level.NowLevel, rich.MaxHeroLevel, rich.Role!.Data.Name, rich.VIPLevel.PaidGem, rich.GetOfficerDesc));
        Assert.Equal((700002, 700003), (rich.FrameBuff!.Data!.ID, rich.TitleBuff!.Data!.ID));
        // The written form is narrower than what was read: the ID becomes PlayerID, the guild
        // keeps only ID and name, and frame, title and officer are left out.
        Assert.Equal($$$"""{"PlayerID":"p2","AvatarID":500003,"Nickname":"Yun","Level":12,"VIP":{"VipLevel":3,"PaidGem":{{{rich.VIPLevel.PaidGem}}}},"Guild":{"ID":"g1","Name":"Qing"},"BattlePower":900}""",
            rich.ToJsonString());
        // The copy keeps level, frame and guild, but has neither title nor officer.
        var copy = rich.DumpInfo();
        Assert.Equal((12, 319004, 0, null, rich.Guild), (copy.Level.NowLevel, copy.FrameID, copy.TitleID, copy.Officer, copy.Guild));

        // After the first field the tag holds pairs of player ID and word. The word becomes the
        // first line over the head, the guild follows if there is one, and duty 10 puts 帮主 before
        // the name.
        Client.Network.NowServer!.Tag = "x|p1|侠|p2|剑圣";
        Assert.Equal(("侠\n游客@p1", "剑圣\n<Qing>\n帮主Yun"), (plain.GetHeadName(), rich.GetHeadName()));
    }

    [Fact]
    public void The_privileges_of_each_VIP_level_name_the_limits_that_hold_there()
    {
        for (int level = 0; level <= Client.VIP.MaxLevel; level++)
        {
            var vip = Client.VIP.VIPList[level];
            // The order must be that in which the description names the limits, since both lists
            // are compared entry by entry. A limit of 0 isn't mentioned there and is filtered out
            // below.
            int[] limits =
            [
                vip.SkillPointMax, vip.LimitBuyStamina, vip.LimitBuyAdventureValue, vip.MoneyTreeCount_Free, vip.MoneyTreeCount_Pay,
                vip.CampaignSpeedUpTimes, vip.RemedyCount, vip.TrialEnter,
            ];
            Assert.Equal(limits.Where(limit => limit > 0), Regex.Matches(vip.Description, @"\d+").Select(number => int.Parse(number.Value)));
        }
    }

    [Fact]
    public void A_day_of_a_card_that_has_begun_counts()
    {
        // Days are rounded up: 86400 seconds are one day, 86401 are two, and a deadline in the
        // past gives 0.
        foreach (var (seconds, days) in ((int, int)[])[(1, 1), (86400, 1), (86401, 2), (0, 0), (-5, 0)])
        {
            var card = new SpecialCard(new JObject());
            var told = new List<(int, int)>();
            card.OnChange += (old, now) => told.Add((old, now));
            card.SetDeadLine(Client.System.NowTimeStamp + seconds);
            // The same deadline again is not told. The first one is told even when the days stay
            // at 0.
            card.SetDeadLine(Client.System.NowTimeStamp + seconds);
            Assert.Equal([(0, days)], told);
        }
    }

    [Fact]
    public void Others_can_be_reported_and_invited_but_not_oneself()
    {
        var sent = new List<string>();
        Client.EventMgr.AddListener(EventEnum.System_PackOnRequest, (_, args) =>
        {
            if (args[0] is PackItem { M: "System" or "Invite" } pack)
                sent.Add($"{pack.A} {string.Join('/', pack.P?.Select(value => value.OptString()) ?? [])}");
        });
        // For oneself there is only a message, and no dialog opens.
        ReportPlayerDialog.Show(Client.Me, "", null);
        game.See("当前为自己的信息");
        Assert.Equal(UIType.None, UI.Dialog.CurrentDialog);

        game.OnServer(me => me.Change("Exp", 20_000));
        // The server knows no player 999, so the callback, which is for a report that succeeded,
        // must not run.
        ReportPlayerDialog.Show(Read("""{"ID":"999","Nickname":"恶客","Level":5}"""), "一句话", () => Assert.Fail("Nobody has that number"));
        game.Play(0.5f);
        game.Tap("举报");
        game.See("请选择举报原因");
        game.Tap("辱骂他人");
        game.Tap("恶意刷屏");
        // Spaces are dropped here too. The chosen reasons and this text go out as one parameter,
        // joined by 、.
        game.Type("inputDesc", " 他 骂人 ");
        game.Tap("举报");
        game.See("玩家不存在！");
        game.Tap("取消");

        InviteCodeDialog.Show();
        game.Play(0.5f);
        game.Tap("兑换");
        game.See("请输入邀请码");
        // One's own code passes the client and is refused by the server, so it does appear among
        // the requests.
        game.Type("inputCode", Client.Invite.MyInviteCode!);
        game.Tap("兑换");
        game.See("邀请码无效！");
        game.Tap("取消");
        InviteCodeDialog.Show();
        game.Play(0.5f);
        // The report without a reason and the empty code never left the client. GetState stands
        // here once although the invite dialog was opened twice.
        Assert.Equal(["ReportPlayer 999/辱骂他人、恶意刷屏、他骂人/一句话", "GetState ", $"UseInviteCode {Client.Invite.MyInviteCode}"], sent);

        game.OnServer(me => me.Private["InvitedBy"] = "1");
        // The mark was set behind the client's back, so it takes a new login for the client to
        // learn of it.
        game.Restart();
        game.Login();
        InviteCodeDialog.Show();
        game.Play(0.5f);
        game.Type("inputCode", "QS1");
        game.Tap("兑换");
        game.WaitForAnswers();
        // Nothing is sent, or the server would say that once is enough.
        Assert.True(Client.Invite.IsInvited && !GameHost.IsShown("您已经使用过邀请码！"));
        Assert.Empty(game.Errors);
    }
}
