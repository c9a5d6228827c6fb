/*
 * Plays the bag through its whole range: using, selling, extending, spoiling, marks for new things
 * and what waits outside for lack of room. A test builds the player's saved state as JSON with
 * Owning, changes it where needed, and hands it to the game host before logging in; Open does this
 * and goes on to the bag screen. It then acts by tapping captions or by calling the client's
 * models directly. Answers come later, so a test waits for a caption, a condition or the pending
 * answers before it reads amounts. Several tests end by restarting the game and comparing Story, a
 * text of all that the player owns.
 */
namespace Tests.Items;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using Tests.Heroes;

/// <summary>What a player does with his bag, on the real client against the real server. Afterwards both must tell the same story.</summary>
[Collection("client")]
public sealed class BagTests : IDisposable
{
    /// <summary>
    /// Lead is the id of a hero, the others are ids of items. The tests also use them as captions:
    /// tapping "30501" finds the bun in the bag.
    /// </summary>
    private const int Lead = 8001001, Gem = 102, Bun = 30501, Cake = 30504, Pill = 30401, Pouch = 33101, Box = 31302, Purse = 30201, Medicine = 33001,
        PlainStone = 21401, Set = 33701, Iron = 60101;

    /// <summary>With this experience the player may deal with the shop and smelt.</summary>
    private const long Trader = 60_000;

    /// <summary>
    /// xUnit makes a new instance of the class for every test, so no test sees what another has
    /// done to its host.
    /// </summary>
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Reads what the client believes at this moment. After a request the answer has to be awaited
    /// first, or the old amount comes back.
    /// </summary>
    private static int Amount(int item) => Client.Item.Item(item)!.NowAmount;
    private static BagInfo Bag(ItemClass kind) => Client.Bag.GetBagInfoByType(kind)!;
    private static UIType Top => UI.Dialog.CurrentDialog;

    /// <summary>
    /// Begin has to come before Login, since the state is what the player finds when he logs in.
    /// The caption with the capacity shows that the bag is open before a test taps anything in it.
    /// </summary>
    private void Open(JsonObject state)
    {
        game.Begin(state);
        game.Login();
        MainUI.Show();
        game.Tap("背包");
        game.See("容量：");
        game.Play(0.5f);
    }

    [Fact]
    public void The_filter_has_a_chip_for_things_of_the_lowest_grade()
    {
        // The iron is the counter-check: it lies on the same page and must not be chosen. The
        // three stones give a single entry, because the selection holds grids and not units.
        Open(Owning((Iron, 1), (PlainStone, 3)));
        game.Tap("材料");
        PackageBoard.instance!.BtnMutiSelect();
        game.Tap("togSelect");
        Assert.Equal([PlainStone], PackageBoard.instance.mutiSelectItem.Values.Select(grid => grid.Data.ID));
    }

    /// <summary>
    /// The result is still plain JSON, so a test can add spoiling times, bought rooms or equipment
    /// to it before Begin. The gold of 1000 is the base of the sums in the selling test.
    /// </summary>
    private static JsonObject Owning(params (int Item, int Amount)[] items) => Belongings.Player(gold: 1000, Trader, [Belongings.Hero(Lead)], items);

    /// <summary>
    /// Items without an amount are left out, so something used up reads the same as something that
    /// was never owned. The pieces of equipment are sorted, which keeps their order in the client's
    /// list from counting as a difference.
    /// </summary>
    private static string Story() => string.Join('\n',
    [
        $"{Client.Me.Gold.Value} {Client.Me.Stamina.Value}",
        .. Client.Bag.GetBagList().Select(bag => $"{bag.Data.Name} {bag.UsedRoom}/{bag.AllRoom}"),
        .. Client.Item.Items.Where(item => item.MyInfo is { Amount: > 0 })
        .Select(item => $"{item.ID}: {item.NowAmount} until {string.Join(' ', item.MyInfo!.EndTime)}"),
        .. Client.Bag.GetCache().Select(item => $"outside {item.ToArray()}"),
        .. Client.Equip.allEquipList.Select(piece => piece.ToArray().ToString()).Order(),
    ]);

