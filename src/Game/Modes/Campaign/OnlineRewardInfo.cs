/*
 * Tracks the gifts earned by staying online: how long each one takes, whether it was taken, and
 * the claim itself. The state is worked out on every read from a stored flag and the campaign's
 * online time, so no event here marks the end of a wait, and CheckNotify has to be called to bring
 * the mark up to date. GetReward waits for the server's reply before it changes the flag, the
 * campaign and the bag.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public enum RewardState { Doing, Completed, Rewarded }

public class OnlineRewardData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");

    /// <summary>Seconds from the start of a cycle.</summary>
    public int Time { get; } = (int)row.GetValue("Time");
}

/// <summary>One gift of the cycle that runs while the player is online.</summary>
public class OnlineRewardInfo(JObject json, OnlineRewardData data)
{
    private bool isTaken = json["Rewarded"].OptBool();

    public OnlineRewardData Data { get; } = data;
    public int ID => Data.ID;
    public ItemAmount Reward { get; } = new(json["ID"].OptInt(), json["Amount"].OptInt());
    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.Campaign.OnlineRewardNotify);

    /// <summary>Only whether it was taken is kept; the rest follows from the time.</summary>
    public RewardState State
    {
        // With Time 300 and 240 seconds online, 60 are left and the gift is Doing; from 300 on it
        // is Completed.
        get => isTaken ? RewardState.Rewarded : GetLeftTime() == 0 ? RewardState.Completed : RewardState.Doing;
        // Doing and Completed both store false; the time decides which of them is read back.
        set => isTaken = value == RewardState.Rewarded;
    }

    public bool CanGetReward => State == RewardState.Completed;

    public long GetLeftTime() => Math.Max(0, Data.Time - Client.Campaign.AlreadyOnlineTime);
    public string GetLeftTimeString() => TimeSpan.FromSeconds(GetLeftTime()) is var left && left.Hours == 0 ? $@"{left:mm\:ss}" : $@"{left:hh\:mm\:ss}";

    public void CheckNotify() => NotifyMark.ChangeNotify(CanGetReward);

    public void GetReward(Action<bool, List<RewardItemInfo>?>? onDone) => Client.DataPack.RequestValue("Campaign", "OnlineReward", [ID], reply =>
    {
        var campaign = Client.Campaign;
        State = RewardState.Rewarded;
        // The gift is marked first, so the clearing for a later cycle has the last word.
        if (reply[0].AsLong() > campaign.OnlineStartTime)
        {
            campaign.ClearOnlineRewardState();
            campaign.OnlineStartTime = reply[0].AsLong();
        }
        var rewards = Client.Bag.TakeIn(reply[1], reply[2]);
        CheckNotify();
        if (campaign.IsGetAllOnlineRewards) campaign.RefreshOnlineReward();
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_GetHookBoxReward, ID);
        return rewards;
    }, onDone);
}
