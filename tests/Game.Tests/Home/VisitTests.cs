/*
 * Checks what friends may do in each other's mansions and what both sides see of it. The client
 * plays one player through the screens, while an OtherPlayer speaks to the server directly and
 * collects what it pushes to him. Friendship has to be made first, as visits and help depend on
 * it. Some tests let the client be the helper, others the one who is helped, and the limits are
 * checked on the server alone.
 */
namespace Tests.Home;

using GameClient;
using GameUI;
using LocalServer.Game;

[Collection("client")]
public sealed class VisitTests : HomeTest
{
    [Fact]
    public void The_player_helps_a_friend_in_all_three_ways_and_the_friend_hears_of_each()
    {
        Begin();
        var friend = NewFriend();
        // Counted before the first help, as each of the three kinds brings a gift in return.
        var before = (Spring: Owned(JadeSpring), Dew: Owned(HolyDew));
        Visit(friend);

        Help("btnClr", "已经为他清扫过了");
        Game.Tap("btnAdmireStar");
        Help("加速", "每日只能帮助同一好友加速一次");
        UI.Dialog.CloseUI();
        Game.Tap("btnFateTree");
        Game.Tap("imgWater");
        // Watering is confirmed in a dialog. The second attempt is refused before that dialog
        // opens, so it has to tap the tree's button again and not butOK.
        Help("butOK", "每日只能给每位好友浇一次水", again: "imgWater");

        var pushes = friend.Pushes("Home.OnChange");
        var (first, last) = (pushes[0][2]!, pushes[^1][2]!);
        // Four pushes for one visit and three deeds, numbered in the order in which they happened.
        // The first shows the mansion before any help, the last with all of it.
        Assert.Equal([0, 1, 2, 3], pushes.Select(push => (int)push[1]!));
        Assert.Equal((int)first["CleanValue"]! + 10, (int)last["CleanValue"]!);
        Assert.Equal((600, 1), ((int)last["AdmireStar"]!["Chest"]!["0"]!["Accelerate"]!, (int)last["FateTree"]!["GrowItems"]!["0"]!["WaterNum"]!));

        Game.Restart();
        Game.Login();
        // Compared after a restart, so both the gifts and the lists of friends already helped must
        // have been kept by the server.
        Assert.Equal((before.Spring + 2, before.Dew + 1), (Owned(JadeSpring), Owned(HolyDew)));
        Assert.All([FamilyInfo.ClearFriends, AdmireStarInfo.AccelerateFriends, FateTreeInfo.WaterFriends], helped => Assert.Equal([friend.Id], helped));

        // Helps once, takes the thanks, then tries again and expects the refusal. The thanks must
        // be closed first, as they lie over the button.
        void Help(string button, string refusal, string? again = null)
        {
            Game.Tap(button);
            Game.See("好友的谢礼");
            Game.Tap("确定");
            Game.Tap(again ?? button);
            Game.See(refusal);
        }
    }

    [Fact]
    public void What_a_friend_does_shows_on_the_screens_that_are_open()
    {
        Begin();
        var friend = NewFriend();
        int clean = Mansion.CleanValue;
        HomeFamilyBoard.Show(Mansion.Family);
        Game.See("还没有人来过");
        // The friend comes twice but counts as one visitor, with one line in the log.
        friend.Ask("Home.VisitFriend", Game.PlayerId);
        friend.Ask("Home.VisitFriend", Game.PlayerId);
        friend.Ask("Home.ClearFriend", Game.PlayerId);
        Game.See($"txtClean > {clean + 10}");
        Assert.Equal(1, FamilyInfo.VisitorCount);
        Assert.Equal([(HomeLogType.Pass, friend.Name), (HomeLogType.Sweep, friend.Name)], Mansion.Family.HomeLogs.Select(line => (line.Type, line.NickName)));

        HomeAdmireStarBoard.Show();
        Game.Tap("放入木匣");
        // Only six minutes pass, so it is the friend's help that finishes the chest. It lies in
        // place 1, because place 0 was taken from the start.
        Skip(0.1);
        friend.Ask("Home.AccelerateFriend", Game.PlayerId, 1);
        Game.See("解锁完毕", seconds: 1);

        HomeFateTreeBoard.Show(Mansion.FateTreeInfo);
        // One watering now fulfils the wish, so the button must vanish from the open board without
        // a tap by the player.
        Game.OnServer(me => me.State["Home"]!["FateTree"]!["GrowItems"]!["0"]!["NeedNum"] = 1);
        Game.See("imgWater");
        friend.Ask("Home.WaterFriendItem", Game.PlayerId, 0);
        Assert.False(GameHost.IsShown("imgWater"));
        Assert.Equal("每日只能给每位好友浇一次水", friend.Refused("Home.WaterFriendItem", Game.PlayerId, 0));
    }

