/*
 * Draws the player's office, honour, salary and stamp from ModOfficer and leads on to promotion,
 * judging and the choice of a stamp. SetOfficerInfo redraws the whole board from the module's
 * present state and keeps nothing of its own, so it can be called at any time: on opening, on
 * return from another dialog, at the change of day and when the stamp runs out. The buttons check
 * the plain obstacles first to give a fitting message, and leave the actual change to the module
 * or to the dialog they open. A successful promotion ends in PromotionDialog, which reads the new
 * rank from the module.
 */
namespace GameUI;

using Engine;
using GameClient;

public class OfficerName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Officer.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Officer.Notify;
    public void Show() => OfficerBoard.Show();
}

/// <summary>The player's office and stamp, and the ways to a higher one and to the day's salary.</summary>
public class OfficerBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        BaseUIInfo.Menu(UIType.Menu_Official, "UI/Dialog/Official/OfficerBoard", hasBorder: false, isNotCloseClear: true);

    public Text txtOfficeName, txtBuffs, txtSalary, txtHonour, txtStampName, txtStampBuff, txtStampTime;
    public Slider sliHonour;
    public Image imgPromotion, imgSalary, imgStamp;
    public CommonRedPoint redPromotion, redSalary;

    private static ModOfficer Offices => Client.Officer;

    public static void Show()
    {
        if (Offices.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<OfficerBoard>(ThisInfo);
    }

    /// <summary>
    /// The right to the salary is a daily value, so the grey button has to be drawn anew when the
    /// day changes with the board open.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(SetOfficerInfo, EventEnum.System_OverDay);

    public override void SetData() => SetOfficerInfo();

    /// <summary>
    /// The dialogs opened from here can change rank, stamp and salary, so the board is redrawn when
    /// it comes back.
    /// </summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        SetOfficerInfo();
    }

    private void SetOfficerInfo()
    {
        var (current, next, stamp, honour) = (Offices.NowOfficer, Offices.NextOfficer, Offices.GetNowStamp(), Client.Me.Honour);
        txtOfficeName.Value = current?.Name ?? "一介布衣";
        txtBuffs.Value = current is null ? "尚无官职" : Describe(current);
        txtSalary.Value = $"{current?.Salary ?? 0}";
        txtHonour.Value = $"{honour}/{next?.Honour ?? 0}";
        // The cast keeps the division from being one of whole numbers: 150 of 200 fills 0.75 of
        // the bar. Honour beyond the need is cut to 1, and the top rank, which has no next one,
        // shows a full bar.
        sliHonour.Value = next is null ? 1 : Math.Min(1, (float)honour / next.Honour);
        UIGrey.SetGreyMaterail(imgPromotion, next is null || honour < next.Honour);
        UIGrey.SetGreyMaterail(imgSalary, current is null || !Offices.IsGetSalaryable);
        redPromotion.SetData(Offices.PromotionNotify);
        redSalary.SetData(Offices.SalaryNotify);

        // Without a valid stamp the first one of the table stands in, greyed by the next line; an
        // empty table leaves no icon to show.
        imgStamp.Show(stamp?.Icon ?? Offices.GetStampList().FirstOrDefault()?.Icon);
        UIGrey.SetGreyMaterail(imgStamp, stamp is null);
        txtStampName.Value = stamp?.Name ?? "";
        txtStampBuff.Value = stamp?.Buff?.GetDescription() ?? "";
        txtStampTime.Host.Active = stamp is not null;
        // The time left is asked from the module again and again, and at its end the board redraws
        // itself without the stamp.
        txtStampTime.CountDown(() => Offices.StampLeftTime, left => "可持有：" + CommonUtil.GetDayOrTime(left), SetOfficerInfo);
    }

    internal static string Describe(OfficerData rank) => string.Join("，", rank.Buffs.Select(buff => buff.GetDescription()));

    public void BtnPromotion()
    {
        // The honour is checked here to tell the player how much is missing: with 120 of 200 the
        // notice names 80. Gold is left to Promotion, which shows a message of its own.
        if (Offices.NextOfficer is not { } next) TextTip.Show("达到最高官职啦！");
        else if (Client.Me.Honour >= next.Honour) Offices.Promotion(Completion.OnSuccess(PromotionDialog.Show));
        else
            NoticeTip.Show(new(
                $"晋升官职还需{next.Honour - Client.Me.Honour}侠义值，完成主线或完成【{Client.ImmortalTask.GetFunc()?.DisplayName}】任务可以获取更多侠义值", 1, "确定", null));
    }

    public void BtnGoGetSalary()
    {
        if (Offices.NowOfficer is null) TextTip.Show("当前没有官职，无法判案!");
        else if (Offices.IsGetSalaryable) OfficerJudgeDialog.Show();
        else TextTip.Show("今天已经判过案了！");
    }

    public void BtnChangeStamp() => OfficerStampDialog.Show();
    public void BtnShowRule() => CommonRuleDialog.Show(Offices.GetFunc()!);
    public void BtnShowComboRanking() => RankingBoard.Show(UIRankingType.Officer);
}

/// <summary>
/// Congratulates on the new rank. It must be shown after the promotion's reply has set the level,
/// since it reads NowOfficer.
/// </summary>
public class PromotionDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_OfficerPromotion, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Official/PromotionDialog"]);

    public Text txtName, txtBuffs, txtSalary;

    public static void Show() => UI.Dialog.ShowUI<PromotionDialog>(ThisInfo);

    public override void SetData()
    {
        if (Client.Officer.NowOfficer is not { } rank) return;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        txtName.Value = $"恭喜成为<color=red>{rank.Name}</color>";
        txtBuffs.Value = OfficerBoard.Describe(rank);
        txtSalary.Value = $"{rank.Salary}";
    }
}
