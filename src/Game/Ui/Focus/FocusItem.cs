namespace NorPlugin.Focus;

using System.Collections;
using System.Numerics;
using Engine;
using GameUI;

public enum FocusDirType { Left, Right, Up, Down }

/// <summary>An element that a remote control can choose. In television mode buttons and tabs get one by themselves.</summary>
public partial class FocusItem : Component
{
    private const float HoldTime = 0.5f;

    /// <summary>Takes the focus whenever it is chosen anew.</summary>
    public bool ForceFirstFocus;

    /// <summary>It was clicked last, so the focus comes back here.</summary>
    public bool FirstFocus;

    /// <summary>Remembered also when the element is made anew.</summary>
    public bool TraceFirstFocus;

    /// <summary>It pays at once: only arrows lead here, so that no key that was meant for another does.</summary>
    public bool IsForArrows;

    /// <summary>Its group; the nearest one above unless the template names another.</summary>
    public FocusRoot? Root;
    public Vector2 OffsetPos;

    /// <summary>Where the mark stands instead, while that is active.</summary>
    public SceneObject? ForceFocusPos;

    /// <summary>Off: the focus passes through without a mark, and the confirm key does nothing.</summary>
    public bool IsShowEffect = true;

    /// <summary>The mark glides here; off lets it jump once.</summary>
    public bool UseLerpEffect = true;
    public bool IgnoreAlpha;
    public bool isActive = true;

    public Action? OnLoseFocus, OnGetFocus;

    /// <summary>What a long press does, where it isn't the click.</summary>
    public Action? OnHold;

    [State] private bool hasOwnRoot;
    [State] private bool wasHeld;

    private static FocusManager Manager => FocusManager.Ins;

    protected override void OnCreated()
    {
        hasOwnRoot = Root.Exists();
        World.SceneLoaded += RegisterAgain;
    }

    protected override void OnDestroyed() => World.SceneLoaded -= RegisterAgain;

    protected override void OnEnabled()
    {
        if (Manager.Enable) this.StartRoutine(Register());
    }

    protected override void OnDisabled() => Manager.UnRegister(Root, this);

    private void RegisterAgain(string scene)
    {
        if (Manager.Enable && IsActive) this.StartRoutine(Register());
    }

    private IEnumerator Register()
    {
        if (HoldsFocus) Manager.CanUpdate = false;
        // By then the screen stands on its canvas.
        yield return null;
        yield return null;
        if (!IsEnabled) yield break;
        FindRoot();
        Manager.Register(Root, this);
        // A result or a question may come by itself; the confirm key must not press what lies under it.
        if (ForceFirstFocus) Manager.NeedUpdate = true;
    }

    /// <summary>Its coming leaves the focus where it is, unless a key opened its screen.</summary>
    private protected virtual bool HoldsFocus => true;

    /// <summary>True when it has left its group for another: a dialog that was kept may come back on another canvas.</summary>
    internal bool FindRoot()
    {
        var found = hasOwnRoot ? Root : this.GetAbove<FocusRoot>();
        if (found == Root) return false;
        Manager.UnRegister(Root, this);
        Root = found;
        return true;
    }

    /// <summary>Whether it can take the focus now.</summary>
    public virtual bool IsActive
    {
        get
        {
            var image = this.Get<Image>();
            if (image is not null && (image.IsGrey || !TakesPresses(image))) return false;
            return isActive && !IsUnseen && IsEnabled && Host.ActiveInTree;
        }
        set => isActive = value;
    }

    /// <summary>A picture may leave them to areas of its own, as the one that calls the boss.</summary>
    private bool TakesPresses(Image image) => image.takesPointer || this.AllBelow<TouchArea>().Exists(area => UiInput.ClickTaker(area.Host) == Host);

    /// <summary>It has become transparent, as the mailbox without mail.</summary>
    internal bool IsUnseen => !IgnoreAlpha && (this.Get<Image>() is { Color.A: <= 0 } || this.Get<CanvasGroup>() is { alpha: <= 0 });

    /// <summary>It isn't what its screen is about: part of a bar, the way out, or the (i).</summary>
    internal bool IsAside => this.GetAbove<BaseUI>() is null || this.Get<FocusCancelItem>() is not null || Host.Name == "btnRule";

    public virtual void OnFocused()
    {
        if (Manager.ClickEnable) OnGetFocus?.Invoke();
        UiInput.Select(null);
        ScrolledPart?.UpdatePos();
    }

    public virtual void OnLostFocuse()
    {
        this.CancelDelay(nameof(Hold));
        if (Manager.ClickEnable) OnLoseFocus?.Invoke();
        ScrolledPart?.IsCanMove = false;
    }

    /// <summary>What is brought into sight with it: its row, or it alone. Null outside of a scroll view.</summary>
    private protected virtual FocusScrollViewItem? ScrolledPart =>
        this.GetAbove<FocusScrollViewItem>() ?? (this.GetAbove<ScrollView>() is null ? null : Host.Add<FocusScrollViewItem>());

    public virtual void OnPointerDown()
    {
        wasHeld = false;
        if (OnHold is not null && IsShowEffect && Manager.ClickEnable) this.Delay(Hold, HoldTime);
    }

    private void Hold()
    {
        wasHeld = IsKeyHeld;
        if (wasHeld) OnHold?.Invoke();
    }

    /// <summary>Asked since a release isn't told when it closely follows another one.</summary>
    private protected static bool IsKeyHeld => Input.IsHeld(Key.Confirm) || Input.IsHeld(Key.PadConfirm);

    public virtual void OnPointerUp()
    {
        this.CancelDelay(nameof(Hold));
        if (!wasHeld) DoPointerClick();
    }

    public virtual void DoPointerClick()
    {
        if (IsShowEffect && Manager.ClickEnable) UiInput.Click(Host);
        Clicked();
    }

    private protected void Clicked()
    {
        Manager.CanUpdate = true;
        HoldFirst();
    }

    public void HoldFirst()
    {
        FirstFocus = true;
        if (TraceFirstFocus) Manager.AddFirstFocus(EncodeString);
    }

    public void ReleaseFirst()
    {
        FirstFocus = false;
        if (TraceFirstFocus) Manager.RemoveFirstFocus(EncodeString);
    }

    /// <summary>The element by the names around it.</summary>
    public string EncodeString => $"{Root?.Host.Name}{Host.Parent?.Parent?.Name}{Host.Parent?.Name}{Host.Name}";
}
