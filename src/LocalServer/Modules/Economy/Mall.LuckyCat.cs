/*
 * Lets a player stake gems step by step, each step being the next row of "MallCat" with its own
 * stake, VIP level and highest win. GetLuckyGem plays a step, and NoteWin adds the win to totals
 * stored under the round's id and broadcasts it. GetLuckyGemRank reads those totals. SeedLuckyCat
 * and LetResidentFeedCat add the wins of other customers to them.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The cat takes gems and gives back at least as many: once for each row of "MallCat", in their order, in each round of its activity.</summary>
internal sealed partial class Mall
{
    private const int LuckyCatType = 2;

    private sealed class CatWins
    {
        public Dictionary<string, long> Totals { get; set; } = [];
    }

    private Offer? LuckyCat => Offer.Running(World, "Activity").Find(offer => offer.Row.Int("Type") == LuckyCatType);

    [Needs("Mall.LuckyCat")]
    public JsonArray GetLuckyGem(Player me, int id)
    {
        var cat = LuckyCat;
        Check.That(cat is not null && cat.Id == id, "不在活动时间内！");
        var stats = Activity.StatsOf(me, cat);
        // "LuckyIndex" counts the steps played and so is the index of the next row. Past the last
        // row there is none, and the call is refused.
        var step = Tables["MallCat"].ElementAtOrDefault(stats.Int("LuckyIndex")) ?? throw new Refusal("次数已用完，请下次再来");
        Check.That(me.VipLevel >= step.Int("NeedVip"), "VIP等级不足！");
        var won = DrawGems(step);
        new Receipt(me).Take(ItemType.Gem, step.Int("NeedGem")).Give(ItemType.Gem, won);
        NoteWin(cat, me.Id, me.Name, won);
        // The player is left out because the reply already tells him what he won.
        List<string> watchers = [.. World.InRoom(RoomOf(MallType.LuckyCat)).Where(other => other != me.Id)];
        World.Push(watchers, "MallLuckyCat.OnGetGem", new JsonObject { ["Name"] = me.Name, ["Count"] = won });
        return [won, me.Amount(ItemType.Gem), stats.Increase("LuckyIndex", 1)];
    }

    public JsonArray GetLuckyGemRank(Player me, int id)
    {
        var totals = World.Read<CatWins>($"{id}")?.Totals ?? [];
        return [World.Board(card => totals.GetValueOrDefault(card.Id), "TotalCount")];
    }

    private int DrawGems(Row step) => Dice.Next(step.Int("NeedGem"), step.Int("MaxGetGem") + 1);

    private void NoteWin(Offer cat, string player, string name, int won)
    {
        var totals = World.Change<CatWins>($"{cat.Id}").Totals;
        // Adds the whole win without deducting the stake: 130 gems won on a stake of 100 count as
        // 130.
        totals[player] = totals.GetValueOrDefault(player) + won;
        Broadcast(MallType.LuckyCat, name, won);
    }

    /// <summary>
    /// Sums draws over the first rows, in the order a player would take them. Only the totals
    /// change; no gems move and no "LuckyIndex" is raised.
    /// </summary>
    private void SeedLuckyCat()
    {
        if (LuckyCat is not { } cat) return;
        foreach (var card in SomeCustomers(12))
            NoteWin(cat, card.Id, card.Name, Tables["MallCat"].Take(Dice.Next(2, 6)).Sum(DrawGems));
    }

    /// <summary>
    /// Plays through GetLuckyGem, so the resident pays, meets the same checks and moves on a step
    /// like any player.
    /// </summary>
    private void LetResidentFeedCat(Player witness)
    {
        if (LuckyCat is { } cat && SomeCustomers(1) is [var card]) GetLuckyGem(World.Find(card.Id)!, cat.Id);
    }
}
