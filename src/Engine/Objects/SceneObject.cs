namespace Engine;

using System.Numerics;

/// <summary>
/// A named node of the scene: a place in space, components that give it behaviour, and children.
/// Interface elements are scene objects too; they carry a <see cref="UiRect"/>.
/// </summary>
public sealed partial class SceneObject
{
    internal readonly List<SceneObject> children = [];
    internal readonly List<Component> components = [];

    /// <summary>Which calls its components answer, those that it has lost since included.</summary>
    internal CallbackKinds callbacks;
    private bool active = true;

    public SceneObject(string name = "", SceneObject? parent = null)
    {
        Name = name;
        if (parent is not null) SetParent(parent, keepWorld: false);
    }

    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Render and physics layer, 0 to 31; see <see cref="LayerNames"/>.</summary>
    public int Layer { get; set; }

    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children;

    /// <summary>How many objects stand above it.</summary>
    internal int Depth
    {
        get
        {
            int depth = 0;
            for (var o = Parent; o is not null; o = o.Parent) depth++;
            return depth;
        }
    }

    /// <summary>Whether it is the other one or hangs anywhere below it.</summary>
    public bool IsWithin(SceneObject other)
    {
        for (SceneObject? o = this; o is not null; o = o.Parent)
            if (o == other) return true;
        return false;
    }

    public IReadOnlyList<Component> Components => components;

    /// <summary>Lives on when the scene changes.</summary>
    public bool SurvivesScenes { get; set; }

    /// <summary>True below a template: such objects are read, written and called, but their callbacks never run.</summary>
    public bool IsTemplate { get; internal set; }

    /// <summary>Destroyed and swept. Ask through <c>Exists()</c>, which also takes null.</summary>
    public bool IsDestroyed { get; internal set; }

    /// <summary>Part of the running scene (templates and objects still being put together are not).</summary>
    public bool IsLive { get; internal set; }

    public bool ActiveInTree
    {
        get
        {
            for (var o = this; o is not null; o = o.Parent)
                if (!o.active) return false;
            return true;
        }
    }

    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed) return;
            bool seen = IsLive && (Parent?.ActiveInTree ?? true);
            if (seen && !value) LeaveSight(becomeInactive: true);
            else active = value;
            if (seen && value) Lifecycle.Activate(this);
            Rect?.SiblingsChanged();
        }
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    /// <summary>Takes one that was just made, and so can be set up before its creation step.</summary>
    public T Add<T>(T c) where T : Component
    {
        Lifecycle.Attach(c, this, IsLive ? 0 : children.Count);
        components.Add(c);
        Lifecycle.Added(c);
        return c;
    }

    /// <summary>Moves the object below another one, or to the top of the scene.</summary>
    /// <param name="keepWorld">Keep the place in the world; else keep the local values.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent) return;
        if (parent is not null && parent.IsWithin(this)) throw new ArgumentException($"{Name} cannot hang below itself");
        if (IsLive && parent is { IsLive: false }) throw new InvalidOperationException($"{Name} is live and cannot move into the template {parent.Name}");

        var (position, rotation, scale) = keepWorld ? (Position, Rotation, Scale) : default;
        bool wasActive = ActiveInTree;
        if (Parent is not null) Parent.children.Remove(this);
        else if (IsLive) World.roots.Remove(this);
        Parent?.Rect?.SiblingsChanged(asParent: true);

        Parent = parent;
        if (parent is not null) parent.children.Add(this);
        Rect?.Free();
        MoveDirty();
        if (keepWorld) Place(position, rotation, scale);
        parent?.Rect?.SiblingsChanged(asParent: true);

        if (!IsLive)
        {
            if (parent is { IsLive: true }) EnterScene();
            return;
        }
        if (parent is null) World.roots.Add(this);
        if (wasActive == ActiveInTree) return;
        if (wasActive) LeaveSight();
        else Lifecycle.Activate(this);
    }

    private void LeaveSight(bool becomeInactive = false)
    {
        // Collected first: the walk follows what was shown until now.
        var list = Lifecycle.Rent();
        Lifecycle.Collect(this, list);
        if (becomeInactive) active = false;
        // A component that is told of it may show the object again.
        foreach (var c in list)
            if (!c.Host.ActiveInTree) Lifecycle.Disable(c);
        Lifecycle.Return(list);
        if (!ActiveInTree) Routines.StopBelow(this);
    }

    /// <summary>Makes a finished subtree part of the running scene and runs its creation steps.</summary>
    internal void EnterScene()
    {
        World.RaiseEntering(this);
        MarkLive();
        if (Parent is null && !World.roots.Contains(this)) World.roots.Add(this);
        if (ActiveInTree) Lifecycle.Activate(this);
    }

    private void MarkLive()
    {
        IsLive = true;
        IsTemplate = false;
        foreach (var child in children) child.MarkLive();
    }

    /// <summary>Place among the siblings: 0 is drawn beneath all others. Too large a number means last.</summary>
    public int SiblingIndex
    {
        get => Parent is null ? World.roots.IndexOf(this) : Parent.children.IndexOf(this);
        set
        {
            if (Parent is null && !IsLive) return;
            var list = Parent?.children ?? World.roots;
            list.Remove(this);
            list.Insert(Math.Clamp(value, 0, list.Count), this);
            Parent?.Rect?.SiblingsChanged(asParent: true);
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    /// <summary>Destroys the object with everything below it when the frame ends; until then it exists for everybody.</summary>
    public void Destroy() => World.DestroyLater(this);

    /// <summary>Destroys at once: when the call returns, the object is gone.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        // Hidden from now on, so that nothing comes alive below it any more.
        active = false;
        var list = Lifecycle.Rent();
        // A component that is told of its end may hang new objects here; they end, too.
        bool someEnded = true;
        for (int round = 0; someEnded && round < 8; round++)
        {
            list.Clear();
            Lifecycle.Collect(this, list, activeOnly: false);
            someEnded = false;
            foreach (var c in list) someEnded |= Lifecycle.End(c);
        }
        Lifecycle.Return(list);
        Routines.StopBelow(this);
        MarkDestroyed();
        if (Parent is not null)
        {
            Parent.children.Remove(this);
            Parent.Rect?.SiblingsChanged(asParent: true);
        }
        else World.roots.Remove(this);
        Parent = null;
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        IsLive = false;
        foreach (var child in children) child.MarkDestroyed();
    }

    internal void Remove(Component c)
    {
        Lifecycle.End(c);
        components.Remove(c);
    }

    public override string ToString() => Name;
}
