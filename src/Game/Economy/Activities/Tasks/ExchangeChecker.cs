/*
 * Trades items for a task's rewards a limited number of times. SetTaskParam reads the costs and
 * OnInitTaskInfo ties the checker to its task, which must happen before the count is read, because
 * the key contains the task's ID. Exchange asks the server only when GetExchangeState allows it,
 * then writes the returned count and amounts back.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ExchangeState { Limited, NoItem, CanExchange }

/// <summary>Trades the items of its parameter, [[item, amount], …], for the task's rewards, as often as its goal says.</summary>
public class ExchangeChecker : TaskChecker
{
    public ActivityTaskInfo Info { get; private set; } = null!;
    public List<ItemAmount> CostList { get; } = [];

    public override int TaskProgress => GetStat<int>(Key);

    private string Key => $"{Info.Data.ID}_Exchange";

    public override void SetTaskParam(string? paramStr) =>
        CostList.AddRange((JArray.OptParse(paramStr, null) ?? []).Select(cost => new ItemAmount(cost[0].AsInt(), cost[1].AsInt())));

    public override void OnInitTaskInfo(TaskInfo info, JObject json) => Info = (ActivityTaskInfo)info;

    /// <summary>
    /// The limit is tested first, so it wins over missing items. With an empty cost list only the
    /// limit counts.
    /// </summary>
    public ExchangeState GetExchangeState() =>
        TaskProgress >= TaskGoal ? ExchangeState.Limited : CostList.TrueForAll(cost => cost.IsOwned()) ? ExchangeState.CanExchange : ExchangeState.NoItem;

    public void Exchange(Action<bool, List<RewardItemInfo>?>? onDone)
    {
        if (GetExchangeState() != ExchangeState.CanExchange)
        {
            onDone?.Invoke(false, null);
            return;
        }
        Client.DataPack.RequestValue(Info.Module, "Exchange", Info.Address, reply =>
        {
            // The server's total replaces the count; nothing is added up here.
            Info.SetCount(Key, reply[0].AsInt());
            if (reply[1].OptBool()) Info.SetSoldOut();
            var lines = Info.Data.RewardList.ConvertAll(reward => new RewardItemInfo(reward));
            Client.Bag.ApplyItemAmount(reply[2].GetArray(), null);
            Client.Bag.ApplyItemAmount(reply[3].GetArray(), lines);
            if (reply[4].GetLong() is { } gold) Client.Me.Gold.SetValue(gold, reply[5].AsLong());
            return lines;
        }, onDone);
    }
}
