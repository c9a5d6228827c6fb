/*
 * Checks the player's own mansion from both sides. Most tests tap through the real screens and
 * then compare the client's Mansion, and at times the server's record, with what should have
 * happened. Two others join a second player who sends requests straight to the server, so that its
 * refusals are seen without any screen in the way. HomeTest supplies the host, the login and Skip,
 * which lets hours pass; StartAnewWith changes the server's record and restarts the client, which
 * otherwise would not know of the change.
 */
namespace Tests.Home;

using System.Text.Json.Nodes;
using GameClient;
using GameUI;
using LocalServer;
using LocalServer.Game;

[Collection("client")]
public sealed class OwnHomeTests : HomeTest
{
    [Fact]
    public void A_mansion_is_founded_by_its_name_and_its_pond_stands_after_the_wait()
    {
        Begin(52);
        HomeBoard.Show();
        Game.See("需要首先创建家园");
        // The founding dialog is reached through the item's own list of ways to get it, which must
        // hold exactly one way that leads to the mansion.
        Client.Item.Item(HolyDew)!.GetWayInfo.GetWayList.OfType<ItemGetWayHome>().Single().BtnClick();
        Game.Type("InputField", "听雨轩");
        Game.Tap("确定");
        Game.See("txtHomeName > 听雨轩");
        Game.OnServer(me => Assert.Equal(1, me.Progress("AdmireStarLevel")));

        Game.Tap("btnPracticePond");
        Game.Tap("确定");
        // The server has to confirm the start before time is skipped, or the hour would pass
        // before the building has begun.
        Game.Until(() => Mansion.PracticePond.IsInUpgrade);
        Skip(1);
        Game.See("升级完毕");
        // The first tap on the finished pond has to lead on to its board, already at level 1.
        Game.Tap("btnPracticePond");
        Game.See("建筑等级：Lvl1");

        Assert.Equal(UIType.Menu_HomePracticePond, UI.Dialog.CurrentMenu);
    }

    [Fact]
    public void A_dirty_mansion_keeps_its_owner_out_until_he_has_swept()
    {
        Begin();
        Skip(48);
        HomeBoard.Show();
        // The dot is lit although the door is shut: dirt bars the way in, not the notice.
        Assert.True(Mansion.AdmireStar.IsNotify);
        Game.Tap("btnAdmireStar");
        // Half a second gives a wrongly opened board time to appear; checked at once, the test
        // could pass too early.
        Game.Play(0.5f);
        Assert.Equal(UIType.Menu_Home, UI.Dialog.CurrentMenu);

        Game.Tap("btnClr");
        // Two days have brought the cleanness down to 0, and a sweep adds 10. The second one has
        // to be confirmed with butOK, and 20 is the value that opens the star terrace.
        Game.Until(() => Mansion.CleanValue == 10);
        Game.Tap("btnClr");
        Game.Tap("butOK");
        Game.Until(() => Mansion.CleanValue == 20);
        Game.Tap("btnAdmireStar");
        Game.See("开启");
    }

    [Fact]
    public void A_notice_ends_where_the_server_would_refuse_it()
    {
        Begin();
        HomeBoard.Show();
        Game.Tap("留言");
        Game.Type("IpfInput", new string('长', 60));
        Game.Tap("确定");
        // Sixty characters are typed and fifty arrive. The server refuses 51, so the client has to
        // cut the text before sending it.
        Game.Until(() => Mansion.Family.Message == new string('长', 50));
    }

