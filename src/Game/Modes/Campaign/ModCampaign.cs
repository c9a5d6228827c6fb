namespace GameClient;

public class ModCampaign : ClientModule
{
    /// <summary>Starts the fight on the idle level in place of the current scene.</summary>
    public void EnterDefaultHook(Action<bool>? onDone = null) => onDone?.Invoke(false);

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
