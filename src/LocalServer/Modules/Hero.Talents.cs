/*
 * Sells talent locks, grinds soul stones into dust and spends both on redrawing a hero's three
 * talents. ResetTalent is the centre: given locked places, it redraws the others and moves what
 * lay there to a list kept per hero in the player's private state; given none, it hands over to
 * TakeBack, which turns invested dust into stones. GetDiscardedTalents shows the kept list, and
 * ExchangeTalent swaps an entry of it, named by its index, with a current talent.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Talents are drawn here; those that were drawn away stay for a while and can be had back.</summary>
internal sealed partial class Hero
{
    private const int Talents = 3, KeptTalents = 5, MaxPurchase = 9999;

    /// <summary>How often each rating is drawn, from 1 on.</summary>
    private static readonly int[] chances = [40, 30, 18, 9, 3];

    public JsonArray BuyLock(Player me, int amount)
    {
        if (amount is < 1 or > MaxPurchase)
            throw new Refusal("请求参数错误！");
        Receipt receipt = new(me);
        // The product is reckoned as a long, since 9999 times a large price would not fit an int.
        receipt.Take(ItemType.Gem, (long)amount * World.Tables.Misc("Talent.LockPrice", 0)).Give(ItemType.TalentLock, amount);
        return [Amount(me, ItemType.TalentLock), Amount(me, ItemType.Gem)];
    }

    /// <summary>Grinds soul stones; those of rarer heroes give more dust.</summary>
    public JsonArray GetSophia(Player me, JsonArray stones)
    {
        Receipt receipt = new(me);
        long dust = 0;
        foreach (var stone in stones)
        {
            // An entry must be [item id, amount] with an amount from 1 to 9999, and the item a
            // soul stone or common stone. Nulls and other shapes fail the patterns and refuse the
            // call.
            if (stone is not JsonArray { Count: 2 } pair || pair[0].AsLong() is not { } id || pair[1].AsLong() is not ({ } amount and > 0 and <= MaxPurchase)
                || World.Tables.Find("Item", (int)id) is not { } item || item.Int("ItemType") is not ((int)ItemType.SoulStone or (int)ItemType.CommonStone))
                throw new Refusal("请求参数错误！");
            receipt.Take((int)id, amount);
            dust += amount * DustOf(item);
        }
        // The sum is kept as a long; a total beyond int throws here instead of wrapping round to a
        // negative change.
        return [me.ChangeStack(Dust, checked((int)dust)), receipt.Amounts()];
    }

    private int DustOf(Row stone)
    {
        // The rank is that of the hero whose SoulStoneID is this stone. A stone that belongs to no
        // hero counts as rank 0 and is priced by Talent.Convert_0.
        var rank = Array.Find(World.Tables["HeroData"], h => h.Int("SoulStoneID") == stone.Int("ID"))?.Int("InitRank") ?? 0;
        return World.Tables.Misc($"Talent.Convert_{rank}", 0);
    }

    /// <param name="locked">The places that keep their talents. Without it, the levels of all talents are taken back for gems.</param>
    public JsonArray ResetTalent(Player me, int hero, JsonArray? locked = null)
    {
        var state = Own(me, hero);
        if (locked is null)
            return TakeBack(me, state);
        var kept = locked.Select(l => l.AsLong()).ToHashSet();
        // The set is smaller than the list if a place was named twice. Locking all three is
        // refused too, so at least one talent is drawn.
        if (kept.Count != locked.Count || kept.Count >= Talents || kept.Any(k => k is null or < 0 or >= Talents))
            throw new Refusal("请求参数错误！");
        me.ChangeStack(Item(ItemType.TalentLock), -kept.Count);
        // Dust is paid for each place redrawn: with one place locked, one lock and twice
        // Talent.Refresh_k.
        me.ChangeStack(Dust, -(Talents - kept.Count) * World.Tables.Misc("Talent.Refresh_k", 0));
        var talents = state.Array("Talent");
        var old = Discarded(me, hero);
        JsonArray drawn = [];
        for (var i = 0; i < Talents; i++)
        {
            if (kept.Contains(i))
                continue;
            // The copy is needed because a JSON node can have only one parent, and this one still
            // hangs in the talents.
            if (talents[i] is JsonObject given)
                old.Add(given.DeepClone());
            // Only locked places and those already redrawn block a talent. With place 2 locked,
            // the draw for place 0 avoids place 2 alone, and the draw for place 1 avoids 0 and 2.
            // What a place loses may thus be drawn again.
            var has = talents.Where((t, place) => place < i || kept.Contains(place)).Select(t => (t as JsonObject)?.Int("TalentID")).ToHashSet();
            var open = World.Tables["HeroTalent"].Where(t => !has.Contains(t.Int("ID"))).ToArray();
            int talent = open[World.Dice.Next(open.Length)].Int("ID"), rating = DrawRating();
            talents[i] = new JsonObject { ["TalentID"] = talent, ["Rating"] = rating, ["Level"] = 1 };
            drawn.Add(new JsonArray(talent, rating));
        }
        // The oldest are at the front, as new ones are added at the end.
        while (old.Count > KeptTalents)
            old.RemoveAt(0);
        return [Amount(me, ItemType.TalentLock), Amount(me, ItemType.SoulStuff), drawn];
    }

    private int DrawRating()
    {
        // The weights add up to 100, so the number is 0 to 99. A 75 loses 40, then 30, and the
        // remaining 5 is below 18: index 2, rating 3.
        var number = World.Dice.Next(chances.Sum());
        var rating = 0;
        while (number >= chances[rating])
            number -= chances[rating++];
        return rating + 1;
    }

    /// <summary>The dust that went into the talents comes back as the hero's own soul stones.</summary>
    private JsonArray TakeBack(Player me, JsonObject hero)
    {
        // The sum must be taken before the levels are set to 0, for Total looks the dust up by
        // level.
        var spent = hero.Array("Talent").OfType<JsonObject>().Sum(t => Total(t));
        if (spent == 0)
            throw new Refusal("该英雄无需重置！");
        Receipt receipt = new(me);
        receipt.Take(ItemType.Gem, World.Tables.Misc("Hero.ResetTalentGemCost", 0));
        foreach (var talent in hero.Array("Talent").OfType<JsonObject>())
            talent["Level"] = 0;
        var stone = World.Tables.Find("Item", Base(hero).Int("SoulStoneID")) ?? throw new Refusal("物品不存在！");
        // Division rounds down: 250 dust at 100 a stone gives 2 stones. The Max keeps a stone
        // worth no dust from dividing by zero.
        return [Amount(me, ItemType.Gem), me.ChangeStack(stone, spent / Math.Max(1, DustOf(stone)))];
    }

    public JsonArray GetDiscardedTalents(Player me, int hero)
    {
        Own(me, hero);
        return [Discarded(me, hero).DeepClone()];
    }

    public JsonArray ExchangeTalent(Player me, int hero, int discarded, int place)
    {
        var talents = Own(me, hero).Array("Talent");
        var old = Discarded(me, hero);
        if (discarded < 0 || discarded >= old.Count || place is < 0 or >= Talents || talents[place] is not JsonObject given)
            throw new Refusal("请求参数错误！");
        var back = old[discarded]!.AsObject();
        var rate = World.Tables.Number("Talent.Return_a");
        // With a rate of 0.5, a refresh price of 20, 100 dust in the returning talent and 60 in
        // the present one, this is 100 + 20 - 30 - 50 = 40. Each share is cut to a whole number by
        // itself.
        var price = Total(back) + World.Tables.Misc("Talent.Refresh_k", 0) - (int)(rate * Total(given)) - (int)(rate * Total(back));
        // A dear talent would pay for its own way back, again and again.
        me.ChangeStack(Dust, -Math.Max(0, price));
        talents[place] = back.DeepClone();
        old[discarded] = given.DeepClone();
        return [Amount(me, ItemType.SoulStuff)];
    }

    private static JsonArray Discarded(Player me, int hero) => me.Private.Object("Talents").Array(hero.ToString());

    /// <summary>
    /// The table's Total for this rating and level stands for all dust put in so far; a pair
    /// without a row counts as 0.
    /// </summary>
    private int Total(JsonObject talent) =>
        Array.Find(World.Tables["TalentLevel"], l => l.Int("Rating") == talent.Int("Rating") && l.Int("Level") == talent.Int("Level"))?.Int("Total") ?? 0;

    private Row Dust => Item(ItemType.SoulStuff);
    private Row Item(ItemType type) => World.Tables.FirstItem(type) ?? throw new Refusal("物品不存在！");
    private int Amount(Player me, ItemType type) => me.Amount(Item(type).Int("ID"));
}
