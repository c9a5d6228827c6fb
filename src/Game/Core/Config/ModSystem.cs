namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;
using NorPlugin.Security;

/// <summary>
/// The game's clock and calendar, the counters of the day, and the tunables of the table "Misc". A time stamp counts
/// seconds from 1970-01-01 08:00 of the game's wall clock, which is that of UTC+8 wherever the device is.
/// </summary>
public partial class ModSystem : ClientModule
{
    public const int OneDayTimeSeconds = 86400;
    private const string EffectKey = "EffectLevel", HookTimeKey = "_RecordHookTime";

    private readonly Dictionary<string, string> miscDict = [];
    private long loginTime, daytimeLine;

    /// <summary>In UTC, since summer time may begin in the device's zone during play.</summary>
    internal static long DeviceTime => Clock.Provider.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Server time less device time, learnt at login.</summary>
    public long TimeOffset { get; set; }

    /// <summary>
    /// The counters of the day. Replaced at the day change, so nobody keeps a reference into it; absent before login.
    /// </summary>
    public JObject DailyValue { get; private set; } = null!;

    /// <summary>The red dot above all others.</summary>
    public NotifyMark NotifyMarkMain { get; } = new();

    public long NowTimeStamp => DeviceTime + TimeOffset;
    public DateTime NowTime => DateTimeExt.ToDateTime(NowTimeStamp);
    public int CurrentYear => NowTime.Year;
    public int CurrentMonth => NowTime.Month;
    public int CurrentDay => NowTime.Day;

    /// <summary>Seconds since Monday 00:00.</summary>
    public int TicksSiceWeek
    {
        get
        {
            var now = NowTime;
            return (now.GetDayOfWeek() - 1) * OneDayTimeSeconds + (int)now.TimeOfDay.TotalSeconds;
        }
    }

    public long WeekStart
    {
        get
        {
            var now = NowTime;
            return now.Date.AddDays(1 - now.GetDayOfWeek()).ToTimeStamp();
        }
    }

    /// <summary>The login time of the current game day; setting it finds the end of that day.</summary>
    public long LoginTime
    {
        get => loginTime;
        set
        {
            loginTime = value;
            var time = DateTimeExt.ToDateTime(value);
            var line = new DateTime(time.Year, time.Month, time.Day, DaytimeLineHour, 0, 0);
            daytimeLine = (time.Hour < DaytimeLineHour ? line : line.AddDays(1)).ToTimeStamp();
        }
    }

    /// <summary>The hour at which a game day starts.</summary>
    public int DaytimeLineHour => GetMiscValue<int>("DaytimeLine");
    public int QueryActivityDelay => GetMiscValue<int>("QueryActivityDelay");
    public int OnlineTimeInterval => GetMiscValue<int>("OnlineTimeInterval");
    public int ReportPlayerCD => GetMiscValue<int>("ReportPlayerCD");

    /// <summary>The player's choice of visual effects on this device.</summary>
    public int EffectLevel
    {
        get => Preferences.GetInt(EffectKey, Client.Config.EffectLevel);
        set
        {
            Preferences.SetInt(EffectKey, value);
            Preferences.Save();
        }
    }

    /// <summary>The folder of this user on this server; both are numbers, so nothing from outside shapes the path.</summary>
    internal static string UserCacheDir =>
        $"{CommonInfo.CachePath}{int.Parse(Client.Network.NowServer!.UUID, CultureInfo.InvariantCulture)}_{Client.Login.Info.UserID}/";

    /// <summary>The text of a tunable, empty when there is none.</summary>
    public string GetMiscValue(string key) => miscDict.GetValueOrDefault(key, "");

    /// <summary>A tunable as int, long, float or string. A number that is missing or unreadable is 0, with a word in the log.</summary>
    public T GetMiscValue<T>(string key)
    {
        var text = GetMiscValue(key);
        if (typeof(T) == typeof(string)) return (T)(object)text;
        if (typeof(T) == typeof(int) && int.TryParse(text, CultureInfo.InvariantCulture, out var number)) return (T)(object)number;
        if (typeof(T) == typeof(long) && long.TryParse(text, CultureInfo.InvariantCulture, out var large)) return (T)(object)large;
        if (typeof(T) == typeof(float) && float.TryParse(text, CultureInfo.InvariantCulture, out var real)) return (T)(object)real;
        Log.Error($"MiscValue: {key} not found!");
        return default!;
    }

    protected override void OnCreated() => World.Paused += OnPaused;
    protected override void OnDestroyed() => World.Paused -= OnPaused;

    public override void InitData(DbAccess db)
    {
        CacheFile.RootDir = UserCacheDir;
        foreach (var reader in db.Rows("Misc"))
            miscDict.Add((string)reader.GetValue("Key"), reader.GetNullableString("Value") ?? "");
        WatchDay();
        if (Client.Config.IsLogEnable) Log.Info($"[Client] Use Data Version = {GetMiscValue<int>("Version")}");
    }

    public override void InitInfo(JObject json)
    {
        DailyValue = json["Today"].OptObject();
        LoginTime = DailyValue["LoginTime"].OptLong() is var time and not 0 ? time : NowTimeStamp;
        var tasks = DailyValue.Object("DailyTask");
        tasks.Object("Stat");
        tasks.Object("Reward");
    }

    public override void ResetInfo()
    {
        DailyValue = null!;
        TimeOffset = loginTime = daytimeLine = 0;
    }

    public override void ResetData() => miscDict.Clear();

    internal void WatchDay() => Client.Timer.AddUpdateTimer(2, CheckDaytime);

    /// <summary>Begins a new game day when its hour has passed, without asking the server.</summary>
    public void CheckDaytime()
    {
        if (NowTimeStamp < daytimeLine) return;
        Client.DataPack.RemovePack(pack => pack is { M: "Task" or "Activity", A: "SetDailyTaskStat" });
        // An answer that is still due tells the counters of the old day.
        if (WebSocketPack.Ins.IsAnswerDue) return;
        if (Client.Config.IsLogEnable) Log.Info("OverDay, refresh daily value!");
        InitInfo(new JObject());
        Client.EventMgr.SendEvent(EventEnum.System_OverDay);
    }

    /// <summary>Learns the server's time anew.</summary>
    public void SyncTime(Action<bool>? onDone = null) => Client.DataPack.Request("System", "TimeStamp", [], reply =>
    {
        if (PackItem.NowInvokingPack!.IsAnswerOld) SyncTime();
        else TimeOffset = reply[0].AsLong() - DeviceTime;
    }, onDone, showWaiting: false);

    public void CumulativeOnline() => Client.EventMgr.SendEvent(EventEnum.System_OnlineTime);

    /// <summary>Remembers when the player went away, for the rewards of idling.</summary>
    public void RecordHookTime()
    {
        if (!Client.Inited) return;
        PlayerPrefsAES.SetLong(Client.Me.PlayerID + HookTimeKey, NowTimeStamp);
        PlayerPrefsAES.Save();
    }

    /// <summary>Seconds since the player went away.</summary>
    public long GetHookTime()
    {
        if (!Client.Inited) return 0;
        var now = NowTimeStamp;
        return now - PlayerPrefsAES.GetLong(Client.Me.PlayerID + HookTimeKey, now);
    }

    private void OnPaused(bool isPaused)
    {
        if (!Client.Inited) return;
        if (isPaused)
        {
            RecordHookTime();
            return;
        }
        if (Client.Config.IsLogEnable) Log.Info("SyncTime");
        SyncTime();
        Client.Mailbox.CheckNewMail();
    }
}
