namespace GameClient;

using GameUI;

public class ModCampaign : ClientModule
{
    /// <summary>Starts the fight on the idle level in place of the current scene.</summary>
    public void EnterDefaultHook(Action<bool>? onDone = null)
    {
        LoadingBar.IsLoaded = true;
        onDone?.Invoke(false);
    }

    /// <summary>Seconds online after which the chest is full, and since when they count.</summary>
    public int MaxOnlineRewardTime => 0;
    public long OnlineStartTime => 0;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Campaign");
    public int GetExpGoldIntervalTime() => 10;
    public TeamInfo? Team { get; private set; }
    public int MinHookTime => Client.System.GetMiscValue<int>("Campaign.MinHookTime");
    public List<RewardItemInfo> AutoFightBossRewards { get; } = [];
    public List<EquipInfo> AutoFightBossEquips { get; } = [];
    public int AutoFightBossGolds { get; private set; }
    public int AutoFightBossExps { get; private set; }

    public void GetHookReward(long hookTime, Action<bool, HookReward?, List<EquipInfo>>? onDone) { }

    public void CheckOnlineRewardAmount() { }

    public void ResetAdventureValue(Action<bool>? onDone = null) => Client.DataPack.AddPack("Campaign", "ResetAdventureValue", onDone: onDone);
    public void RefreshOnlineReward(Action<bool>? onDone = null) => Client.DataPack.AddPack("Campaign", "RefreshOnlineReward", onDone: onDone);
}
