/*
 * Shows one package, with its contents and how often it may be bought. Show stores the checker,
 * and SetData draws from it, again on resuming, so that the count is fresh after another screen
 * was on top. The purchase itself is left to the checker.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a package of an activity holds, and the way to buy it.</summary>
public class GiftPackageInfoDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_GiftPackageInfo, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Activity/GiftPackageInfoDialog"]);

    public Text txtName, txtLimitTimes, txtBtnText;
    public Image imgIcon;
    public RewardRow loopListGo;

    [State] private GiftPackageChecker? checker;

    public static void Show(GiftPackageChecker? checker)
    {
        if (checker is null) TextTip.Show("该礼包信息不存在");
        else UI.Dialog.ShowWith<GiftPackageInfoDialog>(ThisInfo, dialog => dialog.checker = checker);
    }

    public override void SetData()
    {
        // Without a checker or its data nothing is drawn and the texts stay as they are.
        if (checker?.Info.Data is not { } data) return;
        txtName.Value = data.Name;
        txtLimitTimes.Value = "限购 " + checker.ProgressStr;
        txtBtnText.Value = data.GotoBtnText ?? "";
        imgIcon.Show(data.Icon);
        loopListGo.Show(data.RewardList);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void Buy()
    {
        if (checker is null) TextTip.Show("活动礼包信息错误");
        else checker.BuyGiftPackage();
    }
}
