/*
 * Loads the trials and their chapters, finds a trial by its ID and tells whether the player's
 * level opens it. InitData reads the chapters before the trials that refer to them, and notes on
 * each reward item which trials drop it.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public class ModTrial : ClientModule
{
    private readonly Dictionary<int, TrialInfo> trialList = [];

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Trial");

    public int UseSpeedUpLimit => Client.Me.VIPLevel.Data.TrialsSpeedUpTimes;
    public int TodayUseSpeedTimes => Client.System.DailyValue["TrialsSpeedUp_Used"].OptInt();

    public override void InitData(DbAccess db)
    {
        // Needed only during loading; afterwards each chapter is reached through its TrialData.
        var chapters = new Dictionary<int, TrialChapter>();
        var reader = db.ReadFullTable("TrialChapter");
        while (reader.Read()) chapters.Add((int)reader.GetValue("ID"), new TrialChapter((int)reader.GetValue("ID"), reader.OptValue("Name", "")));
        reader = db.ReadFullTable("Trial");
        while (reader.Read())
        {
            // The indexer throws on an unknown ChapterID, so each trial needs its chapter in the
            // table.
            var data = new TrialData(chapters[(int)reader.GetValue("ChapterID")], reader.OptValue("MapName", ""),
                Client.Icon.Item(reader.GetNullable<int>("Icon")), (int)reader.GetValue("EnterLevel"));
            // Rewards is a JSON array of steps, each with its own list. An item can recur in
            // several steps, hence AddOnce.
            foreach (var step in JArray.OptParse(reader.GetNullableString("Rewards")))
                foreach (var reward in step["Rewards"].OptArray()) Client.Item.Item(reward["ID"].OptInt())?.GetWayInfo.DroppedTrials.AddOnce(data);
            trialList.Add((int)reader.GetValue("ID"), new TrialInfo(data));
        }
    }

    /// <summary>
    /// Must run before InitData is repeated, since Add throws on an ID that is already present.
    /// </summary>
    public override void ResetData() => trialList.Clear();

    public TrialInfo? Item(int id) => trialList.GetValueOrDefault(id);
}

public enum TrialType { Supply = 1, Equipment }

public record TrialChapter(int ID, string Name);

public record TrialData(TrialChapter Chapter, string MapName, SpriteData Icon, int EnterLevel)
{
    /// <summary>
    /// Builds a new object at each read; it equals the listed one by value but is not the same
    /// instance.
    /// </summary>
    public TrialInfo MyInfo => new(this);
}


public record TrialInfo(TrialData Data)
{
    /// <summary>
    /// The bound is inclusive: an EnterLevel of 10 opens at level 10.
    /// </summary>
    public bool Unlocked => Client.Me.Level.NowLevel >= Data.EnterLevel;
}
