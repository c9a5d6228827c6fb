namespace GameClient;

/// <summary>Something to choose for one's head, with a red dot while the player hasn't looked at it.</summary>
public abstract class Decoration(SpriteData icon, ItemData? item)
{
    private bool readed = true;

    public NotifyMark? Notify { get; private set; }
    public SpriteData Icon { get; } = icon;

    /// <summary>Owning one lets the player wear it.</summary>
    public ItemData? item = item;

    /// <summary>The mark of all decorations of the kind; null for those that have no dots.</summary>
    protected virtual NotifyMark? KindNotify => null;

    /// <summary>Writes down what the player has looked at.</summary>
    protected virtual void Save() { }

    protected bool IsOwned => item?.MyInfo is { Amount: > 0 };

    public bool Readed
    {
        get => readed;
        set
        {
            Remember(value);
            Save();
        }
    }

    internal void Remember(bool isRead)
    {
        readed = isRead;
        CheckNotify();
    }

    public bool NotifyEnabled
    {
        get => Notify is not null;
        set
        {
            if (value == NotifyEnabled) return;
            Notify?.Reset();
            Notify = value ? new NotifyMark() : null;
            CheckNotify();
            if (KindNotify is { } kind) Notify?.SetParentNotify(kind);
        }
    }

    /// <summary>What the player has lost may have been new.</summary>
    public void CheckNotify()
    {
        if (!readed && !CanBeNew) readed = true;
        Notify?.ChangeNotify(!readed);
    }

    protected virtual bool CanBeNew => true;
}
