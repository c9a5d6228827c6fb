namespace GameUI;

using Engine;
using NorPlugin.Focus;

/// <summary>
/// The confirm box. Questions wait in one queue, which every kind of box shares, and are shown one after another.
/// </summary>
public class NoticeTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/NoticeTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Notice, [UIItemName.TIP_NOCLICKBG, ITEM_NAME]);
    private static List<NoticeTipData>? tipDatas;

    public Text labText, labOK, labNO;
    public SceneObject butOK, butNO;
    private NoticeTipData? data;

    /// <summary>The questions without an answer; the first one is on the screen.</summary>
    public static List<NoticeTipData> TipDatas => tipDatas ??= [];

    public static void Show(NoticeTipData data) => UI.Tip.ShowUI<NoticeTip>(ThisInfo, _ => TipDatas.Add(data));

    /// <summary>Asks before the player loses something for nothing. With a remote control, the cancel button has the first focus.</summary>
    public static void Warn(NoticeTipData data)
    {
        data.IsFocusNo = true;
        Show(data);
    }

    /// <summary>Hides the box. Its questions wait on and come back with the next one.</summary>
    public static void Close() => UI.Tip.CloseUI<NoticeTip>(ThisInfo);

    public override void OnShow<T>(IReadOnlyList<BaseItem> parts, Action<T>? onDone)
    {
        base.OnShow(parts, onDone);
        if (TipDatas.Count > 0) SetData(TipDatas[0]);
    }

    public override void ResetData()
    {
        base.ResetData();
        TipDatas.Clear();
    }

    public void SetData(NoticeTipData? question)
    {
        data = question;
        if (question is null)
        {
            DoClose();
            return;
        }
        // A line may not break at a space: prices and names stay together.
        labText.Value = question.Content.Replace(' ', '\u00A0');
        labOK.Value = question.OkText;
        labNO.Value = question.NoText;
        if (question.ButtonCount is 1 or 2)
        {
            bool hasNo = question.ButtonCount == 2;
            butNO.Active = hasNo;
            butOK.LocalPosition = butOK.LocalPosition with { X = hasNo ? -butNO.LocalPosition.X : 0 };
        }
        if (FocusManager.Ins.Enable && butOK.Get<FocusItem>() is { } ok && butNO.Get<FocusItem>() is { } no)
        {
            ok.ForceFirstFocus = !question.IsFocusNo;
            no.ForceFirstFocus = question.IsFocusNo;
            // A question takes the focus also when it comes by itself, or nobody could answer it.
            FocusManager.Ins.CanUpdate = FocusManager.Ins.NeedUpdate = true;
        }
    }

    public void OkButton() => Answer(data?.OkAction);
    public void NoButton() => Answer(data?.NoAction);

    private void Answer(Action? action)
    {
        // Two kinds of box can show the same question; it is answered once.
        if (data is not null && TipDatas.FirstOrDefault() == data && action is not null) Guard(action);
        CloseNotice();
    }

    /// <summary>Drops the answered question and shows the next one in every open box.</summary>
    public void CloseNotice()
    {
        // The action may have emptied the queue, as a logout does, and the first question now may be a new one.
        if (data is not null && TipDatas.FirstOrDefault() == data) TipDatas.RemoveAt(0);
        var next = TipDatas.FirstOrDefault();
        foreach (var box in UI.Tip.BaseUIList.Values.OfType<NoticeTip>().ToArray())
            if (box.Exists() && box.Host.Active) box.SetData(next);
    }

    protected virtual void DoClose() => Close();
}
