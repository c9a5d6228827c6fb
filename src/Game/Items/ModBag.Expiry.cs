namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Units whose time is over.</summary>
public partial class ModBag
{
    /// <summary>Lets the server take back everything whose time is over.</summary>
    public void CheckItem()
    {
        // An item stands in the list once for each of its units.
        List<int> over = [.. itemList.Values.Where(stack => stack.IsTimed)
            .SelectMany(stack => stack.EndTime.Where(BagItemInfo.IsOver).Select(_ => stack.Data!.ID))];
        if (over.Count > 0) CheckItem(over, null);
    }

    internal void CheckItem(List<int> items, Action<bool>? onDone) =>
        Client.DataPack.Request("Bag", "CheckItem", [JArray.From(items, id => id)], reply => ApplyItemAmount(reply[0].GetArray()), onDone);

    /// <summary>Splits off the units whose time is over. Their stacks keep the others, even when there are none.</summary>
    public List<BagItemInfo> CheckOutTimeItem()
    {
        List<BagItemInfo> split = [];
        foreach (var stack in itemList.Values.Where(stack => stack.IsTimed))
        {
            var over = stack.EndTime.FindAll(BagItemInfo.IsOver);
            if (over.Count == 0) continue;
            split.Add(new BagItemInfo(stack.Data, over.Count, stack.Index, over));
            stack.EndTime = stack.EndTime.FindAll(end => !BagItemInfo.IsOver(end));
            stack.Amount = stack.EndTime.Count;
        }
        return split;
    }
}
