/*
 * Keeps for each player a lifetime total and a record of the current month. Requests reach the
 * record through MonthOf, which starts a new one when the month has changed. SignIn and
 * RemedySignIn both pay through Sign, whose sets of days keep a gift from being paid twice.
 * GetData sends the month's gifts and chests, RefreshSignIn the player's progress, and
 * GetSignInReward pays a chest once enough days are signed.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>One reward for each date of the month, and chests for signing in often. Its days end at midnight, not with the game's day.</summary>
internal sealed class SignInModule : Module
{
    private sealed class Attendance
    {
        public int Total { get; set; }
        public SignedMonth Month { get; set; } = new();
    }

    private sealed class SignedMonth
    {
        /// <summary>
        /// The first day of the month that the record is for. Its default matches no current month,
        /// so a fresh record is replaced on first use.
        /// </summary>
        public DateOnly First { get; set; }
        public HashSet<int> Days { get; set; } = [];
        /// <summary>
        /// The days whose second, VIP gift is paid; kept apart from Days because it can come later.
        /// </summary>
        public HashSet<int> Doubled { get; set; } = [];

        /// <summary>The days on which another was made up for.</summary>
        public HashSet<int> Remedies { get; set; } = [];
        /// <summary>
        /// Holds the days that a chest needs, as NeedDay gives them, not its row id.
        /// </summary>
        public HashSet<int> Chests { get; set; } = [];
    }

    private int Today => World.Date.Day;
    private int DaysOfMonth => DateTime.DaysInMonth(World.Date.Year, World.Date.Month);

    public override long? Measure(Player me, string kind, string parameter) => kind == "SignInCount" ? me.Part<Attendance>().Total : null;

    /// <summary>An old hand has come on most days of the month.</summary>
    public override void Furnish(Player me)
    {
        if (me.IsResident || me.Level < 30) return;
        // On the 20th this marks 1 to 19 without 9 and 18, so 17 days. Today stays open for
        // signing in, and the gaps can be made up for. No gifts are paid.
        MonthOf(me).Days = [.. Enumerable.Range(1, Today - 1).Where(day => day % 9 != 0)];
        me.Part<Attendance>().Total = MonthOf(me).Days.Count;
    }

    public JsonArray GetData(Player me, int version, int year, int month)
    {
        JsonObject calendar = new()
        {
            ["Year"] = World.Date.Year,
            ["Month"] = World.Date.Month,
            ["List"] = Enumerable.Range(1, DaysOfMonth).Select(Gift)
                .ToJson(gift => new JsonArray(gift.Id, gift.Int("ItemID"), gift.Int("ItemAmount"), gift.Int("VipLevel"), gift.Int("RemedyCost"))),
            ["Reward"] = Tables["SignInChest"].ToJson(chest => new JsonArray(NeedDay(chest), chest.Id, chest.Pairs().ToJson(goods => goods.ToJson()))),
        };
        // Hashed before the key is added, so the version covers just the content.
        calendar["Version"] = Offer.VersionOf(calendar);
        return [(version, year, month) == (calendar.Int("Version"), World.Date.Year, World.Date.Month) ? null : calendar];
    }

    public JsonArray RefreshSignIn(Player me)
    {
        var month = MonthOf(me);
        return
        [
            World.Date.Month, month.Days.Count, me.Part<Attendance>().Total, month.Remedies.Count,
            month.Days.Contains(Today), month.Doubled.Contains(Today), month.Remedies.Contains(Today), ToJson(month.Days), ToJson(month.Chests),
        ];
    }

    [Needs("SignIn")]
    public JsonArray SignIn(Player me)
    {
        var month = MonthOf(me);
        var receipt = Sign(me, Today);
        // Asks what was paid, not whether the day was signed: a player whose VIP level rises after
        // signing in may sign in again that day for the second gift.
        Check.That(receipt.Lines.Count > 0, "今日已签到！");
        return [month.Days.Count, me.Part<Attendance>().Total, true, month.Doubled.Contains(Today), receipt.Amounts()];
    }

    /// <summary>Makes up for the first missed day, once a day, after signing in.</summary>
    [Needs("SignIn")]
    public JsonArray RemedySignIn(Player me, int number, int day)
    {
        var month = MonthOf(me);
        // Just the earliest gap counts: on the 10th, with 1, 2 and 4 signed, only 3 is accepted.
        // On the 1st there is none.
        var missed = Enumerable.Range(1, Today - 1).Except(month.Days).Take(1);
        Check.That(number == World.Date.Month && missed.Contains(day) && month.Days.Contains(Today), "当前不能补签！");
        // Add comes last, so the day is recorded only when the month's VIP allowance isn't used
        // up. It stores today, not the day made up for, which limits this to once a day.
        Check.That(month.Remedies.Count < me.VipRow.Int("RemedyCount") && month.Remedies.Add(Today), "当前不能补签！");
        new Receipt(me).Take(ItemType.Gem, Gift(day).Int("RemedyCost"));
        var amounts = Sign(me, day).Amounts();
        return [month.Days.Count, me.Part<Attendance>().Total, month.Remedies.Count, me.Amount(ItemType.Gem), amounts];
    }

    [Needs("SignIn")]
    public JsonArray GetSignInReward(Player me, int days)
    {
        var month = MonthOf(me);
        var chest = Array.Find(Tables["SignInChest"], row => NeedDay(row) == days);
        Check.That(chest is not null && month.Days.Count >= days && month.Chests.Add(days), "现在不能领取！");
        return [new Receipt(me).Give(chest.Pairs()).Amounts()];
    }

    /// <summary>Pays what is still due for a day: its gift, and the same again from its VIP level on.</summary>
    private Receipt Sign(Player me, int day)
    {
        var (month, gift) = (MonthOf(me), Gift(day));
        Receipt receipt = new(me);
        if (month.Days.Add(day))
        {
            me.Part<Attendance>().Total++;
            receipt.Give([gift.Goods()]);
        }
        // A VipLevel of 0 means that the day has no second gift.
        if (gift.Int("VipLevel") is > 0 and var vip && me.VipLevel >= vip && month.Doubled.Add(day)) receipt.Give([gift.Goods()]);
        return receipt;
    }

    private SignedMonth MonthOf(Player me)
    {
        // On the 17th this goes back 16 days, to the 1st. A new month drops days, remedies and
        // chests, while Total lives on in Attendance.
        var (attendance, first) = (me.Part<Attendance>(), World.Date.AddDays(1 - Today));
        if (attendance.Month.First != first) attendance.Month = new SignedMonth { First = first };
        return attendance.Month;
    }

    private Row Gift(int day) => Tables.Get("SignIn", day);

    /// <summary>
    /// A chest for 31 days is due after 30 in April, so it stays within reach in short months.
    /// </summary>
    private int NeedDay(Row chest) => Math.Min(chest.Int("Days"), DaysOfMonth);

    /// <summary>
    /// The days 3 and 5 become {"3": true, "5": true}.
    /// </summary>
    private static JsonObject ToJson(HashSet<int> numbers) => new(numbers.Select(number => KeyValuePair.Create($"{number}", (JsonNode?)true)));
}
