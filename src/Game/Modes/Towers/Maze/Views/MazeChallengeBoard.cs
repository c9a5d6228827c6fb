/*
 * Shows the maze floor the player is on and lets him leave the tower. Show opens the board, and
 * SetData either has the controller lay out the current floor or leaves the cards alone. ResumeUI
 * and HideUI then move the board in and out of sight through ShowMazeUI. Quitting asks first and
 * ends in Leave.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>The board of a floor. Another menu, such as that of a fight, only moves it aside, so that its cards stay as they are.</summary>
public class MazeChallengeBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_Maze, ["UI/Dialog/MazeChallenge/MazeChallengeBoard"], 0) { IsNotCloseClear = true };

    private static readonly Vector3 Aside = new(20000, 0, 0);

    public MazeChallenge controller;
    public Text txtName, txtFloor, txtLvl;
    public Particles TrapEffect;
    public FocusItem QuitButton;

    [State] private bool isResume, isBack;

    public static MazeChallengeBoard? instance => Newest.Of<MazeChallengeBoard>();

    /// <param name="isResume">With the cards as they lie.</param>
    public static void Show(bool isResume) => UI.Dialog.ShowUI<MazeChallengeBoard>(ThisInfo, board => board.isResume = isResume);

    public override void SetData()
    {
        txtName.Value = "镇妖塔";
        // When resuming, or when there is no current floor, both the caption and the cards keep
        // what they had.
        if (!isResume && Client.Maze.CurMazeData is { } floor)
        {
            txtFloor.Value = $"塔楼 第{floor.ID}层";
            controller.SetData(floor, txtLvl);
        }
        ShowMazeUI(true);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        ShowMazeUI(true);
    }

    public override void HideUI()
    {
        base.HideUI();
        ShowMazeUI(false);
    }

    private void ShowMazeUI(bool show)
    {
        Host.LocalPosition = show ? Vector3.Zero : Aside;
        QuitButton.Host.Active = show;
    }

    /// <summary>
    /// Hides the button only until the next SetData or ResumeUI, because ShowMazeUI turns it on
    /// again.
    /// </summary>
    public void CloseQuit() => QuitButton.Host.Active = false;
    public void AbleQuitFocus(bool isOn) => QuitButton.IsEnabled = isOn;

    public void ShowTrap(SceneObject card)
    {
        // One effect serves whichever card is passed in, so it has to be moved there before it
        // plays.
        TrapEffect.Host.Position = card.Position;
        TrapEffect.Play();
    }

    public void BtnQuitChallenge() => NoticeTip.Warn(new("是否退出镇妖塔？", 2, "退出", "取消", Leave));

    /// <summary>Back to the tower, once.</summary>
    public void Leave()
    {
        if (isBack) return;
        // Set before the exit calls, so that a second call while leaving returns early.
        isBack = true;
        controller.Host.Active = false;
        if (Client.Game.Mode == GameMode.Maze) UI.Interface.ExitGame(UIBackType.Back);
        else UI.Interface.BackToMainToGuide(null);
        AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
    }
}
