/*
 * Builds an argument list for a route of the local server by guessing values the server may
 * accept. Arguments asks Named for a value by module, action and parameter name, and falls back to
 * Plain, which looks at the type alone. Named passes the question to one of several tables of
 * cases, which draw from the game's tables, the player's state and stored records. Draws that must
 * agree with one another go through Once and stay in one dictionary. Since that dictionary is not
 * emptied, an instance keeps its hero, piece and task for as long as it lives, and a fresh guess
 * needs a new instance.
 */
namespace Tests.Routes;

using System.Reflection;
using System.Text.Json.Nodes;
using LocalServer;
using LocalServer.Game;
using LocalServer.Modules;

/// <summary>
/// Arguments that a route may well take, made from the tables and from what the player has. They needn't be right each time: it is guessed
/// until the route takes them. A parameter that isn't named here gets a small number, a word, a companion or an empty list.
/// </summary>
/// <param name="companions">The other real players.</param>
internal sealed class Guess(Stage stage, Player me, string[] companions, Random dice)
{
    /// <summary>What was drawn for one argument holds for those that go with it.</summary>
    private readonly Dictionary<string, object?> drawn = [];

    private Tables Tables => stage.World.Tables;
    private JsonObject Hero => Once("Hero", () => dice.Pick(me.Heroes));
    /// <summary>
    /// Drawn from the skills of the hero already drawn, so hero, skill and place in one request fit
    /// together. The hero must have at least one skill, as a null draw is not handled here.
    /// </summary>
    private JsonArray Skill => Once("Skill", () => Any(Hero.Array("Skill"))!.AsArray());
    /// <summary>
    /// A piece the drawn hero wears, while Spare comes from the player's own store of pieces.
    /// </summary>
    private JsonObject Piece => Once("Piece", () => dice.Pick(Hero.Array("Equip").Objects()));
    /// <summary>
    /// In a Pair from AnyCopy, Amount is the copy's number, taken from its key in the state, and
    /// not a count. A copy of kind 5 under the key "12" gives Id 5 and Amount 12.
    /// </summary>
    private Pair Spare => Once("Spare", () => AnyCopy("Equip"));
    private Pair Sword => Once("Sword", () => AnyCopy("Artifact"));
    /// <summary>
    /// From 0 to 2. It is kept because GemUpdate takes both the hole and the gem that sits in it.
    /// </summary>
    private int Hole => Once("Hole", () => dice.Next(3));
    /// <summary>
    /// The key "Task" is also used by the Carnival cases in ForTask for a row of another table, so
    /// one instance can't serve both modules.
    /// </summary>
    private Row ActivityTask => Once("Task", () => dice.Pick(Tables["ActivityTask"]));
    /// <summary>
    /// Read afresh at each use, unlike the draws above, because it is the player's state and not a
    /// matter of chance.
    /// </summary>
    private int Floor => me.State.Object("Maze").Int("MazeID");
    private int Map => me.State.Object("Campaign").Int("NowHook");

    /// <summary>
    /// Keeps the order of the route's parameters. Route names have the form Module.Action, and a
    /// name without a dot would fail at the second part.
    /// </summary>
    public JsonArray Arguments(Route route) => route.Parameters.ToJson(parameter =>
    {
        var name = route.Name.Split('.');
        // A node that already belongs to a tree can't be put into another array, and many guesses
        // come straight out of the player's state, hence the copy.
        return (Named(name[0], name[1], parameter.Name!) ?? Plain(parameter))?.DeepClone();
    });

    /// <summary>
    /// Types are compared exactly, so whatever isn't listed, a nullable bool for instance, gets a
    /// number from 0 to 5. A Player is given as the id of a companion.
    /// </summary>
    private JsonNode? Plain(ParameterInfo parameter) => parameter.ParameterType switch
    {
        var type when type == typeof(Player) => dice.Pick(companions),
        var type when type == typeof(string) => $"侠{dice.Next(1000)}",
        var type when type == typeof(bool) => dice.Next(2) == 0,
        var type when type == typeof(JsonObject) => ChatLine.Link(LinkKind.Hero, Hero.Int("ID")),
        var type when type == typeof(JsonArray) || type.IsArray => new JsonArray(),
        _ => dice.Next(6),
    };

