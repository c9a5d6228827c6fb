namespace GameClient;

public class ModCampaign : ClientModule
{
    public void CheckOnlineRewardAmount() { }

    public void ResetAdventureValue(Action<bool>? onDone = null) => Client.DataPack.AddPack("Campaign", "ResetAdventureValue", onDone: onDone);
    public void RefreshOnlineReward(Action<bool>? onDone = null) => Client.DataPack.AddPack("Campaign", "RefreshOnlineReward", onDone: onDone);
}
