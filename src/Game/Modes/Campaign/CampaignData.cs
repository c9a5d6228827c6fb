namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public enum CampaignType { Normal }

/// <summary>A run of campaign levels.</summary>
public class ChapterData(DbReader row)
{
    /// <summary>From 0.</summary>
    public int Index { get; } = (int)row.GetValue("ChapterIndex");
    public string Name { get; } = row.OptValue("Name", "");
    public CampaignType CampaignType { get; } = (CampaignType)(int)row.GetValue("ChapterType");
    public List<CampaignData> Levels { get; } = [];
    public bool Unlocked => Levels is [{ MyInfo.Unlocked: true }, ..];
}

/// <summary>A level of the campaign.</summary>
public class CampaignData(DbReader row, ChapterData chapter)
{
    public int MapID { get; } = (int)row.GetValue("ID");
    public ChapterData Chapter { get; } = chapter;

    /// <summary>Its place in the chapter, from 0.</summary>
    public int Index { get; } = (int)row.GetValue("IndexInChapter");
    public string MapName { get; } = row.OptValue("MapName", "");
    public SpriteData Icon => Client.Campaign.GetFunc()?.Icon ?? Client.Icon.NullIcon;
    public CampaignInfo? MyInfo => Client.Campaign.Item(MapID);

    /// <summary>Tells the items that the level shows among its spoils.</summary>
    internal void SetDropItems(string? json)
    {
        foreach (var drop in JArray.OptParse(json))
            if (drop["IsShow"].OptBool()) Client.Item.Item(drop["ID"].OptInt())?.GetWayInfo.DroppedCampaigns.AddOnce(this);
    }

    /// <summary>What the team earns by fighting here on its own.</summary>
    public int PlayerExpPerMinute { get; } = (int)row.GetValue("PlayerExpPerMinute");
    public int GoldPerMinute { get; } = (int)row.GetValue("GoldPerMinute");
    public int StaminaPerMinute { get; } = (int)row.GetValue("StaminaPerMinute");
}

/// <summary>A level as this player knows it.</summary>
public class CampaignInfo(CampaignData data)
{
    public CampaignData Data { get; } = data;

    /// <summary>The first level is open to everybody.</summary>
    public bool Unlocked => Data is { Index: 0, Chapter.Index: 0 } || Data.MapID <= Client.Campaign.ClearLevel + 1;
    public bool IsKillBoss => Client.Campaign.ClearLevel >= Data.MapID;
    public LevelData LevelData { get; } = new();
}
