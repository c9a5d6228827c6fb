namespace GameClient;

using GameUI;

/// <summary>What a stretch of idle time has brought, whether it has passed or was bought.</summary>
public class HookRewardInfo
{
    public List<RewardItemInfo> RewardList { get; init; } = [];
    public long GetExp { get; init; }
    public long GetGold { get; init; }
    public long GetStamina { get; init; }
    public int CampaignId { get; init; }

    /// <summary>In seconds.</summary>
    public long HookTime { get; init; }

    /// <summary>The server has paid at a raised rate.</summary>
    public bool IsRate { get; init; }

    /// <summary>False for a team that stood still, as in a fight that was held.</summary>
    public bool HasAny => GetGold > 0 || GetExp > 0 || GetStamina > 0 || RewardList.Count > 0;

    public string CampaignDesc => Client.Campaign.Item(CampaignId)?.Data is { } level ? $"{level.PreMapName} · {level.MapName}" : "";
    public string TimeDesc => CommonUtil.GetSimpleFormatTimeInChinese(HookTime);
}
