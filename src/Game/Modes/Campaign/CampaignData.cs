namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A level of the campaign. Along the line the levels' numbers rise by one.</summary>
public class CampaignData : MapData
{
    public ChapterData? Chapter { get; }

    /// <summary>Its place in the chapter, from 0.</summary>
    public int Index { get; }

    /// <summary>Such as "3-12".</summary>
    public string PreMapName { get; } = "";
    public string MapName { get; } = "";

    /// <summary>With its chapter's name, which its own may begin with already.</summary>
    public string FullName => $"{Chapter?.Name}-{MapName.Split('·')[^1]}";

    public string Description { get; } = "";

    /// <summary>What the team earns by fighting here on its own.</summary>
    public int PlayerExpPerMinute { get; }
    public int GoldPerMinute { get; }
    public int StaminaPerMinute { get; }

    /// <summary>For the first win over its boss.</summary>
    public int FirstPlayerExp { get; }
    public int FirstGold { get; }

    /// <summary>The strength that is advised.</summary>
    public int BattlePoint { get; }

    /// <summary>Seconds before an unbeaten boss can be fought, and fought again.</summary>
    public int FightBossCdTime { get; }

    public CampaignInfo? MyInfo => Client.Campaign.Item(MapID);
    public CampaignType? CampaignType => Chapter?.CampaignType;

    /// <summary>The face of its boss.</summary>
    public SpriteData? Icon => GetBossInfo()?.Data.Icon.Content;

    public CampaignData() { }

    public CampaignData(DbReader row)
    {
        if (row.GetNullable<int>("ChapterID") is { } chapter)
        {
            Chapter = Client.Campaign.GetChapter(chapter);
            Index = (int)row.GetValue("IndexInChapter");
        }
        PreMapName = row.OptValue("PreMapName", "");
        MapName = row.OptValue("MapName", "");
        Description = row.OptValue("Description", "");
        PlayerExpPerMinute = (int)row.GetValue("PlayerExpPerMinute");
        GoldPerMinute = (int)row.GetValue("GoldPerMinute");
        StaminaPerMinute = (int)row.GetValue("StaminaPerMinute");
        FirstPlayerExp = (int)row.GetValue("FirstPlayerExp");
        FirstGold = (int)row.GetValue("FirstGold");
        BattlePoint = (int)row.GetValue("BattlePoint");
        FightBossCdTime = (int)row.GetValue("CDTime");
        ReadWaveColumns(row);
    }

    /// <summary>Also tells the items that are shown where they can be had.</summary>
    public override void SetDropItems(string dropitemJson)
    {
        base.SetDropItems(dropitemJson);
        foreach (var item in GetDisplayDropItems(DisplayDropType.All))
        {
            item.GetWayInfo.DroppedCampaigns.AddOnce(this);
            if (item.ItemType == ItemType.RewardEquip) Client.Equip.Item(item.EquipID)?.DroppedCampaigns.AddOnce(this);
        }
    }
}
