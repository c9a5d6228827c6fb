/*
 * Holds what activities share and derives their state from the server's clock instead of storing
 * it. InitInfo fills the common values, but not Type, which each kind sets itself; the kind's
 * constructor then reads its own keys and calls ExecLua last, so that a script finds a finished
 * object. UpdateState later adds the player's counters and sets InfoInited. Two spans of time are
 * kept apart: IsShow follows the show times, GetState the start and end times.
 */
namespace GameClient;

using System.Globalization;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.UI;

public enum ActivityState { Before, Started, Ended }

public enum ActivityTimeType { Normal, Short }

/// <summary>
/// What all activities have: a time in which they are shown and one in which they run, a read mark, pictures, perhaps a script. A kind builds
/// itself by <see cref="InitInfo"/>, its own keys, then <see cref="ExecLua"/>.
/// </summary>
public class ActivityInfoBase : IVersioned
{
    /// <summary>
    /// Its length also tells GetColorText how many characters a colour has.
    /// </summary>
    private const string DefaultColor = "#204654";

    /// <summary>A kind may take itself out of sight.</summary>
    protected bool _IsShow = true;

    /// <summary>
    /// The mark of the whole activity. ReadNotifyMark hangs below it and stands just for "not yet
    /// read".
    /// </summary>
    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark ReadNotifyMark { get; } = new();
    public ActivityType Type { get; protected set; }
    public int ID { get; private set; }
    public int Version { get; private set; }

    /// <summary>Lower ones stand first.</summary>
    public int Index { get; private set; }
    public long ShowTimeBegin { get; private set; }

    /// <summary>0 for none, as with <see cref="EndTime"/>.</summary>
    public long ShowTimeEnd { get; private set; }
    public string Title { get; private set; } = "";
    public long StartTime { get; private set; }
    public long EndTime { get; private set; }
    public string ShortDesc { get; private set; } = "";
    public string? Lua { get; private set; }
    public virtual bool IsRead { get; set; }
    public ActivityShowType ShowType { get; private set; }
    /// <summary>
    /// Null until InitInfo has run, as is AdvPic, so a kind must call that before anything touches
    /// its pictures.
    /// </summary>
    public DownloadTexture IconPic { get; private set; } = null!;
    public DownloadTexture AdvPic { get; private set; } = null!;
    public LuaTable? LuaScript { get; private set; }
    public Dictionary<string, long> StatValue { get; } = [];

    /// <summary>The player's own state has come.</summary>
    public bool InfoInited { get; protected set; }

    public bool IsBegin => GetState() == ActivityState.Started;
    public bool IsForever => ShowTimeEnd == 0;
    /// <summary>
    /// The begin belongs to the span and the end doesn't: shown from 100 to 200 means seen at 100
    /// and gone at 200.
    /// </summary>
    public virtual bool IsShow => _IsShow && Now >= ShowTimeBegin && (IsForever || Now < ShowTimeEnd);

    public virtual bool IsShowInMenu =>
        Type is ActivityType.Normal or ActivityType.LuckyCat or ActivityType.Devotion or ActivityType.TVScan or ActivityType.LuckyOne or ActivityType.Turntable;

    private static long Now => Client.System.NowTimeStamp;

    /// <summary>A picture that is kept with the activities.</summary>
    public static DownloadTexture PictureOf(JToken link) => new(CacheFile.RootDir + "Activity/", link.GetString() ?? "");

    /// <summary>
    /// The times must be in place before a kind asks IsShow or GetState, so this is the first call
    /// in a constructor.
    /// </summary>
    public void InitInfo(JObject json)
    {
        ID = json["ID"].AsInt();
        Version = json["Version"].AsInt();
        Index = json["Index"].OptInt();
        ShowTimeBegin = json["ShowTimeBegin"].AsLong();
        ShowTimeEnd = json["ShowTimeEnd"].AsLong();
        StartTime = json["StartTime"].AsLong();
        EndTime = json["EndTime"].AsLong();
        Title = json["Title"].OptString();
        ShortDesc = json["ShortDesc"].OptString();
        Lua = json["Lua"].GetString();
        ShowType = json["ShowType"].OptEnum(ActivityShowType.Normal);
        IconPic = PictureOf(json["IconURL"]);
        AdvPic = PictureOf(json["AdvURL"]);
        ReadNotifyMark.SetParentNotify(NotifyMark);
    }

