/*
 * Wraps the server's activity of the lucky cat and works out which step comes next, what it costs
 * and whether it can be taken. The count of steps taken, NowIndex, is also the index of the next
 * one in Client.Mall.LuckyCatList, so the order of that list is the order of play. GetLuckyGem
 * asks the server for a draw and moves the index on from the reply.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>One step of the lucky cat: its price, the most it can bring, and from which VIP level on it is there.</summary>
public class LuckyCatItem(DbReader row)
{
    public int NeedGem { get; } = (int)row.GetValue("NeedGem");
    public int CanGetGem { get; } = (int)row.GetValue("MaxGetGem");
    public int NeedVip { get; } = (int)row.GetValue("NeedVip");
}

/// <summary>The cat takes gems and gives back more, step by step.</summary>
public class LuckyCatActivity : ActivityInfoBase
{
    public ActivityInfo ActivityInfo { get; }

    /// <summary>The steps that were taken.</summary>
    public int NowIndex
    {
        // Kept in the activity's own StatValue, so another wrapper of the same activity goes on
        // from the same step.
        get => (int)ActivityInfo.StatValue.GetValueOrDefault("LuckyIndex");
        private set => ActivityInfo.StatValue["LuckyIndex"] = value;
    }

    public int NeedGem => Step?.NeedGem ?? 0;
    public int CanGetGem => Step?.CanGetGem ?? 0;
    public int NeedVip => Step?.NeedVip ?? 0;
    public int VipTotalTimes => Client.Mall.LuckyCatList.Count(step => step.NeedVip <= Client.Me.VIPLevel);
    public int LeftTimes => VipTotalTimes - NowIndex;
    public bool CanBuy => GetBuyState() == MallBuyState.CanBuy;

    /// <summary>
    /// Null once all steps are taken; price, gain and VIP level then read 0.
    /// </summary>
    private LuckyCatItem? Step => Client.Mall.LuckyCatList.ElementAtOrDefault(NowIndex);

    public LuckyCatActivity(ActivityInfo info)
    {
        InitInfo(info.ToJson());
        ActivityInfo = info;
        Type = ActivityType.LuckyCat;
        ExecLua();
    }

    public MallBuyState GetBuyState()
    {
        if (!ActivityInfo.IsBegin) return MallBuyState.OutDate;
        // Must come before the count. With steps for VIP 0, 0 and 3, a player of VIP 1 who took
        // two has LeftTimes 0, yet a higher level would bring him the third. After the last step
        // NeedVip is 0, and the next line answers SoldOut.
        if (Client.Me.VIPLevel < NeedVip) return MallBuyState.NeedVipLevel;
        if (LeftTimes < 1) return MallBuyState.SoldOut;
        return Client.Me.Gem.Amount < NeedGem ? MallBuyState.NoCurrency : MallBuyState.CanBuy;
    }

    /// <param name="onDone">Gets the gems won.</param>
    public void GetLuckyGem(Action<bool, int> onDone)
    {
        if (!CanBuy)
        {
            onDone(false, -1);
            return;
        }
        Client.DataPack.RequestValue("Mall", "GetLuckyGem", [ID], reply =>
        {
            // The reply holds the gems won, the new balance and the steps taken, in this order.
            Client.Me.Gem.SetAmount(reply[1].AsInt(), null);
            NowIndex = reply[2].AsInt();
            return reply[0].AsInt();
        }, onDone, showWaiting: false);
    }

    public void GetLuckyCatRank(Action<bool, List<IPlayerLeader>?> onDone) =>
        Client.DataPack.RequestValue("Mall", "GetLuckyGemRank", [ID], reply => MallRankInfo.ListOf(reply[0], MallType.LuckyCat), onDone);
}
