/*
 * Checks that the sources listed for an item are complete and lead somewhere. Every item carries a
 * list of sources in its GetWayInfo; Sources gathers them from all items, and most tests take one
 * of each type and click it. Enter starts a player of a given level, 60 where the functions have
 * to be open and 2 for a beginner, and Follow clicks a source from the main screen and reports
 * where it ended. Other tests compare the items with the server's tables or with what the errands
 * currently offer.
 */
namespace Tests.Items;

using Engine;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>
/// Client and UI are static and shared by whatever runs in the process. xUnit does not run the
/// tests of one collection side by side, which keeps them from disturbing each other.
/// </summary>
[Collection("client")]
public sealed class ItemSourceTests : IDisposable
{
    /// <summary>
    /// The screen expected for each type of source. A source of a type that is missing here fails
    /// the lookup in the first test, and an entry whose type no item uses fails there as well, so
    /// the table has to follow the game in both directions.
    /// </summary>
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

    /// <summary>
    /// Gathered anew at each reading, so sources that become known during a test are included. Many
    /// items share a type of source, hence the DistinctBy in the tests.
    /// </summary>
    private static List<IItemGetWay> Sources => [.. Client.Item.Items.SelectMany(item => item.GetWayInfo.GetWayList)];

    private void Enter(int level)
    {
        game.Begin(level, Population.Quiet);
        game.Login();
        Client.Campaign.EnterDefaultHook();
    }

