namespace Engine;

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. Only what every component needs stands here;
/// everything else is an extension method (see <see cref="ComponentExtensions"/>), so that derived classes
/// are free to use short names themselves.
/// </summary>
public abstract class Component
{
    internal long serial;
    internal int childrenBefore;
    internal ComponentState state;
    internal bool isEnabled = true;
    internal CallbackKinds callbacks;
    internal Action? whenDisabled, whenDestroyed;

    public SceneObject Host { get; internal set; } = null!;

    /// <summary>The component's own switch. Off stops its frame calls; its object and its delayed calls go on.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value) return;
            isEnabled = value;
            Lifecycle.SwitchChanged(this);
        }
    }

    /// <summary>Once, inside the call that first makes the object live and active.</summary>
    protected internal virtual void OnCreated() { }
    /// <summary>After creation and at every later activation, inside the activating call.</summary>
    protected internal virtual void OnEnabled() { }
    /// <summary>Once, before the first frame in which the component is active and switched on.</summary>
    protected internal virtual void OnStarted() { }
    protected internal virtual void OnPhysicsStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnDisabled() { }
    /// <summary>Once, if the component was ever created.</summary>
    protected internal virtual void OnDestroyed() { }

    public override string ToString() => $"{GetType().Name} on {Host?.Name ?? "nothing"}";
}

[Flags]
internal enum ComponentState : byte
{
    None = 0, Created = 1, Enabled = 2, Started = 4, WaitsForStart = 8, Destroyed = 16,
    /// <summary>Its end has begun, so it isn't told of it a second time.</summary>
    Ending = 32,
    /// <summary>The subtree around it is still being created; it is enabled with all others.</summary>
    Arriving = 64,
}

/// <summary>Which of the calls that come in every frame a class answers, found once per class, so that a frame visits only those that do something.</summary>
[Flags]
internal enum CallbackKinds : byte { None = 0, Physics = 1, Frame = 2, Late = 4, Start = 8, Stay = 16 }
