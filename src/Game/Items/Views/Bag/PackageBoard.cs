namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>The bags: one tab each, with a grid of what lies in it and of the rooms that are free.</summary>
public partial class PackageBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Package/PackageBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Package, ITEM_NAME, isNotCloseClear: true);

    /// <summary>The open one; its entries and the dialogs over it reach it through this.</summary>
    public static PackageBoard? instance => Newest.Of<PackageBoard>();

    /// <summary>The stack that the player is looking at.</summary>
    public static BagItemInfo? ShowItemInfo { get; set; }

    public LoopListContent scrollContent, scrollTags;
    public Text txtTitle, txtRoom;
    public SceneObject goSellBtn, goDefuseBtn;

    [State] private List<BagInfo> bagInfos = [];

    /// <summary>What lies in the rooms of the chosen tab.</summary>
    [State] private List<object?> entries = [];
    [State] private float barValue;

    /// <summary>The next filling lets the entries appear one by one.</summary>
    [State] private bool isIEnum;

    /// <summary>The bag of the chosen tab.</summary>
    [State] public BagInfo? ShowBagInfo { get; private set; }
    [State] public int currentTag { get; private set; }

    public static void Show() => Show(null);

    /// <param name="showItemInfo">The stack to have in view for the dialogs.</param>
    public static void Show(BagItemInfo? showItemInfo)
    {
        if (UI.Dialog.CurrentMenu == UIType.Menu_Package) return;
        ShowItemInfo = showItemInfo;
        UI.Dialog.ShowUI<PackageBoard>(ThisInfo);
    }

    public static void Show(BagInfo ShowBagInfo, BagItemInfo? showItemInfo)
    {
        if (showItemInfo is not null && UI.Dialog.CurrentMenu != UIType.Menu_Package) UI.Dialog.ShowUI<PackageBoard>(ThisInfo);
    }

    protected override void OnCreated() => this.ListenWhileAlive(OnEquipChange, EventEnum.Equip_DefuseEquip);
    protected override void OnDisabled() => LeaveTab();

    /// <summary>The player has seen what was new there.</summary>
    private void LeaveTab()
    {
        Client.Bag.SetRead(entries.OfType<GridBagItemInfo>().Select(static grid => grid.Data));
        foreach (var piece in entries.OfType<EquipInfo>()) piece.Readed = true;
        entries = [];
    }

    public override void SetData() => InitPackage();

    private void InitPackage()
    {
        txtTitle.Value = Client.Bag.GetFunc()?.DisplayName ?? "";
        isIEnum = true;
        barValue = 0;
        bagInfos = Client.Bag.GetBagList();
        if (bagInfos.Count == 0) bagInfos = [.. Client.Bag.BagDatas.Select(data => new BagInfo(0, 0, data))];
        scrollTags.setData([.. bagInfos], false, () =>
        {
            foreach (var tab in BagTabs)
            {
                tab.OnClick = OnClickTab;
                tab.Host.Name = tab.info!.Data.ItemClass.ToString();
            }
        });
        OnClickTab(0);
        // It waits until this screen has opened.
        if (Client.Bag.GetCache().Count > 0) UI.Dialog.AfterChange(() => GetCacheItemDialog.Show(Client.Bag.GetCache()));
    }

    private IEnumerable<PackageTypeTagItem> BagTabs => scrollTags.GetItemList().OfType<PackageTypeTagItem>();

    public void OnClickTab(int index)
    {
        if (index >= bagInfos.Count) return;
        LeaveTab();
        foreach (var tab in BagTabs) tab.SetSelect(tab.itemIndex == index);
        ShowBagInfo = bagInfos[index];
        if (index != currentTag) barValue = 0;
        currentTag = index;
        if (isOpenFilter) BtnMutiSelect();
        else RefreshPackage();
    }

    public void RefreshPackage()
    {
        mutiSelectItem.Clear();
        mutiSelectEquip.Clear();
        if (ShowBagInfo is null) return;
        ShowRooms();
        bool isEquip = IsEquipBag;
        goSellBtn.Active = !isEquip;
        goDefuseBtn.Active = isEquip;
        scrollContent.ClearData();
        scrollContent.item = isEquip ? ListItemName.EquipPackageGrid : ListItemName.ItemPackageGrid;
        entries = isEquip ? [.. Filter(Client.Equip.allEquipList)] : [.. Filter(Client.Bag.GetGridItems(ShowBagInfo.Data.ItemClass))];
        // The free rooms, too, unless something is being looked for.
        if (!isOpenFilter)
            while (entries.Count < ShowBagInfo.AllRoom) entries.Add(null);
        scrollContent.setData(entries!, isIEnum, () =>
        {
            isIEnum = false;
            if (isOpenFilter) ListenToChoices();
            scrollContent.BarValue = barValue;
        });
    }

    private bool IsEquipBag => ShowBagInfo?.Data.ItemClass == ItemClass.Equipment;

    private void ShowRooms() => txtRoom.Value = $"{ShowBagInfo?.UsedRoom}/{ShowBagInfo?.AllRoom}";

    private void OnEquipChange(EventEnum em, object?[] pm) => ShowRooms();

    public override void PauseUI()
    {
        base.PauseUI();
        barValue = scrollContent.BarValue;
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshPackage();
    }

    public void BtnShowBagExtendDialog()
    {
        if (ShowBagInfo is not null) BagExtendDialog.Show(ShowBagInfo);
    }

    public void BtnShowRule()
    {
        if (Client.Bag.GetFunc() is { } func) CommonRuleDialog.Show(func);
    }

    public void BtnShowBookBoard() => BookBoard.Show(EquipmentType.All);
}
