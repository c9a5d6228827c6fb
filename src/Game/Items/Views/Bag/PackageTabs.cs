/*
 * Draws the bag's tabs, grade filters, bottom-bar entry and sale button from the state kept in
 * Client. The list entries take their data from the list, mark themselves and pass changes on
 * through callbacks, so whoever listens must clear the mark of the tab left behind. The signs for
 * a full bag are redrawn on ModBag.RoomEvents, while the sale button is judged only on being
 * enabled.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The tab of a bag.</summary>
public class PackageTypeTagItem : BaseLoopListItem<BagInfo>, IPointerClick
{
    public Text[] labName;
    public SceneObject goNormal, goSelected, goFull;
    public CommonRedPoint redPoint;

    /// <summary>The number of the chosen tab.</summary>
    public Action<int>? OnClick;
    [State] private bool isSelect;

    protected override void OnEnabled() => this.ListenWhileShown(OnRoomChange, ModBag.RoomEvents);

    private void OnRoomChange(EventEnum type, object?[] args) => ShowFull();

    protected override void Draw(BagInfo bag)
    {
        foreach (var label in labName) label.Value = bag.Data.Name;
        redPoint.SetData(Client.Bag.GetNotify(bag));
        ShowFull();
    }

    /// <summary>
    /// Without a bag in info the pattern fails and the sign stays hidden; RemainRoom 0 shows it, 1
    /// doesn't.
    /// </summary>
    private void ShowFull() => goFull.Active = info is { RemainRoom: < 1 };

    public void OnPointerClick(PointerEvent e)
    {
        if (isSelect) return;
        // Marked before the callback runs, so a listener already finds this tab selected.
        SetSelect(true);
        OnClick?.Invoke(itemIndex);
    }

    public void SetSelect(bool isSelect)
    {
        this.isSelect = isSelect;
        goNormal.Active = !isSelect;
        goSelected.Active = isSelect;
    }
}

/// <summary>A grade to look for.</summary>
public class GradeTagItem : BaseLoopListItem
{
    public Toggle togSelect;
    public Image imgName, imgGrade;

    /// <summary>The grade and whether it is on now.</summary>
    public Action<int, bool>? OnValueChange;
    [State] public int Grade { get; private set; }

    /// <summary>Equipment calls its grades otherwise.</summary>
    public ItemClass ItemClass
    {
        // Reads Grade, so it has to be set after OnSetItemData; grade 3 gives Text_Equip_Grade_3
        // for equipment and Text_Grade_3 otherwise.
        set => imgName.Sprite = AtlasManager.GetSprite((value == ItemClass.Equipment ? "Text_Equip_Grade_" : "Text_Grade_") + Grade);
    }

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        Grade = (int)data;
        imgGrade.Sprite = AtlasManager.GetSprite("Frame_BG_Circle_Grade_" + Grade);
        RefreshData();
    }

    /// <summary>
    /// Switches the filter off without raising a change, so that refilling the list doesn't count
    /// as a choice of the player.
    /// </summary>
    public override void RefreshData() => togSelect.Set(false, raise: false);

    public void Change(bool isOn) => OnValueChange?.Invoke(Grade, isOn);
}

/// <summary>The bag's tab of the bottom bar.</summary>
public class PackageName : FunctionName
{
    public SceneObject? goFull;

    public override SystemFunc? GetSystemFunc() => Client.Bag.GetFunc();
    public override NotifyMark? GetNotifyMark() => Client.Bag.NotifyMark;

    public void Show() => PackageBoard.Show(null);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Draws the state as it is now, since events only tell of later changes; the handler
        // ignores both arguments.
        ShowFull(default, []);
        this.ListenWhileShown(ShowFull, ModBag.RoomEvents);
    }

    private void ShowFull(EventEnum type, object?[] args) => goFull.SetShown(Client.Bag.GetBagList().Exists(bag => bag.RemainRoom <= 0));
}

/// <summary>Lets a button be pressed once the shop that buys from the player is open.</summary>
public class PackageSaleButton : Component
{
    [Own] public Button button;

    /// <summary>
    /// Only a function that exists and is still locked disables the button; a null one leaves it
    /// usable.
    /// </summary>
    protected override void OnEnabled() => button.Interactable = Client.Shop.GetFunc(ShopType.Normal) is not { Unlocked: false };
}
