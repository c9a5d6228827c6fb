/*
 * Plays chat from both ends: the local client, driven through its widgets or the static Client,
 * and a second player from Join, who calls server routes by name. Begin logs the local player in
 * and shows the main screen; Say types and sends a line as a user would. Ask is for requests that
 * should go through, Refused returns the text of a refusal, and Pushes lists what the server sent
 * that player. Requests are answered while the game runs, so a test waits with WaitForAnswers,
 * Until, See or Play before it looks at the outcome.
 */
namespace Tests.Chat;

using System.Text.Encodings.Web;
using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>
/// Client and ChatBoard are static, so these tests share one xUnit collection with the other client
/// tests; tests of one collection do not run at the same time.
/// </summary>
[Collection("client")]
public class ChatTests
{
    /// <summary>
    /// The attachment is parsed anew on each call because a JsonNode can have only one parent. The
    /// default "{}" is a line without any attachment data.
    /// </summary>
    private static JsonObject Line(string text, string attachment = "{}") => new() { ["Msg"] = text, ["AttachInfo"] = JsonNode.Parse(attachment) };

    /// <summary>
    /// The order matters: the world is made with its level and population before the login, and the
    /// main screen is shown only to a player who is logged in. The caller owns the host and must
    /// dispose it.
    /// </summary>
    private static GameHost Begin(Population population = Population.Quiet, int level = 30)
    {
        var game = new GameHost();
        game.Begin(level, population);
        game.Login();
        MainUI.Show();
        game.Play(5);
        return game;
    }

    /// <summary>
    /// Goes through the input field and the send button, so the checks made by the client apply
    /// too. Tests that call SendMsg or a server route directly pass these by.
    /// </summary>
    private static void Say(GameHost game, string text)
    {
        game.Type("InputField", text);
        game.Tap("发送");
        game.WaitForAnswers();
    }

    [Fact]
    public void Two_players_hear_each_other_in_the_world_and_wait_between_lines()
    {
        using var game = Begin();
        var other = game.Join(30);
        ChatBoard.Show(1);
        other.Ask("PublicChat.Send", Line("有人吗"));
        game.See("有人吗");
        // The second line follows with no game time in between, so it is the waiting time that
        // refuses it.
        Assert.Equal("发言过于频繁，请稍后再试！", other.Refused("PublicChat.Send", Line("再问")));

        // The blank is dropped on the way, so the other player receives "在此". The next line comes
        // too soon: it is not sent and stays in the input field, where the player can send it
        // later.
        Say(game, "在 此");
        Say(game, "太快");
        Assert.Equal("太快", InputField.Focused?.Value);
        Assert.Equal(["有人吗", "在此"], other.Pushes("PublicChat.OnMsg").Select(push => (string)push[1]!));
        // The player's own line must refer to the very object Client.Me, not to an equal copy.
        Assert.Same(Client.Me, Client.Chat.PublicChat.MsgList.Last!.Value.Player);
    }

