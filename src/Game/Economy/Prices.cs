namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>Paying for what is on offer, in a currency of the game or with money.</summary>
public static class Prices
{
    public static bool IsMoney(this ItemAmount price) => price.Data?.ItemType == ItemType.RMB;

    public static bool IsOwned(this ItemAmount price) => (price.Data?.NowAmount ?? 0) >= price.Amount;

    /// <summary>Whether there is a way to pay so much money: the store, or enough cash tickets.</summary>
    public static bool IsPayEnabled(this ItemAmount price) => Client.Config.IsOrderEnable || Client.Bag.CheckCashTicket(price.Amount);

    public static bool IsPaying => Client.IAP.PayPlugin is { IsPaying: true };

    /// <summary>Takes what a reply says is left of a currency: the amount, alone or as second value; of gold also [value, start of its growth].</summary>
    public static void SetBalance(this ItemData currency, JToken balance)
    {
        if (currency.ItemType != ItemType.RewardGold) currency.SetAmount((balance.IsArray ? balance[1] : balance).AsInt(), null);
        else if (balance.IsArray) Client.Me.Gold.SetValue(balance[0].AsLong(), balance[1].AsLong());
        else Client.Me.Gold.ChangeValue(balance.AsInt() - currency.NowAmount);
    }

    /// <summary>An amount of yuan in the platform's own money, without its unit.</summary>
    public static float Convert(int yuan) =>
        float.TryParse(Client.Config.GetValue("PriceConvert", "1"), CultureInfo.InvariantCulture, out float rate) ? rate * yuan : 0;

    public static string MoneyText(int yuan) => Convert(yuan).ToString("G7", CultureInfo.InvariantCulture) + Client.Config.GetValue("PriceUnit", "元");

    /// <summary>Asks the server for the order of an offer and has it paid. What was paid for is then fetched by the offer's own request.</summary>
    /// <param name="unknownOrder">The log's line for an order that the table lacks, with {0} for its id.</param>
    public static void Pay(string module, string action, JArray args, string unknownOrder, Action<bool> onPaid)
    {
        Client.DataPack.RequestValue(module, action, args, ReadOrder, (_, order) =>
        {
            if (order is not null && Client.IAP.PayPlugin is { } plugin) plugin.Pay(order, new NormalPay(), onPaid);
            else onPaid(false);
        });

        PayOrderReq? ReadOrder(Reply reply)
        {
            if (Client.IAP.Item(reply[0].AsInt()) is { } row)
                return new PayOrderReq(row.Data, reply[1].AsString(), reply[4].OptInt(1), reply[2].AsFloat(), reply[3].OptObject());
            Log.Error(string.Format(CultureInfo.InvariantCulture, unknownOrder, reply[0].AsInt()));
            return null;
        }
    }
}