    /// <summary>
    /// The keys are those that InitInfo reads, plus Type, so the result can be used to build the
    /// activity again. The player's counters aren't in it.
    /// </summary>
    public virtual JObject ToJson() => new()
    {
        ["Type"] = (int)Type,
        ["ID"] = ID,
        ["Version"] = Version,
        ["Index"] = Index,
        ["ShowTimeBegin"] = ShowTimeBegin,
        ["ShowTimeEnd"] = ShowTimeEnd,
        ["Title"] = Title,
        ["StartTime"] = StartTime,
        ["EndTime"] = EndTime,
        ["ShortDesc"] = ShortDesc,
        ["Lua"] = Lua,
        ["ShowType"] = (int)ShowType,
        ["IconURL"] = IconPic.URL,
        ["AdvURL"] = AdvPic.URL,
    };

    /// <summary>Takes the player's own state; only the first one counts.</summary>
    public virtual void UpdateState(JObject? json)
    {
        // Counters go on changing on the device after the first state, and a later answer would
        // set them back.
        if (InfoInited) return;
        foreach (var stat in json?["Stat"].OptObject() ?? []) StatValue[stat.Name!] = stat.AsLong();
        // Also set when json is null: a player without a record has a state too, an empty one.
        InfoInited = true;
    }

    /// <summary>
    /// With a start of 100 and an end of 200, 99 is Before, 100 and 199 are Started and 200 is
    /// Ended. An EndTime of 0 never ends.
    /// </summary>
    public ActivityState GetState() => Now < StartTime ? ActivityState.Before : EndTime == 0 || Now < EndTime ? ActivityState.Started : ActivityState.Ended;

    /// <summary>
    /// With an end both dates are given; without one it is the start as long as that lies ahead,
    /// and after it a word for "long-term".
    /// </summary>
    public virtual string GetTimeDesc(ActivityTimeType type) =>
        EndTime != 0 ? $"{DateText(StartTime, type)} 至 {DateText(EndTime, type)}" : StartTime < Now ? "长期" : DateText(StartTime, type) + " 开始";

    public string GetStateDesc() => GetState() switch
    {
        ActivityState.Before => WaitText(StartTime - Now) + "开始",
        ActivityState.Ended => "已结束",
        _ => EndTime == 0 ? "长期有效" : WaitText(EndTime - Now) + "结束",
    };

    /// <summary>In the colour that the short description uses first.</summary>
    public string GetColorText(string text)
    {
        // In "<color=#FF0000>Hi" the sign stands at 7, and the 7 characters from there give
        // "#FF0000". Without a '#', or with fewer than 7 characters left from it, the default is
        // used.
        int start = ShortDesc.IndexOf('#');
        var color = start >= 0 && start + DefaultColor.Length <= ShortDesc.Length ? ShortDesc.Substring(start, DefaultColor.Length) : DefaultColor;
        return $"<color={color}>{text}</color>";
    }

    /// <summary>
    /// Has to be called again when IsRead or the time changes, as the mark doesn't follow them by
    /// itself.
    /// </summary>
    public void CheckNotify() => ReadNotifyMark.ChangeNotify(IsShow && !IsRead);

    /// <summary>Runs the activity's script, if its maker has signed it.</summary>
    public void ExecLua()
    {
        // Without a script or a running Lua environment LuaScript stays null, and GetLuaComponent
        // then gives null.
        if (string.IsNullOrEmpty(Lua) || LuaApp.Ins.Global is not { } globals) return;
        // The script finds its activity under this global name, which holds it just for the time
        // of the run.
        globals["CurrentActivityInfo"] = this;
        LuaApp.Ins.DoSigned(Lua, $"Activity:{ID}", out var answer);
        // An answer that isn't a table leaves null here.
        LuaScript = answer as LuaTable;
        globals["CurrentActivityInfo"] = null;
    }

    public LuaComponent? GetLuaComponent() => LuaScript?["Com"] as LuaComponent;

    protected static string DateText(long time, ActivityTimeType type) =>
        DateTimeExt.ToDateTime(time).ToString(type == ActivityTimeType.Short ? "M月d日HH时" : "yyyy-M-d HH:mm", CultureInfo.InvariantCulture);

    /// <summary>
    /// The division drops the rest, so a day and 23 hours still reads as 1 day. Below a minute
    /// there is no number, just a word for "soon".
    /// </summary>
    private static string WaitText(long seconds) => seconds switch
    {
        >= CommonUtil.oneDaySeconds => $"{seconds / CommonUtil.oneDaySeconds}天后",
        >= CommonUtil.oneHourSeconds => $"{seconds / CommonUtil.oneHourSeconds}小时后",
        >= CommonUtil.oneMinuteSeconds => $"{seconds / CommonUtil.oneMinuteSeconds}分钟后",
        _ => "即将",
    };
}
