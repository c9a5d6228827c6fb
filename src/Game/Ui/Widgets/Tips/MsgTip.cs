namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Lines that come one after another and push the older ones up, for news of which none may be missed.</summary>
public class MsgTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/MsgTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Msg, [ITEM_NAME]);
    private static List<string>? showMsgTipList;

    public MsgTipItem[] tips = [];

    /// <summary>How many lines are on the screen.</summary>
    [State] private int nowIndex;

    /// <summary>The texts that wait for a free line.</summary>
    public static List<string> ShowMsgTipList => showMsgTipList ??= [];

    public static void Show(string tipText)
    {
        ShowMsgTipList.Add(tipText);
        UI.Tip.ShowUI<MsgTip>(ThisInfo);
    }

    public static void Close() => UI.Tip.CloseUI<MsgTip>(ThisInfo);

    public override void SetData()
    {
        if (ShowMsgTipList.Count == 0)
        {
            if (nowIndex == 0) Close();
            return;
        }
        if (Array.Find(tips, tip => !tip.Host.Active) is not { } free) return;
        foreach (var tip in tips)
            if (tip.Host.Active) tip.MoveUp();
        nowIndex++;
        free.SetData(ShowMsgTipList[0], () =>
        {
            nowIndex--;
            SetData();
        });
        ShowMsgTipList.RemoveAt(0);
    }
}

/// <summary>One line of a <see cref="MsgTip"/>. The end of its fade calls <see cref="OffShow"/>.</summary>
[UiElement]
public class MsgTipItem : Component
{
    public Text labText;
    [Own] public TweenCanvasGroupAlpha tweAlpha;
    [Own] public TweenPosition twePos;

    /// <summary>How far it rises for each newer line.</summary>
    public Vector3 movePos = new(0, 90, 0);

    public Action? OnDone;

    public void SetData(string text, Action onDone)
    {
        OnDone = onDone;
        Host.Active = true;
        Host.LocalPosition = Vector3.Zero;
        labText.Value = text;
        twePos.from = Vector3.Zero;
        twePos.to = Vector3.Zero;
        Start(tweAlpha);
    }

    public void MoveUp()
    {
        twePos.from = twePos.to;
        twePos.to += movePos;
        Start(twePos);
    }

    // Out of the way first: a text may be waiting for just this line.
    public void OffShow()
    {
        Host.Active = false;
        OnDone?.Invoke();
    }

    private static void Start(Tween tween)
    {
        tween.PlayForward();
        tween.ResetToBeginning();
    }
}
