/*
 * Plays the mail system end to end: a mail is put in on the server, and the test then reads,
 * claims or sorts it through the client's board and Client.Mailbox. Each test gets its own
 * GameHost, logged in at level 60 with Population.None, and Dispose ends it. The client is reached
 * through static members, so the tests share the "client" collection, which xUnit runs one at a
 * time.
 */
namespace Tests.Social;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using LocalServer;
using Pair = LocalServer.Game.Pair;

[Collection("client")]
public sealed class MailTests : IDisposable
{
    private readonly GameHost game = new();

    public MailTests()
    {
        game.Begin(60, Population.None);
        game.Login();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Mail_that_comes_while_the_client_sets_itself_up_is_announced()
    {
        // The login is taken in single steps here, so that the mail can be sent while IsHurrying
        // is true; a plain Login would run past that moment.
        game.Restart();
        game.LoginAccount();
        Client.Network.DoLoginGameServer(null);
        game.Until(() => Engine.Screen.IsHurrying);
        game.OnServer(me => me.SendMail("早到的信", "请查收。"));
        game.See("收到新的邮件，请注意查收");
    }

    [Fact]
    public void A_letter_is_read_by_opening_it_and_a_parcel_by_claiming_it()
    {
        int gems = Client.Me.Gem.Amount;
        game.OnServer(me => me.SendMail("包裹", "请查收。", new Pair(Client.Me.Gem.Data!.ID, 30)));
        MailBoard.Show();
        game.Tap("包裹");
        game.See("请查收。");

        game.OnServer(me => me.SendMail("平安信", "一切安好。"));
        // The opened parcel still counts as new because its attachment is unclaimed, so the letter
        // makes 2, not 1.
        game.Until(() => Client.Mailbox.NewMailCount == 2);
        foreach (var step in new[] { "btnMail", "确定", "关闭" }) game.Tap(step);
        MailBoard.Show();
        foreach (var step in new[] { "平安信", "关闭", "平安信", "关闭" }) game.Tap(step);

        Assert.False(GameHost.IsShown("未读"));
        Assert.Equal((gems + 30, 0, false), (Client.Me.Gem.Amount, Client.Mailbox.NewMailCount, Client.Mailbox.NotifyMark.IsNotify));
    }

    [Fact]
    public void What_came_last_stands_on_top_and_what_was_read_at_the_end()
    {
        game.OnServer(me => me.SendMail("早", "一"));
        game.Time.Advance(TimeSpan.FromHours(1));
        game.OnServer(me =>
        {
            me.SendMail("午", "二");
            me.SendMail("晚", "三")["AutoDestroy"] = false;
            me.SendMail("夜", "四");
        });
        MailBoard.Show();
        game.See("夜");
        Assert.Equal(["夜", "晚", "午", "早"], Titles());
        // Index 1 is 晚, which was sent with AutoDestroy set to false: it is still in the list
        // after reading and moves behind the unread mails.
        Client.Mailbox.GetMailList()[1].GetContent(null);
        game.WaitForAnswers();
        Assert.Equal(["夜", "午", "早", "晚"], Titles());

        static IEnumerable<string> Titles() => Client.Mailbox.GetMailList().Select(mail => mail.Title);
    }

    [Fact]
    public void Neither_a_full_box_nor_a_long_absence_costs_an_attachment()
    {
        const int Pill = 30401;
        int pills = Client.Item.Item(Pill)!.NowAmount;
        game.OnServer(me =>
        {
            me.SendMail("闲话", "无事。");
            // 105 parcels of 2 pills are the 210 looked for below; with the letter there are 106
            // mails.
            for (int i = 0; i < 105; i++) me.SendMail("包裹", "请查收。", new Pair(Pill, 2));
        });
        game.Time.Advance(TimeSpan.FromDays(40));
        game.Restart();
        game.Login();

        MailBoard.Show();
        game.Tap("btnAllRead");
        game.See("成功领取");
        game.See("x210");
        // A second claim of everything must add nothing, so the total stays at pills + 210.
        Client.Mailbox.GetAllAttachment(null);
        game.WaitForAnswers();

        Assert.Equal((pills + 210, 0), (Client.Item.Item(Pill)!.NowAmount, Client.Mailbox.NewMailCount));
    }

    [Fact]
    public void Equipment_waits_in_its_mail_until_the_bag_has_room_and_comes_once()
    {
        game.OnServer(me =>
        {
            // The bag is filled first, so that the claim fails. The mail holds two pieces, one as
            // an item with the ID kind.Id * 10 + 1 and one ready made in EquipAttach, hence pieces
            // + 2 at the end.
            var kind = me.World.Tables["Equip"][0];
            var asItem = new Pair(kind.Id * 10 + 1, 1);
            while (me.HasEquipRoom(1)) me.AddEquip(kind, 0, 1);
            me.SendMail("兵器", "请查收。", asItem)["EquipAttach"] = new JsonArray(me.MakePiece(kind, 3, 60));
        });
        game.Restart();
        game.Login();
        int pieces = Client.Equip.allEquipList.Count;
        MailBoard.Show();
        game.Tap("兵器");
        game.Tap("btnMail");
        game.Tap("前往扩充");
        game.Tap("扩充");
        game.See("背包扩展成功,点击领取");

        game.Tap("btnMail");
        game.See("成功领取");

        Assert.Equal(pieces + 2, Client.Equip.allEquipList.Count);
        // A fresh login reads the server's state, which shows that the pieces were neither on the
        // client alone nor given twice.
        game.Restart();
        game.Login();
        Assert.Equal((pieces + 2, 0), (Client.Equip.allEquipList.Count, Client.Mailbox.NewMailCount));
    }
}