    [Fact]
    public void An_emoji_goes_into_the_sentence()
    {
        using var game = Begin();
        var other = game.Join(30);
        ChatBoard.Show(1);
        game.Type("InputField", "早");
        game.Tap("btnEmoji");
        game.Tap("imgEmj");
        game.Tap("发送");
        game.WaitForAnswers();
        // A picked emoji travels inside the text as a backslash and a number, here right after the
        // typed character. The verbatim string keeps the backslash as it is.
        Assert.Equal(@"早\1", (string)other.Pushes("PublicChat.OnMsg").Single()[1]!);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_line_may_hold_what_looks_like_markup_and_a_refused_one_says_why()
    {
        using var game = Begin();
        var other = game.Join(30);
        ChatBoard.Show(1);
        Say(game, "3<5");
        // The half-width sign arrives as its full-width twin, so the sentence still reads the same
        // but can open no tag.
        Assert.Equal("3＜5", (string)other.Pushes("PublicChat.OnMsg").Single()[1]!);

        game.Server.Mute(game.PlayerId, "扰乱江湖");
        game.Expect("您已被禁言！");
        // The wait between lines has to run out first. Otherwise the next line would be held back
        // for coming too soon, and the mute would not be tested.
        game.Play(Client.Chat.PublicChat.SecondsToWait + 1, 0.5f);
        Say(game, "喂");
        game.See("您已被禁言！");
        game.Play(0.5f);
        game.See("您已被禁言！", 0);

        // The old message must be gone before the trumpet is tried, or the last check would be met
        // by the message that the chat line had caused.
        game.Until(() => !GameHost.IsShown("您已被禁言！"));
        Client.Chat.Trumpet.AddMsg(TrumpetMsgType.Gold_Trumepet, "喂", 1, null);
        game.See("您已被禁言！");
    }

    [Fact]
    public void A_private_talk_is_unread_until_it_is_opened_and_ends_at_a_black_list()
    {
        using var game = Begin();
        var other = game.Join(30);
        other.Ask("PrivateChat.Send", game.PlayerId, Line("借一步说话"));
        Assert.True(Client.Chat.NotifyMark.IsNotify);

        ChatBoard.Show(3);
        game.Tap("交谈");
        // Opening the talk is what clears the unread mark; the wait gives the client time to do
        // it.
        game.Until(() => !Client.Chat.NotifyMark.IsNotify);
        Say(game, "请讲");
        // A private push carries its text at index 2, a public one at index 1.
        Assert.Equal("请讲", (string)other.Pushes("PrivateChat.OnMsg")[^1][2]!);

        other.Ask("Friend.AddBlackList", game.PlayerId);
        bool? isBlack = null;
        // The second argument of the callback tells whether the line failed because of the black
        // list. It starts as null here, so "not answered yet" differs from "no".
        Client.Chat.PrivateChat.SessionList[other.Id].SendMsg(new ChatMsg { Msg = "还在吗" }, (_, black) => isBlack = black);
        game.Until(() => isBlack is not null);
        Assert.True(isBlack);

        game.Restart();
        game.Login();
        game.Until(() => Client.Chat.PrivateChat.SessionList.Count == 1);
        // After a restart the talk is filled again with the two delivered lines. The one stopped
        // by the black list is not among them, and what was read stays read.
        Assert.Equal(["借一步说话", "请讲"], Client.Chat.PrivateChat.SessionList[other.Id].MsgList.Select(line => line.Msg));
        Assert.False(Client.Chat.NotifyMark.IsNotify);
    }

    [Fact]
    public void A_report_is_logged_with_its_grounds_and_the_next_has_to_wait()
    {
        using var game = Begin(Population.None);
        var other = game.Join(30);
        other.Ask("System.ReportPlayer", game.PlayerId, "恶意刷屏、", "一行\n又一行");
        // The expected text is a raw string, so \n stands for a backslash and an n: the line break
        // in the report is escaped and the entry keeps to one log line.
        Assert.EndsWith("""["恶意刷屏、","一行\n又一行"]""", Assert.Single(game.Log, line => line.Contains($"reported player {game.PlayerId}")));
        Assert.StartsWith("举报过于频繁", other.Refused("System.ReportPlayer", game.PlayerId, "辱骂他人、"));
        // Moves the clock by the full waiting time, after which the same request that was just
        // refused goes through.
        game.Step(Client.System.ReportPlayerCD);
        other.Ask("System.ReportPlayer", game.PlayerId, "辱骂他人、");
    }

    [Fact]
    public void What_a_player_writes_is_never_markup_and_what_he_links_is_his()
    {
        using var game = Begin();
        var other = game.Join(30);
        other.Refused("PublicChat.Send", Line("<size=500>大"));
        // The forged attachments are refused whatever the text says. An entry of HrefInfo pairs a
        // kind with an array of data: [0,[-5]] is kind 0 with the data [-5].
        other.Refused("PublicChat.Send", Line("假公告", """{"Type":2}"""));
        other.Refused("PublicChat.Send", Line("假喇叭", """{"HrefInfo":[[3,[1]]]}"""));
        ChatBoard.Show(1);
        other.Refused("PublicChat.Send", Line("假装备", """{"HrefInfo":[[0,[-5]]]}"""));
        other.Refused("PublicChat.Send", Line("假英雄", """{"HrefInfo":[[2,[7]]]}"""));
        other.Ask("PublicChat.Send", Line("卖外挂了"));
        // A forbidden word does not refuse a chat line. Its two characters become two stars and
        // the rest is delivered.
        game.See("卖**了");

        // Another server may let tags through.
        const string Forged = @"<size=500>大</size>\1";
        // Hands the push straight to the client's handler, past the local server that would refuse
        // such a text. The array holds the sender, the text, the time and a last number, in the
        // order the handler reads them.
        Client.Chat.PublicChat.OnMsg([NorPlugin.Data.Json.JObject.Parse(other.Snapshot["Player"]!.ToJsonString()), Forged, Client.System.NowTimeStamp, 0]);
        game.Play(0.2f);
        var label = ChatBoard.instance!.Host.AllBelow<TextSharp>().Single(text => text.Value == Forged);
        // Forged has 20 characters. The tags count as plain text and only \1 shrinks, from two
        // characters to one picture, which makes 19. Had the tags been obeyed, far fewer would be
        // left.
        Assert.Equal(Forged.Length - 1, label.CharacterCount);
        // One active child means one picture, the emoji.
        Assert.Single(label.Host.Children, picture => picture.Active);
    }

    /// <summary>
    /// Each case names the tab to open, the cell to tap there and the type the attachment must
    /// have. The line is read from the channel's list after the answers are in, so the link has
    /// been through sending and receiving.
    /// </summary>
    [Theory]
    [InlineData("表情", "imgEmj", typeof(EmojiInfo))]
    [InlineData("装备", "btnPick", typeof(EquipInfo))]
    [InlineData("英雄", "HeroSimplyItem", typeof(HeroInfo))]
    public void A_pick_comes_back_as_a_link(string tab, string cell, Type link)
    {
        using var game = Begin();
        ChatBoard.Show(1);
        game.Tap("btnAttach");
        game.Tap(tab);
        game.Tap(cell);
        game.WaitForAnswers();
        Assert.IsType(link, Client.Chat.PublicChat.MsgList.Last!.Value.Attachment);
    }

    [Fact]
    public void A_link_shows_the_true_numbers_whatever_was_sent()
    {
        using var game = Begin(level: 60);
        // Level 60 gives the player a hero and a piece of equipment to show; both lists are read
        // at index 0 and must not be empty.
        var (hero, piece) = (Client.Me.GetMyHeros()[0], Client.Equip.allEquipList[0]);

        var shownHero = Boast<HeroInfo>(ChatHrefType.HeroInfo, hero.toArray());
        var shownPiece = Boast<EquipInfo>(ChatHrefType.EquipInfo, piece.ToArray());

        Assert.Equal(((int)hero.Level, hero.toArray()[6].ToString()), ((int)shownHero.Level, shownHero.toArray()[6].ToString()));
        Assert.Equal(hero.BattlePoint, shownHero.BattlePoint);
        // A slot without equipment yields null on both sides, so empty slots are compared as well.
        Assert.Equal(hero.Equips.Select(worn => worn?.GearScore), shownHero.Equips.Select(worn => worn?.GearScore));
        Assert.Equal(piece.ToArray().ToString(), shownPiece.ToArray().ToString());

        // Sends the link with entry 3 of its data changed to 99 and returns what the guild channel
        // shows for it. The comparisons above then fail if the false number survives. IsType asks
        // for exactly T, not a derived type.
        T Boast<T>(ChatHrefType type, NorPlugin.Data.Json.JArray info)
        {
            info[3] = 99;
            Client.Chat.GuildChat.SendMsg(new ChatMsg { Msg = "请看", hrefList = { new(type, info) } }, null);
            game.WaitForAnswers();
            return Assert.IsType<T>(Client.Chat.GuildChat.MsgList.Last!.Value.Attachment);
        }
    }

    [Fact]
    public void The_server_takes_a_muted_players_lines_back_and_no_more_from_him()
    {
        using var game = Begin(level: 60);
        var other = game.Join(60);
        // The other player gets a guild of his own and a trumpet, so that the guild and trumpet
        // routes further down are refused for the mute and not for lack of a rank or an item.
        other.Ask("Guild.LeaveGuild");
        other.Ask("Guild.CreateGuild", "喧哗堂", Client.Guild.DefaultIconID, "");
        other.Ask("Trumpet.Buy", 1, 1);
        ChatBoard.Show(1);
        other.Ask("PublicChat.Send", Line("胡言乱语"));
        game.See("胡言乱语");

        game.Server.Mute(other.Id, "扰乱江湖");

        // A mute also reaches back: the line disappears from a board that already shows it, and
        // from the history handed out afterwards.
        game.Until(() => !GameHost.IsShown("胡言乱语"));
        Assert.DoesNotContain("胡言乱语", other.Ask("PublicChat.GetMsg").ToJsonString(new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }));
        (string Route, JsonNode?[] Arguments)[] ways =
        [
            ("PublicChat.Send", [Line("喂")]), ("GuildChat.Send", [Line("喂")]), ("PrivateChat.Send", [game.PlayerId, Line("喂")]),
            ("BossChat.Send", [Line("喂")]), ("Trumpet.AddMsg", ["喂", 1, 1]), ("Guild.ChangeNotice", ["喂"]), ("Guild.ChangeInvition", ["喂"]),
            ("BulletScreen.Insert", [Client.Campaign.GetNowHookCampaign()!.Data.MapID, "喂", 1]), ("Home.SetNotice", ["喂"]),
            ("BulletScreen.SendWorldBossMsg", [1, "喂", 1]), ("Player.ChangeName", ["喂"]), ("Guild.ChangeName", ["喂"]), ("Home.ChangeName", ["喂"]),
        ];
        Assert.All(ways, way => Assert.Equal("您已被禁言！", other.Refused(way.Route, way.Arguments)));

        // An empty reason lifts the mute, and the guild line is accepted at once.
        game.Server.Mute(other.Id, "");
        other.Ask("GuildChat.Send", Line("知错了"));
        // With the mute gone, names still pass the word filter. Unlike a chat line, a name with a
        // forbidden word is refused and not starred out.
        foreach (var owner in (string[])["Player", "Guild", "Home"])
            Assert.Equal("名称中包含敏感字符，请检查！", other.Refused(owner + ".ChangeName", "外挂堂"));
    }

