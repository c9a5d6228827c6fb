/*
 * Shows the player's own spot with its pile and times, above a MinePageController that loads the
 * pages of the valley. SetData draws what is known and has the controller ask for a page; when the
 * answer is in, OnLoaded calls SetMyInfo again with the fresh MyMine. Between answers OnFrame
 * keeps the clock and the pile moving. The buttons act through ModMine and reload the page when
 * the own spot may have changed.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The own spot with its pile, over a page of the valley.</summary>
public class MineBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Mine/MineBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Mine, ITEM_NAME);

    public static MineBoard? instance => Newest.Of<MineBoard>();

    public Image imgMine;
    public Text txtMine, txtSafeTime, txtOwnTime;
    public SceneObject btnGetOccupyReward, btnUseProtect, goFind, goNoOutput, goNoLoss;
    public RewardRow OutPutItems, LoseItems;
    public MinePageController pages;

    /// <summary>
    /// The minute count and the second last drawn. OnFrame compares them with the present ones to
    /// skip needless drawing.
    /// </summary>
    [State] private int shownMinutes;
    [State] private long shownSecond;

    private static ModMine Mine => Client.Mine;

    public static void Show()
    {
        if (!Mine.GetFunc().CheckUnlocked()) return;
        // Forgetting the last spot makes SetData start at the band for the player's level instead
        // of returning to an old page.
        Mine.CurrentMine = null;
        UI.Dialog.ShowUI<MineBoard>(ThisInfo);
    }

    protected override void OnCreated() => pages.OnLoaded = SetMyInfo;

    public override void SetData()
    {
        // Drawn before the request, so the player sees the known state while the page is on its
        // way.
        SetMyInfo();
        if (!pages.IsInit) pages.Reload();
        // After a fight the board is a new one, and goes back to where the player was.
        else if (Mine.CurrentMine is { } last) pages.ShowPageOf(last);
        else pages.ShowInfo(Math.Max(ModMine.MinePageMin, Mine.GetRequireMinePage(Client.Me.Level)), ModMine.MinePageMin);
    }

    public void SetMyInfo()
    {
        var own = Mine.MyMine;
        shownMinutes = own?.Minutes ?? 0;
        txtMine.Value = own?.Data.Name ?? "未占领";
        // Without a spot the picture stays as it was and is only greyed.
        if (own is not null) imgMine.Show(own.Data.Icon);
        UIGrey.SetGreyMaterail(imgMine, own is null);
        goFind.Active = own is not null;
        ShowGoods(OutPutItems, goNoOutput, own?.NowResourceCount);
        ShowGoods(LoseItems, goNoLoss, own?.ExpectNowLoss);
        UpdateTimeText();
    }

    private static void ShowGoods(RewardRow row, SceneObject goNone, List<ItemAmount>? goods)
    {
        // Null goods count as none, and amounts of zero are left out, so the "none" label shows
        // exactly when the row is empty.
        var some = goods?.FindAll(item => item.Amount > 0) ?? [];
        row.Show(some);
        goNone.Active = some.Count == 0;
    }

    /// <summary>A spot that has run out is freed by collecting, however little is left.</summary>
    private static bool CanCollect => Mine.MyMine is { HaveResource: true } or { IsOutDate: true };

    protected override void OnFrame()
    {
        // At most one update a second. The goods are rebuilt only when the minute count changes;
        // in between, the time texts are enough.
        if (shownSecond == Client.System.NowTimeStamp) return;
        if (shownMinutes == (Mine.MyMine?.Minutes ?? 0)) UpdateTimeText();
        else SetMyInfo();
    }

    public void UpdateTimeText()
    {
        // Noting the second here also covers calls from SetMyInfo and from the shield dialog, so
        // OnFrame does not repeat the work in the same second.
        shownSecond = Client.System.NowTimeStamp;
        var own = Mine.MyMine;
        txtSafeTime.Value = "保护时间 " + (own is null ? "无" : own.InSafeTime ? UIData.InDarkGreen(CommonUtil.GetFullFormatTime(own.RemainSafeTime)) : "已结束");
        txtOwnTime.Value = "占领时间 " + (own is null ? "无" : CommonUtil.GetFullFormatTime(own.OwnTime));
        btnUseProtect.Active = own is { IsOutDate: false };
        UIGrey.SetGreyMaterailAll(btnGetOccupyReward, !CanCollect);
    }

    public void BtnShowMyMine()
    {
        if (Mine.MyMine is not { } own) return;
        // A spot that has run out must be collected first, which frees it, so its page and details
        // are not opened.
        if (own.IsOutDate) TextTip.Show("请先收取资源");
        else
        {
            pages.ShowPageOf(own);
            MineInfoDialog.Show(own);
        }
    }

    public void BtnGetOccupyReward()
    {
        if (!CanCollect) TextTip.Show("当前无资源可收取");
        else Mine.GetOccupyReward(Completion.OnSuccess<List<RewardItemInfo>>(lines =>
        {
            if (lines.Count > 0) GetItemDialog.Show("成功收取", lines);
            // The board may have been closed before the answer came. The reload fetches the page
            // again, where a freed spot can show without its owner.
            if (this.Exists()) pages.Reload();
        }));
    }

    public void BtnShowLog() => Mine.GetLog(Completion.OnSuccess<List<MineLog>>(MineLogDialog.Show));
    public void BtnShowStore() => StoreBoard.Show(ShopType.Mine, false);
    public void BtnShowRule() => CommonRuleDialog.Show(Mine.GetFunc()!);
    public void ShowProtectSignDialog() => MineProtectSignDialog.Show();
}