    /// <summary>
    /// A case that matches but finds nothing yields null, and then the general names below are
    /// tried and at last Plain. So "enemy" in Glory.Win without a running fight ends as a small
    /// number. ForSale, ForTask and Social handle different modules, so their order doesn't matter,
    /// but they must come before the general names: Home.TakeOutHero needs a hero from the pond,
    /// not just any.
    /// </summary>
    private JsonNode? Named(string module, string action, string parameter) => module switch
    {
        "Hero" or "Equip" or "Artifact" or "Bag" => Belonging(module, action, parameter),
        "Campaign" or "Arena" or "Glory" or "Mine" or "Maze" or "Trial" or "Conquest" or "WorldBoss" => InMode(module, action, parameter),
        _ => ForSale(module, action, parameter) ?? ForTask(module, action, parameter) ?? Social(module, action, parameter),
    } ?? parameter switch
    {
        "hero" => Hero.Int("ID"),
        "team" or "ids" or "heroes" => dice.Some(me.Heroes, dice.Next(1, 3)).ToJson(hero => hero.Int("ID")),
        "amount" or "count" or "times" => 1,
        "map" => Map,
        "chest" => Id("Chest"),
        "partner" or "player" or "applicant" => dice.Pick(companions),
        "held" when module != "Mall" || action == "QueryPackage" => List(List(1, 1)),
        _ => (JsonNode?)null,
    };

    /// <summary>
    /// The first matching case wins, so those that name an action stand above those with a discard.
    /// "materials" for a hero looks for another one with the same ID without its last three digits:
    /// 8001001 and 8001002 both give 8001, and if there is no twin the list is empty. The "id" of a
    /// Bag action is found by cutting three letters off its name: UseExpPotion gives ExpPotion, and
    /// what doesn't parse as a type becomes ExpPotion too. UseStaPotion and UseMonthCardTicket have
    /// their own cases because their names differ from the type's.
    /// </summary>
    private JsonNode? Belonging(string module, string action, string parameter) => (module, action, parameter) switch
    {
        ("Hero", _, "entry") => Id("HeroField"),
        ("Hero", "UpgradeMantraBuff", "skill") => dice.Pick(Tables["Mantra"][0].Ints("Buffs")),
        ("Hero", _, "skill") => Skill[0],
        ("Hero", "UnlockSkill" or "UpgradeSkill" or "UpRatingSkill", "place") => Skill.GetElementIndex(),
        ("Hero", _, "mantra") => Tables["Mantra"][0].Id,
        ("Hero", _, "potions") => Pairs(Item(ItemType.ExpPotion), 1),
        ("Hero", _, "stones") => Pairs(Item(ItemType.SoulStone), 1),
        ("Hero", _, "pieces") => Pairs(Spare.Id, Spare.Amount),
        ("Hero", _, "kind") => Spare.Id,
        ("Hero", _, "number") => Spare.Amount,
        ("Hero", _, "wearer") => dice.Pick(me.Heroes).Int("ID"),
        ("Hero", _, "places" or "withoutGems") when action != "UnsetEquip" => List(Once("Place", () => dice.Next(6))),
        ("Hero", _, "materials") =>
            me.Heroes.Where(twin => twin != Hero && twin.Int("ID") / 1000 == Hero.Int("ID") / 1000).Take(1).ToJson(twin => twin.Int("ID")),
        ("Equip", _, "kind") => Piece.Int("ID"),
        ("Equip", _, "hole") => Hole,
        ("Equip", "GemUpdate", "gem") => Piece["Gems"]?[Hole],
        ("Equip", _, "gem") => Item(ItemType.EquipGem),
        ("Equip", _, "drill") => Item(ItemType.Drill),
        ("Equip", _, "iron") => Item(ItemType.SmeltIron),
        ("Equip", _, "recipe") => Id("EquipBuild"),
        ("Equip", _, "charms") => Pairs(Item(ItemType.ForgeCharm), 1),
        ("Equip", _, "pieces") => List(List(Spare.Id, Spare.Amount, 0)),
        ("Equip", _, "materials") =>
            Pairs(Item(ItemType.IntensifyMat), Tables.Find("EquipIntensify", "Level", Piece.Int("IntensifyLevel") + 1)?.Int("MatAmount") ?? 1),
        ("Artifact", _, "id") => Sword.Id,
        ("Artifact", _, "index") => Sword.Amount,
        ("Artifact", _, "food") => List(AnyCopy("Artifact").ToJson()),
        ("Artifact", _, "tickets") => List(Item(ItemType.ArtifactBreachTicket)),
        ("Artifact", _, "kinds") => List(Sword.Id),
        ("Artifact", _, "slot" or "place") => 0,
        (_, _, "locked") => List(1),
        ("Bag", "UseStaPotion", "id") => Item(ItemType.StaminaPotion),
        ("Bag", "UseMonthCardTicket", "id") => Item(ItemType.MonthCard),
        ("Bag", _, "id") => Item(Enum.TryParse<ItemType>(action["Use".Length..], out var type) ? type : ItemType.ExpPotion),
        ("Bag", "CheckItem", "items") => List(Item(ItemType.ExpPotion)),
        ("Bag", "GetCacheItem", "items") => List(Any(me.Cache)),
        ("Bag", _, "items") => Pairs(Item(ItemType.ExpPotion), 1),
        ("Bag", _, "bags") => Pairs(Id("Bag"), 1),
        ("Bag", _, "currency") => Item(ItemType.Gem),
        ("Bag", _, "units") => List(0),
        _ => null,
    };

