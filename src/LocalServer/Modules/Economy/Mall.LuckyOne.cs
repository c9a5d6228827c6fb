namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// One prize, split into shares of a yuan. With the last share it is drawn, each share as likely as another, and goes out by mail; a minute
/// later the next one is on offer. Shares never expire: an unfinished draw goes on in the activity's next round.
/// </summary>
internal sealed partial class Mall
{
    private const string LuckyOne = "LuckyOne";
    private const int PauseAfterDraw = Calendar.Minute;

    private sealed class Lottery
    {
        public Dictionary<string, int> Shares { get; set; } = [];

        /// <summary>0 while shares are sold.</summary>
        public long DrawnAt { get; set; }
        public string Winner { get; set; } = "";
    }

    private Row Prize => Tables[LuckyOne][0];

    public JsonArray InitLuckyOne(Player me)
    {
        if (Offer.Running(World, LuckyOne) is not [var offer, ..]) return [];
        var lottery = CurrentLottery(PauseAfterDraw);
        var json = offer.AsActivity(new()
        {
            ["TotalCount"] = Prize.Int("Shares"),
            ["Reward"] = Prize.Pairs().ToJson(goods => goods.ToJson()),
            ["LuckyName"] = lottery.Winner.Length > 0 ? $"上期得主：{lottery.Winner}" : "",
        });
        json["NowCount"] = Sold(lottery);
        json["MyCount"] = lottery.Shares.GetValueOrDefault(me.Id);
        return [json];
    }

    [Needs("Mall.LuckyOne")]
    public JsonArray RequestLuckyOneOrder(Player me, int id, int count)
    {
        Offer.Get(World, LuckyOne, id);
        var left = Prize.Int("Shares") - Sold(CurrentLottery(PauseAfterDraw));
        Check.That(count <= left, "购买数量超出剩余数量");
        return me.PlaceOrder(Tables.OrderRow(OrderType.LuckyOne, 1), LuckyOne, count: count, left: left).ToReply(Tables);
    }

    /// <summary>His shares, those sold and his score, then the new amounts; three noughts when nothing was paid for.</summary>
    public JsonArray GetLuckyOneReward(Player me)
    {
        if (me.DeliverOrders(LuckyOne) is not { Count: > 0 } orders) return [0, 0, 0];
        Receipt receipt = new(me);
        foreach (var order in orders)
            receipt.CountPayment(order).Give(ItemType.Score, order.Count);
        // Shares that were paid while others bought the last ones take part in the next draw.
        var lottery = CurrentLottery(pause: 0);
        SellShares(lottery, me.Id, me.Name, orders.Sum(order => order.Count));
        return [lottery.Shares[me.Id], Sold(lottery), me.Amount(ItemType.Score), receipt.Amounts()];
    }

    public JsonArray GetLuckyOneRank(Player me)
    {
        var shares = CurrentLottery(PauseAfterDraw).Shares;
        return [World.Board(card => shares.GetValueOrDefault(card.Id), "BuyCount")];
    }

    private int Sold(Lottery lottery) => Math.Min(Prize.Int("Shares"), lottery.Shares.Values.Sum());

    private Lottery CurrentLottery(int pause)
    {
        var lottery = World.Change<Lottery>();
        if (lottery.DrawnAt > 0 && Now >= lottery.DrawnAt + pause) OpenLottery(lottery);
        return lottery;
    }

    private void OpenLottery(Lottery lottery)
    {
        lottery.Shares = [];
        lottery.DrawnAt = 0;
        foreach (var card in SomeCustomers(Prize.Int("Shares") / 6))
            SellShares(lottery, card.Id, card.Name, Dice.Next(1, 6));
    }

    private void SellShares(Lottery lottery, string buyer, string name, int count)
    {
        lottery.Shares[buyer] = lottery.Shares.GetValueOrDefault(buyer) + count;
        Broadcast(MallType.One, name, count);
        if (Sold(lottery) < Prize.Int("Shares")) return;
        var winner = World.Find(Dice.Pick(lottery.Shares, share => share.Value).Key)!;
        winner.SendMail("一元夺宝", "恭喜侠士夺得本期宝物，请查收。", [.. Prize.Pairs()]);
        lottery.Winner = winner.Name;
        lottery.DrawnAt = Now;
    }

    private void LetResidentBuyShares(Player witness)
    {
        var lottery = CurrentLottery(PauseAfterDraw);
        if (lottery.DrawnAt == 0 && SomeCustomers(1) is [var card]) SellShares(lottery, card.Id, card.Name, 1);
    }
}
