namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>Folds a group of entries away and unfolds it again, as it is whenever it appears. While it is folded, a dot tells of it.</summary>
public class TopMidButton : Component, IPointerClick
{
    public static TopMidButton? instance => Newest.Of<TopMidButton>();

    public TopRightMenuEffect effectList;
    public Image? redPoint;
    [State] private bool isActive = true;

    public bool Value
    {
        get => isActive;
        set
        {
            isActive = value;
            SetValue(value);
        }
    }

    protected override void OnEnabled()
    {
        effectList.SetMenuEffect(TopRightButtonEffect.InitClose);
        Value = true;
    }

    public void SetValue(bool value)
    {
        effectList.SetMenuEffect(value ? TopRightButtonEffect.Open : TopRightButtonEffect.Close);
        IsRedPointShow(!value);
    }

    public void IsRedPointShow(bool show) => redPoint.SetShown(show);

    public void OnPointerClick(PointerEvent e) => Value = !Value;
}

/// <summary>Folds the group on the left of the campaign. How the player left it holds for the whole run.</summary>
public class AdvLeftButton : Component, IPointerClick
{
    private static bool isFolded;

    public TopRightMenuEffect effectList;
    public CommonRedPoint? redPoint;
    public FocusItem[] focusItems = [];
    public SceneObject? rewardTrans, dropTrans;

    public bool Value
    {
        get => !isFolded;
        set
        {
            if (Value == value) return;
            isFolded = !value;
            SetValue(value);
        }
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(ShowMark, EventEnum.Task_CompleteMainTask);
        ShowMark();
        Play(Value);
    }

    /// <summary>That of the story's step, which the group shows. Each step has its own.</summary>
    private void ShowMark() => redPoint?.SetData(Client.MainTask.CurTaskInfo?.NotifyMark);

    private void Play(bool isOpen) => effectList.SetMenuEffect(isOpen ? TopRightButtonEffect.Open : TopRightButtonEffect.Close);

    public void SetValue(bool value)
    {
        Play(value);
        foreach (var item in focusItems) item.IsEnabled = value;
        dropTrans.SetShown(value);
        rewardTrans.SetShown(value);
    }

    public void OnPointerClick(PointerEvent e) => Value = !Value;
}
