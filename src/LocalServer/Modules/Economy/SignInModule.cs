namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>One reward for each day of the month, and more for signing in often.</summary>
internal sealed class SignInModule : Module
{
    private const int CalendarVersion = 1;
    private const int RemedyCost = 20;
    private const int DoubleEvery = 5;

    /// <summary>What the days give in turn.</summary>
    private static readonly (ItemType Type, int Amount)[] gifts =
        [(ItemType.Gold, 20_000), (ItemType.ExpPotion, 5), (ItemType.Gem, 50), (ItemType.StaminaPotion, 2), (ItemType.SweepTicket, 3)];

    /// <summary>Signed days, the chest picture, and the gems inside.</summary>
    private static readonly (int Days, int Picture, int Gems)[] chests = [(3, 1, 50), (7, 2, 100), (14, 3, 200), (25, 4, 500)];

    public override long? Measure(Player me, string kind, string parameter) => kind == "SignInCount" ? me.Private.Int("TotalSignIn") : null;

    public JsonArray GetData(Player me, int version, int year, int month)
    {
        var today = World.Date;
        return (version, year, month) == (CalendarVersion, today.Year, today.Month) ? [null] : [Calendar(today)];
    }

    public JsonArray RefreshSignIn(Player me)
    {
        var state = Month(me);
        return
        [
            World.Date.Month, state.Object("Days").Count, me.Private.Int("TotalSignIn"), state.Int("Remedies"),
            me.Today.Bool("SignIn_Normal"), me.Today.Bool("SignIn_VIP"), me.Today.Bool("SignIn_Remedy"),
            state.Object("Days").DeepClone(), state.Object("Chests").DeepClone(),
        ];
    }

    [Needs("SignIn")]
    public JsonArray SignIn(Player me)
    {
        var day = World.Date.Day;
        Receipt receipt = new(me);
        var isPaid = false;
        if (!me.Today.Bool("SignIn_Normal"))
        {
            me.Today["SignIn_Normal"] = isPaid = true;
            Sign(me, day, receipt);
        }
        if (Vip(day) > 0 && me.VipLevel >= Vip(day) && !me.Today.Bool("SignIn_VIP"))
        {
            me.Today["SignIn_VIP"] = isPaid = true;
            Give(receipt, day);
        }
        if (!isPaid)
            throw new Refusal("今日已签到！");
        return [Month(me).Object("Days").Count, me.Private.Int("TotalSignIn"), true, me.Today.Bool("SignIn_VIP"), receipt.Amounts()];
    }

    /// <summary>Makes up for the first missed day, once a day.</summary>
    [Needs("SignIn")]
    public JsonArray RemedySignIn(Player me, int month, int day)
    {
        var today = World.Date;
        var state = Month(me);
        var first = Enumerable.Range(1, today.Day).First(d => d == today.Day || !state.Object("Days").ContainsKey(d.ToString()));
        if (month != today.Month || day != first || day >= today.Day || !me.Today.Bool("SignIn_Normal") || me.Today.Bool("SignIn_Remedy")
            || state.Int("Remedies") >= me.VipRow.Int("RemedyCount"))
            throw new Refusal("当前不能补签！");
        Receipt receipt = new(me);
        receipt.Take(ItemType.Gem, RemedyCost);
        me.Today["SignIn_Remedy"] = true;
        state.Increase("Remedies", 1);
        Sign(me, day, receipt);
        if (Vip(day) > 0 && me.VipLevel >= Vip(day))
            Give(receipt, day);
        var gems = me.Amount(ItemType.Gem);
        return [state.Object("Days").Count, me.Private.Int("TotalSignIn"), state.Int("Remedies"), gems, receipt.Amounts()];
    }

    [Needs("SignIn")]
    public JsonArray GetSignInReward(Player me, int days)
    {
        var state = Month(me);
        var chest = Array.Find(chests, c => c.Days == days);
        if (chest.Days == 0 || state.Object("Days").Count < days || state.Object("Chests").Bool(days.ToString()))
            throw new Refusal("现在不能领取！");
        state.Object("Chests")[days.ToString()] = true;
        return [new Receipt(me).Give(ItemType.Gem, chest.Gems).Amounts()];
    }

    private JsonObject Calendar(DateOnly today)
    {
        JsonArray days = [], rewards = [];
        for (var day = 1; day <= DateTime.DaysInMonth(today.Year, today.Month); day++)
            days.Add(new JsonArray(day, Tables.Item(gifts[day % gifts.Length].Type).Id, gifts[day % gifts.Length].Amount, Vip(day), RemedyCost));
        foreach (var (needed, picture, gems) in chests)
            rewards.Add(new JsonArray(needed, picture, new JsonArray(new JsonArray(Tables.Item(ItemType.Gem).Id, gems))));
        return new() { ["Year"] = today.Year, ["Month"] = today.Month, ["Version"] = CalendarVersion, ["List"] = days, ["Reward"] = rewards };
    }

    /// <summary>This month's record; a new month starts with an empty one.</summary>
    private JsonObject Month(Player me)
    {
        var month = World.Date.ToString("yyyy-MM");
        var state = me.Private.Object("SignIn");
        if (state.Text("Month") != month)
            me.Private["SignIn"] = state = new JsonObject { ["Month"] = month };
        return state;
    }

    private void Sign(Player me, int day, Receipt receipt)
    {
        Month(me).Object("Days")[day.ToString()] = true;
        me.Private.Increase("TotalSignIn", 1);
        Give(receipt, day);
    }

    private static void Give(Receipt receipt, int day) => receipt.Give(gifts[day % gifts.Length].Type, gifts[day % gifts.Length].Amount);

    /// <summary>The VIP level from which a day pays twice, 0 for none.</summary>
    private static int Vip(int day) => day % DoubleEvery == 0 ? day / DoubleEvery : 0;
}
