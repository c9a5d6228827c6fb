/*
 * Founds the mansion and handles its name, notice, cleanliness and building levels. Everything
 * lasting is kept in the player's state under "Home", and the small accessors at the end are how
 * the rest of the class reaches it; until Found has run, Mansion refuses. Upgrading takes two
 * calls: Upgrade takes the price and stamps the start, Finish raises the level once the time has
 * passed. Counters for the day are kept apart, under Today.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The mansion, stored as the client reads it. Dirt, building, chests and training all follow from time stamps.</summary>
internal sealed partial class Home : Module
{
    private const int LongestName = 11, LongestNotice = 50, Spotless = 100, Hour = Calendar.Hour;

    /// <summary>Seconds by which the client's clock may be ahead.</summary>
    private const int Leeway = 2;

    /// <summary>A building's key in the mansion, which is also the name of its table of levels; in the order of the table "Home".</summary>
    private const string House = "Family", Terrace = "AdmireStar", Pond = "PracticePond", Tree = "FateTree";
    /// <summary>
    /// CheckClean and Upgrade turn positions into rows of the table "Home" and back, so another
    /// order would give a building the rules of a different one.
    /// </summary>
    private static readonly string[] Buildings = [House, Terrace, Pond, Tree];

    /// <summary>
    /// Null means that the kind isn't measured here; a player without a mansion counts as 0, as
    /// LevelOf would refuse him.
    /// </summary>
    public override long? Measure(Player me, string kind, string parameter) => kind != "AdmireStarLevel" ? null : HasHome(me) ? LevelOf(me, Terrace) : 0;

    [Needs("Home")]
    public JsonArray CreateHome(Player me, string name)
    {
        Check.That(!HasHome(me), "已经拥有仙府！");
        Found(me, CheckName(me, name, isFirst: true));
        return GetMyHomeInfo(me);
    }

    /// <summary>
    /// A JsonNode can have only one parent, and the mansion already belongs to the player's state,
    /// so the reply gets a copy.
    /// </summary>
    public JsonArray GetMyHomeInfo(Player me) => [Mansion(me).Copy()];
    public JsonArray GetAllInfo(Player me) => GetMyHomeInfo(me);

    /// <summary>An owner is no visitor: he is neither counted nor logged.</summary>
    public void VisitMyself(Player me) => Mansion(me);

    public JsonArray ChangeName(Player me, string name)
    {
        name = CheckName(me, name, isFirst: false);
        Check.That(name != Mansion(me)["Name"].AsText(), "名称未更改！");
        Mansion(me)["Name"] = name;
        return [new Receipt(me).Take(ItemType.Gem, Misc.Int("Home.ChangeNameCost")).Amounts()];
    }

    private static string CheckName(Player me, string name, bool isFirst)
    {
        name = Check.Text(name, LongestName);
        me.CheckNaming(name, isFirst);
        return name;
    }

    public void SetNotice(Player me, string text) => Building(me, House)["Notice"] = me.Say(text, LongestNotice, mayBeEmpty: true, hasLines: true);

    public JsonArray ClearMySelf(Player me)
    {
        // The count includes this sweep and picks the row with its price. A table of 6 rows allows
        // 5 sweeps a day.
        int sweeps = (int)Today(me).Increase("CleanedByMyselfNum", 1);
        Check.That(sweeps < Tables["CleanCost"].Length, "今日清扫次数已达上限");
        return [Sweep(me), Now, sweeps, Pay(me, Tables.Find("CleanCost", "Times", sweeps)!)];
    }

    public JsonArray UpgradeFamily(Player me) => Upgrade(me, House);
    public JsonArray AdmireStar(Player me) => Upgrade(me, Terrace);
    public JsonArray UpgradePraticePond(Player me) => Upgrade(me, Pond);
    public JsonArray UpgradeFateTree(Player me) => Upgrade(me, Tree);
    public void FinishFamilyUp(Player me) => Finish(me, House);
    public void FinishAdmireStarUp(Player me) => Finish(me, Terrace);
    public void FinishPraticePondUp(Player me) => Finish(me, Pond);
    public void FinishFateTreeUp(Player me) => Finish(me, Tree);

    private JsonArray Upgrade(Player me, string building)
    {
        // The row of the present level holds the price, the time and the condition for reaching
        // the next one.
        var row = LevelRow(me, building);
        // A BuildStamp of 0 means that no work is going on. Each building has its own, so several
        // can be upgraded at once.
        Check.That(Building(me, building).Long("BuildStamp") == 0, "正在升级中");
        Check.That(Tables.Find(building, "Level", row.Int("Level") + 1) is not null, "已达最高等级");
        // Some levels need another building to be far enough. BuildingID counts from 1, so 1 is
        // the house at position 0; an id without a row means no condition.
        if (Tables.Find("Home", row.Int("BuildingID")) is { } limit)
            Check.That(LevelOf(me, Buildings[limit.Id - 1]) >= row.Int("BuildingLevel"), $"需要{limit.Text("Name")}更高等级");
        Building(me, building)["BuildStamp"] = Now;
        return [Now, Pay(me, row)];
    }

    private void Finish(Player me, string building)
    {
        var (state, row) = (Building(me, building), LevelRow(me, building));
        // The level hasn't risen yet, so this row is the one Upgrade was paid by, and its
        // UpgradeTime in hours still applies.
        Check.That(state.Long("BuildStamp") > 0 && HasPassed(state.Long("BuildStamp") + row.Int("UpgradeTime") * Hour), "升级尚未完成！");
        state["BuildStamp"] = 0;
        state[LevelKey(building)] = row.Int("Level") + 1;
    }

    private void Found(Player me, string name)
    {
        // Must come first: Building and Place below go through Mansion, which refuses as long as
        // this object is missing.
        me.State["Home"] = new JsonObject { ["Name"] = name, ["CleanValue"] = Spotless, ["LastUpdateTime"] = Now };
        me.Profile["Home"] = true;
        // Pond and tree start at 0 and are of no use until their first upgrade: PutInHero wants a
        // level above 0, and GrowItem a tree at least as high as the plant.
        foreach (var building in Buildings) Building(me, building)[LevelKey(building)] = building is House or Terrace ? 1 : 0;
        foreach (var place in Tables["PracticeGrid"]) Place(me, place.Id)["Unlock"] = place.Bool("DefaultOpen");
    }

    private int Cleanliness(Player owner)
    {
        // Dirt isn't stored but worked out from whole steps since the last stamp. From 80, with 5
        // lost per step, two and a half steps leave 70. A step of 0 or less means that nothing
        // gets dirty.
        long step = Misc.Int("Home.CleanessUpateTime"), steps = step > 0 ? (Now - Mansion(owner).Long("LastUpdateTime")) / step : 0;
        return (int)Math.Max(0, Mansion(owner).Int("CleanValue") - steps * Misc.Int("Home.CleanessReduceValue"));
    }

    private int Sweep(Player owner)
    {
        Check.That(Cleanliness(owner) < Spotless, "已达最大清洁度");
        // Sweeping starts from the present value, not the stored one, and stops at 100: 95 and 10
        // give 100.
        return SetCleanliness(owner, Math.Min(Spotless, Cleanliness(owner) + Misc.Int("Home.AddCleaness")));
    }

    /// <summary>
    /// Value and stamp must be set together; with the old stamp, the steps already counted would be
    /// subtracted again.
    /// </summary>
    private int SetCleanliness(Player owner, int value)
    {
        Mansion(owner)["CleanValue"] = value;
        Mansion(owner)["LastUpdateTime"] = Now;
        return value;
    }

    private bool HasPassed(long time) => Now + Leeway >= time;
    /// <summary>
    /// Relies on the stored level having a row in the building's table, level 0 of pond and tree
    /// included.
    /// </summary>
    private Row LevelRow(Player me, string building) => Tables.Find(building, "Level", LevelOf(me, building))!;

    /// <summary>
    /// A row with no amount costs nothing and gives an empty list. The column names are parameters
    /// because the tables for seeds and watering use others.
    /// </summary>
    private static JsonArray Pay(Player me, Row row, string item = "Item", string amount = "Amount") =>
        row.Int(amount) > 0 ? new Receipt(me).Take(row.Int(item), row.Int(amount)).Amounts() : [];

    private static bool HasHome(Player me) => me.State["Home"] is JsonObject;
    private static JsonObject Mansion(Player me) => me.State["Home"] as JsonObject ?? throw new Refusal("仙府尚未创建！");
    private static JsonObject Building(Player me, string building) => Mansion(me).Object(building);
    /// <summary>
    /// The terrace stores its level under a lower-case key, so levels must be read and written
    /// through this.
    /// </summary>
    private static string LevelKey(string building) => building == Terrace ? "level" : "Level";
    private static int LevelOf(Player me, string building) => Building(me, building).Int(LevelKey(building));
    private static JsonObject Today(Player me) => me.Today.Object("Home");
}
