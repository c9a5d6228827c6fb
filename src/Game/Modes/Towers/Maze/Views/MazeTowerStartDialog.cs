/*
 * Presents one floor and starts what its state allows. Show hands over the floor and SetData words
 * the dialog for a fight or a sweep. BtnOK reads the state afresh, then opens the fight
 * preparation, sweeps, or buys a sweep and uses it. Both kinds of sweep end in OnSwept.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a floor brings, with the button that enters the current one or sweeps one below.</summary>
public class MazeTowerStartDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_MazeTowerStart, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/MazeChallenge/MazeTowerStartDialog"]) { IsNotCloseClear = true };

    public Text txtTitle, txtName, txtCost;
    public SceneObject goFistPass, goCost;
    public RewardRow itemList;

    private MazeData? mazeData;

    private static ModMaze Maze => Client.Maze;

    public static void Show(MazeData floor) => UI.Dialog.ShowWith<MazeTowerStartDialog>(ThisInfo, dialog => dialog.mazeData = floor);

    public override void SetData()
    {
        // If no floor was handed over, the current one is taken and kept, so that BtnOK acts on
        // the floor shown.
        if ((mazeData ??= Maze.CurMazeData) is not { } floor) return;
        var isNew = floor.State == MazeTowerState.Unlocked;
        txtTitle.Value = $"第{floor.ID}层";
        txtName.Value = isNew ? "挑  战" : "扫  荡";
        goFistPass.Active = isNew;
        // The price appears only when a sweep would have to be bought: with 0 left it shows, with
        // 1 it doesn't.
        goCost.Active = !isNew && Maze.LeftSweepTimes < 1;
        txtCost.Value = CommonUtil.GetAbbreviatedNumber(Maze.BuySweepGemCost);
        itemList.Show(isNew ? floor.AllRewardList : floor.NormalRewardList);
    }

    public void BtnOK()
    {
        // The pattern turns away a missing floor as well as a locked one.
        if (mazeData is not { State: not MazeTowerState.Locked } floor) return;
        if (floor.State == MazeTowerState.Unlocked) FightPrepareBoard.Show(FightPrepareClass.Maze);
        else if (!Maze.CanSweep) TextTip.Show("今日扫荡次数已经用完");
        else if (Maze.LeftSweepTimes > 0) Maze.Sweep(floor.ID, OnSwept);
        else if (UI.Interface.CheckGems(Maze.BuySweepGemCost)) Maze.BuyAndSweep(floor.ID, OnSwept);
    }

    private void OnSwept(bool success, List<RewardItemInfo>? lines)
    {
        // The dialog closes after a failed sweep too; only the rewards depend on success.
        CloseIfOnTop();
        if (success) GetItemDialog.Show("扫荡奖励", lines);
    }
}
