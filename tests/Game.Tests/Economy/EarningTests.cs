/*
 * Works out which items can be reached at all, from the server's tables and not by playing. Deals
 * turns the tables into steps that trade some items for others, and Needs adds items that rules
 * and upgrades take. AssertEarned begins with the free steps, applies those whose price is reached
 * until nothing new comes, and names what is left over. The tests that use it differ in the items
 * they ask for and the extra steps they allow. Amounts play no part in this: having an item once
 * counts as having enough.
 */
namespace Tests.Economy;

using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;

/// <summary>Follows the tables from what a player gets by playing, through all that he can buy with it, without money or a VIP level.</summary>
[Collection("client")]
public sealed class EarningTests : IDisposable
{
    private const int Money = 100, Gold = 101, Gems = 102;

    /// <summary>
    /// Deals puts the Reward columns of these tables into one step without a price, so a table
    /// belongs here only if its rewards cost no item.
    /// </summary>
    private static readonly string[] Rewarding =
    [
        "Player", "MainTask", "OnlineReward", "LimitTime", "SignInChest", "Conquest", "GloryChest", "GuildLevel", "Maze", "RingTaskReward",
        "WorldBossReward", "LimitHeroReward",
    ];

    /// <summary>The kinds of task that only a paying player meets.</summary>
    private static readonly string[] Paid = ["PayAmount", "FirstPay", "GiftPackage", "GrowthFund", "AtVIPLevel", "VIPLevel"];

    /// <summary>What rules take by its kind, where no table names the item.</summary>
    private static readonly ItemType[] TakenByRules =
    [
        ItemType.Honour, ItemType.Stamina, ItemType.SmeltValue, ItemType.MazeTowerTicket, ItemType.IntensifyMat, ItemType.IntensifyCharm,
        ItemType.ForgeCharm, ItemType.Drill, ItemType.EquipGem, ItemType.ArtifactBreachMat, ItemType.ArtifactBreachTicket, ItemType.TalentLock,
        ItemType.SoulStuff, ItemType.MeridianStone, ItemType.CommonStone, ItemType.HeroFuseStone, ItemType.BreakItem, ItemType.ExpPotion,
        ItemType.ProtectSign, ItemType.GoldTrumpet, ItemType.SilveryTrumpet, ItemType.DevotionItem,
    ];

    /// <summary>Items that nobody can get.</summary>
    private static readonly Dictionary<int, string> OutOfReach = new()
    {
        [Money] = "It stands for yuan in prices.",
        [112] = "Levels of VIP are bought; this card is for whoever runs the server to give away.",
    };

    private readonly GameHost game = new();
    private Tables tables = null!;

    /// <summary>
    /// All of Price must be reached before Goods count, and an empty Price makes them free. Other
    /// ways to the same item are deals of their own.
    /// </summary>
    private sealed record Deal(IEnumerable<int> Price, IEnumerable<int> Goods);