    [Fact]
    public void A_muted_player_speaks_by_no_button()
    {
        using var game = Begin();
        var other = game.Join(30);
        // The trumpet is bought and has arrived before the mute, so a lack of trumpets cannot be
        // what keeps the player silent.
        Client.Chat.Trumpet.BuyTrumpet(TrumpetMsgType.Gold_Trumepet, 1, null);
        game.Until(() => TrumpetManager.Owned(TrumpetMsgType.Gold_Trumepet) > 0);
        game.Server.Mute(game.PlayerId, "扰乱江湖");
        // After the restart the client has to learn of the mute at login, as it was set in the
        // earlier session.
        game.Restart();
        game.Login();
        ChatBoard.ShowTrumpet();
        game.Type("inputContent", "听我说");
        game.Tap("传音");
        game.Tap("表情");
        game.Tap("imgEmj");
        Say(game, "听我说");
        Client.Guild.SendGuildInvite("来吧");
        game.Play(1);
        // Judged by what the other player received, since that is what counts: no public line, no
        // trumpet, and no guild invitation either.
        Assert.Empty(other.Pushes("PublicChat.OnMsg"));
        Assert.Empty(other.Pushes("Trumpet.OnMsg"));
    }

    [Theory]
    [InlineData(TrumpetMsgType.Gold_Trumepet)]
    [InlineData(TrumpetMsgType.Silvery_Trumepet)]
    public void Each_repeat_costs_a_trumpet_and_becomes_a_line(TrumpetMsgType type)
    {
        using var game = Begin();
        int before = TrumpetManager.Owned(type);
        Client.Chat.Trumpet.BuyTrumpet(type, 3, null);
        // The third argument is the number of repeats. Three trumpets are bought and two repeats
        // use two of them, which leaves one more than before and two lines in the public channel.
        Client.Chat.Trumpet.AddMsg(type, "千里传音", 2, null);
        // Long enough for both repeats to play out; PlayingMsg is null only when nothing is
        // playing any more.
        game.Play(70, step: 0.5f);
        Assert.Equal(before + 1, TrumpetManager.Owned(type));
        Assert.Equal(2, Client.Chat.PublicChat.MsgList.Count(line => line.Attachment is TrumpetMsg));
        Assert.Null(Client.Chat.Trumpet.PlayingMsg);
    }

