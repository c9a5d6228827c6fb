namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using Vesk;

/// <summary>What the idle level brings while the player is away, and what it drops while he is there.</summary>
public partial class ModCampaign
{
    /// <summary>Since when idle income is counted; 0 before the first level is entered.</summary>
    public long HookTime { get; set; }

    /// <summary>Seconds of absence below which nothing is claimed.</summary>
    public int MinHookTime => Client.System.GetMiscValue<int>("Campaign.MinHookTime");
    public bool CanGetHookReward => HookTime != 0 && Client.System.NowTimeStamp - HookTime >= GetExpGoldIntervalTime();

    /// <summary>Seconds between two claims; at least as long as one gold takes.</summary>
    public int GetExpGoldIntervalTime() => Math.Max(
        Client.System.GetMiscValue<int>("Campaign.GetExpGoldIntervalTime"),
        GetNowHookCampaign()?.Data.GoldPerMinute is > 0 and var gold ? 60 / gold : 0);

    /// <summary>When nothing is due, nobody is called back.</summary>
    /// <param name="hookTime">Seconds of absence, in case the server names none.</param>
    public void GetHookReward(long hookTime, Action<bool, HookRewardInfo?, List<EquipInfo>>? onDone)
    {
        if (!CanGetHookReward) return;
        List<EquipInfo> equips = [];
        Client.DataPack.RequestValue("Campaign", "HookReward", [NowHook], reply =>
        {
            var seconds = reply[6].OptLong(hookTime);
            long Earned(HookRestoreValue value) => seconds / value.RestoreTime * value.RestoreValue;
            equips = TakeInEquips(reply[4], reply[5]);
            return new HookRewardInfo
            {
                CampaignId = NowHook,
                HookTime = seconds,
                IsRate = reply[3].OptBool(),
                GetExp = Earned(Client.Me.Level),
                GetGold = Earned(Client.Me.Gold),
                GetStamina = Earned(Client.Me.Stamina),
                RewardList = TakeInSummed(reply[0], reply[1]),
            };
        }, (success, summary) => onDone?.Invoke(success, summary, equips), showWaiting: false);
    }

    /// <summary>In each period something may fall, somewhere in its middle half. It is only announced; who picks it up claims it.</summary>
    private void RandomDropReward()
    {
        var period = Client.System.GetMiscValue<int>("Campaign.RandomDropTime");
        Client.Timer.AddUpdateTimer(period, () =>
        {
            if (Whim.Range(0, 100) < Client.System.GetMiscValue<int>("Campaign.RandomDropProbility"))
                Client.Timer.AddTimer(Client.System.NowTimeStamp + Whim.Range(period / 4, period - period / 4), Drop);
        });
    }

    internal void Drop()
    {
        // What only the boss carries, or only the first win brings, doesn't lie by the road.
        if (GetNowHookCampaign()?.Data.GetDropItems(DisplayDropType.Normal).FindAll(drop => drop.Min > 0) is not [_, ..] rows) return;
        var row = rows[Whim.Range(0, rows.Count)];
        var amount = Whim.Range(1, Client.System.GetMiscValue<float>("Campaign.RandomDropMult")) * Whim.Range(row.Min, row.Max);
        Client.EventMgr.SendEvent(EventEnum.Game_Campaign_RandomDropReward, row.Item!.ID, (int)amount);
    }

    public void GetDropReward(List<ItemAmount> items, Action<bool, List<RewardItemInfo>?>? onDone) => Client.DataPack.RequestValue(
        "Campaign", "GetDropReward", [Client.System.NowTimeStamp, JArray.From(items, item => item.ToArray())],
        reply => Client.Bag.TakeIn(reply[0], reply[1]), onDone);
}