    /// <summary>
    /// The first case takes "enemy" for everything but Start, from the running fight, so the later
    /// "enemy" cases of Arena and Glory are reached by Start alone. Likewise the cases for ending a
    /// fight read its own season, spot or level, since a newly drawn one wouldn't match. The "id"
    /// of Conquest is the number of stages stored or one less: with 3 stages it is 3 or 2, and with
    /// no record 0 or -1.
    /// </summary>
    private JsonNode? InMode(string module, string action, string parameter) => (module, action, parameter) switch
    {
        (_, not "Start", "enemy") => Fight(module)?["Enemy"],
        ("Campaign", _, "id") => Id("OnlineReward"),
        ("Campaign", _, "items") => List(List(Any(JsonNode.Parse(Tables.Get("Campaign", Map).Text("DropItems")))?["ID"], 1)),
        ("Arena", _, "enemy") => Any(Part("Arena.ArenaStanding")?["Enemies"]),
        ("Arena", _, "other") => Part("Arena.Ladder", "")?["Places"]?[dice.Next(3)],
        ("Arena", _, "time") => Any(Part("Arena.ArenaHistory")?["Logs"])?["Time"],
        ("Arena", _, "dealt" or "taken") => List(new JsonObject { ["Hero"] = Hero.Int("ID"), ["Damage"] = 100 }),
        // To ask for the season would give the running fight up.
        ("Glory", "Win" or "Fail", "season") => Fight(module)?["Season"],
        ("Glory", _, "enemy") => Part("Glory.GloryStanding")?["Matched"],
        ("Glory", _, "season") => Ask("Glory.GetState")?[0],
        ("Mine", "Start" or "GetDetailInfo", "id") => Id("MineMap"),
        ("Mine", _, "id") => Fight(module)?["Spot"] ?? Part("Mine.MineStanding")?["Spot"],
        ("Mine", "InitInfo", "ids") => List(Id("MineMap")),
        ("Maze", "Sweep" or "BuyAndSweep", "floor") => Floor - 1,
        ("Maze", _, "floor") => Floor,
        ("Maze", _, "cell") => dice.Next(1, 26),
        ("Trial", "GetReward" or "End", "id") => Fight(module)?["Level"],
        ("Trial", _, "id") => Id("Trial"),
        ("Conquest", _, "id") => (Part("Conquest.ConquestClimb")?["Stages"]?.AsArray().Count ?? 0) - dice.Next(2),
        ("Conquest", _, "wounds") => List(List(Any(Fight(module)?["Team"]), 0.5)),
        ("Conquest", _, "guardDamage") => List(0.5),
        ("WorldBoss", _, "field") => Id("WorldBossField"),
        ("WorldBoss", _, "pill") => Id("WorldBossBuff"),
        ("WorldBoss", _, "pills") => List(Id("WorldBossBuff")),
        ("WorldBoss", _, "players") => List(me.Id),
        _ => null,
    };