    [Fact]
    public void A_second_tap_before_a_late_answer_buys_no_second_trumpet()
    {
        using var game = Begin();
        game.ExpectLosses();
        int before = TrumpetManager.Owned(TrumpetMsgType.Gold_Trumepet);
        BuyTrumpetDialog.Show(1, TrumpetMsgType.Gold_Trumepet);
        // The fault is set right before the tap so that it strikes the purchase. The second tap
        // comes while that request is still open, and only one trumpet may be added in the end.
        game.Server.GameFaults.Next(Fault.Drop);
        game.Tap("确认购买");
        game.Play(1);
        game.Tap("确认购买");
        game.Until(() => GameHost.IsShown("购买成功"), step: 0.25f);
        game.WaitForAnswers();
        Assert.Equal(before + 1, TrumpetManager.Owned(TrumpetMsgType.Gold_Trumepet));
    }

    [Fact]
    public void A_resident_answers()
    {
        using var game = Begin(Population.Lively);
        // The talk partner is whoever wrote the oldest public line, so this needs a population
        // that has already chatted.
        var talk = Client.Chat.PrivateChat.StartSession(Client.Chat.PublicChat.MsgList.First!.Value.Player);
        talk.SendMsg(new ChatMsg { Msg = "久仰" }, null);
        // Two lines are the player's own and the reply. No board is open, so the reply must leave
        // the unread mark set.
        game.Until(() => talk.MsgList.Count == 2, step: 0.5f);
        Assert.True(Client.Chat.NotifyMark.IsNotify);
    }

