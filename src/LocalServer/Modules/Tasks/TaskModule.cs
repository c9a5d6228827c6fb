/*
 * Judges and pays the tasks of the table "Task". The client reports counters into the book of a
 * mode; Claim then looks up the row, takes the mode from it, and tests level, required task and
 * goal before it notes the claim and pays. Measure supplies progress that the server can work out
 * itself, partly from the claims in the daily book. Achieve shares Book and Claim for
 * achievements.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// The numbers are those of the table's TaskMode column, which ModeOf casts directly, so they can't
/// be renumbered alone.
/// </summary>
internal enum TaskMode { Normal = 1, Daily, Achievement = 6, Tower = 8 }

/// <summary>The tasks of the table "Task". Each mode has an object with its counters ("Stat") and its claims ("Reward").</summary>
internal sealed class TaskModule : Module
{
    /// <summary>A hero has as many for equipment as his life has chapters.</summary>
    private const int Places = 6;

    public void SetTaskStat(Player me, string key, long value) => Book(me, TaskMode.Normal).Object("Stat").SetStat(key, value);

    /// <summary>
    /// Kept apart from the normal counters, in the day's record.
    /// </summary>
    public void SetDailyTaskStat(Player me, string key, long value) => Book(me, TaskMode.Daily).Object("Stat").SetStat(key, value);

    /// <summary>
    /// Achievements are left out here, so their IDs are refused on this route.
    /// </summary>
    public JsonArray GetTaskReward(Player me, int id) => Claim(me, id, TaskMode.Normal, TaskMode.Daily, TaskMode.Tower);

    /// <summary>The kinds that need only the clock and what every player has.</summary>
    public override long? Measure(Player me, string kind, string parameter) => kind switch
    {
        "DailyScoreGet" => ClaimedToday(me).Sum(task => task.Int("TaskScore")),
        "DailyTime" when Numbers(parameter, '|') is [_, var from, var until] => Once(Calendar.Local(Now).Hour is var hour && hour >= from && hour < until),
        "AtDate" when Numbers(parameter, ',') is [var month, var day] => Once(Calendar.Local(Now) is var date && date.Month == month && date.Day == day),
        "MonthCard" or "ExtremeCard" or "StaminaCard" => (Math.Max(0, me.State.Object(kind).Long("DeadLine") - Now) + Calendar.Day - 1) / Calendar.Day,
        "PayGem" => me.Profile.Long("VipPaidGem"),
        "GatherItem" => me.Amount(int.Parse(parameter)),
        "GatherHero" => me.Heroes.Count(),
        "AtBattlePoint" => me.Heroes.Sum(hero => (long)Strength.Full(hero, Tables)),
        "HeroLevelCount" => me.Heroes.Count(hero => hero.Int("Level") >= int.Parse(parameter)),
        "HeroRankCount" => me.Heroes.Count(hero => hero.Int("Rank") >= int.Parse(parameter)),
        "HeroRatingCount" => me.Heroes.Count(hero => hero.Int("Rating") >= int.Parse(parameter)),
        "HeroEquipped" => me.Heroes.Count(hero => Worn(hero) > 0),
        "HeroEquipFull" => me.Heroes.Count(hero => Worn(hero) == Places),
        "HeroHistoryFull" => me.Heroes.Count(hero => Taken(hero["History"], isOpen => isOpen?.GetValue<bool>() == true) == Places),

        // Switches of the device and the platform, which only the client sees.
        "FuncConfig" or "PhoneBind" or "TVScan" => 1,
        _ => null,
    };

    /// <summary>
    /// The modes are those that the calling route may claim; a row of any other mode is refused,
    /// whatever its progress.
    /// </summary>
    internal JsonArray Claim(Player me, int id, params TaskMode[] modes)
    {
        var task = Tables.Get("Task", id);
        Check.That(modes.Contains(ModeOf(task)));
        Check.That(!IsClaimed(me, task), "奖励已领取！");
        Check.That(IsReached(me, task), "任务尚未完成！");

        // Who rises a VIP level doesn't get that level's gift on the same day.
        if (ModeOf(task) == TaskMode.Daily && IsVipGift(task))
            Check.That(!ClaimedToday(me).Any(IsVipGift), "奖励已领取！");
        // The mark must go in the book that IsClaimed reads, which the row's own mode selects.
        Book(me, ModeOf(task)).Object("Reward")[task.Text("ID")] = true;
        return [new Receipt(me).Give(task.Pairs()).Amounts()];
    }

    /// <summary>
    /// A mode that isn't listed shares the "Task" book with Normal.
    /// </summary>
    internal static JsonObject Book(Player me, TaskMode mode) => mode switch
    {
        TaskMode.Daily => me.Today.Object("DailyTask"),
        TaskMode.Achievement => me.State.Object("Achieve"),
        TaskMode.Tower => me.State.Object("MazeTower"),
        _ => me.State.Object("Task"),
    };

    /// <summary>The task that it requires must be reached, but needn't be claimed.</summary>
    private bool IsReached(Player me, Row task) =>
        me.LevelSoon >= task.Int("RequireLevel")
        && (Tables.Find("Task", task.Int("RequireTask")) is not { } before || IsClaimed(me, before) || IsReached(me, before))
        && Goal.Of(task).IsMet(me, Book(me, ModeOf(task)).Object("Stat"));

    /// <summary>
    /// Daily claims sit in the day's record. DailyScoreGet sums the scores of these, so a task that
    /// is reached but unclaimed adds nothing.
    /// </summary>
    private IEnumerable<Row> ClaimedToday(Player me) => Tables["Task"].Where(task => ModeOf(task) == TaskMode.Daily && IsClaimed(me, task));

    private static bool IsClaimed(Player me, Row task) => Book(me, ModeOf(task)).Object("Reward").Bool(task.Text("ID"));
    private static bool IsVipGift(Row task) => task.Text("TaskType") == "AtVIPLevel";
    private static TaskMode ModeOf(Row task) => (TaskMode)task.Int("TaskMode");
    /// <summary>
    /// Turns a condition into progress, so it meets a goal of 1.
    /// </summary>
    private static int Once(bool holds) => holds ? 1 : 0;
    /// <summary>
    /// DailyTime skips the first of three numbers: "1|12|14" holds from 12:00 until just before
    /// 14:00. Text that isn't a number throws.
    /// </summary>
    private static int[] Numbers(string parameter, char separator) => Array.ConvertAll(parameter.Split(separator), int.Parse);

    /// <summary>
    /// An empty object in a place counts as no equipment.
    /// </summary>
    private static int Worn(JsonObject hero) => Taken(hero["Equip"], piece => piece is JsonObject { Count: > 0 });
    /// <summary>
    /// A hero without the array has 0 places taken, so a missing list is no error.
    /// </summary>
    private static int Taken(JsonNode? places, Func<JsonNode?, bool> isTaken) => (places as JsonArray)?.Count(isTaken) ?? 0;
}