    /// <summary>
    /// What is sold for a limited time is drawn from the offers that run now. If none does, Running
    /// gives null and the guess falls through to a plain number. The Mall cases with an action must
    /// stay above the general one, which would otherwise draw from LimitHero for them.
    /// </summary>
    private JsonNode? ForSale(string module, string action, string parameter) => (module, action, parameter) switch
    {
        ("Mall", "BuyPackage" or "RequestPackageOrder", "id") => Running("MallPackage"),
        ("Mall", "GetLuckyGem" or "GetLuckyGemRank", "id") => Running("Activity"),
        ("Mall", "RequestLuckyOneOrder", "id") => Running("LuckyOne"),
        ("Mall", _, "id") => Running("LimitHero"),
        ("ActivityShop", _, "id") => Running("ActivityShop"),
        ("Turn", _, "id") => Running("Turntable"),
        ("Ad", _, "id") => dice.Pick(Tables.Misc.Ints("Ad.Items")),
        ("Pay", _, "id") => dice.Next(2) == 0 ? Id("IAP") : Tables.Item(ItemType.RechargeCard).Ints("ItemParam")[0],
        ("Pay", _, "card") => Item(ItemType.RechargeCard),
        ("Pay", _, "number") => Any(Part("Player.OrderBook")?["Open"])?["Number"],
        ("Pay", _, "receipts") => List(List(Any(Part("Player.OrderBook")?["Open"])?["Number"], "1")),
        ("SignIn", _, "number") => stage.World.Date.Month,
        ("SignIn", _, "day" or "days") => dice.Next(1, 11),
        ("System", _, "code") => dice.Pick(Tables["RewardCode"]).Text("Code"),
        ("System", _, "name") => "Guide.Step",
        _ => null,
    };

    /// <summary>
    /// Activity and Carnival draw the task first and derive the other arguments from it, so that
    /// id, tab and day belong to the task. The guard on the Carnival case is no condition: "is var"
    /// holds even for null and merely gives the row a name. An activity that isn't running now
    /// gives null.
    /// </summary>
    private JsonNode? ForTask(string module, string action, string parameter) => (module, action, parameter) switch
    {
        ("Task" or "Achieve", _, "id") => Id("Task"),
        ("MainTask", _, "id") => dice.Next(2) == 0 ? me.State.Object("MainTask")["TaskId"] : dice.Pick(Tables["MainTask"]).Text("ID"),
        ("LimitTimeTask", _, "id") => dice.Pick(Tables["LimitTime"]).Text("ID"),
        ("RingTask", "StartTask", "id") => Key(Part("RingTask.Quest")?["Offer"]),
        ("RingTask", _, "id") => Part("RingTask.Quest")?["Running"]?["Id"],
        ("RingTask", _, "item") => Tables.Find("RingTask", Part("RingTask.Quest")?["Running"]?["Id"].AsLong() ?? 0)?.Int("TaskParam"),
        ("Immortal", _, "id") => Any(Part("Immortal.Board")?["Errands"])?["Id"],
        ("Activity", _, "id") => Offer.Running(stage.World, "Activity").Find(offer => offer.Row.Id == ActivityTask.Int("Activity"))?.Id,
        ("Activity", _, "taskId") => ActivityTask.Id,
        ("Carnival", _, "id") => 1,
        ("Carnival", _, "taskId" or "tab" or "day") when Once("Task", () => dice.Pick(Tables["CarnivalTask"])) is var task =>
            parameter switch { "taskId" => task.Id, "tab" => task.Int("Tab"), _ => Tables.Get("CarnivalTab", task.Int("Tab")).Int("Day") },
        _ => null,
    };

