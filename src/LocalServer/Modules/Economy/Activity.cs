/*
 * Runs timed activities: it lists them, records progress, pays for finished tasks, and sells
 * trades, gift packages and growth funds. An id in a request names a round, while its table row
 * names the activity whose tasks it offers. Requests on a task pass OpenTask, and Book then finds
 * the round's counters, in me.Today for daily tasks and in me.Private for others. Trades are
 * settled at once; packages and funds become orders, which Deliver collects later. Each sale goes
 * through CountSale, which closes the task once its goal is reached.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>The activities of the table "Activity" with their rows of "ActivityTask". Each round has its own counters ("Stat") and claims ("Reward").</summary>
internal sealed class Activity : Module
{
    internal const string Trade = "Exchange";
    /// <summary>
    /// These texts are task types, order purposes and endings of counter names at once. PlaceOrder
    /// writes the name of the OrderType, and Deliver looks for these constants, so the two must
    /// stay equal.
    /// </summary>
    private const string Package = "GiftPackage", Fund = "GrowthFund";

    /// <summary>Counted by the client as well, but only what was delivered counts here.</summary>
    private const string Payments = "PayAmount";
    /// <summary>
    /// Tasks with this TaskMode keep counters and claims in me.Today instead of me.Private.
    /// </summary>
    private const int DailyMode = 4;

    /// <summary>The kinds of task that the server counts itself, and that pay by routes of their own.</summary>
    private static readonly string[] Sold = [Trade, Package, Fund];

    /// <summary>
    /// Pairs a word that may stand in the ShownIn column with the reply member that carries the
    /// picture there.
    /// </summary>
    private static readonly (string Place, string Key)[] PictureKeys = [("Advert", "AdvURL"), ("Notice", "PicURL"), ("Loading", "LoadingPicURL")];

    public JsonArray QueryActivity(Player me, JsonArray held)
    {
        var running = Offer.Running(World, "Activity");
        JsonObject states = [];
        // Lasting books alone are sent; daily counters aren't part of this reply.
        foreach (var offer in running)
            states[$"{offer.Id}"] = Book(me, offer.Id, isDaily: false).Copy();
        return [Offer.Changes(held, running.Select(Describe)), states];
    }

    public void SetTaskStat(Player me, int id, string key, long value) => Report(me, id, key, value, isDaily: false);

    public void SetDailyTaskStat(Player me, int id, string key, long value) => Report(me, id, key, value, isDaily: true);

    public JsonArray GetTaskReward(Player me, int id, int taskId)
    {
        var task = OpenTask(me, id, taskId);
        // Sold kinds are turned away because their claim mark means sold out, not a reward to
        // fetch.
        Check.That(!Sold.Contains(task.Text("TaskType")));
        Check.That(IsReached(me, id, task), "任务尚未完成！");
        // OpenTask looks for this mark, so a second request for the same task is refused.
        Book(me, id, task).Object("Reward")[$"{taskId}"] = true;
        return [new Receipt(me).Give(task.Pairs()).Amounts()];
    }

    public JsonArray Exchange(Player me, int id, int taskId)
    {
        var task = OpenTask(me, id, taskId);
        Check.That(task.Text("TaskType") == Trade);
        // The sale is counted first, so the reply's count includes it. With a TaskGoal of 3, the
        // third trade sets the claim mark and OpenTask refuses a fourth.
        return MakeTrade(me, task, CountSale(me, id, task).Count);
    }

    public JsonArray RequestGiftPackageOrder(Player me, int id, int taskId) => PlaceOrder(me, id, taskId, OrderType.GiftPackage);

    public JsonArray RequestGrowthFundOrder(Player me, int id, int taskId) => PlaceOrder(me, id, taskId, OrderType.GrowthFund);

    /// <summary>Hands out what was paid for, also when its round has ended since.</summary>
    public JsonArray GetGiftPackageReward(Player me)
    {
        Receipt receipt = new(me);
        JsonObject delivered = [];
        List<Pair> goods = [];
        foreach (var (id, task) in Deliver(me, Package, receipt))
        {
            var (count, isLast) = CountSale(me, id, task);
            goods.AddRange(task.Pairs());
            // Two orders for one task share this entry; the later one overwrites it with the
            // higher count, while the goods of both are in the list.
            delivered.Object($"{id}")[task.Text("ID")] = new JsonArray(count, isLast);
        }
        return [delivered, receipt.Give(goods).Amounts()];
    }

    public JsonArray GetGrowthFundReward(Player me)
    {
        Receipt receipt = new(me);
        // CountSale changes the counter, so it must run exactly once for each order. No goods are
        // given here: the sale is only recorded.
        var delivered = Deliver(me, Fund, receipt).ToJson(paid => new JsonArray(paid.Id, paid.Task.Id, CountSale(me, paid.Id, paid.Task).IsLast));
        return [delivered, receipt.Amounts()];
    }

    /// <summary>Takes the price of a trade, gives its goods, and answers.</summary>
    /// <param name="count">How many there have been, with this one.</param>
    internal static JsonArray MakeTrade(Player me, Row task, long count)
    {
        // Two receipts keep what was spent apart from what was gained in the reply.
        var spent = new Receipt(me).Take(task.Pairs("Cost")).Amounts();
        var gained = new Receipt(me).Give(task.Pairs()).Amounts();
        return [count, count >= task.Int("TaskGoal"), spent, gained, .. me.Settled("Gold")];
    }

    /// <summary>An order for gems or cards was delivered.</summary>
    internal void CountPayment(Player me, long yuan)
    {
        foreach (var offer in Offer.Running(World, "Activity"))
            if (Tables.Where("ActivityTask", "Activity", offer.Row.Id).Any(task => task.Text("TaskType") == Payments))
                StatsOf(me, offer).Increase(Payments, yuan);
    }

    /// <summary>Whether a counter is one that the client may report.</summary>
    internal static bool IsReported(string key) => key != "LuckyIndex" && !Sold.Any(kind => key.EndsWith("_" + kind, StringComparison.Ordinal));

    /// <summary>A player's lasting counters in one round of an activity.</summary>
    internal static JsonObject StatsOf(Player me, Offer offer) => Book(me, offer.Id, isDaily: false).Object("Stat");

    /// <summary>A report that crosses the end of its round is dropped: the player has done nothing wrong.</summary>
    private void Report(Player me, int id, string key, long value, bool isDaily)
    {
        // Keys made by SalesKey, such as 1203_Exchange, are refused here; otherwise a report could
        // overwrite the server's count of sales.
        Check.That(IsReported(key));
        if (key == Payments) return;
        if (Offer.Running(World, "Activity").Exists(offer => offer.Id == id)) Book(me, id, isDaily).Object("Stat").SetStat(key, value);
    }

    /// <summary>The task that a request names; refused unless it runs, is unlocked and has something left to give.</summary>
    private Row OpenTask(Player me, int id, int taskId)
    {
        var task = Tables.Get("ActivityTask", taskId);
        // Ties the task to the activity behind this round, so that a task of another activity
        // can't be claimed under it.
        Check.That(task.Int("Activity") == Offer.Get(World, "Activity", id).Row.Id);
        Check.That(!IsClaimed(me, id, task), "奖励已领取！");
        // No row for RequireTask means no condition. An earlier task of a sold kind has to be
        // claimed, that is sold out, because IsReached is false for those kinds.
        Check.That(Tables.Find("ActivityTask", task.Int("RequireTask")) is not { } before || IsClaimed(me, id, before) || IsReached(me, id, before), "任务尚未开启");
        return task;
    }

    private static bool IsReached(Player me, int id, Row task)
    {
        var counters = Book(me, id, task).Object("Stat");
        // A FirstPay task needs more than its goal: VipPaidGem must also have come up to
        // TaskParam, which has to be a number.
        return !Sold.Contains(task.Text("TaskType")) && Goal.Of(task).IsMet(me, counters)
            && (task.Text("TaskType") != "FirstPay" || me.Profile.Long("VipPaidGem") >= long.Parse(task.Text("TaskParam")));
    }

    private JsonArray PlaceOrder(Player me, int id, int taskId, OrderType kind)
    {
        var task = OpenTask(me, id, taskId);
        Check.That(task.Text("TaskType") == $"{kind}");
        // The counter rises on delivery, not on ordering: with a goal of 5 and 2 delivered, 3 are
        // left.
        var left = task.Int("TaskGoal") - Book(me, id, task).Object("Stat").Int(SalesKey(task));
        // The subject joins round and task, as in 7|1203. Deliver splits it at the bar, so both
        // places must change together.
        return me.PlaceOrder(Tables.OrderRow(kind, int.Parse(task.Text("TaskParam"))), $"{kind}", $"{id}|{taskId}", left: left).ToReply(Tables);
    }

    private List<(int Id, Row Task)> Deliver(Player me, string purpose, Receipt receipt)
    {
        // The test asks for the task's row and not for a running round, which lets late orders
        // through. It also makes the lookup below certain to find a row.
        var orders = me.DeliverOrders(purpose, order => TaskOf(order) is not null);
        orders.ForEach(order => receipt.CountPayment(order));
        return orders.ConvertAll(order => (int.Parse(order.Subject.Split('|')[0]), TaskOf(order)!));

        Row? TaskOf(Order order) => Tables.Find("ActivityTask", int.Parse(order.Subject.Split('|')[1]));
    }

    private static (long Count, bool IsLast) CountSale(Player me, int id, Row task)
    {
        var book = Book(me, id, task);
        var count = book.Object("Stat").Increase(SalesKey(task), 1);
        // Reaching the goal uses the same mark as a claimed reward, which is how OpenTask stops
        // further sales.
        if (count >= task.Int("TaskGoal")) book.Object("Reward")[task.Text("ID")] = true;
        return (count, IsClaimed(me, id, task));
    }

    /// <summary>
    /// Task 1203 of type Exchange gives 1203_Exchange; IsReported recognises the part after the
    /// underscore.
    /// </summary>
    internal static string SalesKey(Row task) => $"{task.Id}_{task.Text("TaskType")}";
    private static bool IsClaimed(Player me, int id, Row task) => Book(me, id, task).Object("Reward").Bool(task.Text("ID"));
    private static JsonObject Book(Player me, int id, Row task) => Book(me, id, task.Int("TaskMode") == DailyMode);
    /// <summary>
    /// Object makes what is missing, so even a mere look creates an empty book for the round.
    /// </summary>
    private static JsonObject Book(Player me, int id, bool isDaily) => (isDaily ? me.Today : me.Private).Object("Activity").Object($"{id}");

    private JsonObject Describe(Offer offer)
    {
        var row = offer.Row;
        JsonObject json = new() { ["Type"] = row.Int("Type") };
        var (picture, places) = (Offer.Poster(row.Text("Picture")), row.Text("ShownIn").Split('|'));
        json["DetailPicURL"] = picture;
        foreach (var (place, key) in PictureKeys)
            json[key] = places.Contains(place) ? picture : "";
        foreach (var column in (string[])["Detail", "GotoBtnText", "GotoViewName", "GotoViewArgs"])
            json[column] = row.Text(column);
        // The Task member is made with the first task, so an activity without tasks has none.
        foreach (var task in Tables.Where("ActivityTask", "Activity", row.Id))
            json.Object("Task")[task.Text("ID")] = Describe(task, task.Int("TaskMode"));
        return offer.AsActivity(json);
    }

    internal static JsonObject Describe(Row task, int mode)
    {
        JsonObject json = new() { ["Reward"] = task.Pairs().ToJson(goods => new JsonObject { ["ItemID"] = goods.Id, ["Amount"] = goods.Amount }) };
        foreach (var column in (string[])["ID", "TaskGoal"])
            json[column] = task.Int(column);
        json["TaskMode"] = mode;
        foreach (var column in (string[])["Name", "TaskType", "TaskParam", "GotoBtnText", "GotoViewName", "GotoViewArgs"])
            json[column] = task.Text(column);
        // Left out of the reply when the column is missing or not above 0.
        foreach (var column in (string[])["RequireTask", "Icon"])
            if (task.Has(column) && task.Int(column) > 0) json[column] = task.Int(column);
        // A trade shows its price here, as a text that itself holds JSON, in place of the table's
        // own TaskParam.
        if (task.Text("TaskType") == Trade) json["TaskParam"] = task.Pairs("Cost").ToJson(cost => cost.ToJson()).ToJsonString();
        return json;
    }
}