    [Fact]
    public void Food_and_boxes_are_used_up()
    {
        Open(Owning((Bun, 1), (Box, 25), (Set, 1)));
        game.Tap($"{Bun}");
        game.Tap("使用");
        game.See("似乎又活力满满啦！");
        // The player starts without stamina, so the 20 come from the one bun. No dialog is left,
        // because nothing remains to be used.
        Assert.Equal((0, 20, UIType.None), (Amount(Bun), Client.Me.Stamina.Value, Top));

        // Ten at a time.
        game.Tap($"{Box}");
        game.Tap("使用");
        game.Tap("最大");
        game.See("一次性最多开启10个");
        Assert.Equal("10", UsePackageItemDialog.instance!.labUseAmount.Value);
        game.Tap("使用");
        game.See("恭喜开出以下物品");
        Assert.Equal(15, Amount(Box));
        // Ten boxes with 3 to 10 things in each give between 30 and 100 things.
        Assert.InRange(GetItemDialog.Rewards.Sum(line => line.Amount), 3 * 10, 10 * 10);
        // The player owned none of these before, so the lines must add up to what he has now. Two
        // lines may name the same item; without Distinct its amount would be counted twice.
        Assert.Equal(GetItemDialog.Rewards.Sum(line => line.Amount), GetItemDialog.Rewards.Select(line => line.Data!).Distinct().Sum(item => item.NowAmount));
        game.Tap("确定");
        game.Tap("btnClose");

        // The dialog goes with its last box.
        game.Tap($"{Set}");
        game.Tap("使用");
        game.See("恭喜获得以下物品");
        game.Tap("确定");
        game.Play(0.5f);
        Assert.Equal((UIType.None, UIType.Menu_Package), (Top, UI.Dialog.CurrentMenu));
        // The set holds six pieces, one for each place from 0 to 5 that a hero can wear, and each
        // takes a room of its own.
        Assert.Equal([0, 1, 2, 3, 4, 5], Client.Equip.allEquipList.Select(piece => piece.Data.EqIndex).Order());
        Assert.Equal(6, Bag(ItemClass.Equipment).UsedRoom);
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void Things_are_sold_one_by_one_and_by_their_grade()
    {
        // The pills fill two stacks, 99 and 31. The pouch is there to stay behind: it accounts for
        // the one used room at the end.
        Open(Owning((Pill, 130), (Purse, 2), (Pouch, 1)));
        List<string> sales = [];
        // The events are written down in the order in which they come. A sale from the dialog of
        // one item raises both kinds, a sale of many only Item_Sell, with one entry for each
        // stack.
        Client.EventMgr.AddListener(EventEnum.AllEvent, (type, args) =>
        {
            if (type is EventEnum.Item_Sell or EventEnum.Item_SellInShop)
                sales.Add($"{type} {string.Join(' ', ((List<ItemAmount>)args[0]!).Select(item => item.ToArray()))}");
        });
        game.Tap($"{Purse}");
        game.Tap("出售");
        game.See("1/2");
        game.Tap("最大");
        game.See("20000");
        // The lower of the two buttons belongs to the dialog below.
        SellDialog.instance!.BtnSell();
        game.See("出售成功");
        game.Play(0.5f);
        // The 1000 gold from the start and two purses at 10,000 make 21,000.
        Assert.Equal((0, 21_000, UIType.None), (Amount(Purse), Client.Me.Gold.Value, Top));

        // Nothing is chosen yet, so the button must ask for a choice instead of selling.
        game.Tap("批量出售");
        game.See("请先选中物品");
        // Choosing by the grade of the pill takes both of its stacks and leaves out the pouch.
        PackageBoard.instance!.GradeChose(Client.Item.Item(Pill)!.Grade, true);
        Assert.Equal([99, 31], PackageBoard.instance.mutiSelectItem.Values.Select(grid => grid.Amount));
        game.Play(0.5f);
        game.Tap("批量出售");
        // The question counts stacks: it speaks of 2 things, not of 130 pills.
        game.See("是否出售2件物品");
        game.Tap("确认");
        game.See("出售获得");
        // 130 pills at 10 gold add 1300 to the 21,000.
        Assert.Equal((0, 22_300, 1), (Amount(Pill), Client.Me.Gold.Value, Bag(ItemClass.Consumable).UsedRoom));
        Assert.Equal([$"Item_Sell [{Purse},2]", $"Item_SellInShop [{Purse},2]", $"Item_Sell [{Pill},99] [{Pill},31]"], sales);
        game.RestartUnchanged(Story);
    }

    /// <summary>
    /// One more room costs 10 gems. With 40 the player can pay and keeps 30; with 3 he is sent to
    /// buy more and throws the reward away instead.
    /// </summary>
    [Theory]
    [InlineData(40, true)]
    [InlineData(3, false)]
    public void What_finds_no_room_waits_until_the_player_decides(int gems, bool isRich)
    {
        // Every room of the bag is full, and the pouch holds only what belongs there.
        Open(Owning((Gem, gems), (Pill, 99 * 100), (Pouch, 1)));
        // The pills alone take 100 rooms with 99 in each, and the bag has 100. The place that the
        // pouch leaves when it is used up is therefore no help, and its content needs one more
        // room.
        Assert.Equal(0, Bag(ItemClass.Consumable).RemainRoom);
        Assert.True(GameHost.IsShown("满"));
        game.Tap($"{Pouch}");
        game.Tap("使用");
        game.Tap("确定");
        game.See("背包空间不足，需要扩充1个消耗品格，");
        game.Tap("前往扩充");
        game.See("未收入背包");
        Assert.Equal($"{UIType.Menu_Package} + {UIType.Dialog_GetCacheItem}", UI.Dialog.CurrentStack.ToString());
        // Kept for the comparison further down, since the cache is empty by then.
        var waiting = Assert.Single(Client.Bag.GetCache());
        // Nothing is marked yet, so keeping is refused until the entry in the list has been
        // tapped.
        game.Tap("保留");
        game.See("最少选择一个要保留的物品");
        game.Tap("CacheRewardListItem");
        game.Tap("保留");
        if (isRich)
        {
            game.See("获得");
            Assert.Equal((gems - 10, 101, 101), (Amount(Gem), Bag(ItemClass.Consumable).AllRoom, Bag(ItemClass.Consumable).UsedRoom));
            Assert.Equal(waiting.Amount, Amount(waiting.Data!.ID));
        }
        else
        {
            game.See("元宝不足，是否充值？");
            // Refusing to buy gems leads back to the dialog of the waiting things, where throwing
            // away needs a second confirmation.
            game.Tap("取消");
            game.Tap("丢弃");
            game.Tap("残忍丢弃");
            game.Until(() => Top == UIType.None);
        }
        // Both ways must leave nothing waiting: the reward is either in the bag or gone.
        Assert.Empty(Client.Bag.GetCache());
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void Each_room_costs_more_and_extending_counts_for_tasks()
    {
        Open(Owning((Gem, 100), (Iron, 1)));
        var task = TaskChecker.CreateChecker("BagExtendRoom", "", 2, new NormalTaskStat());
        task.Enabled = true;
        var bag = Bag(ItemClass.Material);
        // GetExtendCost gives the sum for that many further rooms, so the difference between 21
        // and 20 is the price of the 21st alone. The first two cost 10 gems each, the 21st costs
        // 20; in gold the sum is 0.
        Assert.Equal((0, 10 + 10, 20), (bag.GetExtendCost(5, ItemType.RewardGold), bag.GetExtendCost(2, ItemType.Gem),
            bag.GetExtendCost(21, ItemType.Gem) - bag.GetExtendCost(20, ItemType.Gem)));
        game.Tap("材料");
        PackageBoard.instance!.BtnShowBagExtendDialog();
        game.See("扩充背包");
        var dialog = Assert.IsType<BagExtendDialog>(UI.Dialog.GetBaseUI(Top));
        // The dialog begins with one room, so one step more makes two rooms for 20 gems.
        dialog.BtnAdd();
        game.See("x20");
        game.Tap("扩充");
        game.Until(() => Top == UIType.None);
        game.See("1/177");
        // The task counts extensions and not rooms: two rooms bought at once bring it to 1.
        Assert.Equal((80, 1), (Amount(Gem), task.TaskProgress));
        // The two that he has count towards the next step.
        Assert.Equal(20, bag.GetExtendCost(19, ItemType.Gem) - bag.GetExtendCost(18, ItemType.Gem));
        // Neither request goes through: the rooms, the gems and the progress of the task all stay
        // as they were. The single room after them completes the task.
        bag.Extend(300, null);
        bag.Extend(8, null);
        game.WaitForAnswers();
        Assert.Equal((177, 80, 1, false), (bag.AllRoom, Amount(Gem), task.TaskProgress, task.Completed));
        bag.Extend(1, null);
        game.WaitForAnswers();
        Assert.Equal((178, true), (bag.AllRoom, task.Completed));
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void A_bag_grows_no_further_than_the_server_lets_it()
    {
        Open(Owning((Gem, 100)));
        var bag = Bag(ItemClass.Consumable);
        // The second value is the number of rooms already bought. Taking 3 off the difference
        // between the most and the base leaves the bag three rooms short of its limit.
        bag.SetInfo([bag.Data.BagID, bag.Data.MaxRoom - bag.Data.BaseRoom - 3, bag.Data.MaxRoom]);
        // What waits outside asks for no more than that, or it could never come in.
        Assert.Equal(3, Assert.Single(Client.Bag.CalculateRooms([new(Client.Item.GetItems(ItemClass.Consumable)[0], 1_000_000)])).Room);
        // Asked for 12 rooms while 3 are left, the dialog shows the 12, adds nothing to it, and
        // can still be brought down to 11.
        BagExtendDialog.Show(bag, 12, null);
        var dialog = Assert.IsType<BagExtendDialog>(UI.Dialog.GetBaseUI(Top));
        Assert.Equal("12", dialog.txtExtend.Value);
        dialog.BtnAdd();
        Assert.Equal("12", dialog.txtExtend.Value);
        dialog.BtnReduce();
        Assert.Equal("11", dialog.txtExtend.Value);
        UI.Dialog.CloseUI();
    }

    [Fact]
    public void Heroes_drink_what_they_need_and_medicine_works_for_all()
    {
        const int potion = 30405;
        Open(Owning((potion, 5), (Medicine, 2)));
        var hero = Client.Me.GetMyHero(Lead)!;
        // A potion gives 50,000 experience and a part of one counts as a whole: 120,000 would need
        // 2.4, so 3 potions. Of the five, those beyond the need must stay in the bag.
        int most = hero.Level.GetExpByLevel(hero.Level.MaxLevel), needed = (int)Math.Ceiling(most / 50_000.0);
        var power = hero.BattlePoint;
        // Null means that the callback has not run, and Assert.False fails on null. The check
        // right after the first call thus shows that a potion without a hero is refused at once,
        // without waiting for the server.
        bool? isDrunk = null;
        Client.Bag.Item(potion)!.Use(5, [], success => isDrunk = success);
        Assert.False(isDrunk);
        Client.Bag.Item(potion)!.Use(5, [hero], success => isDrunk = success);
        game.WaitForAnswers();
        Assert.Equal((true, 5 - needed, Client.Me.MaxHeroLevel), (isDrunk, Amount(potion), (int)hero.Level));
        Assert.True(hero.BattlePoint > power);

        Client.Bag.Item(Medicine)!.Use(2, [], null);
        game.WaitForAnswers();
        // Two medicines taken together make one buff of twice 7200 seconds. The 60 seconds of
        // tolerance allow for the clock moving on while the answer is awaited.
        Assert.Equal(game.Time.GetUtcNow().ToUnixTimeSeconds() + 2 * 7200, Assert.Single(Client.Me.TimeBuff!).EndTime, 60.0);
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void A_hero_who_was_there_already_comes_as_soul_stones()
    {
        Open(Owning());
        var (reward, stone) = (Client.Item.Item(8003)!, Client.Item.Item(18003)!);
        // The same hero comes twice with a bun between them, so the second one has to be
        // recognised by what it is and not by following the first.
        List<RewardItemInfo> lines = [new(reward, 1), new(Bun, 1), new(reward, 1)];
        // The answer below is written by hand and given to the client alone. The server knows
        // neither this hero nor his stones, and the host is told to expect that difference.
        game.ExpectDifference("hero 8003001", "item 18003");
        Client.Bag.ApplyItemAmount([new JArray { 8003, 2, 30, new JArray { JObject.Parse(Belongings.Hero(8003001).ToJsonString()) } }], lines);
        Assert.NotNull(Client.Me.GetMyHero(8003001));
        // The first line stays the hero. The third now holds the stones and remembers the hero in
        // OriginItem, which the display needs to tell what they came from.
        Assert.Equal((30, null, stone, reward), (stone.NowAmount, lines[0].OriginItem, lines[2].Data, lines[2].OriginItem!.Data));
        Assert.Equal(Client.Hero.GetBaseData(8003)!.SoulStoneConvert, lines[2].Amount);
        List<(BaseHeroData, ItemAmount?)> met = [];
        Client.EventMgr.OnGetNewHero = (hero, line) => met.Add((hero, line));
        foreach (var line in lines) line.OnUIGet();
        // The hero is announced twice: without a line when he is new, and with the converted line
        // when he was there already. The bun announces nobody.
        Assert.Equal([(Client.Hero.GetBaseData(8003)!, null), (Client.Hero.GetBaseData(8003)!, lines[2])], met);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void New_things_are_marked_until_the_player_has_seen_them()
    {
        Open(Owning((Box, 9), (Set, 1)));
        // What the player had when he logged in does not count as new.
        Assert.False(Client.Bag.NotifyMark);
        foreach (var gift in (int[])[Box, Set])
        {
            Client.Bag.Item(gift)!.Use(Amount(gift), [], null);
            game.WaitForAnswers();
        }
        var piece = Client.Equip.allEquipList[0];
        EquipInfoTipDialog.Show(piece, null);
        UI.Dialog.CloseUI();
        // Looking at one piece clears its own mark, while the mark for equipment stays lit for the
        // other five.
        Assert.Equal((false, true), (piece.Notify!.IsNotify, Client.Bag.NewEquipNotify.IsNotify));

        Restart();
        Assert.Equal(5, Client.Equip.allEquipList.Count(seen => seen.Notify));
        Assert.True(Client.Bag.NewMaterialItemNotify && Client.Bag.NewConsumableItemNotify);
        game.Tap("背包");
        game.Tap("材料");
        game.Tap("装备");
        // Visiting the pages is not enough: the mark stays while the bag is open and goes out
        // after the player has left for the city.
        Assert.True(Client.Bag.NotifyMark);
        game.Tap("主城");
        game.Until(() => !Client.Bag.NotifyMark);

        Restart();
        Assert.False(Client.Bag.NotifyMark);

        void Restart()
        {
            game.Restart();
            game.Login();
            MainUI.Show();
        }
    }

    [Fact]
    public void The_handbook_shows_its_pages_and_leads_back_to_the_same_bag()
    {
        Open(Owning((Iron, 1)));
        game.Tap("材料");
        game.Tap("图鉴");
        game.Tap("项链");
        game.Play(1);
        var page = BookBoard.instance!.scrollContent;
        Assert.Equal(Client.Item.Items.Count(item => item is { InBook: true, KindInBook: EquipmentType.Necklace }), page.GetDataLength());
        // A cell is named after the id of its item, so the item can be found again from the name.
        Assert.All(page.GetItemList(), cell => Assert.Equal(EquipmentType.Necklace, Client.Item.Item(int.Parse(cell.Host.Name))!.KindInBook));
        UI.Dialog.CloseUI();
        game.See($"{Iron}");
        // Page 1 is the one with the materials that was open before the handbook.
        Assert.Equal(1, PackageBoard.instance!.currentTag);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Sources_of_an_item_lead_to_each_other()
    {
        Open(Owning((Iron, 1)));
        game.Tap("材料");
        game.Tap($"{Iron}");
        game.See("获取途径");
        game.Tap("铁匣");
        game.See("拥有 0 件");
        Assert.Equal(UIType.Dialog_ItemInfoTip, Top);
        // Closing the box's tip uncovers the tip of the iron again, and the next tap is meant for
        // that one.
        UI.Dialog.CloseUI();
        game.Tap("闯荡");
        game.See("掉落关卡");
        Assert.Equal(Client.Item.Item(Iron)!.GetWayInfo.DroppedCampaigns.Count,
            ((GetWayCampaignListDialog)UI.Dialog.GetBaseUI(Top)!).loopListCampaign.GetDataLength());
        UI.Dialog.CloseUI();
        game.See("获取途径");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Spoilt_food_is_taken_back_and_not_eaten()
    {
        var now = game.Time.GetUtcNow().ToUnixTimeSeconds();
        var state = Owning((Cake, 3));
        // Each unit has its own end. After 90 seconds two of the three cakes are spoilt and one is
        // good.
        state["Bag"]![$"{Cake}"]!["EndTime"] = new JsonArray(now + 60, now + 60, now + 9000);
        Open(state);
        game.Play(90, step: 1);
        bool? isEaten = null;
        Client.Bag.Item(Cake)!.Use(1, [], success => isEaten = success);
        // The refusal comes at once. It also has the server take back the two spoilt cakes, which
        // is why one is left and no stamina gained once the answers are in.
        Assert.False(isEaten);
        game.WaitForAnswers();
        Assert.Equal((1, 0), (Amount(Cake), Client.Me.Stamina.Value));
        Client.Bag.Item(Cake)!.Use(1, [], success => isEaten = success);
        game.WaitForAnswers();
        Assert.Equal((true, 0), (isEaten, Amount(Cake)));
        Assert.InRange(Client.Me.Stamina.Value, 30, 35);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Eaten_food_does_not_spoil_the_rest()
    {
        var now = game.Time.GetUtcNow().ToUnixTimeSeconds();
        var state = Owning((Cake, 2));
        // The first meal must take the cake that spoils sooner. If it took the other, the one left
        // would be spoilt after 90 seconds and the second meal refused.
        state["Bag"]![$"{Cake}"]!["EndTime"] = new JsonArray(now + 60, now + 9000);
        Open(state);
        List<bool> eaten = [];
        Client.Bag.Item(Cake)!.Use(1, [], eaten.Add);
        game.Play(90, step: 1);
        Client.Bag.Item(Cake)!.Use(1, [], eaten.Add);
        game.WaitForAnswers();
        Assert.Equal([true, true], eaten);
    }

    [Fact]
    public void No_bag_grows_beyond_its_limit_however_many_rooms_are_asked_for()
    {
        var state = Owning((Gem, 500));
        state["BagRoom"] = new JsonObject { ["1"] = new JsonObject { ["ExtendRoom"] = 10 } };
        game.Begin(state);
        game.Login();
        bool? isExtended = null;
        // Added to the 10 rooms already bought, this number overflows an int and becomes
        // -2147483644, which would pass a plain check against the limit. The bag must stay at 100
        // + 10 rooms.
        Bag(ItemClass.Consumable).Extend(int.MaxValue - 5, success => isExtended = success);
        game.WaitForAnswers();
        Assert.Equal((false, 110), (isExtended, Bag(ItemClass.Consumable).AllRoom));
    }

    [Fact]
    public void A_full_bag_that_grows_is_no_longer_marked_as_full()
    {
        var pieces = new JsonObject();
        // A piece of equipment does not stack, so a hundred of them fill the bag.
        for (int i = 1; i <= 100; i++) pieces[$"{i}"] = Belongings.Piece(2001, 1, 1, 1.5);
        var state = Owning((Gem, 100));
        state["Equip"] = new JsonObject { ["2001"] = pieces };
        Open(state);
        // The marks are collected once from the tabs and the entries of the bag, and the same
        // objects are looked at again after it has grown.
        SceneObject[] marks = [.. PackageBoard.instance!.scrollTags.GetItemList().OfType<PackageTypeTagItem>().Select(tab => tab.goFull),
            .. PackageBoard.instance.Host.Parent!.AllBelow<PackageName>().Select(entry => entry.goFull!)];
        Assert.Equal(2, marks.Count(mark => mark.Active));
        Bag(ItemClass.Equipment).Extend(1, null);
        game.WaitForAnswers();
        Assert.DoesNotContain(marks, mark => mark.Active);
    }

    [Fact]
    public void What_waits_goes_into_the_free_rooms_of_a_bag_that_can_grow_no_more()
    {
        var state = Owning();
        state["BagRoom"] = new JsonObject { ["1"] = new JsonObject { ["ExtendRoom"] = 200 } };
        // Three dollar signs mean that a value needs three braces, which leaves the braces of the
        // JSON as they are.
        state["CacheData"] = JsonNode.Parse($$$"""{"BagCache":{"Items":[[{{{Pill}}},7]]}}""");
        game.Begin(state);
        game.Login();
        List<ItemAmount> waiting = [.. Client.Bag.GetCache()];
        // The player has no gems at all, so the pills can come in only if no room has to be paid
        // for.
        Client.Bag.ExtendBagsAndGetCache(Client.Bag.CalculateRooms(waiting), Gem, waiting, null);
        game.Until(() => Amount(Pill) == 7, seconds: 2);
    }

    [Fact]
    public void A_medicine_is_taken_again_only_when_it_has_worn_off_and_then_works_once()
    {
        game.Begin(Owning((Medicine, 3)));
        game.Login();
        List<bool> taken = [];
        // The hours are the waits before each dose. One dose lasts 7200 seconds: the second
        // follows at once and is refused, the third comes after three hours and works, with one
        // buff in the list and not two.
        foreach (var hours in new[] { 0, 0, 3 })
        {
            game.Step(hours * 3600);
            Client.Bag.Item(Medicine)!.Use(1, [], taken.Add);
            game.WaitForAnswers();
        }
        Assert.Equal([true, false, true], taken);
        Assert.Single(Client.Me.TimeBuff!);
    }

    [Fact]
    public void A_medicine_is_taken_from_the_bag()
    {
        Open(Owning((Medicine, 2)));
        game.Tap($"{Medicine}");
        game.Tap("使用");
        game.See("使用成功啦");
        Assert.Single(Client.Me.TimeBuff!);
        Assert.Equal(1, Amount(Medicine));
    }

    /// <summary>
    /// How many stones are enough depends on the hero: 10 of the first open the list of heroes,
    /// while 79 of the second leave the player in his bag.
    /// </summary>
    [Theory]
    [InlineData(18003, 10, UIType.Menu_HeroList)]
    [InlineData(18011, 79, UIType.Menu_Package)]
    public void Soul_stones_lead_to_the_heroes_when_they_are_enough_for_theirs(int stone, int amount, UIType screen)
    {
        Open(Owning((stone, amount)));
        game.Tap("材料");
        game.Tap($"{stone}");
        game.Tap("使用");
        game.Play(0.5f);
        Assert.Equal(screen, UI.Dialog.CurrentMenu);
    }

    [Fact]
    public void Spoilt_food_does_not_stand_in_the_way_of_buying_stamina()
    {
        var state = Owning((Cake, 1));
        state["Bag"]![$"{Cake}"]!["EndTime"] = new JsonArray(game.Time.GetUtcNow().ToUnixTimeSeconds() + 60);
        Open(state);
        game.Play(90, step: 1);
        BuyStaminaDialog.Show();
        game.Tap("确定");
        // Confirming must end with the spoilt cake taken away. With no food left, the next Show
        // has to reach the purchase itself.
        game.Until(() => Amount(Cake) == 0, seconds: 2);
        game.Tap("取消");
        BuyStaminaDialog.Show();
        Assert.Equal(UIType.Dialog_BuyStamina, Top);
    }

    [Fact]
    public void Everything_in_the_bag_has_a_price()
    {
        game.Begin(Owning());
        // Comparing the ids with an empty list makes a failure name the items that have no price.
        game.OnServer(me => Assert.Empty(me.World.Tables["Item"].Where(item => item.Bool("InBag") && item.Int("SellingPrice") <= 0).Select(item => item.Id)));
    }

    [Fact]
    public void Pieces_that_the_tables_have_lost_keep_nobody_out()
    {
        const int lost = 2999;
        var state = Owning();
        // The lost piece is there twice, once in the bag and once worn by the hero, as both are
        // read at login.
        state["Equip"] = new JsonObject { [$"{lost}"] = new JsonObject { ["1"] = Belongings.Piece(lost, 1, 1, 1.5) } };
        state["Hero"]![$"{Lead}"]!["Equip"]![0] = Belongings.Piece(lost, 1, 1, 1.5);
        game.Begin(state);
        // The complaint has to be announced before the login that causes it.
        game.Expect($"Can not find equipment with ID: {lost}");
        game.Login();
        Assert.All(Assert.Single(Client.Me.GetMyHeros()).Equips, Assert.Null);
    }

    [Fact]
    public void Selling_makes_no_food_fresh_again()
    {
        var end = game.Time.GetUtcNow().ToUnixTimeSeconds() + 9000;
        var state = Owning((Cake, 3));
        state["Bag"]![$"{Cake}"]!["EndTime"] = new JsonArray(end, end + 1, end + 2);
        game.Begin(state);
        game.Login();
        // More units are named than are sold.
        game.ExpectDifference("gold");
        // Sent past the client's own selling: one cake is sold, but the units 1, 2 and 0 are
        // named. The first named goes, so the ends at 0 and 2 must remain; the client does not
        // book the gold, hence the expected difference.
        Client.DataPack.AddPack("Bag", "SellItem", [Cake, 1, new JArray { 1, 2, 0 }]);
        Client.Bag.Item(Cake)!.CheckItem(null);
        game.WaitForAnswers();
        Assert.Equal([end, end + 2], Client.Bag.Item(Cake)!.EndTime);
    }
}
