namespace NorPlugin.Focus;

using System.Numerics;
using Engine;

/// <summary>Hears of the focus also while clicks are off, as in a guided step.</summary>
public class FocusGuideItem : FocusItem
{
    public override void OnFocused()
    {
        OnGetFocus?.Invoke();
        UiInput.Select(null);
    }
}

/// <summary>A field for text. The confirm key begins to edit it; until then keys don't change it.</summary>
public class FocusInputItem : FocusItem
{
    public override void DoPointerClick()
    {
        if (IsShowEffect && FocusManager.Ins.ClickEnable) UiInput.Select(Host);
        Clicked();
    }
}

/// <summary>The darkness behind a dialog. It has the focus, unmarked, while the dialog offers nothing else, so that no key presses what lies below.</summary>
public class FocusBackdrop : FocusItem
{
    public FocusBackdrop() => IsShowEffect = false;

    private protected override bool HoldsFocus => false;

    public override bool IsActive
    {
        get => Host.ActiveInTree && FocusManager.Ins.Containers.Find(group => group.Root == Root)?.Items.TrueForAll(item => item is FocusBackdrop) == true;
        set => base.IsActive = value;
    }

    public override void DoPointerClick()
    {
        if (FocusManager.Ins.ClickEnable) UiInput.Click(Host);
        FocusManager.Ins.CanUpdate = true;
    }
}

/// <summary>Has several neighbours a side; the first that is there takes the focus.</summary>
public class FocusItemMulti : FocusItem
{
    public List<FocusItem> Lefts = [], Rights = [], Ups = [], Downs = [];

    private protected override FocusItem? Choose(FocusDirType dir, List<FocusItem> items)
    {
        var set = dir switch { FocusDirType.Left => Lefts, FocusDirType.Right => Rights, FocusDirType.Up => Ups, _ => Downs };
        return set.Find(item => item.Exists() && item.IsActive) ?? base.Choose(dir, items);
    }
}

/// <summary>Never leads to some elements.</summary>
public class FocusItemWithExcept : FocusItem
{
    public List<FocusItem> LeftExcept = [], RightExcept = [], UpExcept = [], DownExcept = [];

    private protected override FocusItem? Choose(FocusDirType dir, List<FocusItem> items)
    {
        var except = dir switch { FocusDirType.Left => LeftExcept, FocusDirType.Right => RightExcept, FocusDirType.Up => UpExcept, _ => DownExcept };
        return base.Choose(dir, except.Count == 0 ? items : items.FindAll(item => !except.Contains(item)));
    }
}

/// <summary>Clicks again and again while the confirm key is held.</summary>
public class FocusItemPress : FocusItem
{
    public float needWaitforSec = 0.3f;

    /// <summary>Clicks a second.</summary>
    public int perSec = 15;
    [State] private bool isDown;

    public override void OnPointerDown()
    {
        if (!IsShowEffect || !FocusManager.Ins.ClickEnable) return;
        isDown = false;
        this.CancelDelay(nameof(Repeated));
        this.Repeat(Repeated, needWaitforSec, 1f / perSec);
    }

    private void Repeated()
    {
        if (IsKeyHeld) Press();
        else this.CancelDelay(nameof(Repeated));
    }

    private void Press()
    {
        isDown = true;
        UiInput.Click(Host);
        Clicked();
    }

    public override void OnPointerUp()
    {
        // Without a pending repetition the key went down elsewhere, or the focus was lost meanwhile.
        if (!this.IsDelayed(nameof(Repeated))) return;
        this.CancelDelay(nameof(Repeated));
        if (!isDown) Press();
        isDown = false;
    }

    public override void OnLostFocuse()
    {
        base.OnLostFocuse();
        if (FocusManager.Ins.ClickEnable) this.CancelDelay(nameof(Repeated));
    }
}

/// <summary>Something in a row of a list: the list scrolls until the row can be seen.</summary>
public class FocusScrollViewButton : FocusItem
{
    public FocusScrollViewItem? mItem;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!mItem.Exists()) mItem = this.GetAbove<FocusScrollViewItem>();
    }

    private protected override float LeastDot => 0.45f;

    private protected override float ListBonus(FocusItem item, float nearness)
    {
        if (item is not FocusScrollViewButton button) return IsSameList(item) ? SameListBonus : 0;
        if (button.mItem.Exists()) return mItem.Exists() && button.mItem.Host.Parent == mItem.Host.Parent ? 1000 : 0;
        Log.Error($"FocusScrollViewButton : {item.Host.Name} ViewItem is NULL");
        return 0;
    }

    private protected override FocusScrollViewItem? ScrolledPart => mItem.Exists() ? mItem : null;
}

/// <summary>A row of a list that can be scrolled into sight.</summary>
public class FocusScrollViewItem : Component
{
    private const float Speed = 8;
    [State] private ScrollView? mView;
    [State] private Vector3 targetPos;

    [State] public bool IsCanMove { get; set; }

    /// <summary>Scrolls the shortest way; what is too large shows its beginning.</summary>
    public void UpdatePos()
    {
        if (!mView.Exists()) mView = this.GetAbove<ScrollView>();
        if (mView is not { Host.Rect: { } view, Content: { } content } || Host.Rect is not { } rect) return;
        var low = mView.Host.PointToLocal(Host.PointToWorld(new(rect.Min, 0)));
        var high = mView.Host.PointToLocal(Host.PointToWorld(new(rect.Max, 0)));
        var move = Vector3.Zero;
        if (mView.horizontal) move.X = low.X < view.Min.X ? view.Min.X - low.X : high.X > view.Max.X ? MathF.Max(view.Max.X - high.X, view.Min.X - low.X) : 0;
        if (mView.vertical) move.Y = high.Y > view.Max.Y ? view.Max.Y - high.Y : low.Y < view.Min.Y ? MathF.Min(view.Min.Y - low.Y, view.Max.Y - high.Y) : 0;
        targetPos = content.LocalPosition + move;
        IsCanMove = move != Vector3.Zero;
        // It may stand in a strip that is itself part of such a row.
        Host.Parent?.GetAbove<FocusScrollViewItem>()?.UpdatePos();
    }

    protected override void OnFrame()
    {
        if (!IsCanMove || mView?.Content is not { } content) return;
        content.LocalPosition = Vector3.Lerp(content.LocalPosition, targetPos, MathF.Min(1, Clock.Delta * Speed));
        if (Vector3.DistanceSquared(content.LocalPosition, targetPos) < 0.25f) IsCanMove = false;
    }
}
