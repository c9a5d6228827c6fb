namespace GameUI;

using Engine;
using GameClient;

/// <summary>The handbook: all items there are, page by page.</summary>
public class BookBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Package/BookBoard";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Book, [UIItemName.MENU_BACKGROUND_NOCLICK, ITEM_NAME], 0);

    public static BookBoard? instance => Newest.Of<BookBoard>();

    /// <summary>The page that is open.</summary>
    public static EquipmentType ShowItemClass { get; private set; }

    /// <summary>Where the page was left; a hidden board is released.</summary>
    private static float BarValue;

    /// <summary>The next filling, the first after opening, lets the entries appear one by one.</summary>
    private static bool isIEnum;

    public LoopListContent scrollContent;

    public static void Show(EquipmentType showItemClass)
    {
        ShowItemClass = showItemClass;
        BarValue = 0;
        isIEnum = true;
        UI.Dialog.ShowUI<BookBoard>(ThisInfo);
    }

    public override void SetData() => SetItemListInfo(ShowItemClass);

    public void SetItemListInfo(EquipmentType class_)
    {
        if (class_ != ShowItemClass)
        {
            ShowItemClass = class_;
            BarValue = 0;
        }
        scrollContent.setData([.. Client.Item.GetItemsInBook(class_)], isIEnum, () =>
        {
            isIEnum = false;
            scrollContent.BarValue = BarValue;
        });
    }

    public override void PauseUI()
    {
        base.PauseUI();
        BarValue = scrollContent.BarValue;
    }

    public override void HideUI()
    {
        BarValue = scrollContent.BarValue;
        base.HideUI();
    }
}

/// <summary>The tab of a page.</summary>
public class BookTagButton : Component, IPointerClick
{
    private static List<BookTagButton>? list;

    public EquipmentType itemClass;
    public SceneObject? goActive, goDisactive;

    protected override void OnEnabled()
    {
        (list ??= []).Add(this);
        SetThisActive();
    }

    protected override void OnDisabled() => list?.Remove(this);

    public void SetThisActive()
    {
        bool isOpen = itemClass == BookBoard.ShowItemClass;
        goActive.SetShown(isOpen);
        goDisactive.SetShown(!isOpen);
    }

    public static void SetAllActive()
    {
        foreach (var tab in list ?? []) tab.SetThisActive();
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (itemClass == BookBoard.ShowItemClass || !BookBoard.instance.Exists()) return;
        BookBoard.instance.SetItemListInfo(itemClass);
        SetAllActive();
    }
}

/// <summary>An item of the handbook, whether the player has it or not.</summary>
public class BookItem : BaseLoopListItem<ItemData>
{
    public CommonItemIcon itemIcon;

    protected override void Draw(ItemData item)
    {
        Host.Name = item.ID.ToString();
        itemIcon.SetItemIconData(item);
    }
}
