namespace NorPlugin.Focus;

using System.Collections;
using Engine;
using GameClient;
using GameUI;

/// <summary>
/// Drives the interface by remote control, gamepad or keyboard: one element at a time has the focus, arrows move it,
/// the confirm key clicks it. Without television mode nothing here does anything.
/// </summary>
public sealed partial class FocusManager : Component
{
    /// <summary>Seconds after which a makeshift focus is chosen anew, and after which the player counts on it.</summary>
    private const float MakeshiftStep = 0.5f, MakeshiftTime = 3;

    public static FocusManager Ins => Newest.OrNew<FocusManager>();

    /// <summary>The focus is gone.</summary>
    public Action? OnLoseFocus;

    /// <summary>An element has the focus now.</summary>
    public Action<FocusItem>? OnGetFocus;

    // The last one of a list answers the key.
    public List<FocusCancelItem> CancelItems { get; } = [];
    public List<FocusShieldCancelItem> ShieldCancelItems { get; } = [];
    public List<FocusMenuItem> MenuItems { get; } = [];
    public List<FocusHomeItem> HomeItems { get; } = [];

    private readonly HashSet<string> firstFocusItems = [];
    [State] private bool needUpdate;
    [State] private bool enable;
    [State] private float makeshiftAge;

    /// <summary>What had the focus when the confirm key went down.</summary>
    [State] private FocusItem? pressed;

    [State] public FocusItem? CurrentFocusItem { get; private set; }

    /// <summary>On when the player has no touch screen. Stays on for the whole run.</summary>
    public bool Enable
    {
        get => enable;
        set
        {
            if (value && !enable) InitFocus();
            enable = value;
        }
    }

    /// <summary>Whether keys click, and elements hear that they have the focus.</summary>
    public bool ClickEnable { get; set; } = true;

    /// <summary>Whether the back key is answered.</summary>
    public bool BackEnable { get; set; } = true;

    /// <summary>
    /// Whether a change of the elements may move the focus. New elements switch it off, a click by key switches it on:
    /// what came by itself takes the focus only from an element that it covers, or where there is none.
    /// </summary>
    public bool CanUpdate { get; set; } = true;

    /// <summary>Chooses the focus anew after this frame.</summary>
    public bool NeedUpdate { set => needUpdate = value; }

    protected override void OnCreated() => Host.Add<FocusInputListener>();

    private void InitFocus()
    {
        OnLoseFocus?.Invoke();
        ClickEnable = BackEnable = CanUpdate = true;
        var keys = this.Get<FocusInputListener>()!;
        keys.OnLeft += () => Move(FocusDirType.Left);
        keys.OnRight += () => Move(FocusDirType.Right);
        keys.OnUp += () => Move(FocusDirType.Up);
        keys.OnDown += () => Move(FocusDirType.Down);
        keys.OnPointerDown += () =>
        {
            Settle();
            pressed = CurrentFocusItem;
            pressed?.OnPointerDown();
        };
        keys.OnPointerUp += () =>
        {
            // The mask that keeps fingers off keeps keys off, too. And what took the focus meanwhile wasn't meant.
            if (!WaitingTip.IsUp && CurrentFocusItem == pressed) pressed?.OnPointerUp();
        };
        keys.OnBackUp += Back;
        keys.OnMenu += () => MenuItems.LastOrDefault()?.Click();
        keys.OnHome += () => HomeItems.LastOrDefault()?.Click();
        World.Entering += FocusFitter.Fit;
    }

    private void Move(FocusDirType dir)
    {
        // Something that came by itself may lie over the focused element, or have taken it away: then the key leads there.
        if (CurrentFocusItem.Exists() && LastFocusItems?.Contains(CurrentFocusItem) == true) Focus(CurrentFocusItem.Get(dir, CurrentFocusItems));
        else NeedUpdate = true;
    }

    private void Back()
    {
        if (!BackEnable || WaitingTip.IsUp) return;
        var item = CancelItems.LastOrDefault();
        if (ShieldCancelItems.Count > 0)
        {
            // A question that has just come will have the focus in a moment.
            item = CancelItems.OrderBy(static i => i.Group?.PriorityLevel).LastOrDefault();
            if (item?.Group?.PriorityLevel < LastFocusContainer?.PriorityLevel) return;
        }
        if (ClickEnable && !(Client.Inited && Client.Script.IsScriptRunning)) item?.Click();
    }

    public void Focus(FocusItem? item)
    {
        Settle();
        Give(item);
    }

    /// <summary>The focus is where somebody wants it.</summary>
    private void Settle()
    {
        isMakeshift = false;
        vanished = default;
    }

    private void Give(FocusItem? item)
    {
        if (item == CurrentFocusItem) return;
        makeshiftAge = 0;
        if (CurrentFocusItem.Exists()) CurrentFocusItem.OnLostFocuse();
        CurrentFocusItem = item;
        item?.OnFocused();
        if (item is null) OnLoseFocus?.Invoke();
        else OnGetFocus?.Invoke(item);
    }

    /// <summary>Moves the focus when the elements stand. If it lies in another group by then, it comes here when that one gives way.</summary>
    public void FocusDelayed(FocusItem? item)
    {
        this.StartRoutine(Later());

        IEnumerator Later()
        {
            for (int i = 0; i < 4; i++) yield return null;
            // Its list may have been filled anew meanwhile.
            if (item is not null && !(item.Exists() && item.Host.ActiveInTree)) yield break;
            // The bars and the city's buildings have roots of their own, but belong to the menus' group.
            if (!CurrentFocusItem.Exists() || item is null || item.Root == CurrentFocusItem.Root || CurrentFocusItem is Focus3DItem
                || CurrentFocusItems!.Contains(item)) Focus(item);
            else item.Root?.Left = item;
        }
    }

    // Elements that were clicked, by where they stand, so that the focus finds back when they were made anew.
    public void AddFirstFocus(string text) => firstFocusItems.Add(text);
    public void RemoveFirstFocus(string text) => firstFocusItems.Remove(text);
    public bool ContainsFirstFocus(string text) => firstFocusItems.Contains(text);

    protected override void OnLateFrame()
    {
        if (isMakeshift && CurrentFocusItem is not null && !WaitingTip.IsUp)
        {
            float before = makeshiftAge;
            makeshiftAge += Clock.RealDelta;
            // A grey button tells nobody when it can be pressed again.
            needUpdate |= (int)(before / MakeshiftStep) < (int)(makeshiftAge / MakeshiftStep);
            if (makeshiftAge > MakeshiftTime) Settle();
        }
        if (!isMakeshift && CurrentFocusItem.Exists() && CurrentFocusItem.IsUnseen)
        {
            Leave(CurrentFocusItem);
            needUpdate = true;
        }
        if (!needUpdate) return;
        needUpdate = false;
        ChooseFocus();
    }
}
