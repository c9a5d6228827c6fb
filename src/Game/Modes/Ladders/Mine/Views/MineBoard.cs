namespace GameUI;

using Engine;
using GameClient;

/// <summary>The own spot with its pile, over a page of the valley.</summary>
public class MineBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Mine/MineBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Mine,
        ["UI/Dialog/Common/MenuBackgroundNoClick", "UI/Dialog/MainUI/TopBoard", UIItemName.DIALOG_MAIN_BOTTOM, ITEM_NAME], 0);

    public static MineBoard? instance => Newest.Of<MineBoard>();

    public Image imgMine;
    public Text txtMine, txtSafeTime, txtOwnTime, txtArea;
    public SceneObject btnGetOccupyReward, btnUseProtect, goPreButton, goNextButton;
    public RewardRow OutPutItems, LoseItems;
    public MineSpot[] MineInfos;
    public Toggle[] tagPages0, tagPages1;

    [State] private int NowPage0, NowPage1, shownMinutes;
    [State] private long shownSecond;

    private static ModMine Mine => Client.Mine;

    public static void Show()
    {
        if (Mine.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<MineBoard>(ThisInfo);
    }

    public override void SetData()
    {
        foreach (var (index, tag) in tagPages0.Index())
            foreach (var label in tag.AllBelow<Text>(hiddenToo: true))
                label.Value = $"{Mine.GetRequireLevelMin(index + 1)}-{Mine.GetRequireLevelMax(index + 1)}级";
        SetMyInfo();
        // After a fight the board is a new one, and goes back to where the player was.
        if (Mine.CurrentMine is { } last) ShowPage(Mine.MineMapDatas[last.ID].Page0, Mine.MineMapDatas[last.ID].Page1);
        else ShowPage(Math.Max(ModMine.MinePageMin, Mine.GetRequireMinePage(Client.Me.Level)), ModMine.MinePageMin);
    }

    public void OnTagChange(bool isOn)
    {
        if (isOn && NowPage0 > 0) ShowPage(Array.FindIndex(tagPages0, tag => tag.IsOn) + 1, Array.FindIndex(tagPages1, tag => tag.IsOn) + 1);
    }

    public void PrePage() => ShowPage(NowPage0, NowPage1 - 1);
    public void NextPage() => ShowPage(NowPage0, NowPage1 + 1);
    public void Reload() => ShowPage(NowPage0, NowPage1);

    private void ShowPage(int band, int area)
    {
        (NowPage0, NowPage1) = (band, area);
        foreach (var (index, tag) in tagPages0.Index()) tag.Set(index + 1 == band, raise: false);
        foreach (var (index, tag) in tagPages1.Index()) tag.Set(index + 1 == area, raise: false);
        txtArea.Value = $"第{CommonUtil.GetChineseNum(area)}区域";
        (goPreButton.Active, goNextButton.Active) = (area > ModMine.MinePageMin, area < ModMine.MinePageMax);
        if (Mine.GetFunc() is { Unlocked: true }) Mine.InitInfo(band, area, Completion.OnSuccess<List<MineInfo>>(spots =>
        {
            if (!this.Exists()) return;
            SetMyInfo();
            foreach (var (index, cell) in MineInfos.Index()) cell.SetData(spots.ElementAtOrDefault(index));
        }));
    }

    public void SetMyInfo()
    {
        var own = Mine.MyMine;
        shownMinutes = own?.Minutes ?? 0;
        txtMine.Value = own?.Data.Name ?? "未占领";
        if (own is not null) imgMine.Show(own.Data.Icon);
        UIGrey.SetGreyMaterail(imgMine, own is null);
        OutPutItems.Show(own?.NowResourceCount.Where(item => item.Amount > 0) ?? []);
        LoseItems.Show(own?.ExpectNowLoss.Where(item => item.Amount > 0) ?? []);
        UIGrey.SetGreyMaterailAll(btnGetOccupyReward, !CanCollect);
    }

    /// <summary>A spot that has run out is freed by collecting, however little is left.</summary>
    private static bool CanCollect => Mine.MyMine is { HaveResource: true } or { IsOutDate: true };

    protected override void OnFrame()
    {
        if (shownSecond == Client.System.NowTimeStamp) return;
        shownSecond = Client.System.NowTimeStamp;
        var own = Mine.MyMine;
        txtSafeTime.Value = "保护时间 " + (own is null ? "无" : own.InSafeTime ? UIData.InDarkGreen(CommonUtil.GetFullFormatTime(own.RemainSafeTime)) : "已结束");
        txtOwnTime.Value = "占领时间 " + (own is null ? "无" : CommonUtil.GetFullFormatTime(own.OwnTime));
        btnUseProtect.Active = own is { IsOutDate: false };
        if (shownMinutes != (own?.Minutes ?? 0)) SetMyInfo();
    }

    public void BtnShowMyMine()
    {
        if (Mine.MyMine is not { } own) return;
        if (own.IsOutDate) TextTip.Show("请先收取资源");
        else MineInfoDialog.Show(own);
    }

    public void BtnGetOccupyReward()
    {
        if (!CanCollect) TextTip.Show("当前无资源可收取");
        else Mine.GetOccupyReward(Completion.OnSuccess<List<RewardItemInfo>>(lines =>
        {
            if (lines.Count > 0) GetItemDialog.Show("成功收取", lines);
            if (this.Exists()) Reload();
        }));
    }

    public void BtnShowLog() => Mine.GetLog(Completion.OnSuccess<List<MineLog>>(MineLogDialog.Show));
    public void BtnShowStore() => StoreBoard.Show(ShopType.Mine, false);
    public void BtnShowRule() => CommonRuleDialog.Show(Mine.GetFunc()!);
    public void ShowProtectSignDialog() => MineProtectSignDialog.Show();
}

/// <summary>A spot in the valley, with its owner.</summary>
public class MineSpot : Component
{
    public Image imgIcon;
    public Text txtLevel, txtName;
    public CommonPlayerIcon playerIcon;
    public SceneObject goOwner;
    [State] private MineInfo? info;

    public void SetData(MineInfo? spot)
    {
        Host.Active = (info = spot) is not null;
        if (spot is null) return;
        imgIcon.Show(spot.Data.Icon);
        txtLevel.Value = spot.Data.Name;
        goOwner.Active = spot.IsOccupied;
        playerIcon.SetData(spot.CurrentOwner);
        txtName.Value = spot.CurrentOwner is { } owner ? $"{owner.GetNickName()}[{owner.ServerName}]" : "";
    }

    public void Open()
    {
        if (info is not null) MineInfoDialog.Show(info);
    }
}
