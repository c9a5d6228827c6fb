/*
 * Shows one line of a talk with a single speaker, and keeps no mark of whether his words are
 * complete. Show stores the line through UpdateParam; SetData then binds its Next to the tap area,
 * places the bar and hands the line to the panel of the speaking side.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>A talk over whatever is on the screen, line by line. A tap always goes on; who talks decides when it ends.</summary>
public class StoryDialog : TalkUI
{
    private static readonly Vector3 CameraPos = new(0, 3.7f, 17);

    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_Story, ["UI/Help/StoryDialog"]);

    /// <summary>Speakers make their entrance only when the talk begins.</summary>
    private static bool isPlayTween;

    public SceneObject? LeftSkipDialog, RightSkipDialog;
    public HelpOnClick Click;
    public BaseStoryContent Left, Right;
    public SceneObject Bottom;
    private HelpParams? param;

    public static void Show(HelpParams line)
    {
        // Compared before ShowUI, while CurrentHelp still names what was there: a second line in a
        // row gives false, so the speaker does not enter again.
        isPlayTween = UI.Help.CurrentHelp != UIType.Help_Story;
        UI.Help.ShowUI<StoryDialog>(ThisInfo, dialog => dialog.UpdateParam(line));
    }

    public void UpdateParam(HelpParams line) => param = line;

    public override void SetData()
    {
        base.SetData();
        if (param is null) return;
        Click.Clear();
        // Next is bound directly, so a tap during typing already goes on; a line without Next
        // ignores taps.
        Click.ActClick = param.Next;
        Bottom.Rect!.AnchoredPosition = new(param.position.X, param.position.Y);
        LeftSkipDialog.SetShown(param.SkipDialog is not null);
        RightSkipDialog.SetShown(param.SkipDialog is not null);
        Left.Host.Active = param.isLeft;
        Right.Host.Active = !param.isLeft;
        if (Client.Config.IsTVMode) FocusManager.Ins.Focus(Click.Get<FocusItem>());
        (param.isLeft ? Left : Right).ShowContent(param, isPlayTween, CameraPos);
    }

    public void OnClick() => Click.ActClick?.Invoke();
    public void SkipDialog() => param?.SkipDialog?.Invoke();
}