    public EarningTests()
    {
        game.Begin(level: 1, Population.None);
        game.OnServer(me => tables = me.World.Tables);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Everything_that_is_a_price_can_be_earned() =>
        AssertEarned(Deals().SelectMany(deal => deal.Price).Concat(Needs()).Where(item => item != Money));

    /// <summary>
    /// Goods sold for money are asked for here while the deals that sell them stay shut, so they
    /// need a second source.
    /// </summary>
    [Fact]
    public void Money_buys_nothing_that_can_not_be_earned() => AssertEarned(Deals().SelectMany(deal => deal.Goods));

    [Fact]
    public void Every_item_can_be_had()
    {
        var items = tables["Item"].Select(item => item.Id).Except(OutOfReach.Keys);
        // The first extra deal gives Money for free, which opens what is sold for it. A hero leads
        // to the item of his icon, and a material to the pieces whose ID without its last digit is
        // Icon: an Icon of 2101 would cover 21010 to 21019.
        AssertEarned(items,
        [
            new([], [Money, .. Kinds(ItemType.GuildExp, ItemType.LeaderTitle)]),
            new([Money], [.. Column("IAP", "ExItem"), .. Kinds(ItemType.VipLevel, ItemType.VipExp)]),
            .. tables["HeroData"].Select(hero => new Deal([hero.Id], [hero.Int("HeroIcon")])),
            .. tables["EquipBuild"].Select(row => new Deal([row.Int("MatID_1")], Kinds(ItemType.Equip).Where(piece => piece / 10 == row.Int("Icon")))),
        ]);
    }

    /// <summary>
    /// A row fails if its goods sell for more than they cost: 5 pieces for 100 gold at a selling
    /// price of 21 would bring 105. Equality passes.
    /// </summary>
    [Fact]
    public void What_is_bought_for_gold_can_not_be_sold_at_a_gain() =>
        Assert.DoesNotContain(tables["ShopItem"], row => row.Int("CurrencyID") == Gold
            && row.Int("CurrencyAmount") < row.Int("ItemAmount") * tables.Item(row.Int("ItemID")).Int("SellingPrice"));

    private void AssertEarned(IEnumerable<int> items, params IEnumerable<Deal> more)
    {
        HashSet<int> earned = [];
        List<Deal> deals = [.. Deals(), .. more];
        // Starting from -1 lets the first pass run, and a pass that adds nothing is the last. The
        // set grows while the deals are being filtered, so a chain listed in order resolves in one
        // pass and one listed backwards takes several, with the same result.
        for (int before = -1; before < earned.Count;)
        {
            before = earned.Count;
            foreach (var deal in deals.Where(deal => deal.Price.All(earned.Contains))) earned.UnionWith(deal.Goods);
        }
        // Except also drops repeats, so a missing item is named once however many tables ask for
        // it.
        var missing = items.Except(earned).Order().Select(item => $"{item} {tables.Item(item).Text("Name")}").ToList();
        Assert.True(missing.Count == 0, "No source: " + string.Join(", ", missing));
    }

    /// <summary>
    /// Columns joined in one deal share one price: all seeds of FateTree must be reached before any
    /// item of FateItemData counts. Tables with a price in each row become one deal per row
    /// instead. A new source of items has to be entered here, or its goods may be reported as
    /// having none.
    /// </summary>
    private IEnumerable<Deal> Deals() =>
    [
        new([], Rewarding.SelectMany(table => tables[table]).SelectMany(row => Ids(row, "Reward"))),
        new([], ((string[])["ArenaReward", "GloryReward", "Mine"]).SelectMany(table => tables[table]).SelectMany(row => Ids(row, "Item"))),
        new([], Column("StartItem", "ItemID")),
        new([], [.. Column("SignIn", "ItemID"), .. Column("ImmortalTaskReward", "ItemID"), .. tables["Maze"].SelectMany(row => Ids(row, "NormalReward"))]),
        new([], [.. tables["Campaign"].SelectMany(row => Drops(Json(row, "DropItems")))]),
        new([], [.. tables["Trial"].SelectMany(row => Json(row, "Rewards")).SelectMany(chest => Drops(chest!["Rewards"]!.AsArray()))]),
        .. tables["Task"].Select(task => new Deal(IsPaid("Task", task) ? [Money] : [], Ids(task, "Reward"))),
        .. tables["ActivityTask"].Select(task => new Deal(IsPaid("ActivityTask", task) ? [Money] : Ids(task, "Cost"), Ids(task, "Reward"))),
        .. tables["CarnivalTask"].Select(task => new Deal(IsPaid("CarnivalTask", task) ? [Money] : Ids(task, "Cost"), Ids(task, "Reward"))),
        .. tables["ShopItem"].Select(row => new Deal([row.Int("CurrencyID")], [row.Int("ItemID")])),
        .. tables["ActivityShopItem"].Select(row => new Deal([PriceOf(row)], [row.Int("ItemID")])),
        .. tables["MallPackage"].Select(row => new Deal([PriceOf(row)], Ids(row, "Reward"))),
        .. tables["LuckyOne"].Select(row => new Deal([Money], Ids(row, "Reward"))),
        .. tables["AltarItem"].Select(row => new Deal([tables.Get("Altar", row.Int("AltarID")).Int("CurrencyID")], [row.Int("ItemID")])),
        .. tables["ChestItem"].Select(row => new Deal([tables.Get("Chest", row.Int("ChestID")).Int("ItemID")], [row.Int("ItemID")])),
        .. tables["RewardBox"].Select(row => new Deal([row.Id], [row.Int("ItemID")])),
        .. tables["CompoundGem"].Where(row => row.Int("NextItem") > 0).Select(row => new Deal([row.Int("ItemID")], [row.Int("NextItem")])),
        .. tables["HeroField"].Select(row => new Deal([row.Int("SoulStoneID")], [row.Id])),
        .. tables["WorldBossBuff"].Select(row => new Deal([row.Int("CurrencyID")], [row.Id])),
        new([Column("TurntableCost", "ItemID").First()], Column("TurntableItem", "ItemID")),
        new([Gems], Column("LimitHeroItem", "ItemID")),
        new(Column("FateTree", "SeedItem"), Column("FateItemData", "ItemID")),
        new([], tables["RewardCode"].Where(IsTold).Select(row => row.Int("ItemID"))),

        // What rules give: the modes and the idle fight their means, the forge what it melts, and the counters what they sell.
        new([], Kinds(ItemType.ArenaCoin, ItemType.ConquestCoin, ItemType.Honour, ItemType.Stamina, ItemType.SmeltValue, ItemType.EquipMat)),
        new([Gems], Kinds(ItemType.Score, ItemType.TalentLock, ItemType.MazeTowerTicket)),
        new([Gold], Kinds(ItemType.SilveryTrumpet)),
    ];

    /// <summary>
    /// The first test asks for these together with the prices in Deals, so a cost that buys no item
    /// is checked too.
    /// </summary>
    private IEnumerable<int> Needs() =>
    [
        .. Kinds(TakenByRules),
        .. Column("Shop", "RefreshCurrency"), .. Column("ActivityShop", "CurrencyID"), .. Column("Chest", "CurrencyID"), .. Column("Item", "GiveCostID"),
        .. Column("HeroSkill", "UpRatingNeedItem"), .. Column("History", "ItemID"), .. Column("HeroGrade", "BreakItem"), .. Column("GuildDevote", "ID"),
        .. Column("WaterData", "Item_ID"),
        .. ((string[])["Family", "AdmireStar", "PracticePond", "PracticeGrid", "PracticeItem", "FateTree", "CleanCost"]).SelectMany(t => Column(t, "Item")),
        .. Enumerable.Range(1, 3).SelectMany(slot => Column("EquipBuild", $"MatID_{slot}")),
        .. tables["HeroRatingSuit"].SelectMany(row => Ids(row, "SpiritStone")),
        .. tables["HeroSpecialSkill"].SelectMany(row => Ids(row, "Item")),
        .. tables.Where("RingTask", "TaskType", "DevoteItem").Select(row => row.Int("TaskParam")),
    ];

    /// <summary>
    /// A task behind a paid one is paid as well: if C requires B, and B requires A of type
    /// FirstPay, all three cost Money. The walk ends at a task without RequireTask or with one that
    /// the table lacks, so the chain must not run in a circle.
    /// </summary>
    private bool IsPaid(string table, Row task) => Paid.Contains(task.Text("TaskType"))
        || (task.Has("RequireTask") && tables.Find(table, task.Int("RequireTask")) is { } before && IsPaid(table, before));

    /// <summary>A code is of use to whoever has read it somewhere.</summary>
    private bool IsTold(Row code) => tables["Activity"].Any(notice => notice.Text("Detail").Contains(code.Text("Code")));

    /// <summary>
    /// An offer that asks for a VIP level counts as bought with money whatever its currency, since
    /// the level itself is bought.
    /// </summary>
    private static int PriceOf(Row offer) => offer.Int("VipLevel") > 0 ? Money : offer.Int("CurrencyID");
    private static IEnumerable<int> Ids(Row row, string prefix) => row.Pairs(prefix).Select(pair => pair.Id);
    private static JsonArray Json(Row row, string column) => row.Text(column) is { Length: > 0 } text ? JsonNode.Parse(text)!.AsArray() : [];
    private static IEnumerable<int> Drops(JsonArray drops) => drops.Select(drop => (int)drop!["ID"]!);
    /// <summary>
    /// IDs of 0 are dropped, or they would be asked for as items that have no source.
    /// </summary>
    private IEnumerable<int> Column(string table, string column) => tables[table].Select(row => row.Int(column)).Where(item => item > 0);
    private IEnumerable<int> Kinds(params ItemType[] kinds) => kinds.SelectMany(tables.Items).Select(item => item.Id);
}
