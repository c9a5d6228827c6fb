namespace GameClient;

using System.Globalization;

/// <summary>Kinds of things that the player never had before. They are new until he has looked at them.</summary>
public partial class ModBag
{
    /// <summary>Until then everything belongs to what the player had before.</summary>
    private bool isReadInfoKnown;

    /// <summary>Whether a thing lies in a bag and was never looked at. One that the bag keeps no mark for isn't new.</summary>
    public bool IsNew(ItemData item) => item.NowAmount > 0 && ReadListOf(item)?.GetValueOrDefault(KeyOf(item), true) == false;

    public void SetRead(ItemData item)
    {
        if (!IsNew(item)) return;
        Mark(item, true);
        ShowNews();
    }

    /// <summary>The first of its kind came, or the last one went.</summary>
    internal void OnKindChange(ItemData item)
    {
        if (!isReadInfoKnown || ReadListOf(item) is not { } marks) return;
        if (item.NowAmount > 0 && !marks.ContainsKey(KeyOf(item))) Mark(item, false);
        ShowNews();
    }

    private void ShowNews()
    {
        NewMaterialItemNotify.ChangeNotify(HasNews(ItemClass.Material));
        NewConsumableItemNotify.ChangeNotify(HasNews(ItemClass.Consumable));
    }

    private bool HasNews(ItemClass kind) => itemList.Values.Any(stack => stack.Data!.ItemClass == kind && IsNew(stack.Data));

    private void Mark(ItemData item, bool isRead)
    {
        ReadListOf(item)![KeyOf(item)] = isRead;
        if (item.ItemClass == ItemClass.Material) SaveMatReadInfo();
        else SaveConsumableReadInfo();
    }

    private Dictionary<string, bool>? ReadListOf(ItemData item) => !item.InBag ? null : item.ItemClass switch
    {
        ItemClass.Material => MatReadList,
        ItemClass.Consumable => ConsumableReadList,
        _ => null,
    };

    private static string KeyOf(ItemData item) => item.ID.ToString(CultureInfo.InvariantCulture);
}
