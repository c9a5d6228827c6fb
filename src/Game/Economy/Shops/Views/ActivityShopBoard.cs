/*
 * Shows the event shops under tabs and lets the player pay for new goods. Show checks the unlock,
 * queries the shops and opens the board; SetData then builds the tabs and hands the current shop
 * to ShowContent, which fills the page and asks for the goods. Follow ties the board to one shop
 * at a time, and the picture, currency and goods are all drawn from that CurrentShop. The chosen
 * ID is static and so outlasts the board.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The event shops, a tab for each.</summary>
public class ActivityShopBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_ActivityShop, "UI/Dialog/Activity/ActivityShopBoard");

    /// <summary>Kept as a number: the query before each opening may replace the shop.</summary>
    private static int currentID;

    public static ActivityShopBoard? instance => Newest.Of<ActivityShopBoard>();

    public Text txtTitle, txtRefreshTip, txtCurrency, txtName, txtDetail;
    public Image imgCurrency;
    public RawImage imgDesc;
    public SceneObject lopTitles, goInfo, goEmpty;
    public ShopTab tab;
    public LoopListContent lopItems;
    public TweenScale scaCurrency;

    /// <summary>
    /// The list last given to lopItems, compared by reference. Null makes the next ShowGoods fill
    /// the list again, even with the same goods.
    /// </summary>
    [State] private List<ActivityShopItemInfo>? listed;
    /// <summary>
    /// -1 means that no balance has been shown yet, so the first one appears without the animation.
    /// </summary>
    [State] private long shownBalance = -1;

    [State] public ActivityShopInfo? CurrentShop { get; private set; }

    private static string Title => Client.ActivityShop.GetFunc()?.DisplayName ?? "";

    public static void Show() => Show(null);

    public static void Show(ActivityShopInfo? showShop)
    {
        if (!Client.ActivityShop.GetFunc().CheckUnlocked()) return;
        // An open board is brought back without a new query. It changes its tab only if a shop was
        // asked for.
        if (UI.Dialog.Uncover<ActivityShopBoard>(ThisInfo, showShop is null ? null : _ => currentID = showShop.ID)) return;
        currentID = showShop?.ID ?? 0;
        Client.ActivityShop.QueryShop(success =>
        {
            if (success) UI.Dialog.ShowUI<ActivityShopBoard>(ThisInfo, _ => CollectPaid());
            else TextTip.Show("商品正在配置中...");
        });
    }

    public static void ShowRewards(List<RewardItemInfo> lines) => GetItemDialog.Show(Title, lines);

    /// <summary>A payment may have ended while the game was closed.</summary>
    private static void CollectPaid() => Client.ActivityShop.GetReward((_, lines) =>
    {
        if (lines is not null) ShowRewards(lines);
    });

    protected override void OnEnabled()
    {
        this.ListenWhileShown(UpdateCurrency, EventEnum.Player_GoldChange, EventEnum.Item_AmountChange);
        this.ListenWhileShown(SetData, EventEnum.System_OverDay, EventEnum.System_ActivityInited);
    }

    /// <summary>
    /// Shops outlive the board, so its handler must come off, or a hidden board would go on
    /// answering refreshes.
    /// </summary>
    protected override void OnDisabled() => Follow(null);

    public override void SetData()
    {
        txtTitle.Value = Title;
        var shops = Client.ActivityShop.GetShopList();
        goInfo.Active = shops.Count > 0;
        goEmpty.Active = shops.Count == 0;
        if (shops.Count == 0) return;
        // The remembered shop may be gone after a query or a new day; the first one then takes its
        // place.
        var current = Client.ActivityShop.Item(currentID) ?? shops[0];
        lopTitles.ShowCopies(tab, shops, (part, shop) => part.Show(shop.Name, shop.NotifyMark, shop == current, () => ShowContent(shop)));
        ShowContent(current);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        lopItems.RefreshItemData();
    }

    public void ShowContent(ActivityShopInfo info)
    {
        // Must come first: ShowPicture, UpdateCurrency and ShowGoods read CurrentShop, not the
        // argument.
        Follow(info);
        currentID = info.ID;
        info.Read();
        txtName.Value = info.Name;
        txtDetail.Value = info.Detail;
        ShowPicture();
        // ShowPicture runs at once with what is there, and again after loading. It looks up
        // CurrentShop each time, so a late picture of an earlier tab can't replace the present
        // one.
        info.DetailPic.LoadAsync(ShowPicture);
        txtRefreshTip.ShowRefreshHour(info, static hour => $"下次自动刷新时间：{UIData.StrColorDarkGreen}{hour}{UIData.StrColorEnd}点");
        imgCurrency.Show(info.RefreshCurrency.Data?.Icon.Content);
        UpdateCurrency();
        // Goods of another list are cleared now, so that they don't stand under the new shop's
        // name until its own arrive.
        if (listed != info.OnSaleItems) lopItems.ClearData();
        listed = null;
        if (Client.ActivityShop.GetFunc() is { Unlocked: true }) info.GetShopItem((_, _) => ShowGoods());
    }

    public void Refresh()
    {
        if (CurrentShop is not { RefreshCurrency: { Data: { } currency } price } shop) return;
        NoticeTip.Show(new($"显示一批新货物需要消耗{price.Amount}{currency.Name}\n是否继续？", () =>
        {
            // Checked on confirmation, since the balance may have changed while the question was
            // open.
            if (shop.GetRefreshState() == ActivityShopRefreshState.NoCurrency) Shortages.Tell(currency, $"您的{currency.Name}数目不足，无法刷新");
            else shop.RefreshShopItem(_ => ShowGoods());
        }));
    }

    private void Follow(ActivityShopInfo? shop)
    {
        // Taking the handler off first keeps it to one subscription, even if the same shop is
        // followed again.
        CurrentShop?.OnAutoRefresh -= AutionRefresh;
        CurrentShop = shop;
        CurrentShop?.OnAutoRefresh += AutionRefresh;
    }

    private void ShowPicture()
    {
        if (CurrentShop is null) return;
        imgDesc.Show(CurrentShop.DetailPic.Pic);
        imgDesc.SetShown(CurrentShop.DetailPic.Pic is not null);
    }

    private void ShowGoods()
    {
        if (CurrentShop?.OnSaleItems is not { } goods || goods == listed) return;
        listed = goods;
        lopItems.setData([.. goods]);
    }

    private void UpdateCurrency()
    {
        if (CurrentShop?.RefreshCurrency.Data is not { } currency) return;
        // Gold is read from the player's own value, every other currency from its item amount.
        long balance = currency.ItemType == ItemType.RewardGold ? Client.Me.Gold.NowValue : currency.NowAmount;
        if (balance == shownBalance) return;
        txtCurrency.Value = FormattableString.Invariant($"{balance:#,0}");
        if (shownBalance >= 0) OpenClose.Restart(scaCurrency);
        shownBalance = balance;
    }

    /// <summary>What the player was about to buy is gone.</summary>
    private void AutionRefresh()
    {
        while (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
        // The handler hangs only on the followed shop, so there is a CurrentShop to show again.
        ShowContent(CurrentShop!);
    }
}

/// <summary>The entry of the event shops on the main screen.</summary>
public class ActivityShopName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.ActivityShop.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.ActivityShop.NotifyMark;

    public void Show() => ActivityShopBoard.Show();
}
