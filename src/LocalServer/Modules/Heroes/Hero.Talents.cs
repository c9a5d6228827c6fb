namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Talents are drawn here; those that were drawn away stay for a while and can be had back.</summary>
internal sealed partial class Hero
{
    private const int Talents = 3, KeptTalents = 5, MaxPurchase = 9999;

    /// <summary>How often each rating is drawn, from 1 on.</summary>
    private static readonly int[] Chances = [40, 30, 18, 9, 3];

    [Needs("Hero.UpgradeTalent")]
    public JsonArray BuyLock(Player me, int amount)
    {
        Check.Range(amount, 1, MaxPurchase);
        Receipt receipt = new(me);
        receipt.Take(ItemType.Gem, (long)amount * Misc.Int("Talent.LockPrice")).Give(ItemType.TalentLock, amount);
        return [me.Amount(ItemType.TalentLock), me.Amount(ItemType.Gem)];
    }

    /// <summary>Grinds soul stones; those of rarer heroes give more dust.</summary>
    [Needs("Hero.UpgradeTalent")]
    public JsonArray GetSophia(Player me, Pair[] stones)
    {
        Receipt receipt = new(me);
        long dust = 0;
        foreach (var (id, amount) in stones)
        {
            var item = Tables.Item(id);
            Check.That(item.Is(ItemType.SoulStone) || item.Is(ItemType.CommonStone));
            receipt.Take(id, amount);
            dust += (long)amount * DustOf(item);
        }
        return [me.ChangeStack(Dust, checked((int)dust)), receipt.Amounts()];
    }

    private int DustOf(Row stone)
    {
        var rank = Array.Find(Tables["HeroData"], h => h.Int("SoulStoneID") == stone.Int("ID"))?.Int("InitRank") ?? 0;
        return Misc.Int($"Talent.Convert_{rank}");
    }

    /// <param name="locked">The places that keep their talents. Without it, the levels of all talents are taken back for gems.</param>
    [Needs("Hero.UpgradeTalent")]
    public JsonArray ResetTalent(Player me, int hero, int[]? locked = null)
    {
        var state = me.Hero(hero);
        if (locked is null) return TakeBack(me, state);
        var kept = Check.Distinct(locked).Select(place => Check.Range(place, 0, Talents - 1)).ToHashSet();
        Check.That(kept.Count < Talents);
        me.ChangeStack(Tables.Item(ItemType.TalentLock), -kept.Count);
        me.ChangeStack(Dust, -(Talents - kept.Count) * Misc.Int("Talent.Refresh_k"));
        var talents = state.Array("Talent");
        var old = Discarded(me, hero);
        JsonArray drawn = [];
        for (int i = 0; i < Talents; i++)
        {
            if (kept.Contains(i)) continue;
            if (talents[i] is JsonObject given)
                old.Add(given.DeepClone());
            var has = talents.Where((t, place) => place < i || kept.Contains(place)).Select(t => (t as JsonObject)?.Int("TalentID")).ToHashSet();
            int talent = Dice.Pick(Tables["HeroTalent"].Where(t => !has.Contains(t.Id))).Id, rating = DrawRating();
            talents[i] = new JsonObject { ["TalentID"] = talent, ["Rating"] = rating, ["Level"] = 1 };
            drawn.Add(new JsonArray(talent, rating));
        }
        while (old.Count > KeptTalents)
            old.RemoveAt(0);
        return [me.Amount(ItemType.TalentLock), me.Amount(ItemType.SoulStuff), drawn];
    }

    private int DrawRating() => Dice.Pick(Enumerable.Range(1, Chances.Length), rating => Chances[rating - 1]);

    /// <summary>The dust that went into the talents comes back as the hero's own soul stones.</summary>
    private JsonArray TakeBack(Player me, JsonObject hero)
    {
        var spent = hero.Array("Talent").OfType<JsonObject>().Sum(t => Total(t));
        Check.That(spent != 0, "该英雄无需重置！");
        Receipt receipt = new(me);
        receipt.Take(ItemType.Gem, Misc.Int("Hero.ResetTalentGemCost"));
        foreach (var talent in hero.Array("Talent").OfType<JsonObject>())
            talent["Level"] = 0;
        var stone = Tables.Find("Item", Base(hero).Int("SoulStoneID")) ?? throw new Refusal("物品不存在！");
        return [me.Amount(ItemType.Gem), me.ChangeStack(stone, spent / Math.Max(1, DustOf(stone)))];
    }

    [Needs("Hero.UpgradeTalent")]
    public JsonArray GetDiscardedTalents(Player me, int hero)
    {
        me.Hero(hero);
        return [Discarded(me, hero).DeepClone()];
    }

    [Needs("Hero.UpgradeTalent")]
    public JsonArray ExchangeTalent(Player me, int hero, int discarded, int place)
    {
        var talents = me.Hero(hero).Array("Talent");
        var old = Discarded(me, hero);
        if (discarded < 0 || discarded >= old.Count || place is < 0 or >= Talents || talents[place] is not JsonObject given)
            throw Refusal.BadRequest;
        var back = old[discarded]!.AsObject();
        // The same talent may have been drawn again, or drawn away twice.
        Check.That(!talents.Objects().Any(other => other != given && other.Int("TalentID") == back.Int("TalentID")), "英雄已拥有该天赋！");
        var rate = Misc.Float("Talent.Return_a");
        var price = Total(back) + Misc.Int("Talent.Refresh_k") - (int)(rate * Total(given)) - (int)(rate * Total(back));
        // A dear talent pays for a cheap one. As long as no more than half comes back, going to and fro costs more than it brings.
        me.ChangeStack(Dust, -price);
        talents[place] = back.DeepClone();
        old[discarded] = given.DeepClone();
        return [me.Amount(ItemType.SoulStuff)];
    }

    private static JsonArray Discarded(Player me, int hero) => me.Private.Object("Talents").Array(hero.ToString());

    private int Total(JsonObject talent) =>
        Array.Find(Tables["TalentLevel"], l => l.Int("Rating") == talent.Int("Rating") && l.Int("Level") == talent.Int("Level"))?.Int("Total") ?? 0;

    private Row Dust => Tables.Item(ItemType.SoulStuff);
}
