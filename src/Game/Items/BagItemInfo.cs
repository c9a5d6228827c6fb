namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A stack that the player owns.</summary>
public class BagItemInfo : ItemAmount
{
    /// <summary>Newer stacks have higher numbers.</summary>
    public long Index { get; }

    /// <summary>For items that expire, when each unit does.</summary>
    public List<long> EndTime { get; private set; } = [];

    public BagItemInfo(int itemID, int amount, long index, List<long>? endTimes = null) : base(itemID, amount)
    {
        Index = index;
        if (endTimes is not null) EndTime = endTimes;
    }

    public BagItemInfo(ItemData data, int amount) : base(data, amount) { }

    public BagItemInfo(JObject json) : base(json)
    {
        Index = json["Index"].OptLong();
        EndTime = Times(json["EndTime"].OptArray());
    }

    private static List<long> Times(JArray? times) => times?.ToList(time => time.OptLong()) ?? [];

    /// <param name="arr">What the server said of the stack; its third element holds the end times.</param>
    public void SetAmount(int amount, JArray? arr)
    {
        int old = Amount;
        Amount = Math.Max(0, amount);
        if (Amount != old)
        {
            Data!.OnNowAmountChange();
            Client.EventMgr.SendEvent(EventEnum.Item_AmountChange, Data.ID, old, Amount);
        }
        // Screens keep hold of currencies, so theirs stay at 0.
        if (Amount == 0 && Data!.ItemClass != ItemClass.Currency) Client.Bag.RemoveItem(Data.ID);
        if (arr is { Count: >= 3 }) EndTime = Times(arr[2].OptArray());
    }

    /// <summary>False, with nothing changed, when there is no change or not enough.</summary>
    public bool ChangeAmount(int delta)
    {
        if (delta == 0 || Amount + (long)delta is < 0 or > int.MaxValue) return false;
        SetAmount(Amount + delta, null);
        return true;
    }
}