    /// <summary>
    /// Gifts are drawn from items with CanGive, as Friend.GiveItem refuses others. Upper bounds of
    /// the dice are exclusive, so a field or slot at Home is 0 or 1, and a place, way or level is 1
    /// or 2.
    /// </summary>
    private JsonNode? Social(string module, string action, string parameter) => (module, action, parameter) switch
    {
        ("BossChat", _, "message") => ChatLine.Words("上"),
        ("Friend", _, "item") => dice.Pick(Tables["Item"].Where(item => item.Bool("CanGive"))).Id,
        ("Friend", _, "id") => Part("Friend.Circle")?["LastGift"],
        ("Friend", _, "ids") => List(dice.Pick(companions)),
        ("Guild", _, "id") => dice.Pick(stage.World.ReadAll<GuildRecord>()).Id,
        ("Guild", _, "icon") => Id("GuildCrest"),
        ("Guild", _, "requireLevel") => me.Level / 2,
        ("Guild", _, "groups") => Pairs(Id("GuildDevote"), Tables.Misc.Int("Guild.DevotionGroupCount")),
        ("Home", _, "item") => dice.Pick(Tables["FateItemData"]).Int("ItemID"),
        ("Home", _, "field" or "slot") => dice.Next(2),
        ("Home", "TakeOutHero", "hero") => Any(me.State["Home"]?["PracticePond"]?["Grids"])?["HeroID"],
        ("Home", "UnlockPracticGrid", "place") => Id("PracticeGrid"),
        ("Home", _, "place" or "way" or "level") => dice.Next(1, 3),
        ("Mail", _, "id") => Any(me.Mails)?["ID"],
        ("Invite", _, "code") => "QS" + dice.Pick(companions),
        ("Officer", "ReceiverSalary", "amount") => dice.Pick(Tables["Officer"]).Int("Salary"),
        ("Player", _, "icon") => Item(ItemType.PlayerHeadIcon),
        ("Player", _, "frame") => Tables.Misc.Int("Player.DefaultFrame"),
        ("Player", _, "place") => 1,
        ("Player", _, "skills") => List(Id("ComboSkill")),
        _ => null,
    };

    /// <summary>
    /// Draws once per name and returns the same value afterwards. A name must go with one type, or
    /// the cast fails.
    /// </summary>
    private T Once<T>(string name, Func<T> draw)
    {
        // The value is stored after draw has returned, so a draw may itself call Once with another
        // name, as Skill does with Hero. A null that was drawn counts as known and isn't drawn
        // again.
        if (!drawn.TryGetValue(name, out var known)) drawn[name] = known = draw();
        return (T)known!;
    }

    private int Id(string table) => dice.Pick(Tables[table]).Id;
    private int Item(ItemType type) => dice.Pick(Tables.Items(type)).Id;
    private int? Running(string table) => dice.Some(Offer.Running(stage.World, table), 1).FirstOrDefault()?.Id;
    /// <summary>
    /// Without an id it is the player's own record of that kind.
    /// </summary>
    private JsonNode? Part(string kind, string? id = null) => stage.Stored(kind, id ?? me.Id);
    /// <summary>
    /// The dot keeps a module from matching a longer name that begins the same way. With no fight,
    /// the default pair has a null Value, which callers pass on with "?.".
    /// </summary>
    private JsonNode? Fight(string module) => me.Private.Object("Fights").FirstOrDefault(fight => fight.Key.StartsWith(module + ".")).Value;
    /// <summary>
    /// This really calls the route as the player, with whatever it changes, and a Refusal passes up
    /// to the caller of Arguments.
    /// </summary>
    private JsonArray? Ask(string route) => stage.World.Catalogue.Routes[route].Call(me, []);
    /// <summary>
    /// The name under which a random child is stored. The node must be an object, since elements of
    /// an array have no property name.
    /// </summary>
    private string? Key(JsonNode? node) => Any(node)?.GetPropertyName();
    /// <summary>
    /// Null for a missing or empty node, so that longer paths can be written without checks.
    /// Children leaves out null members, which are therefore not drawn.
    /// </summary>
    private JsonNode? Any(JsonNode? node) => dice.Some(Json.Children(node), 1).FirstOrDefault();

    /// <summary>Kind and number of a piece or an artifact.</summary>
    private Pair AnyCopy(string of) => Any(Any(me.State[of])) is { } copy ? new(copy["ID"]!.GetValue<int>(), int.Parse(copy.GetPropertyName())) : default;

    /// <summary>
    /// Elements are copied for the same reason as in Arguments. A null element stays in the list:
    /// with an empty cache, GetCacheItem gets [null], which isn't null itself and so stops the
    /// search for another guess.
    /// </summary>
    private static JsonArray List(params JsonNode?[] elements) => elements.ToJson(element => element?.DeepClone());
    /// <summary>
    /// A list with one pair in it, so 30401 and 1 become [[30401,1]].
    /// </summary>
    private static JsonArray Pairs(int id, int amount) => List(List(id, amount));
}
