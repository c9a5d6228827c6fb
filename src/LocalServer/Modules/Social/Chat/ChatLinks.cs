namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

internal enum LinkKind { Equip, Emoji, Hero }

/// <summary>A link only names what it shows. Its numbers are the server's, so nobody can boast, or send what breaks on another's screen.</summary>
internal static class ChatLinks
{
    /// <param name="links">As sent: one [kind, [id, …]]; a piece has its number in the bag behind its id.</param>
    public static JsonArray Rebuild(Player me, JsonNode links)
    {
        if (links is not JsonArray { Count: 1 } || links[0] is not JsonArray { Count: 2 } link || link[1] is not JsonArray info) throw Refusal.BadRequest;
        int kind = Number(link, 0), id = Number(info, 0);
        return [kind, (LinkKind)kind switch
        {
            LinkKind.Equip => Player.Compact(me.Piece(id, Number(info, 1), hero: 0), Number(info, 1)),
            LinkKind.Emoji => new JsonArray(me.World.Tables.Get("Emoji", id).Id),
            LinkKind.Hero => Describe(me.Hero(id)),
            _ => throw Refusal.BadRequest,
        }];
    }

    private static int Number(JsonArray list, int index) => Check.Range(Check.At(list, index).AsLong() ?? -1, 0, int.MaxValue);

    private static JsonArray Describe(JsonObject hero) =>
    [
        hero.Int("ID"), hero.Int("Rank"), hero.Int("Rating"), hero.Int("Level"), hero.Int("Exp"), Part(hero, "Skill"), Part(hero, "Talent"),
        hero.Array("Equip").ToJson(slot => slot is JsonObject { Count: > 0 } piece ? Player.Compact(piece, 0) : null),
        hero["Meridian"] is JsonObject meridian
            ? new JsonObject { ["0"] = meridian.Int("MeridianRank", 1), ["1"] = meridian.Int("Level"), ["2"] = meridian.Int("StoneCount") } : null,
        Part(hero, "History"), (hero["Mantra"] as JsonObject ?? []).ToJson(mantra => mantra.Value?.DeepClone()),
    ];

    private static JsonNode Part(JsonObject hero, string name) => hero[name]?.DeepClone() ?? new JsonArray();
}
