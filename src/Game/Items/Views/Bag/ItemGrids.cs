/*
 * Draws items with their amounts in the cells of lists. PackageItem keeps the stack, or null for
 * an empty room, and RefreshData sets the cell from it. ItemPackageGrid puts choosing on top: on
 * each refresh it reads the filter and the chosen places from the open PackageBoard, and it
 * reports taps through OnClick, so that the board's dictionary and the tick stay in step.
 * PackageInfoItem stands apart and only shows an icon with an amount.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a room of a bag holds.</summary>
public enum GridStat { Empty, Have, Full }

/// <summary>A room with an item, or an empty one.</summary>
public class PackageItem : BaseLoopListItem, IMultiSelect
{
    public CommonItemIcon itemIcon;
    public Text? txtExp, txtName;

    /// <summary>The frame of an empty room.</summary>
    public Sprite? sprDefFrame;

    public Action<object, bool>? OnClick;
    [State] public GridBagItemInfo? info { get; protected set; }
    [State] public bool MultiSelect { get; set; }
    [State] public bool isSelcet { get; protected set; }

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        info = data as GridBagItemInfo;
        RefreshData();
    }

    /// <summary>Heroes who are to rise want to know what a potion is worth.</summary>
    private static bool IsForExp => UI.Dialog.CurrentDialog == UIType.Dialog_HeroLvUp;

    public override void RefreshData()
    {
        bool isFull = info is not null;
        itemIcon.sprIcon.SetShown(isFull);
        if (txtExp.Exists())
        {
            txtExp.Host.Active = IsForExp;
            txtExp.Value = isFull ? "经验" + info!.Data.ItemParam : "";
        }
        txtName.SetText(info?.Data.Name ?? "");
        if (isFull)
        {
            Host.Name = info!.Data.ID.ToString();
            itemIcon.SetItemIconData(info.Data, info.Amount);
            return;
        }
        // An empty room has to undo what a filled one may have left in this cell: frame, amount
        // and effect.
        if (itemIcon.sprFrame.Exists())
        {
            itemIcon.sprFrame.Sprite = sprDefFrame;
            itemIcon.ChangeFrameType(ImageKind.Simple);
        }
        itemIcon.HideAmount();
        itemIcon.HideEff();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (MultiSelect) isSelcet = !isSelcet;
        else if (info is { Amount: > 0 }) PackageItemInfoDialog.Show(info);
    }

    public virtual void SetSelectEven(Action<object, bool>? OnDone) => OnClick = OnDone;
    public virtual void SetCanMutiSelcet(bool canMutiSelcet) { }
}

/// <summary>The same in the bag, where several can be chosen.</summary>
public class ItemPackageGrid : PackageItem
{
    /// <summary>The frame that says a tap chooses, and the tick.</summary>
    public SceneObject imgMulSlcFrm, imgMulSlcFlag;

    /// <summary>The player has never had this before.</summary>
    public SceneObject goNew;

    [State] public bool canMutiSelect { get; private set; }

    /// <summary>
    /// With a MaxAmount of 99, a stack of 98 is Have and one of 99 is Full.
    /// </summary>
    public GridStat state => info is null ? GridStat.Empty : info.Amount < info.Data.MaxAmount ? GridStat.Have : GridStat.Full;

    public override void RefreshData()
    {
        base.RefreshData();
        // The mark outlasts a redraw, because the board sets its entries as read only when a tab
        // is left or the screen is disabled.
        goNew.Active = info is not null && Client.Bag.IsNew(info.Data);
        var board = PackageBoard.instance;
        SetCanMutiSelcet(info is not null && board is { isOpenFilter: true });
        // Comes after SetCanMutiSelcet, which clears the choice; the other way round, a cell
        // chosen by its grade would lose its tick on each refresh.
        SetIsSelect(board?.mutiSelectItem.ContainsKey(itemIndex) == true);
    }

    public override void SetCanMutiSelcet(bool canMutiSelcet)
    {
        canMutiSelect = canMutiSelcet;
        imgMulSlcFrm.Active = canMutiSelcet;
        SetIsSelect(false);
    }

    public void SetIsSelect(bool isSelect)
    {
        isSelcet = canMutiSelect && isSelect;
        imgMulSlcFlag.Active = isSelcet;
    }

    public override void OnPointerClick(PointerEvent e)
    {
        if (info is null) return;
        if (canMutiSelect) SetIsSelect(!isSelcet);
        else PackageItemInfoDialog.Show(info);
        // Runs after a plain tap too, with false, which makes the board's handler drop this place.
        OnClick?.Invoke(this, isSelcet);
    }

    public override void SetSelectEven(Action<object, bool>? OnDone)
    {
        // Null changes nothing here, whereas the base takes it as a way to remove the handler.
        if (OnDone is not null) base.SetSelectEven(OnDone);
    }
}

/// <summary>Something that a package holds.</summary>
public class PackageInfoItem : BaseLoopListItem
{
    public CommonItemIcon icon;
    [State] private ItemAmount? info;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        if (data is null) Log.Error("获取礼包信息出错！");
        // With null or another type the cell keeps the icon and info it had.
        if (data is not ItemAmount pair) return;
        info = pair;
        icon.SetItemIconData(info.Data, info.Amount, "x");
    }
}
