/*
 * Shows the fixed shops under tabs, with the goods of the chosen one in a list. Every way in,
 * whether opening, resuming or choosing a tab, sets or keeps ShowShopType and ends in UpdateInfo,
 * which follows the shop, draws tabs and currency, and asks for the goods. The answer reaches
 * SetItemList, which replaces the rows only for a new list. A tap on a StoreItem opens
 * StoreBuyDialog, where the purchase is made.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The fixed shops, a tab for each that is open.</summary>
public class StoreBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Store/StoreBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Store, ITEM_NAME);

    /// <summary>
    /// Static, so the choice outlasts the board. It must be set before UpdateInfo runs, which finds
    /// the shop by it.
    /// </summary>
    public static ShopType ShowShopType { get; private set; } = ShopType.Normal;
    public static StoreBoard? instance => Newest.Of<StoreBoard>();

    public SceneObject scrollTags;
    public ShopTab tab;
    public Text txtTitle, txtCurrencyAmount, labNextTime;
    public Image imgCurrency;
    public LoopListContent scrollContent;

    [State] private ShopInfo? info;
    /// <summary>
    /// The list last given to scrollContent; SetItemList compares it by reference.
    /// </summary>
    [State] private List<ShopItemInfo>? listed;

    public static void Show() => Show(ShopType.Normal, false);

    public static void Show(ShopType type, bool isAudio)
    {
        if (isAudio) AudioController.Instance?.PlayUISfx(AudioName.Audio_Normal_Button);
        // The unlock is checked first, so a locked shop neither uncovers the board nor changes the
        // chosen type.
        if (!Client.Shop.GetFunc(type).CheckUnlocked() || UI.Dialog.Uncover<StoreBoard>(ThisInfo, _ => ShowShopType = type)) return;
        ShowShopType = type;
        UI.Dialog.ShowUI<StoreBoard>(ThisInfo, _ => UI.Dialog.AfterChange(CheckSellGoldItems));
    }

    /// <summary>The shopkeeper buys purses, which are good for nothing else.</summary>
    private static void CheckSellGoldItems()
    {
        if (Client.Bag.GetItems(ItemType.GoldTicket) is { Count: > 0 } purses) SellGoldItemDialog.Show(purses);
    }

    /// <summary>
    /// A purchase or any other change of gold or items redraws the balance and, with it, the rows.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(UpdateCurrency, EventEnum.Player_GoldChange, EventEnum.Item_AmountChange);
    protected override void OnDisabled() => Follow(null);

    public override void SetData() => UpdateInfo();

    public override void ResumeUI()
    {
        base.ResumeUI();
        UpdateInfo();
    }

    public void ShowSelectType(ShopType type)
    {
        ShowShopType = type;
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        if (Client.Shop.GetShop(ShowShopType) is not { } shop)
        {
            Log.Error($"获取 {ShowShopType} 商店信息出错！");
            return;
        }
        txtTitle.Value = shop.GetFunc()?.DisplayName ?? shop.Data.Name;
        // Must come before the next two calls: the tabs mark the shop that equals info, and the
        // currency is read from info.
        Follow(shop);
        UpdateStoreTags();
        UpdateCurrency();
        if (shop.GetFunc() is not { Unlocked: true }) return;
        shop.GetShopItem((success, _) =>
        {
            // The answer may come after the board is gone or another tab was chosen. It is then
            // dropped, so that one shop's goods don't appear under another's title.
            if (success && this.Exists() && info == shop) SetItemList();
        });
    }

    public void Refresh()
    {
        if (info is not { } shop) return;
        var currency = shop.Data.RefreshCurrency;
        // The price and count are those of the moment of asking; the balance is checked again on
        // confirmation.
        NoticeTip.Show(new($"显示一批新货物需要消耗{shop.RefreshCost}{currency.Name}\n是否继续？（今日已刷新{shop.TodayManualRefresh}次）", () =>
        {
            if (shop.GetRefreshState() == ShopRefreshState.NoCurrency) Shortages.Tell(currency, $"您的{currency.Name}数目不足，无法刷新");
            else shop.RefreshShopItem(_ => instance?.UpdateInfo());
        }));
    }

    private void Follow(ShopInfo? shop)
    {
        // The old shop is let go before the new one is taken, so following the same shop twice
        // still leaves a single handler.
        info?.OnAutoRefresh -= AutoRefresh;
        info = shop;
        info?.OnAutoRefresh += AutoRefresh;
    }

    /// <summary>
    /// Only unlocked shops with an ID above 0 get a tab.
    /// </summary>
    private void UpdateStoreTags() => scrollTags.ShowCopies(tab, Client.Shop.GetAllShops(unlockedOnly: true).Where(shop => shop.ID > 0),
        (part, shop) => part.Show(shop.Data.Name_S, shop.NotifyMark, shop == info, () => ShowSelectType(shop.Data.ShopType)));

    private void UpdateCurrency()
    {
        if (info is null) return;
        imgCurrency.Show(info.Data.RefreshCurrency.Icon.Content);
        txtCurrencyAmount.Value = $"{info.Data.RefreshCurrency.NowAmount}";
        // Each row weighs its price against a balance, so the rows are redrawn even when the goods
        // are the same.
        scrollContent.RefreshItemData();
    }

    private void SetItemList()
    {
        if (info is not { } shop) return;
        labNextTime.ShowRefreshHour(shop,
            static hour => $"{UIData.StrColorDkBlue}下次刷新时间：{UIData.StrColorBrightGreen}{hour}点{UIData.StrColorEnd}{UIData.StrColorEnd}");
        if (listed == shop.OnSaleItems) return;
        listed = shop.OnSaleItems;
        scrollContent.setData([.. listed!]);
    }

    /// <summary>What the player was about to buy is gone.</summary>
    private void AutoRefresh()
    {
        while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
        // The rows change only if the shop already holds a new list by now.
        SetItemList();
    }
}

public class StoreItem : BaseLoopListItem<ShopItemInfo>
{
    public CommonItemIcon itemIcon;
    public Image sprCoinIcon;
    public Text labName, labPrice;

    /// <summary>The look of being sold out.</summary>
    public SceneObject[] goActive;

    protected override void Draw(ShopItemInfo offer)
    {
        if (offer is not { Data: var goods }) return;
        Host.Name = $"{goods.ID}";
        labName.Value = goods.Item.Name;
        itemIcon.SetItemIconData(goods.Item, goods.ItemAmount, "x");
        sprCoinIcon.Show(goods.Currency.Icon.Content);
        // Sold goods have their price measured against itself, say 50 against 50, so it doesn't
        // count as a shortage.
        labPrice.ShowCost(goods.CurrencyAmount, offer.IsSoldOut ? goods.CurrencyAmount : goods.Currency.NowAmount, $"{goods.CurrencyAmount}");
        foreach (var part in goActive) part.Active = offer.IsSoldOut;
    }

    public void BtnBuy()
    {
        // Only sold goods are turned away here. Lack of currency or bag room is told by the
        // dialog, after the player has seen the details.
        if (info!.IsSoldOut) TextTip.Show("该物品已售罄");
        else StoreBuyDialog.Show(info);
    }
}

/// <summary>The entry of the shops on the main screen.</summary>
public class StoreName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Shop.GetFunc(ShopType.Normal);
    public override NotifyMark GetNotifyMark() => Client.Shop.NotifyMark;

    public void Show() => StoreBoard.Show();
}
