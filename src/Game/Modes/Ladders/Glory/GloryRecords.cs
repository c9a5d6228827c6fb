namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A grade, which begins at its score and has a ground of its own.</summary>
public class GloryData : MapData
{
    public const int ChestSlots = 3;

    public string GradeName { get; }
    public int Score { get; }
    public SpriteData Icon { get; }

    /// <summary>By slot; null where the grade has none.</summary>
    public List<GloryChestData?> Chests { get; }

    public GloryData(DbReader row, Dictionary<int, GloryChestData> chests)
    {
        MapID = (int)row.GetValue("ID");
        SceneName = row.OptValue("SceneName", "");
        BgMusic = row.OptValue("BgMusic", "");
        GradeName = row.OptValue("Name", "");
        Score = (int)row.GetValue("Score");
        Icon = Client.Icon.Item(row.OptValue("Icon", 0));
        Chests = [.. Enumerable.Range(1, ChestSlots).Select(slot => chests.GetValueOrDefault(row.OptValue($"ChestID_{slot}", 0)))];
    }
}

/// <param name="Prefab">Its picture; the open one has "-open" behind.</param>
public record GloryChestData(int ID, string Name, string Prefab);

public enum GloryChestState { Locked, UnLocked, Rewarded }

/// <param name="index">The slot, counted from 1.</param>
public class GloryChestInfo(GloryChestData data, int index, GloryChestState state)
{
    public GloryChestData Data { get; } = data;
    public GloryChestState State { get; private set; } = state;

    public void GetReward(Action<bool, List<RewardItemInfo>?> onDone) =>
        Client.DataPack.RequestValue("Glory", "GetReward", [Client.Glory.season, index - 1], reply =>
        {
            State = GloryChestState.Rewarded;
            return Client.Bag.TakeIn(reply[0], reply[1]);
        }, onDone);
}

public class GloryBattleLog(JToken json) : LadderLog(json, "ScoreChange");

/// <summary>A matched opponent, or a row of the season's board.</summary>
public class GloryEnemy : Opponent
{
    public int Ranking { get; private set; }
    public int WinCount { get; private set; }
    public int Score { get; private set; }

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Ranking = json["Ranking"].OptInt();
        Score = json["Score"].OptInt();
        WinCount = json["WinCount"].OptInt();
    }
}
