namespace GameClient;

/// <summary>
/// The model of a red dot. Marks hang below others, so that a dot on a list item lights its tab, its menu entry and
/// the main screen's button. A mark knows its parents; of the marks below it, only how many are on.
/// </summary>
public class NotifyMark
{
    private Action<bool>? onChange;

    /// <summary>Storing the flag tells nobody; owners use <see cref="ChangeNotify"/>.</summary>
    public bool IsNotify { get; set; }

    public List<NotifyMark?> ParentMarks { get; private set; } = [];
    public int SubNotifyCount { get; private set; }

    /// <summary>A new handler is called at once with the current state.</summary>
    public event Action<bool> OnChange
    {
        add
        {
            onChange += value;
            value(IsNotify);
        }
        remove => onChange -= value;
    }

    public void ChangeNotify(bool isNotify)
    {
        if (isNotify == IsNotify) return;
        IsNotify = isNotify;
        for (int i = 0; i < ParentMarks.Count; i++) ParentMarks[i]?.OnSubNotifyChange(isNotify);
        onChange?.Invoke(isNotify);
    }

    /// <summary>A new mark below others.</summary>
    public static NotifyMark Under(params ReadOnlySpan<NotifyMark?> parents)
    {
        var mark = new NotifyMark();
        foreach (var parent in parents)
            if (parent is not null) mark.SetParentNotify(parent);
        return mark;
    }

    public void SetParentNotify(NotifyMark parent)
    {
        if (ParentMarks.Contains(parent)) return;
        ParentMarks.Add(parent);
        if (IsNotify) parent.OnSubNotifyChange(true);
    }

    public void OnSubNotifyChange(bool notify)
    {
        // Marks that were on when the parent was cleaned still report their end; that must not darken later ones.
        SubNotifyCount = Math.Max(0, SubNotifyCount + (notify ? 1 : -1));
        ChangeNotify(SubNotifyCount > 0);
    }

    /// <summary>Forgets what the marks below have lit, before their list is built anew.</summary>
    public void CleanSub()
    {
        SubNotifyCount = 0;
        ChangeNotify(false);
    }

    public void Reset()
    {
        CleanSub();
        ParentMarks = [];
        onChange = null;
    }

    public static implicit operator bool(NotifyMark? mark) => mark is { IsNotify: true };
}
