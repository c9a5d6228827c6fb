/*
 * Keeps the trial chapters, their levels, the player's one trial team and today's count of
 * speed-ups. InitData builds chapters and levels from the tables, and InitInfo then gives each
 * level its share of the server's state, so it has to run second. ResetInfo drops the team, while
 * ResetData empties the tables.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The trials: chapters that open on certain weekdays, with levels that are fought wave by wave.</summary>
public class ModTrial : ClientModule
{
    /// <summary>
    /// Ordered, so that GetAllChapters returns the chapters in the order in which they were added.
    /// </summary>
    private readonly OrderedDictionary<int, TrialChapter> chapterList = [];
    private readonly Dictionary<int, TrialInfo> trialList = [];
    private TeamInfo? teamInfo;

    public NotifyMark NotifyMark { get; } = new();

    public int UseSpeedUpLimit => Client.Me.VIPLevel.Data.TrialsSpeedUpTimes;
    /// <summary>
    /// Never below zero: with a limit of 3 and 5 used it gives 0, not -2.
    /// </summary>
    public int RemainSpeedUpTimes => Math.Max(0, UseSpeedUpLimit - TodayUseSpeedTimes);

    public int TodayUseSpeedTimes
    {
        get => Client.System.DailyValue["TrialsSpeedUp_Used"].OptInt();
        set => Client.System.DailyValue["TrialsSpeedUp_Used"] = value;
    }

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Trial");
    public SystemFunc? GetSweepFunc() => Client.FuncMgr.GetFunc("Trial.Sweep");

    public TrialChapter? GetChapter(int chapterID) => chapterList.GetValueOrDefault(chapterID);
    public List<TrialChapter> GetAllChapters() => [.. chapterList.Values];
    public TrialInfo? Item(int id) => trialList.GetValueOrDefault(id);

    /// <summary>The one team of all levels. The end of a trial empties it.</summary>
    public TeamInfo GetTeam() => teamInfo ??= new TeamInfo();

    public override void InitData(DbAccess db)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        // Chapters are read first, because the loop below files each level under its chapter.
        db.Read("TrialChapter", "ID", chapterList, row => new(row));
        foreach (var level in db.Rows("Trial", row => new TrialInfo(new TrialData(row))))
        {
            trialList.Add(level.Data.MapID, level);
            level.Data.Chapter.Trials.Add(level.Data.Index, level);
        }
    }

    public override void InitInfo(JObject json)
    {
        // Without a Trial object in the answer, the team and the levels stay as they are.
        if (json["Trial"].GetObject() is not { } state) return;
        if (state["Team"].GetArray() is { } team) GetTeam().LoadOwnHero(team);
        // Goes through the loaded levels, not the answer, so a level that the server leaves out is
        // initialised too, and an entry with an unknown ID is ignored.
        foreach (var (id, level) in trialList) level.Init(state["Info"].OptObject()[$"{id}"].OptObject());
    }

    /// <summary>
    /// The next GetTeam makes a fresh team; whoever still holds the old one keeps a separate
    /// object.
    /// </summary>
    public override void ResetInfo() => teamInfo = null;

    public override void ResetData()
    {
        NotifyMark.Reset();
        trialList.Clear();
        chapterList.Clear();
    }

    /// <summary>For debugging: forgets what the server has said of every level.</summary>
    public void GM_Reset()
    {
        // The levels stay listed, and the team and the daily count are left alone.
        foreach (var level in trialList.Values) level.Init([]);
    }
}
