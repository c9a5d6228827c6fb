namespace GameClient;

using System.Globalization;
using System.Numerics;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public enum TrialType { Supply = 1, Equipment }

/// <summary>A line of trials. Its levels share the weekdays and the day's plays.</summary>
public class TrialChapter(DbReader row)
{
    private const int DaysOfAWeek = 7;

    private readonly int _PlayLimit = (int)row.GetValue("PlayLimit");

    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public int RequireLevel { get; } = (int)row.GetValue("RequireLevel");
    public TrialType TrialType { get; } = (TrialType)(int)row.GetValue("TrialType");
    public int Index { get; } = (int)row.GetValue("ChapterIndex");
    public string Advice { get; } = row.OptValue("Advice", "");
    public SpriteData BgImage { get; } = Client.Icon.Item(row.GetNullable<int>("BgImage"));

    /// <summary>From 1, Monday, to 7, rising.</summary>
    public List<int> OpenDay { get; } = [.. ((string)row.GetValue("OpenDay")).Split('|').Select(int.Parse)];

    /// <summary>The bits that a hero's type must have; 0 admits everybody.</summary>
    public int HeroType { get; } = (int)row.GetValue("HeroType");

    /// <summary>Where each level stands on the chapter's picture.</summary>
    public List<Vector2> Path { get; } = JArray.OptParse(row.GetNullableString("Path")).ToList(place => ReadPlace(place.AsString()));

    public SortedList<int, TrialInfo> Trials { get; } = [];
    public int TrialsCount => Trials.Count;

    /// <summary>Below 1 there is no limit, and one play is always left.</summary>
    public int PlayLimit => _PlayLimit + Client.Me.VIPLevel.Data.TrialEnter;
    public int RemainPlayTimes => PlayLimit < 1 ? 1 : Math.Max(0, PlayLimit - TodayPlayedTimes);

    public int TodayPlayedTimes { get => Today[$"Trial_{ID}_Played"].OptInt(); set => Today[$"Trial_{ID}_Played"] = value; }
    public int TrailDropProb { get => Today[$"Trail_{ID}_DropProb"].OptInt(100); set => Today[$"Trail_{ID}_DropProb"] = value; }
    public bool HasDropToday { get => Today[$"Trail_{ID}_DropToday"].OptBool(); set => Today[$"Trail_{ID}_DropToday"] = value; }

    public bool TodayCanEnter => OpenDay.Contains(Weekday) && Client.Me.Level.NowLevel >= RequireLevel;

    /// <summary>Until the next open day after this one begins.</summary>
    public long SecondsToOpening
    {
        get
        {
            var day = OpenDay.FirstOrDefault(open => open > Weekday, OpenDay[0] + DaysOfAWeek);
            return (long)(GameDayTime.Date.AddDays(day - Weekday) - GameDayTime).TotalSeconds;
        }
    }

    /// <summary>What a closed chapter waits for.</summary>
    public string OpenDesc => UIData.StrColorWhite + (Client.Me.Level.NowLevel < RequireLevel
        ? $"{UIData.StrColorLightRed}{RequireLevel}{UIData.StrColorEnd}级解锁"
        : $"<size=24>距离开放</size>\n{UIData.StrColorLightRed}{CommonUtil.GetDayOrTime(SecondsToOpening)}{UIData.StrColorEnd}") + UIData.StrColorEnd;

    private static JObject Today => Client.System.DailyValue;

    /// <summary>A clock whose midnight is the beginning of the game's day.</summary>
    private static DateTime GameDayTime => Client.System.NowTime.AddHours(-Client.System.DaytimeLineHour);

    private static int Weekday => GameDayTime.DayOfWeek is var day && day == DayOfWeek.Sunday ? DaysOfAWeek : (int)day;

    public List<ItemData> GetDisplayDropItems() => [.. Trials.Values.SelectMany(level => level.Data.GetDisplayDropItems(DisplayDropType.All)).Distinct()];

    private static Vector2 ReadPlace(string text) => new(Array.ConvertAll(text.Split(','), number => float.Parse(number, CultureInfo.InvariantCulture)));
}
