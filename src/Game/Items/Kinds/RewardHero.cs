/*
 * Adds rewarded heroes to the player and turns the surplus ones into soul stones. Sync rewrites
 * the reward lines in place, and OnUIGet later tells from OriginItem whether a line was converted.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A hero as a reward.</summary>
public class RewardHero(DbReader row) : ItemData(row)
{
    public BaseHeroData? Hero => Client.Hero.GetBaseData(ItemParam);

    /// <summary>The heroes among items: more stars first, then by career.</summary>
    public static IEnumerable<ItemData> BestFirst(IEnumerable<ItemData> items) =>
        items.OfType<RewardHero>().OrderBy(item => (-item.Hero?.InitRank, item.Hero?.Career?.ID, item.ItemParam));

    /// <param name="arr">[item, heroes, soul stones now, [new heroes]]. Whoever was there already has become soul stones.</param>
    public override void Sync(JArray arr, List<RewardItemInfo> items)
    {
        if (Hero is not { } hero)
        {
            Log.Error($"RewardHero::Sync() hero {ItemParam} not exsit !");
            return;
        }
        // With a count of 3, three lines and one new hero, the first pass adds the hero and the
        // other two turn their lines into stones.
        int count = arr[1].AsInt();
        var lines = items.FindAll(line => line.Data?.ID == ID);
        if (count != lines.Sum(line => line.Amount) && lines.Count > 0)
        {
            Log.Error($"RewardHero::Sync() hero {hero.ID} count does not match server returned count!");
            // Raised to at least the number of lines, so that the loop reaches every one.
            count = Math.Max(count, lines.Count);
        }
        hero.SoulStone?.SetAmount(arr[2].AsInt(), null);
        var heroes = arr[3].AsArray();
        for (int i = 0; i < count; i++)
        {
            if (i < heroes.Count) Client.Me.AddHero(new HeroInfo(heroes[i].AsObject()));
            else if (i < lines.Count && hero.SoulStone is { } stone)
            {
                // The copy must be taken before Data and Amount are overwritten, or the hero would
                // be lost from the line.
                lines[i].OriginItem = new ItemAmount(lines[i]);
                lines[i].Data = stone;
                lines[i].Amount = hero.SoulStoneConvert;
            }
        }
    }

    public override string GetDescription() => Hero?.Story ?? "";

    public override void OnUIGet(RewardItemInfo info)
    {
        if (info.Amount > 0 && Hero is { } hero) Client.EventMgr.OnGetNewHero?.Invoke(hero, info.OriginItem is null ? null : info);
    }
}
