namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A pill: its skill lies on the team for one life.</summary>
public class BossBuff(DbReader row) : ItemData(row)
{
    public SkillInfo Skill { get; private set; }

    /// <summary>What one costs. It must be something that lies in stacks, as gems do.</summary>
    public ItemData Currency { get; private set; }
    public int CurrencyAmount { get; private set; }

    /// <summary>One was taken for the running fight.</summary>
    public bool IsActive { get; set; }
    public bool CanActivate => NowAmount > 0;

    public void InitData(DbReader row)
    {
        Skill = new SkillInfo((int)row.GetValue("SkillID"));
        Currency = Client.Item.Item((int)row.GetValue("CurrencyID"))!;
        CurrencyAmount = (int)row.GetValue("CurrencyAmount");
    }

    public bool CanBuy(int count) => Currency.NowAmount >= (long)count * CurrencyAmount;

    public void Buy(int count, Action<bool>? onDone)
    {
        if (!CanBuy(count))
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("WorldBoss", "BuyBuff", [ID, count], reply =>
        {
            SetAmount(reply[0].AsInt(), null);
            Currency.SetBalance(reply[1]);
        }, onDone);
    }
}
