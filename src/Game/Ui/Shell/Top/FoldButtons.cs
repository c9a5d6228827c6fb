namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// Unfolds a group of entries and folds it away, as does the back key of a remote control. While it is folded, a dot tells that something
/// waits inside.
/// </summary>
public class TopMidButton : Component, IPointerClick
{
    public static TopMidButton? instance => Newest.Of<TopMidButton>();

    public TopRightMenuEffect effectList;
    public Image? redPoint;
    [Own] public FocusCancelItem backKey;
    [State] private bool isActive;
    [State] private NotifyMark[] marks = [];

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
        isActive = backKey.IsEnabled = false;
        effectList.SetMenuEffect(TopRightButtonEffect.InitClose);
        // A new version of an activity has a new mark.
        this.ListenWhileShown(FollowMarks, EventEnum.System_ActivityInited);
        FollowMarks();
    }

    protected override void OnDisabled() => LeaveMarks();

    private void FollowMarks()
    {
        LeaveMarks();
        marks = [.. effectList.Host.AllBelow<FunctionName>().Select(static entry => entry.GetNotifyMark()).OfType<NotifyMark>()];
        foreach (var mark in marks) mark.OnChange += OnMarkChange;
        ShowWaiting();
    }

    private void LeaveMarks()
    {
        foreach (var mark in marks) mark.OnChange -= OnMarkChange;
    }

    private void OnMarkChange(bool isOn) => ShowWaiting();

    public void SetValue(bool value)
    {
        effectList.SetMenuEffect(value ? TopRightButtonEffect.Open : TopRightButtonEffect.Close);
        ShowWaiting();
        backKey.IsEnabled = value;
        // What is folded away may have had the focus.
        if (!value && FocusManager.Ins.CurrentFocusItem is { } item && item.Exists() && item.Host.IsWithin(effectList.Host))
            FocusManager.Ins.Focus(this.Get<FocusItem>());
    }

    private void ShowWaiting() => IsRedPointShow(!Value && Array.Exists(marks, static mark => mark));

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

    protected override void OnCreated() => redPoint?.SetData(Client.Task.MainTaskNotifyMark);
    protected override void OnEnabled() => Play(Value);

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