    [Theory]
    [InlineData(0, "立即开启")]
    [InlineData(4, "开启")]
    public void A_chest_opens_once_for_keys_or_after_its_wait(int hours, string button)
    {
        Begin();
        var place = Mansion.AdmireStar.HomeChestList[0];
        var key = place.Chest!.Currency;
        // Worked out beforehand, because the chest leaves its place when it is opened. Only
        // opening at once costs keys; after four hours the number must stay as it was.
        int keys = key.NowAmount - (hours == 0 ? place.Chest.Cost : 0);
        HomeAdmireStarBoard.Show();
        Skip(hours);

        Game.See(button);
        Game.Expect("Pack with ID");
        // The next exchange is repeated on purpose, and the client is expected to log an error
        // about the pack. The chest must still open once, and the keys be paid once, in the client
        // and on the server.
        Game.Server.GameFaults.Next(Fault.Repeat);
        Game.Tap(button);
        Game.Until(() => UI.Dialog.CurrentDialog == UIType.Dialog_ChestItem);

        Assert.Equal((false, keys), (place.HasChest, key.NowAmount));
        Game.OnServer(me => Assert.Equal(keys, me.Amount(key.ID)));
    }

    [Fact]
    public void A_hero_trains_through_a_restart_and_comes_out_with_the_experience_of_his_hours()
    {
        Begin();
        HomePracticePondBoard.Show(Mansion.PracticePond);
        Game.Tap("修炼");
        // Confirmed too early on purpose: without a hero the dialog only asks for one.
        Game.Tap("确定");
        Game.See("请选择英雄");
        Game.Tap("CommonHeroIcon");
        Game.See("goHeroIcon");
        Game.Tap("确定");
        Game.Tap("吐纳 > 选择");
        Game.Tap("完成");
        Game.See("修炼未完成");

        Game.Restart();
        Game.Login();
        // Found anew after the restart, since the training must come from the server's record and
        // the objects of the former session no longer count.
        var hero = Assert.Single(Client.Me.GetMyHeros(), hero => hero.isPractic);
        long before = hero.Level.Exp;
        Skip(2);
        HomePracticePondBoard.Show(Mansion.PracticePond);
        Game.Tap("完成");
        Game.See("修炼完成");

        // Two hours at 1500 for each level of the pond: a pond of level 1 adds 3000. The hero must
        // be idle again as well.
        Assert.Equal((true, before + 2 * 1500 * Mansion.PracticePond.Level), (hero.IsIdle, hero.Level.Exp));
    }

    [Fact]
    public void The_last_watering_mails_the_wish_and_frees_its_slot()
    {
        Begin();
        var (tree, slot) = (Mansion.FateTreeInfo, Mansion.FateTreeInfo.items[0]);
        // Only the server learns that one more watering is enough and what the wish is. The client
        // still holds its old numbers, so the result has to come from the server's answer.
        Game.OnServer(me =>
        {
            var plant = me.State["Home"]!["FateTree"]!["GrowItems"]!["0"]!;
            plant["NeedNum"] = 1;
            plant["ItemID"] = 102;
            plant["Amount"] = 60;
        });

        tree.WaterItem(slot, null);
        Game.Until(() => !slot.HaveItem);

        // The slot is free again, but the tree still has to rest: a fulfilled wish doesn't lift
        // the wait between waterings.
        Assert.Equal((0, FateTreeInfo.WaterState.CD), (slot.WaterValue, tree.NowWaterState));
        Game.OnServer(me => Assert.Equal("[[102,60]]", me.Mails.Single(mail => (string?)mail!["Title"] == "结缘树结果")!["Attachment"]!.ToJsonString()));
    }

    [Fact]
    public void A_building_at_its_top_offers_nothing_more()
    {
        Begin();
        // Read while the client still runs, because the change below is carried out on the server
        // and followed by a restart.
        int top = Mansion.Family.MaxLevel;
        StartAnewWith(me => me.State["Home"]!["Family"]!["Level"] = top);
        HomeFamilyBoard.Show(Mansion.Family);
        Game.Tap("已满级");
        Game.See("已达最高等级");
        Assert.False(Mansion.Family.IsNotify);
    }

