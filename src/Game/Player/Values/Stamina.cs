namespace GameClient;

using NorPlugin.Data.Json;

public enum StaminaBuyState { ReachLimit, NoRemainTimes, NoGem, CanBuy }

/// <summary>
/// What the work on equipment costs. It grows up to a maximum of the player's level and VIP level; potions and purchases
/// may go beyond, up to a limit.
/// </summary>
public class Stamina : HookRestoreValue
{
    private const string BoughtToday = "BuyStamina";

    /// <summary>Times the amount of a purchase.</summary>
    public float Bonus { get; set; } = 1;

    public Stamina(JObject? json, int restoreValue)
    {
        Init(json, restoreValue);
        OnChange += (old, now) => Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, old, now);
    }

    public override long MaxValue => (long)(Client.Me.Level.Data.MaxStamina * Client.Me.VIPLevel.Data.MaxStamina);
    public int StaminaLimit => Client.System.GetMiscValue<int>("Stamina.LimitValue");
    public bool IsReachLimit => NowValue >= StaminaLimit;

    public int TodayBuyTimes { get => Client.System.DailyValue[BoughtToday].OptInt(); set => Client.System.DailyValue[BoughtToday] = value; }
    public int BuyLimit => Client.Me.VIPLevel.Data.LimitBuyStamina;
    public int RemainBuyTimes => BuyLimit - TodayBuyTimes;

    /// <summary>The price doubles after every few purchases of a day.</summary>
    public int BuyGemCost
    {
        get
        {
            var doublings = TodayBuyTimes / Math.Max(1, Client.System.GetMiscValue<int>("Stamina.RechargeGemCost_b"));
            float price = Math.Abs(Client.System.GetMiscValue<int>("Stamina.RechargeGemCost_a") * MathF.Pow(2, doublings));
            return (int)MathF.Ceiling(Math.Min(price, Client.System.GetMiscValue<int>("Stamina.RechargeGemCost_Max")));
        }
    }

    public int BuyStaAmount => (int)MathF.Round(Math.Max(1, Bonus) * Client.System.GetMiscValue<int>("Stamina.RechargeAmount"));

    public StaminaBuyState GetBuyState() =>
        IsReachLimit ? StaminaBuyState.ReachLimit
        : RemainBuyTimes < 1 ? StaminaBuyState.NoRemainTimes
        : Client.Me.Gem.Amount < BuyGemCost ? StaminaBuyState.NoGem
        : StaminaBuyState.CanBuy;

    public bool CanBuy => GetBuyState() == StaminaBuyState.CanBuy;

    /// <summary>Whoever offers it says why it can't be bought; nothing is sent then.</summary>
    public void BuyStamina(Action<bool>? onDone)
    {
        if (CanBuy) Refill.Buy("Stamina", "BuyStamina", BoughtToday, SetValue, EventEnum.Player_BuyStamina, onDone);
        else onDone?.Invoke(false);
    }
}
