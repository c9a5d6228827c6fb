/*
 * Keeps the scores of the running activity of type 7. Use turns items into points, and the other
 * methods read them as a total, a player's own score or a top 50. Scores finds the round anew on
 * each access and yields an empty object when none is running.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Points for items that are given during the activity of this type.</summary>
internal sealed class DevotionValue : Module
{
    private const int Type = 7, PointsEach = 10, RivalGifts = 16;

    private Offer? Round => Offer.Running(World, "Activity").Find(offer => offer.Row.Int("Type") == Type);
    private RoundScores Scores => Round is { } round ? RoundScores.Open(World, nameof(DevotionValue), round, PointsEach, RivalGifts) : new();

    public JsonArray GetShowDevotionValue(Player me) => [Scores.Points.Values.Sum()];

    public JsonArray GetPlayerDevotionValue(Player me) => [Scores.Of(me.Id)];

    public JsonArray GetDevotionValueBoard(Player me)
    {
        // Held in a local, so that the round is not looked up again for each card.
        var scores = Scores;
        return [World.Ranking(card => scores.Of(card.Id)).Take(50).Index().ToJson(place =>
            new JsonObject { ["Player"] = place.Item.ToJson(), ["Rank"] = place.Index + 1, ["DevotionValue"] = scores.Of(place.Item.Id) })];
    }

    public override long? Measure(Player me, string kind, string parameter) => kind == nameof(DevotionValue) ? Scores.Of(me.Id) : null;

    internal JsonArray Use(Player me, int count)
    {
        Check.That(count > 0);
        // Must come before the item is taken: without a round, Scores is a throwaway object and
        // the points would be lost.
        Check.That(Round is not null, "不在活动时间内！");
        var item = Tables.Item(ItemType.DevotionItem).Id;
        new Receipt(me).Take(item, count);
        return [me.Amount(item), Scores.Add(me, (long)count * PointsEach)];
    }
}