    [Fact]
    public void The_way_back_leads_to_the_own_mansion_and_a_visit_ends_with_the_friendship()
    {
        Begin();
        var friend = NewFriend();
        Visit(friend);
        // The first step leaves the friend's mansion and the second must not leave the own one
        // behind it: the button for visiting shows that the player is at home.
        UI.Dialog.CloseUI();
        UI.Dialog.CloseUI();
        Game.See("拜\n访");

        Visit(friend);
        Game.Tap("btnFateTree");
        Game.See("imgWater");
        // The friendship ends while the player stands at the friend's tree. He must be led out to
        // the list, which is now empty.
        friend.Ask("Friend.Delete", Game.PlayerId);
        Game.See("还没有建起仙府的好友\n去主城的好友中结交52级以上的侠士吧");
    }

    [Fact]
    public void Help_is_limited_for_the_day_and_not_beyond_it()
    {
        Begin();
        var helper = NewFriend();
        // Six are one more than the highest limit of five, so there is somebody left to be
        // refused.
        var owners = Enumerable.Range(0, 6).Select(_ => Game.Join(60)).ToList();
        foreach (var owner in owners)
        {
            helper.Ask("Friend.Request", owner.Id);
            owner.Ask("Friend.Accept", helper.Id);
        }

        foreach (var (route, limit, refusal) in new[]
        {
            ("Home.ClearFriend", 3, "好友今日被清扫已达上限"),
            ("Home.AccelerateFriend", 5, "每日帮助好友加速次数已达上限"),
            ("Home.WaterFriendItem", 5, "今日给好友浇水次数已达最大"),
        })
        {
            // Indices start at 0, so with a limit of 3 the owners 0 to 2 are helped and owner 3 is
            // the first too many. He hasn't been helped that way yet, so the refusal comes from
            // the daily total.
            foreach (var owner in owners.Take(limit)) helper.Ask(route, owner.Id, 0);
            Assert.Equal(refusal, helper.Refused(route, owners[limit].Id, 0));
        }
        helper.Refused("Home.ClearFriend", helper.Id);

        Game.Time.Advance(TimeSpan.FromDays(1));
        // This owner was helped the day before, so the new day has to lift both the total and the
        // limit for a single friend.
        helper.Ask("Home.ClearFriend", owners[0].Id);
    }

    [Fact]
    public void Thanks_that_find_no_room_come_by_mail()
    {
        Begin();
        var friend = NewFriend();
        // Big stacks go in first and single pieces after them, until not even one more fits. The
        // mail is emptied so that the thanks are the only letter in the end.
        StartAnewWith(me =>
        {
            while (me.HasRoom([new Pair(JadeSpring, 999)])) new Receipt(me).Give(JadeSpring, 999);
            while (me.HasRoom([new Pair(JadeSpring, 1)])) new Receipt(me).Give(JadeSpring, 1);
            me.Mails.Clear();
        });
        int before = Owned(JadeSpring);
        Visit(friend);
        Game.Tap("btnClr");
        Game.Until(() => FamilyInfo.ClearFriends.Count == 1);

        // He is told of them all the same.
        Assert.Equal((before, UIType.Dialog_HomeSilkbagDialog), (Owned(JadeSpring), UI.Dialog.CurrentDialog));
        Game.OnServer(me => Assert.Contains($"{JadeSpring}", Assert.Single(me.Mails)!.ToJsonString()));
    }

    [Fact]
    public void What_was_missed_is_fetched_when_the_connection_is_back()
    {
        Begin();
        HomeBoard.Show();
        // Changed without a push, as if the news had been lost. Only the fetch after the
        // reconnection can bring 97 to the screen.
        Game.OnServer(me => me.State["Home"]!["CleanValue"] = 97);
        Client.DataPack.OnConnected();
        Game.See("txtClear > 97");
    }

    [Fact]
    public void The_next_player_on_the_device_has_neither_the_mansion_nor_its_dots()
    {
        Begin();
        Visit(NewFriend());
        Game.Tap("btnClr");
        Game.See("好友的谢礼");
        Assert.True(Client.Home.NotifyMark.IsNotify);

        Game.Logout();
        // The client isn't restarted between the two players, so static lists such as ClearFriends
        // live on unless the logout or the next login empties them.
        Game.Login(server: "3");
        // Three seconds let late answers and delayed dots arrive before their absence is checked.
        Game.Play(3);

        Assert.Equal((false, false, 0), (Client.Home.IsOpen, Client.Home.NotifyMark.IsNotify, FamilyInfo.ClearFriends.Count));
        Assert.False(GameHost.IsShown("btnFamily"));
    }
}
