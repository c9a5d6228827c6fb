namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The banner that slides in when a task is done. It lies on the top bar, and waits until nothing but that is there.</summary>
public class TaskTip : TipUI, IPointerClick
{
    private const float Seconds = 2;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Task, ["UI/Tip/TaskTip"]);

    public TweenPosition twnPos;
    public Text txtTitle, txtName;
    public CanvasGroup Group;

    /// <summary>What is left to tell, the newest of each kind: the tasks themselves wait under their red dots.</summary>
    private readonly List<(string Title, string Name, Func<bool>? IsNews)> news = [];
    [State] private float left;

    private static bool HasRoom =>
        UI.Dialog.CurrentDialog == UIType.None && UI.Load.CurrentLoad == UIType.None && TopBoard.instance is { Host.ActiveInTree: true };

    /// <param name="tipText">A title, a blank, the name of the task.</param>
    /// <param name="isNews">Asked when its turn comes: the player may have found the task himself.</param>
    public static void Show(string tipText, Func<bool>? isNews = null)
    {
        if (!Client.Script.IsScriptRunning) UI.Tip.ShowUI<TaskTip>(ThisInfo, tip => tip.Add(tipText, isNews));
    }

    public static void Close() => UI.Tip.CloseUI<TaskTip>(ThisInfo);

    public void OnPointerClick(PointerEvent e) => ClickToHideTip();
    public void ClickToHideTip() => left = 0;

    protected override void OnEnabled() => this.StartRoutine(Tell());
    protected override void OnDisabled() => news.Clear();

    private void Add(string tipText, Func<bool>? isNews)
    {
        var parts = tipText.Split(' ');
        news.RemoveAll(one => one.Title == parts[0]);
        news.Add((parts[0], parts.ElementAtOrDefault(1) ?? "", isNews));
    }

    private IEnumerator Tell()
    {
        // The first text comes once it is there.
        yield return null;
        while (news.Count > 0)
        {
            while (!HasRoom) yield return null;
            var shown = news[0];
            if (shown.IsNews?.Invoke() == false)
            {
                news.Remove(shown);
                continue;
            }
            txtTitle.Value = shown.Title;
            txtName.Value = shown.Name;
            twnPos.PlayForward();
            for (left = Seconds + twnPos.duration; left > 0 && HasRoom; left -= Clock.RealDelta) yield return null;
            if (left <= 0) news.Remove(shown);
            // A screen has opened below it: it makes room at once, and comes again.
            else twnPos.Factor = 0;
            twnPos.PlayReverse();
            while (twnPos.IsEnabled) yield return null;
        }
        Close();
    }
}