    /// <summary>
    /// Starts from the main screen with no dialog open, so what is there afterwards is the work of
    /// the source. A dialog lies above the menu and is reported first; a source that does nothing
    /// gives the main menu.
    /// </summary>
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
        // A source without a name or a picture would be an empty line in the tip.
        Assert.DoesNotContain(Sources, source => source.GetName == "" || !source.GetIcon.IsValid);
        Assert.All(kinds, source => Assert.Equal(Screens[source.GetType()], Follow(source)));
    }

    [Fact]
    public void The_way_back_from_a_source_leads_to_where_it_was_asked_for()
    {
        Enter(level: 60);
        Assert.All(Sources.DistinctBy(source => source.GetType()).Where(source => source is not ItemGetWayWorldBoss), source =>
        {
            MainUI.Show();
            PackageBoard.Show();
            game.Play(1);
            // The tip is the one for gold, whichever source is followed; it stands for the place
            // where the player asked.
            ItemInfoTipDialog.Show(Client.Item.FindItemByType(ItemType.RewardGold)!);
            source.BtnClick();
            game.WaitForAnswers();
            game.Play(1);
            // A source that opens a dialog leaves the bag as the menu below, so there is no way
            // back to test. The return ends the check of this source, not the whole test.
            if (UI.Dialog.CurrentMenu == PackageBoard.ThisInfo.Type) return;
            game.Tap("btnBack");
            game.Play(1);
            Assert.Equal(PackageBoard.ThisInfo.Type, UI.Dialog.CurrentMenu);
        });
    }

    /// <summary>Asked about an item that lies on a board, its source may be another page of that board.</summary>
    [Fact]
    public void A_source_on_the_board_that_is_open_turns_its_page()
    {
        Enter(level: 60);
        var gold = Client.Item.FindItemByType(ItemType.RewardGold)!;
        var chapters = Client.Campaign.GetAllChapters(CampaignType.Normal);
        AdventureWorldBoard.Show(chapters[0].FirstCampaign!.Data);
        // The board shows the first chapter and the chosen level belongs to the second, so the
        // board that is already open has to change its content.
        Ask(() => Choose(() => GetWayCampaignListDialog.Show([chapters[1].FirstCampaign!.Data]), chapters[1].FirstCampaign!.Data.MapName));
        Assert.Equal(chapters[1].Name, Newest.Of<AdventureWorldBoard>()!.txtChapterName.Value);

        var trials = Client.Trial.GetAllChapters();
        TrialsLevelBoard.Show(trials[0]);
        Ask(() => Choose(() => GetWayCampaignListDialog.Show([trials[1].Trials[0].Data]), trials[1].Trials[0].Data.MapName));
        Assert.Equal(trials[1].Name, Newest.Of<TrialsLevelBoard>()!.txtTitle.Value);

        StoreBoard.Show(ShopType.Normal, false);
        Ask(new ItemGetWayShop(ShopType.Arena, gold).BtnClick);
        Assert.Equal(ShopType.Arena, StoreBoard.ShowShopType);
        game.See(Client.Shop.GetFunc(ShopType.Arena)!.DisplayName);

        GuildBoard.Show();
        game.WaitForAnswers();
        Ask(new ItemGetWayFunc(Client.Guild.GetFunc()!).BtnClick);

        // Opened on page 2, the board must turn to its first page, the one for taking equipment
        // apart.
        EquipBoard.Show(2);
        Ask(new ItemGetWayFunc(Client.Equip.GetDefuseFunc()!).BtnClick);
        Assert.Equal([true, false, false, false], Newest.Of<EquipBoard>()!.goPages.Select(page => page.Active));
        Assert.Empty(game.Errors);

        // Asks from the board that is open and follows the source. The board must be on top again
        // afterwards, so the tip and any list have to be closed; the stack in the message shows
        // what lies above it otherwise.
        void Ask(Action follow)
        {
            game.Play(1);
            var board = UI.Dialog.CurrentMenu;
            ItemInfoTipDialog.Show(gold);
            game.Play(1);
            follow();
            game.WaitForAnswers();
            game.Play(1);
            Assert.True(UI.Dialog.IsOnTop(board), $"{UI.Dialog.CurrentStack}");
        }

        void Choose(Action list, string level)
        {
            list();
            game.Tap(level);
        }
    }

    [Fact]
    public void Whoever_asks_for_an_item_is_told_where_it_can_be_had()
    {
        Enter(level: 60);
        HashSet<int> known = [];
        // Event shops tell of their goods while they offer them, which changes from week to week.
        game.OnServer(me => known.UnionWith(me.World.Tables["ActivityShopItem"].Select(goods => goods.Int("ItemID"))));
        // Starting at -1 makes the loop run at least once. Each round adds items that have a
        // source other than a box, or that drop from a box already known; a box found in one round
        // makes its content known in the next at the latest. The loop ends when a round adds
        // nothing, so a box that cannot be had counts for nothing.
        for (int before = -1; before < known.Count;)
        {
            before = known.Count;
            known.UnionWith(Client.Item.Items.Where(item => item.GetWayInfo.GetWayList.Exists(way => way is not ItemGetWayRewardBox)
                || item.GetWayInfo.DroppedRewardBoxs.Exists(box => known.Contains(box.ID))).Select(item => item.ID));
        }
        // Compared in order as well, so Sourceless has to list its ids in the order in which the
        // client holds the items.
        Assert.Equal(Sourceless.Keys, Client.Item.Items.Select(item => item.ID).Except(known));
        // Only the tower's own tasks give its tickets.
        Assert.IsType<ItemGetWayMaze>(Assert.Single(Client.Item.FindItemByType(ItemType.MazeTowerTicket)!.GetWayInfo.GetWayList));
    }

    [Fact]
    public void Every_function_that_gives_something_leads_to_its_screen()
    {
        Enter(level: 60);
        var functions = Client.Item.Items.SelectMany(item => item.GetWayInfo.GivingFuncs).Distinct().Select(name => Client.FuncMgr.GetFunc(name)!);
        Assert.All(functions, function =>
        {
            // The function names its screen by the name of a class. The type is read from that
            // class's static ThisInfo, so a new function needs no entry in a table here.
            var screen = BaseUIInfo.ScreenClasses.First(type => type.Name == function.GotoViewName);
            Assert.Equal(((BaseUIInfo)screen.GetField("ThisInfo")!.GetValue(null)!).Type, Follow(new ItemGetWayFunc(function)));
        });
    }

    [Fact]
    public void Every_frame_and_title_that_the_profile_offers_is_given_somewhere()
    {
        Enter(level: 2);
        var given = new HashSet<int>();
        // Each row of the two task tables can hold four rewards, Reward1_ID to Reward4_ID. These
        // are read from the server's tables, so the player's level does not matter.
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
        // A refused source leaves the beginner at the main menu. The others are lists, tips and
        // screens that are open to him already.
        UIType[] open = [UIType.Dialog_MainMenu_Main, UIType.Dialog_CampaignList, UIType.Dialog_ItemInfoTip, UIType.Dialog_Task, UIType.Dialog_FirstRecharge];
        Assert.All(Sources.DistinctBy(source => source.GetType()), source => Assert.Contains(Follow(source), open));
    }

    [Fact]
    public void Errands_that_are_on_offer_have_the_green_point()
    {
        Enter(level: 60);
        // The offers have to be fetched first, as the green points depend on them.
        Client.RingTask.RefreshInfo(false, null);
        Client.ImmortalTask.UpdateInfo(null);
        game.WaitForAnswers();

        Check<ItemGetWayRingTask>([.. Client.RingTask.Rewards.Values.SelectMany(rewards => rewards)]);
        Check<ItemGetWayImmortalTask>([.. Client.ImmortalTask.TaskInfoList.SelectMany(task => task.RewardList)]);

        // Compares the items on offer with those whose source shows the point, so a missing point
        // fails as well as one too many. Two empty lists would be equal, which is why the offer
        // must not be empty.
        static void Check<T>(List<ItemAmount> offered) where T : IItemGetWay
        {
            Assert.NotEmpty(offered);
            Assert.Equal(offered.Select(reward => reward.Data!.ID).Distinct().Order(),
                Client.Item.Items.Where(item => item.GetWayInfo.GetWayList.Exists(way => way is T { ShowGreenPoint: true })).Select(item => item.ID).Order());
        }
    }
}
