/*
 * Turns one carnival record into days, and each day's tabs into ordinary ActivityInfo objects with
 * times and type of the carnival. TakeClaims hands the server's claims to the tabs and counts them
 * into TaskProgress, which is also the amount of the main reward. A timer calls CheckReward each
 * second, so that the mark appears when the reward can be fetched. Stop ends that timer and the
 * tabs, and must be called before the carnival is replaced.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>Days with tabs of tasks. After the end each claimed task pays one more of the main reward.</summary>
public class CarnivalActivity : ActivityInfoBase
{
    public List<CarnivalDayActivity> DayActivites { get; } = [];
    /// <summary>
    /// Says only which item it is; the amount comes from NowReward, so 5 claimed tasks pay 5 of it.
    /// </summary>
    public ItemAmount ItemReward { get; }
    public int TaskProgress { get; set; }
    public bool HasGetReward { get; private set; }

    public int TaskGoal => Tabs.Sum(tab => tab.TaskList.Count);
    public ItemAmount NowReward => new(ItemReward.Data, TaskProgress);
    public bool CanGetReward => Client.System.NowTimeStamp > EndTime && !HasGetReward && TaskProgress > 0;
    /// <summary>
    /// The latest day that has begun while the carnival runs, otherwise the first; null when there
    /// are no days.
    /// </summary>
    public CarnivalDayActivity? LastDayActivity => DayActivites.FindLast(day => day.CanShow()) ?? DayActivites.FirstOrDefault();

    private IEnumerable<ActivityInfo> Tabs => DayActivites.SelectMany(day => day.ActivityInfos);

    public CarnivalActivity(JObject json)
    {
        InitInfo(json);
        // Set before the tabs are built, because BuildTab copies Type into them.
        Type = ActivityType.Carnival;
        ItemReward = new ItemAmount(json["ItemID"].AsInt(), 0);
        foreach (var entry in json["List"].OptObject())
        {
            int number = entry["ListID"].AsInt();
            // Day 1 starts at the beginning of the day in which StartTime lies, day 3 two days
            // later, whatever the hour of StartTime.
            CarnivalDayActivity day = new(number, entry["ListName"].OptString(), DateTimeExt.GetDayStart(StartTime) + (number - 1L) * CommonUtil.oneDaySeconds);
            foreach (var tab in entry["Task"].OptObject()) day.ActivityInfos.Add(BuildTab((JObject)tab, day));
            DayActivites.Add(day);
            ExecLua();
        }
        NotifyMark.SetParentNotify(Client.Carnival.NotifyMark);
        Client.Timer.AddUpdateTimer(1, CheckReward);
    }

    /// <param name="claims">True for each claimed "day|tab|task", and for "Main".</param>
    public void TakeClaims(JObject claims)
    {
        // Counted afresh, so that a repeated answer doesn't add the same claims twice.
        TaskProgress = 0;
        // An empty record leaves HasGetReward as it is.
        if (claims.Count > 0) HasGetReward = claims["Main"].OptBool();
        foreach (var day in DayActivites)
            foreach (var tab in day.ActivityInfos)
            {
                JObject claimed = [];
                // A true value under "2|5|11" means that task 11 in tab 5 of day 2 is claimed and
                // adds 1 to the progress.
                foreach (int id in tab.TaskList.Keys.Where(id => claims[$"{day.Day}|{tab.ID}|{id}"].OptBool())) claimed[$"{id}"] = true;
                TaskProgress += claimed.Count;
                tab.UpdateState(new JObject { ["Reward"] = claimed });
            }
    }

    public void GetReward(Action<bool, List<RewardItemInfo>?> onDone)
    {
        // When nothing can be fetched, onDone hears false at once and no request is sent.
        if (!CanGetReward) onDone(false, null);
        else Client.DataPack.RequestValue("Carnival", "GetMainReward", [ID], reply =>
        {
            var lines = Client.Bag.TakeIn(reply[0].OptArray());
            // Set before CheckReward, which then turns the mark off without waiting for the timer.
            HasGetReward = true;
            CheckReward();
            return lines;
        }, onDone);
    }

    public void Stop()
    {
        foreach (var tab in Tabs) tab.Stop();
        foreach (var day in DayActivites) day.NotifyMark.Reset();
        Client.Timer.RemoveUpdateTimer(1, CheckReward);
        NotifyMark.Reset();
    }

    /// <summary>The tasks' own marks end with the festival, just when the main reward begins to wait.</summary>
    private void CheckReward() => NotifyMark.ChangeNotify(CanGetReward);

    /// <summary>
    /// Fills in the keys that the constructor of ActivityInfo expects but a tab takes from its
    /// carnival. It writes into the given JSON, so whoever wants to keep the record has to save it
    /// earlier.
    /// </summary>
    private ActivityInfo BuildTab(JObject json, CarnivalDayActivity day)
    {
        // The tab's own start keeps its tasks closed until its day comes, while the end is the
        // same for all tabs.
        json["StartTime"] = day.StartTime;
        json["EndTime"] = EndTime;
        json["ShowTimeBegin"] = ShowTimeBegin;
        json["ShowTimeEnd"] = ShowTimeEnd;
        json["Detail"] = "狂欢活动无描述";
        json["Title"] = json["Name"].OptString();
        json["Type"] = (int)Type;
        // Tabs count as read from the start, so they raise no mark of their own for being new.
        json["IsRead"] = true;
        json["Version"] = Version;
        json["Index"] = json["ID"].AsInt();
        json["Task"] = json["TaskList"];
        ActivityInfo tab = new(json, ID, day.Day);
        tab.NotifyMark.SetParentNotify(day.NotifyMark);
        return tab;
    }
}

public class CarnivalDayActivity(int day, string name, long startTime)
{
    public int Day { get; } = day;
    public string Name { get; } = name;
    public long StartTime { get; } = startTime;
    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.Carnival.NotifyMark);
    public List<ActivityInfo> ActivityInfos { get; } = [];

    public bool IsBegin => StartTime < Client.System.NowTimeStamp;

    /// <summary>
    /// Asks the carnival that the module holds now, so this is false as long as none is set there.
    /// </summary>
    public bool CanShow() => IsBegin && Client.Carnival.Activity is { IsBegin: true };
}
