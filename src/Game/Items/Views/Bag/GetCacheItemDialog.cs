/*
 * Lists the goods waiting in the cache and lets the player pay gems for the rooms that the picked
 * ones need, or drop the goods. Show hands over a copy of the list, SetData builds one cell per
 * entry, and each change of choice, from a cell or from the box for all, ends in Choose, which
 * redraws ticks, box and price together. Cells report taps through Instance, and Choose answers
 * them with isSend false. Rooms and cost are not stored but worked out from addCacheItems on each
 * read.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What found no room in the bags: the player chooses what is worth more rooms to him, or lets it all go.</summary>
public class GetCacheItemDialog : DialogUI
{
    private const int RowLength = 4;

    public const string ITEM_NAME = "UI/Dialog/Common/GetCacheItemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GetCacheItem, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME]);

    /// <summary>The open one; its entries reach it through this.</summary>
    public static GetCacheItemDialog? Instance => Newest.Of<GetCacheItemDialog>();

    /// <summary>The layouts for a few and for many, each with the place of its entries.</summary>
    public SceneObject GoSimpleItem, ItemSimpleRoot, GoMultItem, ItemMultRoot;
    public SceneObject goUseGem;
    public Toggle ToggleExtendAll;
    public ItemAmountTipItem ItemCost;

    private List<ItemAmount> CacheItems = [];
    /// <summary>
    /// May be the same list object as CacheItems once all is ticked, so it is replaced and never
    /// edited in place; an Add or Remove on it would alter the list of goods itself.
    /// </summary>
    private List<ItemAmount> addCacheItems = [];
    private readonly List<CacheRewardListItem> GoCacheItems = [];

    public static void Show(List<ItemAmount> cacheitem) => UI.Dialog.ShowUI<GetCacheItemDialog>(ThisInfo, dialog => dialog.CacheItems = [.. cacheitem]);

    public override void SetData()
    {
        // A step back brings no list along.
        if (CacheItems.Count == 0) CacheItems = [.. Client.Bag.GetCache()];
        if (CacheItems.Count == 0)
        {
            Log.Warning("Cache Items Is Null");
            return;
        }
        SetLooplist();
        ToggleExtendAll.Set(false, raise: false);
        Choose([]);
    }

    private void SetLooplist()
    {
        // Four entries still use the simple layout; a fifth switches to the other.
        bool isSimple = CacheItems.Count <= RowLength;
        GoSimpleItem.Active = isSimple;
        GoMultItem.Active = !isSimple;
        // Cells of an earlier filling go first; otherwise a second SetData would show goods twice.
        foreach (var cell in GoCacheItems) cell.Host.Destroy();
        GoCacheItems.Clear();
        if (UI.Ins.LoadMenuAsObject("CacheRewardListItem") is not { } template) return;
        foreach (var item in CacheItems)
        {
            var cell = Templates.CopyInto(template, isSimple ? ItemSimpleRoot : ItemMultRoot).Get<CacheRewardListItem>()!;
            cell.OnSetItemData(item);
            GoCacheItems.Add(cell);
        }
    }

    /// <summary>The player's tap on the box for all of it.</summary>
    public void ExtentAllToggleOn(bool isOn) => Choose(isOn ? CacheItems : []);

    public void AddCacheItem(ItemAmount item)
    {
        if (!addCacheItems.Contains(item)) Choose([.. addCacheItems, item]);
    }

    public void SubCacheItem(ItemAmount item) => Choose(addCacheItems.FindAll(chosen => chosen != item));

    private void Choose(List<ItemAmount> chosen)
    {
        addCacheItems = chosen;
        // isSend is false because a cell that reported back would call AddCacheItem or
        // SubCacheItem, and so perhaps Choose again, in the middle of this loop.
        foreach (var cell in GoCacheItems) cell.SetSelect(addCacheItems.Contains(cell.info!), false);
        // With 5 goods the box is ticked at 5 chosen and loses its tick at 4. It is set without
        // raising, so that this doesn't pass for a tap of the player's and replace the choice just
        // made.
        ToggleExtendAll.Set(addCacheItems.Count == CacheItems.Count, raise: false);
        ItemCost.SetData(new ItemAmount(Client.Me.Gem.Data, (int)Cost));
        goUseGem.Active = true;
    }

    private List<BagRoom> BagsRooms => Client.Bag.CalculateRooms(addCacheItems);
    private long Cost => Client.Bag.CalculateExtend(BagsRooms);

    public void ExtendBag()
    {
        if (addCacheItems.Count == 0) TextTip.Show("最少选择一个要保留的物品");
        else if (Client.Me.Gem.Amount < Cost) UI.Interface.ShowNoGemTip("元宝不足，是否充值？");
        else
            Client.Bag.ExtendBagsAndGetCache(BagsRooms, Client.Me.Gem.Data!.ID, addCacheItems, (success, lines) =>
            {
                if (!success) return;
                // CloseIfOnTop works only while this dialog is on top, so it comes before the
                // dialog that shows what was gained.
                Close();
                GetItemDialog.Show("获得", lines);
            });
    }

    public void Abandon() =>
        NoticeTip.Warn(new("是否丢弃物品", 2, "残忍丢弃", "再想想", () => Client.Bag.AbandonCacheItem(_ => Close())));

    private static void Close() => UI.Dialog.CloseIfOnTop(ThisInfo.Type);
}

/// <summary>One of them. A tap keeps it or gives it up.</summary>
public class CacheRewardListItem : Component, IPointerClick
{
    public CommonItemIcon Item;
    public SceneObject GoSelect;
    public ItemAmount? info { get; private set; }
    [State] private bool isSelect;

    public void OnSetItemData(ItemAmount info)
    {
        this.info = info;
        Item.SetItemIconData(info.Data, info.Amount, "x");
    }

    /// <param name="isSend">Tells the dialog.</param>
    public void SetSelect(bool isSelect, bool isSend)
    {
        this.isSelect = isSelect;
        GoSelect.Active = isSelect;
        if (!isSend || !GetCacheItemDialog.Instance.Exists()) return;
        if (isSelect) GetCacheItemDialog.Instance.AddCacheItem(info!);
        else GetCacheItemDialog.Instance.SubCacheItem(info!);
    }

    public void OnPointerClick(PointerEvent e) => SetSelect(!isSelect, true);
}