    [Fact]
    public void A_residents_hero_can_be_looked_at()
    {
        using var game = Begin(Population.Lively);
        // Residents post as game time passes, so the limit is high and the steps are long. The
        // wait ends when the newest line links a hero.
        game.Until(() => Client.Chat.PublicChat.MsgList.Last!.Value.Attachment is HeroInfo, seconds: 20_000, step: 30);
        ChatBoard.Show(1);
        game.Play(0.5f);
        game.Tap("ChatHeroCard");
        game.See("英雄详情");
    }

    [Fact]
    public void Only_elders_invite_and_an_invitation_can_be_followed()
    {
        using var game = Begin(Population.Lively, level: 29);
        // The joined player merely claims Type 1 and is refused, so the invitation awaited next
        // comes from a resident.
        game.Join(29).Refused("PublicChat.Send", Line("来吧", """{"Type":1}"""));
        game.Until(() => Client.Chat.PublicChat.MsgList.Last!.Value.Type == ChatMsgType.GuildInvite, seconds: 7200, step: 10);
        var guild = Client.Chat.PublicChat.MsgList.Last!.Value.Player.Guild!;
        ChatBoard.Show(1);
        game.Play(0.5f);
        game.Tap("加入");
        // A guild may admit at once or only take an application, and either message shows that the
        // invitation was followed.
        game.Until(() => GameHost.IsShown($"成功加入帮会“{guild.Name}”") || GameHost.IsShown($"已申请加入帮会“{guild.Name}”"));
    }

    [Fact]
    public void The_guilds_channel_closes_under_a_member_who_is_sent_away()
    {
        using var game = Begin(Population.None, level: 25);
        var master = game.Join(25);
        string guild = (string)master.Ask("Guild.CreateGuild", "听风阁", Client.Guild.DefaultIconID, "")[1]!;
        // Written before the local player joins, so seeing it later shows that a new member gets
        // the earlier lines of the channel.
        master.Ask("GuildChat.Send", Line("帮中机密"));
        ChatBoard.Show(1);
        new GuildInfo { ID = guild }.RequestJoin(null);
        // The tab of the guild channel appears only once the client knows of its membership;
        // showing the channel has to wait for that.
        game.Until(() => ChatBoard.instance!.toggles[2].Host.Active);
        ChatBoard.Show(2);
        game.See("帮中机密");

        master.Ask("Guild.KickoutMember", game.PlayerId);

        // Losing the guild moves the board from tab 2 to tab 1, hides tab 2 and empties the list,
        // so nothing said in the guild stays readable.
        game.Until(() => ChatBoard.instance!.toggles[1].IsOn && !ChatBoard.instance.toggles[2].Host.Active);
        Assert.Empty(Client.Chat.GuildChat.MsgList);
    }

    [Fact]
    public void A_bullet_is_kept_for_whoever_fights_that_map_later()
    {
        using var game = Begin();
        int map = Client.Campaign.GetNowHookCampaign()!.Data.MapID;
        var other = game.Join(30);
        // The arguments are the map, the text and the start time within the fight. A map that does
        // not exist, such as -1, is refused.
        other.Ask("BulletScreen.Insert", map, "小心红圈", 7);
        other.Refused("BulletScreen.Insert", -1, "无此关卡", 7);
        List<GameClient.BulletScreen.BulletScreenMsg>? lines = null;
        // The lines arrive through the callback, so the list stays null until then. Text and start
        // time must come back unchanged.
        Client.BulletScreen.GetMsg(map, (_, found) => lines = found);
        game.Until(() => lines is not null);
        Assert.Equal([("小心红圈", 7L)], lines!.Select(line => (line.Content, line.StartTime)));
    }
}
