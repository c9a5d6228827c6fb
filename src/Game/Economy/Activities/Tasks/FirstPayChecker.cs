namespace GameClient;

/// <summary>A tier of the first payments. The parameter is the least price of an order that counts for it.</summary>
public class FirstPayChecker : TaskChecker
{
    public int Amount { get; private set; }

    public override int TaskProgress => GetStat<int>(Key);

    private string Key => $"FirstPay_{Amount}";

    public override void SetTaskParam(string? paramStr) => Amount = Number(paramStr);

    /// <summary>Hears each paid order once for all tiers, and credits the highest open one that it reaches.</summary>
    public static void Credit(EventEnum type, object?[] args)
    {
        if (args is not [int id, not OrderType.RechargeCard, ..] || Client.IAP.Item(id) is not { } order) return;
        var tier = Client.Activity.GetActivityByType(ActivityType.FirstPay)?.TaskList.Values.Select(task => task.TaskChecker).OfType<FirstPayChecker>()
            .Where(open => open.Enabled && open.Amount <= order.Data.Price).MaxBy(open => open.Amount);
        tier?.SetStat(tier.Key, tier.TaskProgress + 1);
        tier?.Check();
    }
}
