namespace GameUI;

using Engine;
using GameClient;

public enum FuncShowType
{
    /// <summary>What unlocks next, by the story and by levels in turns.</summary>
    Next,
    /// <summary>Something that is open already.</summary>
    Had,
}

/// <summary>An icon on the main screen that hints at a function.</summary>
public class NextFuncShow : Component
{
    private const float Interval = 5, FadeSeconds = 0.25f;

    public Image imgIcon;
    public SceneObject? effect;

    /// <summary>Bead and name, which go when there is nothing left to hint at.</summary>
    public SceneObject? entry;

    /// <summary>Fades the old icon out and the new one in; made here when left out.</summary>
    public TweenAlpha? tween;
    public FuncShowType ShowType;

    private SystemFunc? func;
    [State] private EventEnum playType = EventEnum.Task_CompleteMainTask;
    [State] private bool isTweenPlay;
    [State] private int index;

    protected override void OnCreated()
    {
        this.ListenWhileAlive(OnChange, EventEnum.Task_CompleteMainTask, EventEnum.Player_LevelUp);
        tween ??= Fade();
        tween.AddOnFinished(OnDone);
    }

    private TweenAlpha Fade()
    {
        var fade = imgIcon.Host.Add<TweenAlpha>();
        fade.IsEnabled = false;
        fade.to = 0;
        fade.duration = FadeSeconds;
        return fade;
    }

    protected override void OnEnabled()
    {
        index = Whim.Range(0, Client.FuncMgr.GetAllUnlockFuncs().Count);
        SetData();
    }

    public void OnChange(EventEnum type, object?[] args)
    {
        playType = type;
        if (Host.ActiveInTree) SetData();
    }

    public void SetData()
    {
        var funcs = Client.FuncMgr;
        func = ShowType == FuncShowType.Had ? funcs.GetAllUnlockFuncs().ElementAtOrDefault(index)
            : playType == EventEnum.Task_CompleteMainTask ? funcs.GetNextMainUnlockFunc() ?? funcs.GetNextLevelUnlockFunc()
            : funcs.GetNextLevelUnlockFunc() ?? funcs.GetNextMainUnlockFunc();

        imgIcon.Host.Active = func is not null;
        effect.SetShown(func is not null);
        entry.SetShown(func is not null);
        this.CancelDelay(nameof(SetData));
        if (func is null) return;
        this.Delay(SetData, Interval);
        isTweenPlay = false;
        tween!.PlayForward();
    }

    /// <summary>The old icon has faded: the new one comes, and next time it is the other list's turn.</summary>
    private void OnDone()
    {
        if (isTweenPlay || func is null) return;
        isTweenPlay = true;
        imgIcon.Sprite = AtlasManager.GetSprite(func.Icon);
        if (ShowType == FuncShowType.Had) index = Whim.Range(0, Client.FuncMgr.GetAllUnlockFuncs().Count);
        else playType = playType == EventEnum.Task_CompleteMainTask ? EventEnum.Player_LevelUp : EventEnum.Task_CompleteMainTask;
        tween!.PlayReverse();
    }

    public void NextFuncShowButton()
    {
        if (func is null) return;
        if (!func.Unlocked) TextTip.Show(func.Description);
        else TaskGoToButton.GoTo(func.GotoViewName, func.GotoViewArgs);
    }
}
