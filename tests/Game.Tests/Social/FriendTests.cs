/*
 * Lets two accounts on one server befriend, give to and block each other. The client plays the
 * first through its screens and its Client objects, while OtherPlayer speaks to the server
 * directly with Ask, and Refused returns the message of a request that was turned down. The
 * constructor logs the client in and joins the other; Befriend makes them friends for the tests
 * that start from there. As the other's acts reach the client as pushes, the tests wait with Until
 * or See before they go on.
 */
namespace Tests.Social;

using GameClient;
using GameUI;
using LocalServer;

/// <summary>Two real accounts, of which the client plays one.</summary>
[Collection("client")]
public sealed class FriendTests : IDisposable
{
    private const int SmallPill = 30401, CostlyPill = 30405;

    private readonly GameHost game = new();
    private readonly OtherPlayer other;

    public FriendTests()
    {
        game.Begin(40, Population.None);
        game.Login();
        other = game.Join(40);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The other asks and the client accepts on the screen, which clears the request mark. The list
    /// of friends is left open, and callers rely on that when they tap its buttons.
    /// </summary>
    private FriendInfo Befriend()
    {
        other.Ask("Friend.Request", game.PlayerId);
        game.Until(() => Client.Friend.RequestMark.IsNotify);
        FriendBoard.Show();
        game.Tap("好友申请");
        game.Tap("同意");
        game.See("已同意");
        Assert.False(Client.Friend.RequestMark.IsNotify);
        game.Tap("我的好友");
        return Client.Friend.Item(other.Id)!;
    }

    [Fact]
    public void Somebody_found_by_name_is_asked_once_and_appears_when_he_accepts()
    {
        FriendBoard.Show();
        game.Tap("查找好友");
        game.Tap("查找");
        game.See("请输入要查找的侠士昵称或ID");
        game.Type("inputName", other.Name);
        game.Tap("查找");
        game.Tap("申请");
        // The button has changed its words but can still be tapped. This second tap must bring
        // only a message, so the other has received a single request.
        game.Tap("已申请");
        game.See("对方已在申请列表之中");
        Assert.Single(other.Pushes("Friend.OnRequest"));

        game.Tap("我的好友");
        game.See("当前无好友");
        // The board stays open and isn't touched, so both the new friend and his removal must
        // appear by pushes alone.
        other.Ask("Friend.Accept", game.PlayerId);
        game.See("送物品");
        other.Ask("Friend.Delete", game.PlayerId);
        game.See("当前无好友");
    }

    [Fact]
    public void Experience_goes_each_way_once_a_day()
    {
        var friend = Befriend();
        game.Tap("赠经验");
        // Until the answer is in, the client still takes the friend for one who can be given to,
        // and giving to all would not find the list empty.
        game.Until(() => !friend.CanSendExp);
        game.Tap("一键赠送");
        game.See("没有可赠送侠士经验");
        Assert.Single(other.Pushes("Friend.OnReceiveExp"));

        other.Ask("Friend.SendExp", game.PlayerId);
        Assert.Equal("今天已经赠送过了！", other.Refused("Friend.SendExp", game.PlayerId));
        game.Until(() => Client.Friend.FriendMark.IsNotify);
        game.Tap("一键领取");
        game.See("成功领取 500 个侠士经验");
        Assert.False(Client.Friend.FriendMark.IsNotify);

        // What nobody collects adds up.
        for (int day = 0; day < 2; day++)
        {
            // The button comes back only once the client has noticed the new day. Then the other
            // sends again, and two days of 500 make 1000.
            game.Time.Advance(TimeSpan.FromDays(1));
            game.See("赠经验");
            other.Ask("Friend.SendExp", game.PlayerId);
        }
        game.Until(() => Client.Friend.FriendMark.IsNotify);
        game.Tap("一键领取");
        game.See("成功领取 1000 个侠士经验");
    }

    [Fact]
    public void Open_screens_follow_a_friendship_that_begins_or_ends()
    {
        Client.Friend.RequestFriend(new PlayerInfo { PlayerID = other.Id }, null);
        // The other's data is turned into text and parsed again, because the snapshot and the
        // client use different JSON types.
        ChatPlayerInfoDialog.Show(PlayerInfo.Read<PlayerInfo>(NorPlugin.Data.Json.JObject.Parse(other.Snapshot["Player"]!.ToJsonString())!), null);
        game.See("添加好友");

        other.Ask("Friend.Accept", game.PlayerId);
        game.See("删除好友");
        SendGiftDialog.Show(Client.Friend.Item(other.Id)!);
        game.See("btnSend");

        other.Ask("Friend.Delete", game.PlayerId);
        // The gift window must close by itself when the friendship ends, while the player's window
        // below it only changes its button.
        game.Until(() => !GameHost.IsShown("btnSend"));
        game.See("添加好友");
    }

    [Fact]
    public void A_costly_gift_is_paid_for_by_who_takes_it()
    {
        var friend = Befriend();
        var (pills, gems) = (Client.Item.Item(CostlyPill)!.NowAmount, Client.Me.Gem.Amount);
        other.Ask("Friend.GiveItem", game.PlayerId, CostlyPill, 2);
        game.Tap("goGetGift");
        game.Tap("btnTake");
        game.See("获得礼物");
        // The taker pays 10 gems for each of the two pills.
        Assert.Equal((pills + 2, gems - 20, false), (Client.Item.Item(CostlyPill)!.NowAmount, Client.Me.Gem.Amount, friend.HasGift));
    }

    [Fact]
    public void A_gift_waits_for_room_and_is_taken_once()
    {
        Befriend().GiveItem(Client.Item.Item(SmallPill)!, 3, null);
        game.WaitForAnswers();
        // Runs on the server's stage, first making the change, if any, to the other player and
        // then returning how many small pills he has.
        int Pills(Action<LocalServer.Game.Player>? change = null)
        {
            int amount = 0;
            game.Server.Stage(1, world =>
            {
                change?.Invoke(world.Enter(other.Id));
                amount = world.Enter(other.Id).Amount(SmallPill);
            });
            return amount;
        }
        int full = Pills(him =>
        {
            // His pills are removed and whole stacks added until not even one more fits. The limit
            // of 1000 rounds ends the loop if room never runs out.
            var pill = him.World.Tables.Item(SmallPill);
            him.ChangeStack(pill, -him.Amount(SmallPill));
            for (int stack = 0; stack < 1000 && him.HasRoom(pill, 1); stack++) him.ChangeStack(pill, pill.Int("MaxAmount"));
        });

        Assert.Equal("背包空间不足！", other.Refused("Friend.GetItem", game.PlayerId, 1));
        // Taking three pills away makes room for exactly the three of the gift. The refused
        // attempt before must have left the gift in place, and taking it fills the bag again.
        Pills(him => him.ChangeStack(him.World.Tables.Item(SmallPill), -3));
        other.Ask("Friend.GetItem", game.PlayerId, 1);

        Assert.Equal("礼物不存在！", other.Refused("Friend.GetItem", game.PlayerId, 1));
        Assert.Equal(full, Pills());
    }

    [Fact]
    public void Blocking_ends_a_friendship_returns_the_gifts_and_bars_new_requests()
    {
        var friend = Befriend();
        var pill = Client.Item.Item(SmallPill)!;
        int before = pill.NowAmount;
        friend.GiveItem(pill, 3, null);
        // Waits until the pills have left the bag, so that the gift is with the server before the
        // friendship ends.
        game.Until(() => pill.NowAmount == before - 3);
        other.Ask("Friend.SendExp", game.PlayerId);

        Client.Friend.AddBlackList(friend, null);
        game.See("当前无好友");
        Assert.True(Client.Friend.IsInBlackList(other.Id));
        Assert.Equal("对方拒绝了你的申请", other.Refused("Friend.Request", game.PlayerId));
        // The gift can't be taken any more once the friendship is over; it goes back to the giver
        // by mail.
        Assert.Equal("对方不是你的好友！", other.Refused("Friend.GetItem", game.PlayerId, 1));

        MailBoard.Show();
        game.See("礼物退回");
        game.See("故友的心意");
        game.Tap("btnAllRead");
        // Reading the mail returns the three pills, so the amount is again what it was before the
        // gift.
        game.Until(() => pill.NowAmount == before);
    }
}
