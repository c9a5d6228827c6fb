namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The banner that slides in when a task is done. There is no queue: a later text takes the place of the one that is up.</summary>
public class TaskTip : TipUI, IPointerClick
{
    private const float Seconds = 2;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Task, ["UI/Tip/TaskTip"]);

    public TweenPosition twnPos;
    public Text txtTitle, txtName;
    public CanvasGroup Group;

    /// <param name="tipText">A title, a blank, the name of the task.</param>
    public static void Show(string tipText)
    {
        if (!Client.Script.IsScriptRunning) UI.Tip.ShowUI<TaskTip>(ThisInfo, tip => tip.SetText(tipText));
    }

    public static void Close() => UI.Tip.CloseUI<TaskTip>(ThisInfo);

    public void OnPointerClick(PointerEvent e) => ClickToHideTip();
    public void ClickToHideTip() => twnPos.PlayReverse();

    private void SetText(string tipText)
    {
        var parts = tipText.Split(' ');
        txtTitle.Value = parts[0];
        txtName.Value = parts.ElementAtOrDefault(1) ?? "";
        twnPos.SetOnFinished(() => this.StartRoutine(CloseLater()));
        twnPos.PlayForward();
        Group.alpha = 1;
    }

    private IEnumerator CloseLater()
    {
        yield return Wait.Seconds(Seconds);
        twnPos.SetOnFinished(Close);
        twnPos.PlayReverse();
    }
}
