namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A stack that the player owns.</summary>
public class BagItemInfo : ItemAmount
{
    /// <summary>Newer stacks have higher numbers.</summary>
    public long Index { get; }

    /// <summary>For items that expire, when each unit does.</summary>
    public List<long> EndTime { get; internal set; } = [];

    public BagItemInfo(int itemID, int amount, long index, List<long>? endTimes = null) : this(Client.Item.Item(itemID), amount, index, endTimes) { }

    public BagItemInfo(ItemData? data, int amount, long index = 0, List<long>? endTimes = null) : base(data, amount)
    {
        Index = index;
        if (endTimes is not null) EndTime = endTimes;
    }

    public BagItemInfo(JObject json) : base(json)
    {
        Index = json["Index"].OptLong();
        EndTime = Times(json["EndTime"].OptArray());
    }

    private static List<long> Times(JArray? times) => times?.ToList(time => time.OptLong()) ?? [];

    /// <summary>Somebody keeps hold of the stack, so it stays in the bag at 0, as currencies do.</summary>
    internal bool IsHeld { get; set; }

    public bool IsTimed => Data!.TimeType != TimeType.Always;

    /// <param name="arr">What the server said of the stack; its third element holds the end times.</param>
    public void SetAmount(int amount, JArray? arr)
    {
        int old = Amount;
        amount = Math.Max(0, amount);
        if (Client.Bag.GetBagInfoByType(Data!.ItemClass) is { } bag) bag.UsedRoom += Data.GetRooms(amount) - Data.GetRooms(old);
        Amount = amount;
        if (Amount != old)
        {
            Data.OnNowAmountChange();
            Client.EventMgr.SendEvent(EventEnum.Item_AmountChange, Data.ID, old, Amount);
        }
        if (Amount == 0 && !IsHeld && Data.ItemClass != ItemClass.Currency) Client.Bag.RemoveItem(Data.ID);
        if ((old == 0) != (Amount == 0)) Client.Bag.OnKindChange(Data);
        if (arr is { Count: >= 3 }) EndTime = Times(arr[2].OptArray());
        // The server takes the oldest units, so their times go with them.
        else if (EndTime.Count > Amount) EndTime.RemoveRange(0, EndTime.Count - Amount);
    }

    /// <summary>False, with nothing changed, when there is no change or not enough.</summary>
    public bool ChangeAmount(int delta)
    {
        if (delta == 0 || Amount + (long)delta is < 0 or > int.MaxValue) return false;
        SetAmount(Amount + delta, null);
        return true;
    }

    /// <summary>Uses some units, unless there are too few or their time is over.</summary>
    /// <param name="args">What the kind of item wants to know, such as the hero who takes a potion.</param>
    public void Use(int amount, object[] args, Action<bool>? onDone)
    {
        if (Amount < amount)
        {
            onDone?.Invoke(false);
            return;
        }
        if (IsTimed && EndTime.Take(amount).Any(IsOver))
        {
            onDone?.Invoke(false);
            CheckItem(null);
            return;
        }
        Data!.OnUse(amount, args, onDone);
    }

    internal static bool IsOver(long end) => end <= Client.System.NowTimeStamp;

    /// <summary>Lets the server take back the units whose time is over.</summary>
    public void CheckItem(Action<bool>? onDone) => Client.Bag.CheckItem([Data!.ID], onDone);

    /// <param name="index">Which units, for items of which each has a time of its own.</param>
    public void Sell(int amount, Action<bool>? onDone, List<int>? index = null)
    {
        var units = Data!.TimeType == TimeType.UnoverlaySpan && index?.Count == amount ? JArray.From(index, i => i) : null;
        Client.DataPack.Request("Bag", "SellItem", [Data.ID, amount, units], reply =>
        {
            Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
            SetAmount(reply[2].AsInt(), null);
            List<ItemAmount> sold = [new(Data, amount)];
            Client.EventMgr.SendEvent(EventEnum.Item_Sell, sold);
            Client.EventMgr.SendEvent(EventEnum.Item_SellInShop, sold);
        }, onDone);
    }
}

/// <summary>One room's worth of a stack, as the bag shows it.</summary>
/// <param name="grid">Its place in the bag.</param>
/// <param name="parame">Its place in its stack.</param>
public class GridBagItemInfo(BagItemInfo info, int grid, int parame)
{
    public BagItemInfo BagItemInfo { get; } = info;
    public int Grid { get; } = grid;
    public long Index => BagItemInfo.Index;
    public ItemData Data => BagItemInfo.Data!;

    /// <summary>Follows the stack, down to nothing.</summary>
    public int Amount => Math.Min(BagItemInfo.Amount - parame * Data.MaxAmount, Data.MaxAmount);
}
