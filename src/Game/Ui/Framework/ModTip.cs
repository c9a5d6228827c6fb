namespace GameUI;

/// <summary>The layer of toasts, questions and masks. They are hidden, not released, until logout.</summary>
public sealed class ModTip : UIModule
{
    private readonly List<UIType> showList = [];

    public ModTip() => SiblingIndex = 3;

    /// <summary>The tips that were shown and not closed; one shown twice stands here twice.</summary>
    public IReadOnlyList<UIType> ShowList => showList;

    public override void ShowUI<T>(BaseUIInfo info, Action<T>? onDone = null)
    {
        if (!CanShow<T>(info)) return;
        showList.Add(info.Type);
        base.ShowUI(info, onDone);
    }

    public void CloseUI<T>(BaseUIInfo info) where T : TipUI
    {
        GetBaseUI<T>(info.Type)?.HideUI();
        showList.Remove(info.Type);
    }

    public override void CloseUI()
    {
        foreach (var type in showList.ToArray()) GetBaseUI<TipUI>(type)?.HideUI();
        showList.Clear();
    }

    public override void ResetData()
    {
        base.ResetData();
        CloseUI();
        // Their actions belong to screens that are gone now.
        NoticeTip.TipDatas.Clear();
        MsgTip.ShowMsgTipList.Clear();
    }
}
