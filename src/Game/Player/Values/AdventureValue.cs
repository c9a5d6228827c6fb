namespace GameClient;

public enum AdventureValueBuyState { ReachLimit, NoRemainTimes, NoGem, CanBuy }

/// <summary>The energy that fights against the campaign's bosses cost. Purchases may go beyond its maximum.</summary>
public class AdventureValue : AutoRestoreValue
{
    private const string BoughtToday = "BuyAdventureValue";

    /// <summary>Times the amount of a purchase.</summary>
    public float Bonus { get; set; } = 1;

    /// <summary>Where purchases stop; 0 for nowhere.</summary>
    public int LimitValue { get; }

    public AdventureValue(int maxValue, int restoreTime, int limitValue) : base(true, maxValue, restoreTime)
    {
        LimitValue = limitValue == 0 ? 0 : Math.Max(limitValue, maxValue);
        OnChange += (old, now) => Client.EventMgr.SendEvent(EventEnum.Player_AdvValueChange, old, now);
    }

    public bool IsReachLimit => LimitValue >= 1 && NowValue >= LimitValue;
    public int TodayBuyTimes { get => Client.System.DailyValue[BoughtToday].OptInt(); set => Client.System.DailyValue[BoughtToday] = value; }

    /// <summary>What a boss fight costs.</summary>
    public int CostAmout => Client.System.GetMiscValue<int>("AdventureValue.FightBossCost");
    public int BuyLimit => Client.Me.VIPLevel.Data.LimitBuyAdventureValue;
    public int RemainBuyTimes => BuyLimit - TodayBuyTimes;
    public int BuyGemCost => Client.System.GetMiscValue<int>("AdventureValue.RechargeGemCost_a") * (TodayBuyTimes + 1);
    public int BuyGetAmount => (int)MathF.Round(Math.Max(1, Bonus) * Client.System.GetMiscValue<int>("AdventureValue.RechargeAmount"));

    public AdventureValueBuyState GetBuyState() =>
        IsReachLimit ? AdventureValueBuyState.ReachLimit
        : RemainBuyTimes < 1 ? AdventureValueBuyState.NoRemainTimes
        : Client.Me.Gem.Amount < BuyGemCost ? AdventureValueBuyState.NoGem
        : AdventureValueBuyState.CanBuy;

    public bool CanBuy => GetBuyState() == AdventureValueBuyState.CanBuy;

    /// <summary>Whoever offers it says why it can't be bought; nothing is sent then.</summary>
    public void BuyAdvValue(Action<bool>? onDone)
    {
        if (!CanBuy) onDone?.Invoke(false);
        else Refill.Buy("AdventureValue", "BuyAdventureValue", BoughtToday, (value, since) => SetValue((int)value, since),
            EventEnum.Player_BuyAdventureValue, onDone);
    }
}
