/*
 * Keeps the player's skill points, announces each change as an event, and sells more for gems.
 * BuySkillPoint goes by GetBuyState, then leaves the purchase to Refill.Buy, whose callback sets
 * the new value. Purchases of the day are kept in the system's daily values, and the price is
 * worked out from them.
 */
namespace GameClient;

public enum SkillPointBuyState { WillOverflow, NoGem, CanBuy }

/// <summary>What hero skills are raised with. One comes back every few minutes.</summary>
public class SkillPoint : AutoRestoreValue
{
    private const string BoughtToday = "Hero_BuySkillPoint";

    public SkillPoint(int maxValue, int restoreTime) : base(canOverflow: false, maxValue, restoreTime) =>
        OnChange += (old, now) => Client.EventMgr.SendEvent(EventEnum.Hero_SkillPointChange, old, now);

    public SystemFunc? GetBuyFunc() => Client.FuncMgr.GetFunc("Hero.BuySkillPoint");

    public int TodayBuyTimes { get => Client.System.DailyValue[BoughtToday].OptInt(); set => Client.System.DailyValue[BoughtToday] = value; }
    public int BuySpAmount => Client.System.GetMiscValue<int>("Hero.SpRechargeAmount");

    /// <summary>Doubles after every few purchases of a day.</summary>
    public int BuyGemCost => Client.System.GetMiscValue<int>("Hero.SpRechargeGemCost_a")
        * (int)MathF.Pow(2, TodayBuyTimes / Math.Max(1, Client.System.GetMiscValue<int>("Hero.SpRechargeGemCost_b")));

    /// <summary>
    /// A maximum below 1 never counts as reached.
    /// </summary>
    public bool IsReachLimit => MaxValue >= 1 && NowValue >= MaxValue;

    /// <summary>
    /// Room is checked before gems. With a maximum of 20 and 10 points a purchase, 10 points still
    /// allow one and 11 do not.
    /// </summary>
    public SkillPointBuyState GetBuyState() =>
        MaxValue < NowValue + BuySpAmount ? SkillPointBuyState.WillOverflow
        : Client.Me.Gem.Amount < BuyGemCost ? SkillPointBuyState.NoGem
        : SkillPointBuyState.CanBuy;

    public bool IsShowBuyBtn => GetBuyState() != SkillPointBuyState.WillOverflow;
    public bool CanBuy => GetBuyState() == SkillPointBuyState.CanBuy;

    /// <summary>
    /// When buying is not possible, onDone gets false at once.
    /// </summary>
    public void BuySkillPoint(Action<bool>? onDone = null)
    {
        if (CanBuy) Refill.Buy("Hero", "BuySkillPoint", BoughtToday, (value, since) => SetValue((int)value, since), EventEnum.Hero_BuySkillPoint, onDone);
        else onDone?.Invoke(false);
    }
}
