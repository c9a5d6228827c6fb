namespace Tests.Items;

using GameClient;
using GameUI;
using LocalServer;

[Collection("client")]
public sealed class ItemSourceTests : IDisposable
{
    private static readonly Dictionary<Type, UIType> Screens = new()
    {
        [typeof(ItemGetWayFunc)] = ArenaBoard.ThisInfo.Type,
        [typeof(ItemGetWayCampaign)] = GetWayCampaignListDialog.ThisInfo.Type,
        [typeof(ItemGetWayTrial)] = GetWayCampaignListDialog.ThisInfo.Type,
        [typeof(ItemGetWayShop)] = StoreBoard.ThisInfo.Type,
        [typeof(ItemGetWayActivityShop)] = ActivityShopBoard.ThisInfo.Type,
        [typeof(ItemGetWayAltar)] = AltarBoard.ThisInfo.Type,
        [typeof(ItemGetWayTask)] = TaskDialog.ThisInfo.Type,
        [typeof(ItemGetWayActivity)] = GetWayActivityListDialog.ThisInfo.Type,
        [typeof(ItemGetWayCarnival)] = CarnivalActivityBoard.ThisInfo.Type,
        [typeof(ItemGetWayFirstPay)] = FirstRechargeDialog.ThisInfo.Type,
        [typeof(ItemGetWayLimitHero)] = LimitHeroBoard.ThisInfo.Type,
        [typeof(ItemGetWayMallPackage)] = MallPackageShopBoard.ThisInfo.Type,
        [typeof(ItemGetWaySignIn)] = SignInDialog.ThisInfo.Type,
        [typeof(ItemGetWayMoneyTree)] = MoneyTreeDialog.ThisInfo.Type,
        [typeof(ItemGetWayImmortalTask)] = ImmortalTaskBoard.ThisInfo.Type,
        [typeof(ItemGetWayRingTask)] = RingTaskBoard.ThisInfo.Type,
        [typeof(ItemGetWayMine)] = MineBoard.ThisInfo.Type,
        [typeof(ItemGetWayMaze)] = MazeTowerBoard.ThisInfo.Type,
        [typeof(ItemGetWayWorldBoss)] = WorldBossBoard.ThisInfo.Type,
        [typeof(ItemGetWayHome)] = HomeBoard.ThisInfo.Type,
        [typeof(ItemGetWayFateTree)] = HomeBoard.ThisInfo.Type,
        [typeof(ItemGetWayRewardBox)] = ItemInfoTipDialog.ThisInfo.Type,
    };

    /// <summary>Whoever asks for these is told that there is no source.</summary>
    private static readonly Dictionary<int, string> Sourceless = new()
    {
        [100] = "Nobody owns it: it stands for yuan in prices.",
        [112] = "Only whoever runs the server gives it away.",
        [31301] = "A newcomer sets out with it.",
        [500001] = "The face of the first lead, whom everybody has.",
        [500002] = "The face of the second.",
    };

    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    private static List<IItemGetWay> Sources => [.. Client.Item.Items.SelectMany(item => item.GetWayInfo.GetWayList)];

    private void Enter(int level)
    {
        game.Begin(level, Population.Quiet);
        game.Login();
        Client.Campaign.EnterDefaultHook();
    }

    private UIType Follow(IItemGetWay source)
    {
        while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
        MainUI.Show();
        game.Play(1);
        source.BtnClick();
        game.WaitForAnswers();
        game.Play(1);
        return UI.Dialog.CurrentDialog == UIType.None ? UI.Dialog.CurrentMenu : UI.Dialog.CurrentDialog;
    }

