namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>Pieces of equipment: each lies in the bag, under its kind and a number, or in a slot of the hero who wears it.</summary>
internal sealed partial class Player
{
    private const int Attributes = 11, Holes = 3, LowestSuit = 3, LowestSkill = 5;
    private const double PlainWorst = 0.3;

    /// <summary>A piece by the names that requests give it.</summary>
    /// <param name="hero">Who wears it, 0 for one in the bag.</param>
    public JsonObject Piece(int kind, int number, int hero)
    {
        var piece = hero == 0 ? State.Object("Equip")[kind.ToString()]?[number.ToString()] as JsonObject
            : Hero(hero).Array("Equip").Objects().FirstOrDefault(worn => worn.Int("ID") == kind);
        // An empty slot reads as a piece of kind 0.
        return piece is not null && Tables.Find("Equip", kind) is not null ? piece : throw new Refusal("装备不存在！");
    }

    /// <summary>A piece's holes: locked (-1), empty (0) or filled with the gem of that number.</summary>
    public static JsonArray Gems(JsonObject piece)
    {
        var gems = piece.Array("Gems");
        while (gems.Count < Holes)
            gems.Add(-1);
        return gems;
    }

    /// <summary>Puts a copy of a piece into the bag under the lowest free number, which it returns.</summary>
    public int Store(JsonObject piece)
    {
        var pieces = State.Object("Equip").Object(piece.Text("ID"));
        var number = 1;
        while (pieces.ContainsKey(number.ToString()))
            number++;
        pieces[number.ToString()] = piece.DeepClone();
        return number;
    }

    /// <summary>A piece in the form in which replies hand it out.</summary>
    public static JsonArray Compact(JsonObject piece, int number) =>
    [
        piece.Int("ID"), number, piece.Int("Grade"), piece.Int("IntensifyLevel"), piece.Int("HeroLevel", 1),
        .. ((string[])["FloatAttr", "Attr", "Gems", "Suit", "Skill"]).Select(part => piece[part]?.DeepClone() ?? new JsonArray()),
    ];

    /// <summary>Makes a piece, puts it into the bag and returns it as replies carry it.</summary>
    public JsonArray AddEquip(Row kind, int grade, int level, double worst = PlainWorst, int openHoles = 0)
    {
        var piece = MakePiece(kind, grade, level, worst, openHoles);
        return Compact(piece, Store(piece));
    }

    /// <param name="worst">How good its attributes are at least, of 1.</param>
    public JsonObject MakePiece(Row kind, int grade, int level, double worst = PlainWorst, int openHoles = 0)
    {
        // An attribute is written before the point and how good it is behind it. Every piece has one of the three that all heroes live by.
        var main = 1 + World.Dice.Next(3);
        var attributes = Enumerable.Range(1, Attributes).Where(a => a != main).OrderBy(_ => World.Dice.Next()).Take(1 + grade / 2).Append(main).Order();
        return new JsonObject
        {
            ["ID"] = kind.Int("ID"),
            ["Grade"] = grade,
            ["HeroLevel"] = Math.Clamp(level, 1, 100),
            ["Gems"] = new JsonArray([.. Enumerable.Range(0, Holes).Select(hole => (JsonNode)(hole < openHoles ? 0 : -1))]),
            ["Attr"] = new JsonArray([.. attributes.Select(a => (JsonNode)Math.Round(a + worst + World.Dice.NextDouble() * (0.99 - worst), 2))]),
            ["Suit"] = Drawn("EquipSuit", grade >= LowestSuit),
            ["Skill"] = Drawn("EquipSkill", grade >= LowestSkill),
        };
    }

    /// <summary>Half of the pieces that can have such a thing have one.</summary>
    private JsonArray Drawn(string table, bool isPossible)
    {
        var rows = Tables[table];
        return isPossible && rows.Length > 0 && World.Dice.Next(2) == 0 ? [World.Dice.Pick(rows).Id] : [];
    }
}
