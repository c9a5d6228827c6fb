namespace GameUI;

using Engine;

/// <summary>Clouds that close over the screen, let something happen behind them and open again.</summary>
public class LoadingCloud : LoadUI
{
    public const string ITEM_NAME = "UI/Load/LoadingCloud";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_LoadingCloud, [ITEM_NAME]);

    [Own] public TweenCanvasGroupAlpha tweAlpha;
    public TweenPosition[] twePostions = [];
    private Action? next;

    /// <summary>What had to happen behind the clouds is done.</summary>
    public static bool IsTweenEnd { get; set; }

    public static void Show(string updateText, Action? next)
    {
        IsTweenEnd = false;
        WaitingTip.Show(updateText);
        UI.Load.ShowUI<LoadingCloud>(ThisInfo, cloud => cloud.OnNext(next));
    }

    /// <summary>One step back on the dialog layer, then the completion.</summary>
    public static void CloseWithCloud(Action? onDone)
    {
        UI.Dialog.CloseUI();
        onDone?.Invoke();
    }

    public void OnNext(Action? next)
    {
        this.next = next;
        Play(forward: true, OnForwardFinish);
    }

    protected override void OnFrame()
    {
        if (!LoadingBar.IsLoaded || !IsTweenEnd) return;
        IsTweenEnd = false;
        Play(forward: false, OnReverseFinish);
    }

    private void Play(bool forward, Action onFinish)
    {
        tweAlpha.SetOnFinished(onFinish);
        foreach (var tween in twePostions.Append<Tween>(tweAlpha))
        {
            tween.Play(forward);
            tween.ResetToBeginning();
        }
    }

    private void OnForwardFinish()
    {
        if (next is not null) Guard(next);
        IsTweenEnd = true;
    }

    private void OnReverseFinish()
    {
        WaitingTip.Close();
        UI.Load.CloseUI();
    }
}
