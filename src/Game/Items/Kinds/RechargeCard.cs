/*
 * Reads an order number and a price from the item's parameter, then pays that order when the card
 * is used. OnUse starts the payment and PayCallback reports its outcome; the rechargePay field
 * carries the order from one to the other.
 */
namespace GameClient;

using System.Globalization;
using GameUI;
using NorPlugin.Data.SQLite;

/// <summary>A card that pays for one order.</summary>
public class RechargeCard : ItemData
{
    public readonly string orderID = "";
    public readonly int price;
    public RechargePay? rechargePay;

    public RechargeCard(DbReader row) : base(row)
    {
        // A parameter of "12|30" gives order 12 at price 30; without one both fields keep their
        // initial values.
        if (row.GetNullableString("ItemParam") is not { Length: > 0 } param) return;
        var parts = param.Split('|');
        orderID = parts[0];
        price = int.Parse(parts[1], CultureInfo.InvariantCulture);
    }

    /// <summary>Pays, and tells the player how that went.</summary>
    public override void OnUse(int amount, object[] args, Action<bool>? onDone)
    {
        if (Client.IAP.GetOrderByID(int.Parse(orderID, CultureInfo.InvariantCulture)) is not { } order) return;
        // Set before paying, because PayCallback multiplies by it: an order of 10 items with a
        // count of 3 shows 30.
        order.Count = amount;
        rechargePay ??= new RechargePay { info = this, orderInfo = order };
        order.Pay(rechargePay, PayCallback);
    }

    public void PayCallback(bool ret, bool getReward) => PayStateMsg.ShowOutcome(ret, getReward, () =>
    {
        if (rechargePay?.orderInfo is { } order)
            GetItemDialog.Show("恭喜开出以下物品", [new RewardItemInfo(order.Data.Item, order.Data.Amount * order.Count)], null, true);
    });
}
