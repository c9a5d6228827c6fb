/*
 * Builds the JSON state that a test hands to GameHost.Begin before the login. Player puts heroes
 * and items together, while Hero and Piece make the parts, which tests may still change through
 * the indexer. A JsonNode can have one parent only, so a hero or piece must be made anew for each
 * place where it is put.
 */
namespace Tests.Heroes;

using System.Text.Json.Nodes;

/// <summary>What players of these tests begin with, as the server keeps it.</summary>
internal static class Belongings
{
    /// <summary>
    /// The resources that get a Restore entry. Player fills in Gold and Exp from its arguments and
    /// leaves the others at 0.
    /// </summary>
    private static readonly string[] growing = ["Gold", "Exp", "Stamina"];

    /// <param name="exp">Total experience of the player.</param>
    public static JsonObject Player(long gold, long exp, JsonObject[] heroes, params (int Item, int Amount)[] items) => new()
    {
        ["Player"] = new JsonObject { ["ID"] = "1", ["Nickname"] = "掌柜", ["DefaultRoleID"] = 8001001, ["AvatarID"] = 8001 },
        // Growth begins far in the future, so that nothing changes by itself.
        ["Restore"] = new JsonObject(growing.Select(name => KeyValuePair.Create(name,
            (JsonNode?)new JsonObject { ["Value"] = name switch { "Gold" => gold, "Exp" => exp, _ => 0 }, ["Start"] = 4_000_000_000 }))),
        ["Hero"] = new JsonObject(heroes.Select(hero => KeyValuePair.Create(hero["ID"]!.ToJsonString(), (JsonNode?)hero))),
        ["Bag"] = new JsonObject(items.Select((item, index) => KeyValuePair.Create($"{item.Item}",
            (JsonNode?)new JsonObject { ["ID"] = item.Item, ["Amount"] = item.Amount, ["Index"] = index + 1 }))),
    };

    /// <summary>
    /// The ID becomes the key under which Player stores the hero, so one state can hold it once.
    /// </summary>
    public static JsonObject Hero(int id, int rank = 1, int rating = 0, int level = 1, int exp = 0, int skillLevel = 1)
    {
        // Whole division drops the last three digits: 8003001 gives 8003 and then 800300, which
        // makes the skills 800321 to 800324. The last of the four has its flag off.
        var number = id / 1000 * 100;
        return new()
        {
            ["ID"] = id,
            ["Rank"] = rank,
            ["Rating"] = rating,
            ["Level"] = level,
            ["Exp"] = exp,
            ["SpecSkill"] = 0,
            ["Skill"] = new JsonArray([.. Enumerable.Range(21, 4).Select(skill => new JsonArray(number + skill, 1, skill < 24, skillLevel))]),
            ["Equip"] = new JsonArray([.. Enumerable.Range(0, 6).Select(_ => new JsonObject())]),
            ["Talent"] = new JsonArray([.. Enumerable.Range(1, 3).Select(talent => new JsonObject { ["TalentID"] = talent, ["Rating"] = 1, ["Level"] = 1 })]),
        };
    }

    /// <summary>
    /// Without attributes the list is empty but present.
    /// </summary>
    public static JsonObject Piece(int kind, int grade, int heroLevel, params double[] attributes) =>
        new() { ["ID"] = kind, ["Grade"] = grade, ["HeroLevel"] = heroLevel, ["Attr"] = new JsonArray([.. attributes]) };
}
