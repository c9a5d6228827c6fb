namespace GameClient;

/// <summary>Something whose red dot is watched only while it is switched on.</summary>
public abstract class NotifyOwner
{
    private NotifyWatch? watch;

    public NotifyMark? NotifyMark { get; private set; }

    public bool NotifyEnabled
    {
        get => NotifyMark is not null;
        set
        {
            if (value == NotifyEnabled) return;
            NotifyMark?.Reset();
            NotifyMark = value ? CreateMark() : null;
            WatchAnew();
            CheckNotify();
        }
    }

    protected abstract NotifyMark CreateMark();

    /// <summary>Names what the dot depends on.</summary>
    protected virtual void Watch(NotifyWatch watch) { }

    public abstract void CheckNotify();

    /// <summary>After a change of what the dot depends on.</summary>
    protected void WatchAnew()
    {
        watch?.Dispose();
        watch = NotifyEnabled ? new NotifyWatch(CheckNotify) : null;
        if (watch is not null) Watch(watch);
    }
}
