/*
 * Checks that nothing of one account stays in the client when another logs in on the same device.
 * LiveAmongOthers fills the first account with friends, chat, mail, a guild and changed settings,
 * and Traces turns these into names with a flag. The flags must all be set before the logout and
 * all be clear after the second login, with no Restart in between.
 */
namespace Tests.Social;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Data.Json;

[Collection("client")]
public class NextAccountTests
{
    [Fact]
    public void The_next_account_on_the_device_inherits_nothing()
    {
        using var game = new GameHost();
        game.Begin(60, Population.None);
        game.Login();
        MainUI.Show();
        LiveAmongOthers(game);
        // A trace missing here would let the check after the second login pass without testing
        // anything; selecting the names lets a failure say which one it is.
        Assert.Empty(Traces().Where(trace => !trace.IsThere).Select(trace => trace.Name));

        game.Logout();
        game.Account = game.Server.SignUp();
        game.Begin(29, Population.None);
        game.Login();
        MainUI.Show();
        game.Play(3);

        Assert.Empty(Traces().Where(trace => trace.IsThere).Select(trace => trace.Name));
        Assert.DoesNotContain(ShownElements.Texts, text => text.Contains("密语"));
    }

    private static void LiveAmongOthers(GameHost game)
    {
        var (friend, pest, stranger) = (game.Join(30), game.Join(30), game.Join(30));
        Client.Guild.CreateGuild("旧部", Client.Guild.DefaultIconID, "", _ => Client.Guild.GetMyGuildInfo(null));
        friend.Ask("Friend.Request", game.PlayerId);
        Client.Friend.RequestList[0].Accept(null);
        Client.Friend.AddBlackList(new PlayerInfo { PlayerID = pest.Id }, null);
        Client.Leaderboard.GetPlayerLevelLeaderBoard();
        // The friendship and the guild must be settled before the requests below: the friend sends
        // experience, and Client.Me.Guild is read for its ID.
        game.WaitForAnswers();
        // Nobody answers this request, so RequestList isn't empty at the logout.
        stranger.Ask("Friend.Request", game.PlayerId);
        friend.Ask("Friend.SendExp", game.PlayerId);
        friend.Ask("Guild.RequestJoinGuild", Client.Me.Guild!.ID);
        friend.Ask("GuildChat.Send", new JsonObject { ["Msg"] = "帮中密语" });
        friend.Ask("PrivateChat.Send", game.PlayerId, new JsonObject { ["Msg"] = "私下密语" });
        game.OnServer(me => me.SendMail("家书", "密语"));
        Client.Mailbox.FetchMailList(null);
        // Both switches are turned away from the state that the next account must show, so Traces
        // reads them negated.
        Client.Chat.PublicChat.IsShow = false;
        Client.BulletScreen.IsActive = false;
        Client.Bag.ApplyBagCache([new JArray { 101, 5 }]);
        game.WaitForAnswers();
    }

    private static (string Name, bool IsThere)[] Traces() =>
    [
        ("talks", Client.Chat.PrivateChat.SessionList.Count > 0),
        ("guild lines", Client.Chat.GuildChat.MsgList.Count > 0),
        ("last invitation", Client.Chat.PublicChat.lastInvite > 0),
        ("chat settings", !Client.Chat.PublicChat.IsShow),
        ("bullet switch", !Client.BulletScreen.IsActive),
        ("chat dot", Client.Chat.NotifyMark.IsNotify),
        ("friends", Client.Friend.GetFriendList().Count > 0),
        ("requests", Client.Friend.RequestList.Count > 0),
        ("black list", Client.Friend.BlackListCount > 0),
        ("friend dot", Client.Friend.NotifyMark.IsNotify),
        ("mail", Client.Mailbox.GetMailList().Count + Client.Mailbox.NewMailCount > 0),
        ("mail dot", Client.Mailbox.NotifyMark.IsNotify),
        ("guild", Client.Me.Guild is not null),
        ("guild dot", Client.Guild.NotifyMark.IsNotify),
        ("goods outside the bags", Client.Bag.GetCache().Count > 0),
        ("title dot", Client.Leaderboard.UserLevelNotify.IsNotify),
    ];
}
