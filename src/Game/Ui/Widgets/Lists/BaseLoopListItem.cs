using Engine;

/// <summary>
/// An entry of a recycling list. Its template lies at "UI/Item/" and the name of its kind, with this component on the root.
/// It is bound to other rows at any time, so <see cref="OnSetItemData"/> must draw the given row completely.
/// </summary>
public abstract class BaseLoopListItem : UIEffectListItem
{
    /// <summary>The row last bound.</summary>
    [State] public int itemIndex = -1;

    [State] private UIAnimationMode? initMode;

    /// <summary>The list has finished filling.</summary>
    public virtual void OnStopedList() { }

    /// <summary>Shows a row of the list's data. The list never looks into the row; screen and entry agree on its type.</summary>
    public virtual void OnSetItemData(int index, object data) => itemIndex = index;

    /// <summary>Draws the row already bound again.</summary>
    public virtual void RefreshData() { }

    /// <summary>Whether the entry appears with its own animation; told before it becomes active.</summary>
    public void SetEffect(bool isPlay)
    {
        initMode ??= mode;
        mode = isPlay ? initMode.Value : UIAnimationMode.None;
    }
}

/// <summary>An entry whose rows are all of one type.</summary>
public abstract class BaseLoopListItem<T> : BaseLoopListItem where T : class
{
    /// <summary>The row last bound.</summary>
    [State] public T info { get; private set; }

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        info = (T)data;
        RefreshData();
    }

    public override void RefreshData()
    {
        if (info is not null) Draw(info);
    }

    /// <summary>Shows all of a row, whatever was shown before.</summary>
    protected abstract void Draw(T row);
}
