/*
 * Shows the outcome of a judging game that was paid: OfficerJudgeDialog hands over the rewards and
 * its own counts once the salary has been granted, and Show copies them into the texts while the
 * dialog is being opened.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a day of judging has paid, and how it went.</summary>
public class GetSalaryDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GetSalary, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Official/GetSalaryDialog"])
    {
        Turn = NewsTurn.Result,
    };

    public Text txtTitle, txtSalary, txtCorrect, txtWrong, txtCombo;
    public RewardRow rewards;

    public static void Show(string title, List<RewardItemInfo> itemList, int correct, int wrong, int combo)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        UI.Dialog.ShowWith<GetSalaryDialog>(ThisInfo, dialog =>
        {
            dialog.txtTitle.Value = title;
            dialog.txtCombo.Value = $"<color=red>{combo}</color>";
            dialog.txtCorrect.Value = $"{correct}";
            dialog.txtWrong.Value = $"{wrong}";
            // ModOfficer hands over a single line of gold, so the sum is the salary itself.
            dialog.txtSalary.Value = $"{itemList.Sum(line => line.Amount)}";
            dialog.rewards.Show(itemList);
        });
    }

    /// <summary>
    /// The ranking opens from the callback, once its rows have come.
    /// </summary>
    public void BtnShowComboRanking() => Client.Leaderboard.GetJudgeComboRank(
        Completion.OnSuccess<List<IPlayerLeader>>(rows => CommonRankingDialog.Show("判案榜", rows, ListItemName.CommonRankingItem)));
}
