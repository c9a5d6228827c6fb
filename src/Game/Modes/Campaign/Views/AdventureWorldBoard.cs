namespace GameUI;

using GameClient;

/// <summary>The map of the campaign.</summary>
public static class AdventureWorldBoard
{
    public static void Show(CampaignData? level, bool isPlaySound) => Client.Campaign.GetFunc().ShowNotOpen();
}