    [Fact]
    public void Every_kind_of_source_leads_to_its_screen()
    {
        Enter(level: 60);
        // An event's shop is known as a source once its goods have been seen.
        ActivityShopBoard.Show();
        game.Until(() => Sources.Exists(source => source is ItemGetWayActivityShop));
        var kinds = Sources.DistinctBy(source => source.GetType()).ToList();
        Assert.Empty(Screens.Keys.Except(kinds.Select(source => source.GetType())));
        Assert.DoesNotContain(Sources, source => source.GetName == "" || !source.GetIcon.IsValid);
        Assert.All(kinds, source => Assert.Equal(Screens[source.GetType()], Follow(source)));
    }

    [Fact]
    public void Whoever_asks_for_an_item_is_told_where_it_can_be_had()
    {
        Enter(level: 60);
        HashSet<int> known = [];
        // Event shops tell of their goods while they offer them, which changes from week to week.
        game.OnServer(me => known.UnionWith(me.World.Tables["ActivityShopItem"].Select(goods => goods.Int("ItemID"))));
        for (int before = -1; before < known.Count;)
        {
            before = known.Count;
            known.UnionWith(Client.Item.Items.Where(item => item.GetWayInfo.GetWayList.Exists(way => way is not ItemGetWayRewardBox)
                || item.GetWayInfo.DroppedRewardBoxs.Exists(box => known.Contains(box.ID))).Select(item => item.ID));
        }
        Assert.Equal(Sourceless.Keys, Client.Item.Items.Select(item => item.ID).Except(known));
    }

    [Fact]
    public void Every_function_that_gives_something_leads_to_its_screen()
    {
        Enter(level: 60);
        var functions = Client.Item.Items.SelectMany(item => item.GetWayInfo.GivingFuncs).Distinct().Select(name => Client.FuncMgr.GetFunc(name)!);
        Assert.All(functions, function =>
        {
            var screen = BaseUIInfo.ScreenClasses.First(type => type.Name == function.GotoViewName);
            Assert.Equal(((BaseUIInfo)screen.GetField("ThisInfo")!.GetValue(null)!).Type, Follow(new ItemGetWayFunc(function)));
        });
    }

    [Fact]
    public void Every_frame_and_title_that_the_profile_offers_is_given_somewhere()
    {
        Enter(level: 2);
        var given = new HashSet<int>();
        game.OnServer(me => given.UnionWith(from table in (string[])["Task", "ActivityTask"]
            from row in me.World.Tables[table]
            from place in Enumerable.Range(1, 4)
            select row.Int($"Reward{place}_ID")));
        Assert.All(Client.Item.Items.Where(item => item.ItemType is ItemType.PlayerHeadFrame or ItemType.PlayerHeadTitle),
            item => Assert.Contains(item.ID, given));
    }

    [Fact]
    public void No_source_lets_a_beginner_into_a_closed_function()
    {
        Enter(level: 2);
        UIType[] open = [UIType.Dialog_MainMenu_Main, UIType.Dialog_CampaignList, UIType.Dialog_ItemInfoTip, UIType.Dialog_Task, UIType.Dialog_FirstRecharge];
        Assert.All(Sources.DistinctBy(source => source.GetType()), source => Assert.Contains(Follow(source), open));
    }

    [Fact]
    public void Errands_that_are_on_offer_have_the_green_point()
    {
        Enter(level: 60);
        Client.RingTask.RefreshInfo(false, null);
        Client.ImmortalTask.UpdateInfo(null);
        game.WaitForAnswers();

        Check<ItemGetWayRingTask>([.. Client.RingTask.Rewards.Values.SelectMany(rewards => rewards)]);
        Check<ItemGetWayImmortalTask>([.. Client.ImmortalTask.TaskInfoList.SelectMany(task => task.RewardList)]);

        static void Check<T>(List<ItemAmount> offered) where T : IItemGetWay
        {
            Assert.NotEmpty(offered);
            Assert.Equal(offered.Select(reward => reward.Data!.ID).Distinct().Order(),
                Client.Item.Items.Where(item => item.GetWayInfo.GetWayList.Exists(way => way is T { ShowGreenPoint: true })).Select(item => item.ID).Order());
        }
    }
}
