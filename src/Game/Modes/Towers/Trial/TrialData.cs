namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A level of a trial. Each of its waves is one of its groups of enemies, drawn anew.</summary>
public class TrialData : MapData
{
    public TrialChapter Chapter { get; }

    /// <summary>Its place in the chapter, from 0.</summary>
    public int Index { get; }

    public int EnterLevel { get; }
    public string MapName { get; }
    public string Description { get; }
    public int BattePoint { get; }

    /// <summary>Seconds for all waves.</summary>
    public int Time { get; }

    public SpriteData Icon { get; }

    public TrialInfo? MyInfo => Client.Trial.Item(MapID);

    public TrialData(DbReader row)
    {
        Chapter = Client.Trial.GetChapter((int)row.GetValue("ChapterID"))!;
        Index = (int)row.GetValue("IndexInChapter");
        EnterLevel = (int)row.GetValue("EnterLevel");
        MapName = row.OptValue("MapName", "");
        Description = row.OptValue("Description", "");
        BattePoint = (int)row.GetValue("EnterBattlePoint");
        Time = (int)row.GetValue("Time");
        Icon = Client.Icon.Item(row.GetNullable<int>("Icon"));
        ReadWaveColumns(row, hasDrops: false);
        SetReward(row.OptValue("Rewards", ""));
    }

    /// <summary>Lists each item of the chests once, and tells it that it can be had here. Nothing drops in the fight itself.</summary>
    public void SetReward(string json)
    {
        foreach (var entry in JArray.OptParse(json).SelectMany(chest => chest["Rewards"].OptArray()))
        {
            entry.AsObject()["Probability"] = 0;
            var drop = new DropItemData(entry.AsObject());
            if (!DropItems.Exists(known => known.Item == drop.Item)) DropItems.Add(drop);
            drop.Item?.GetWayInfo.DroppedTrials.AddOnce(this);
        }
    }
}
