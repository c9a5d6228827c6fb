namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The row of a stage. Its one group of enemies is empty until a fight fills it with the guards.</summary>
public class ConquestData : MapData
{
    public string ChestName { get; }

    /// <summary>The chest's picture. It ends in a digit: the better the chest, the longer the climb to it.</summary>
    public string ChestPrefab { get; }

    public int RewardGold { get; }
    public int ConquestCoin { get; }

    public ConquestData(DbReader row)
    {
        MapID = (int)row.GetValue("ID");
        SceneName = row.OptValue("SceneName", "");
        BgMusic = row.OptValue("BgMusic", "");
        LevelData = new LevelData { RoadLine = (int)row.GetValue("RoadLine"), EnemyGroups = [new() { Camera = (float)row.GetValue("Camera") }] };
        ChestName = row.OptValue("ChestName", "");
        ChestPrefab = row.OptValue("ChestPrefab", "");
        RewardGold = (int)row.GetValue("Gold");
        ConquestCoin = (int)row.GetValue("ConquestCoin");
    }
}
