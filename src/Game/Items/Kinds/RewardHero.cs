namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A hero as a reward.</summary>
public class RewardHero(DbReader row) : AccountValue(row)
{
    public BaseHeroData? Hero => Client.Hero.GetBaseData(ItemParam);

    public override string GetDescription() => Hero?.Story ?? "";

    public override void OnUIGet(RewardItemInfo info)
    {
        if (info.Amount > 0 && Hero is { } hero) Client.EventMgr.OnGetNewHero?.Invoke(hero, info.OriginItem is null ? null : info);
    }
}
