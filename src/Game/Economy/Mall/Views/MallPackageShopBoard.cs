/*
 * Lists the gift packages, with their adverts above, and provides the entry on the main screen
 * that leads there. Show queries the packages before it opens the board and then collects rewards
 * that were already paid for. SetData fills the list and the advert page from the same packages,
 * and each MallPackageItem draws one of them and opens its info dialog on a tap. MallPackageName
 * decides from the mall's state whether the entry is visible.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The gift packages, below their adverts.</summary>
public class MallPackageShopBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/MallPackageShopBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_MallPackageShop, ITEM_NAME);

    public LoopListContent loopList;
    public MallPic PicPage;

    [State] private List<MallPackageItemInfo> packageList = [];

    public static void Show()
    {
        // A board that is already open is brought back by Uncover, which spares a new query.
        if (!Client.Mall.GetMallPackageFunc().CheckUnlocked() || UI.Dialog.Uncover<MallPackageShopBoard>(ThisInfo)) return;
        Client.Mall.QueryPackage(true, success =>
        {
            if (success) UI.Dialog.ShowUI<MallPackageShopBoard>(ThisInfo, _ => CollectPaid());
        });
    }

    /// <summary>A payment may have ended while the game was closed.</summary>
    private static void CollectPaid() => Client.Mall.MallPackage.GetPackageReward((_, lines) =>
    {
        if (lines is { Count: > 0 }) GetItemDialog.Show("获得奖励", lines);
    });

    protected override void OnEnabled()
    {
        // A new day redraws the rows from the packages already held, while a new set of activities
        // needs SetData to fetch the list again.
        this.ListenWhileShown(loopList.RefreshItemData, EventEnum.System_OverDay);
        this.ListenWhileShown(SetData, EventEnum.System_ActivityInited);
    }

    public override void SetData()
    {
        packageList = Client.Mall.MallPackage.GetPackageItemList();
        loopList.setData([.. packageList]);
        // Only packages with a picture address are advertised. The page is hidden when there are
        // none, and SetInfo must not get an empty list because MallPic divides by its count.
        var advertised = packageList.FindAll(package => package.AdvPic.URL.Length > 0);
        PicPage.SetShown(advertised.Count > 0);
        if (advertised.Count > 0) PicPage.SetInfo(advertised);
    }

    /// <summary>
    /// A purchase in a dialog above may have changed counts or sold a package out, so the rows are
    /// redrawn on return.
    /// </summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        loopList.RefreshItemData();
    }

    public override void HideUI()
    {
        // Packages are marked as read on leaving, not on opening, so their red points stay visible
        // while the player looks at the list.
        packageList.ForEach(package => package.Read());
        base.HideUI();
    }
}

public class MallPackageItem : BaseLoopListItem<MallPackageItemInfo>
{
    public CommonRedPoint redPoint;
    public Image imgIcon;
    public Text txtName, txtTip, txtLimitTime, txtDiscount, txtRecommend, txtLimitType;
    public OfferPrice price;
    public SceneObject goLimitTime;
    public SceneObject[] goSoldOut;

    /// <summary>In its largest unit, rounded.</summary>
    public static string TimeText(long seconds) => TimeSpan.FromSeconds(seconds) switch
    {
        { TotalDays: > 1 and var days } => $"{days:####}天",
        { TotalHours: > 1 and var hours } => $"{hours:####}小时",
        { TotalMinutes: > 1 and var minutes } => $"{minutes:####}分钟",
        _ => $"{seconds}秒",
    };

    protected override void Draw(MallPackageItemInfo package)
    {
        redPoint.SetData(package.NotifyMark);
        imgIcon.ShowInFrame(package.Icon);
        txtName.Value = package.Name;
        price.Show(package.Currency, package.Discount);
        txtDiscount.ShowDiscount(package.Discount);
        goLimitTime.Active = !package.IsForever;
        // TimeText formats the remaining seconds, and a package without an end gets no countdown.
        if (!package.IsForever) txtLimitTime.CountDown(package.LeftTime, TimeText);
        // The order decides: an unlimited package shows its description, a daily one that is sold
        // out promises tomorrow, and the rest show their count, such as 2/5.
        txtTip.Value = package switch
        {
            { IsNotLimited: true } => package.Desc,
            { IsSoldOut: true, Type: MallPackageType.Daily } => "明日可再次购买",
            _ => $"限购{package.HasBuyTimes}/{package.TotalBuyTimes}",
        };
        // The two limits use different frames, and passing null as text covers packages with
        // neither limit.
        if (package is { IsNotLimited: false, Type: MallPackageType.Server }) txtLimitType.ShowFlag("全服限购", "Frame_BG_MallTag2");
        else txtLimitType.ShowFlag(package is { IsNotLimited: false, Type: MallPackageType.Daily } ? "每日限购" : null, "Frame_BG_MallTag1");
        // Hot sale and VIP share one corner, and hot sale wins. A hot package that needs VIP
        // therefore shows no level here; the level is told when the purchase is refused.
        if (package.Status == MallPackageStatus.HotSale) txtRecommend.ShowFlag("热销", "Icon_UI_Corner_UpperRight_Red");
        else txtRecommend.ShowFlag(package.NeedVip > 0 ? $"VIP{package.NeedVip}" : null, "Icon_UI_Corner_UpperRight_Blue");
        foreach (var part in goSoldOut) part.Active = package.IsSoldOut;
    }

    public void ShowPackageInfo() => MallPackageInfoDialog.Show(info!);
}

/// <summary>The entry of the packages on the main screen, while there is something to buy.</summary>
public class MallPackageName : FunctionName
{
    /// <summary>A child: hidden itself, the entry would never hear of new packages.</summary>
    public SceneObject goThis;

    public override SystemFunc? GetSystemFunc() => Client.Mall.GetMallPackageFunc();
    public override NotifyMark GetNotifyMark() => Client.Mall.MallPackageNotifyMark;

    public void Show() => MallPackageShopBoard.Show();

    protected override void OnEnabled()
    {
        // A level-up may unlock the function and a new day may renew limits, so both can change
        // whether the entry is shown.
        this.ListenWhileShown(Refresh, EventEnum.System_MallPackageInited, EventEnum.Player_LevelUp, EventEnum.System_OverDay);
        Refresh();
    }

    private void Refresh()
    {
        goThis.Active = Client.Mall.MallPackageCanShow;
        // This object stays active to keep listening, so it has to leave the layout while its
        // child is hidden, or an empty gap would remain.
        Host.Rect!.IgnoresLayout = !goThis.Active;
        CheckMark(GetNotifyMark());
    }
}
