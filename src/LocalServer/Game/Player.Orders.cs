namespace LocalServer.Game;

/// <summary>An order for real money.</summary>
/// <param name="Goods">The row of "IAP" whose price is paid.</param>
/// <param name="Purpose">Whose route delivers it.</param>
/// <param name="Subject">What exactly is bought, in that route's own words.</param>
internal sealed record Order(string Number, int Goods, int Count, string Purpose, string Subject)
{
    public bool IsPaid { get; set; }
}

/// <summary>An order is placed by a route, paid somewhere else (at the store, by tickets, by a card), and delivered once by the route it is for.</summary>
internal sealed partial class Player
{
    private const int MaxUnpaid = 50, MaxDelivered = 50, MaxCount = 1000;

    private sealed class OrderBook
    {
        public int Placed { get; set; }
        public List<Order> Open { get; set; } = [];
        public List<string> Delivered { get; set; } = [];
    }

    private OrderBook Orders => Part<OrderBook>();

    /// <param name="left">
    /// How many more of the subject may be delivered. Paid orders that wait count against it. Unpaid ones give way to the new one, so
    /// that a payment which was broken off blocks nothing.
    /// </param>
    public Order PlaceOrder(Row goods, string purpose, string subject = "", int count = 1, int left = int.MaxValue)
    {
        var open = Orders.Open;
        var alike = open.FindAll(order => order.Purpose == purpose && order.Subject == subject);
        Check.That(count is > 0 and <= MaxCount && alike.Where(order => order.IsPaid).Sum(order => order.Count) + count <= left, "购买次数已达上限！");
        if (alike.Sum(order => order.Count) + count > left) open.RemoveAll(order => !order.IsPaid && alike.Contains(order));
        foreach (var old in open.FindAll(order => !order.IsPaid).SkipLast(MaxUnpaid))
            open.Remove(old);
        // The number tells the store whose order it is.
        open.Add(new Order($"{World.Number}-{Id}-{++Orders.Placed}-{World.Dice.Next(100_000, 1_000_000)}", goods.Id, count, purpose, subject));
        return open[^1];
    }

    /// <summary>Closes the paid orders of a purpose and returns them. The caller hands out their goods and their VIP progress.</summary>
    /// <param name="canDeliver">Those for which this doesn't hold go on waiting.</param>
    public List<Order> DeliverOrders(string purpose, Func<Order, bool>? canDeliver = null)
    {
        var due = Orders.Open.FindAll(order => order.IsPaid && order.Purpose == purpose && canDeliver?.Invoke(order) != false);
        Orders.Open.RemoveAll(due.Contains);
        Orders.Delivered = [.. Orders.Delivered.Concat(due.Select(order => order.Number)).TakeLast(MaxDelivered)];
        return due;
    }

    /// <summary>An order that isn't delivered yet.</summary>
    public Order? FindOrder(string number) => Orders.Open.Find(order => order.Number == number);

    public bool WasDelivered(string number) => Orders.Delivered.Contains(number);
}