    [Fact]
    public void Whoever_has_nothing_is_told_what_is_short()
    {
        Begin();
        int[] means = [101, 102, 31302, 31702, HolyDew, JadeSpring];
        StartAnewWith(me =>
        {
            // The counters for sweeping and watering are raised along with emptying the purse, so
            // that the next sweep asks for gold and the next watering for ingots. The main house
            // at level 2 is what holds back the other building.
            foreach (int item in means) new Receipt(me).Take(item, item == 101 ? Owned(item) : me.Amount(item));
            me.Today.Object("Home")["CleanedByMyselfNum"] = 8;
            me.Today.Object("Home")["WaterNum"] = 3;
            me.State["Home"]!["Family"]!["Level"] = 2;
        });

        (string Tip, string[] Taps)[] cases =
        [
            ("金币数量不足", ["btnClr"]),
            ("需要主屋更高等级", ["btnAdmireStar", "btnUpGrade", "确定"]),
            ("木匣不足", ["btnAdmireStar", "放入木匣"]),
            ("银钥匙不足", ["btnAdmireStar", "立即开启"]),
            ("元宝数量不足", ["btnPracticePond", "解锁"]),
            ("需要物品元宝", ["btnFateTree", "imgWater"]),
            ("需要结缘树更高等级", ["btnFateTree", "imgAdd", "5级 > itemIcon"]),
            ("物品不足", ["btnFateTree", "imgAdd", "itemIcon", "确认"]),
        ];
        foreach (var (tip, taps) in cases)
        {
            // Back to the start before each case, since the taps are counted from the home board
            // and the case before may have left a dialog open.
            UI.Dialog.UIBackTo();
            HomeBoard.Show();
            foreach (var tap in taps) Game.Tap(tap);
            Game.See(tip);
        }

        // The callback runs only when a training is really chosen, so it fails the test if the
        // missing water is overlooked.
        HomePracticeItemDialog.Show(_ => Assert.Fail("Nobody trains without water."));
        Game.Tap("选择");
        Game.See("物品玉泉不足");
        Game.See("获取途径");

        HomeBoard.Show();
        Game.Tap("btnChgName");
        Game.Type("InputField", "别院");
        Game.Tap("确定");
        Game.Tap("butOK");
        Game.Until(() => UI.Dialog.IsOnTop(DiamondDialog.ThisInfo.Type));
    }

    [Fact]
    public void The_server_checks_what_the_screens_check()
    {
        Begin();
        var owner = Game.Join(60);
        var fighting = owner.Snapshot["Campaign"]!["Team"]!.AsArray().Select(hero => (int?)hero).ToList();
        // Heroes in the campaign are refused for a reason of their own, so the cases about the
        // pond need others. Empty places in the team are null, hence the nullable numbers.
        int[] idle = [.. owner.Snapshot["Hero"]!.AsObject().Select(hero => int.Parse(hero.Key)).Where(hero => !fighting.Contains(hero))];
        // These four requests prepare the refusals below: an occupied grid with a hero in
        // training, a tree that has to rest, an upgrade under way and a name already in use.
        owner.Ask("Home.PutInHero", 1, idle[0], 1);
        owner.Ask("Home.WaterMyItem", 0);
        owner.Ask("Home.AdmireStar");
        owner.Ask("Home.ChangeName", "别院");

        (string Refusal, string Route, JsonNode[] Arguments)[] cases =
        [
            ("已经拥有仙府！", "CreateHome", ["别院"]),
            ("名称未更改！", "ChangeName", ["别院"]),
            ("内容含有非法字符！", "ChangeName", ["<b>别院"]),
            ("内容过长！", "SetNotice", [new string('长', 51)]),
            ("正在升级中", "AdmireStar", []),
            ("升级尚未完成！", "FinishAdmireStarUp", []),
            ("升级尚未完成！", "FinishFamilyUp", []),
            ("该位置已有宝箱！", "PutInChest", [0, 1]),
            ("未解锁需要更高等级慕星台", "PutInChest", [4, 1]),
            ("宝箱尚未解锁！", "OpenChest", [0]),
            ("该位置没有宝箱！", "OpenChestNow", [1]),
            ("该位置已经解锁！", "UnlockPracticGrid", [1]),
            ("该位置无法修炼！", "PutInHero", [1, idle[1], 1]),
            ("该位置无法修炼！", "PutInHero", [3, idle[1], 1]),
            ("英雄正在修炼中", "PutInHero", [2, idle[0], 1]),
            ("英雄当前在主线战斗中", "PutInHero", [2, fighting[0]!.Value, 1]),
            ("需要修炼池更高等级", "PutInHero", [2, idle[1], 4]),
            ("修炼未完成", "TakeOutHero", [1, idle[0]]),
            ("已有物品", "GrowItem", [0, 102, 1]),
            ("需要结缘树更高等级", "GrowItem", [1, 102, 5]),
            ("需要结缘树更高等级", "GrowItem", [3, 102, 1]),
            ("浇水CD中", "WaterMyItem", [0]),
            ("对方不是你的好友！", "VisitFriend", [Game.PlayerId]),
        ];
        // All cases run against the same player one after another, so they rely on a refused
        // request changing nothing.
        Assert.All(cases, one => Assert.Equal(one.Refusal, owner.Refused("Home." + one.Route, one.Arguments)));

        // Two days finish the upgrade and the training, but also let the mansion grow dirty.
        // Chests need 20 and the tree 30, while taking out the hero and finishing the upgrade
        // still work, each just once.
        Game.Time.Advance(TimeSpan.FromDays(2));
        Assert.Equal("清洁度达到 20 才可进入，请先打扫", owner.Refused("Home.PutInChest", 1, 1));
        Assert.Equal("清洁度达到 30 才可进入，请先打扫", owner.Refused("Home.WaterMyItem", 0));
        owner.Ask("Home.TakeOutHero", 1, idle[0]);
        owner.Refused("Home.TakeOutHero", 1, idle[0]);
        owner.Ask("Home.FinishAdmireStarUp");
        owner.Refused("Home.FinishAdmireStarUp");
        // Counts from 1, so there is one sweep fewer than entries in the price list: nine entries
        // would allow eight. The next one is refused.
        for (int sweep = 1; sweep < Client.Home.CleanCosts.Count; sweep++) owner.Ask("Home.ClearMySelf");
        Assert.Equal("今日清扫次数已达上限", owner.Refused("Home.ClearMySelf"));
    }

    [Fact]
    public void A_hero_either_trains_or_is_dispatched()
    {
        Game.Begin(60);
        Game.Login();
        var owner = Game.Join(60);
        var task = owner.Ask("Immortal.UpdateInfo")[0]![0]!;
        int id = (int)task["ID"]!, type = (int)task["Require"]![0]!;
        var fighting = owner.Snapshot["Campaign"]!["Team"]!.AsArray().Select(hero => (int?)hero).ToList();
        // Takes the first hero outside the campaign who has all the bits of the required type: 6
        // fits a type of 4, since 6 & 4 is 4, and 3 doesn't.
        int hero = owner.Snapshot["Hero"]!.AsObject().Select(one => int.Parse(one.Key))
            .First(one => !fighting.Contains(one) && (Client.Hero.Item(one)!.Data.HeroType & type) == type);

        owner.Ask("Immortal.Start", id, new JsonArray(hero));
        Assert.Equal("英雄当前在勤务殿任务中", owner.Refused("Home.PutInHero", 1, hero, 1));
        // Giving up the task must set the hero free at once, or the training that follows would be
        // refused. Then the same ban is checked the other way round.
        owner.Ask("Immortal.GiveUp", id);
        owner.Ask("Home.PutInHero", 1, hero, 1);
        Assert.Equal("英雄正在修炼中", owner.Refused("Immortal.Start", id, new JsonArray(hero)));
    }
}
