namespace Engine;

using System.Collections;

/// <summary>What a component can ask of its object and of the engine. Called with <c>this.</c> inside a component.</summary>
public static class ComponentExtensions
{
    /// <summary>The first component of a class (or interface) on the object, else null.</summary>
    public static T? Get<T>(this SceneObject o) where T : class
    {
        foreach (var c in o.components)
            if (c is T found && c.Exists()) return found;
        return null;
    }

    public static Component? Get(this SceneObject o, Type type)
    {
        foreach (var c in o.components)
            if (type.IsInstanceOfType(c) && c.Exists()) return c;
        return null;
    }

    public static T? Get<T>(this Component c) where T : class => c.Host.Get<T>();

    public static T GetOrAdd<T>(this SceneObject o) where T : Component, new() => o.Get<T>() ?? o.Add<T>();

    /// <summary>The nearest one on the object itself or above it.</summary>
    public static T? GetAbove<T>(this SceneObject o) where T : class
    {
        for (SceneObject? at = o; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    public static T? GetAbove<T>(this Component c) where T : class => c.Host.GetAbove<T>();

    /// <summary>The first one on the object itself or below it, depth first; hidden objects only when asked for.</summary>
    public static T? GetBelow<T>(this SceneObject o, bool hiddenToo = false) where T : class
    {
        if (!hiddenToo && !o.Active) return null;
        if (o.Get<T>() is { } found) return found;
        foreach (var child in o.children)
            if (child.GetBelow<T>(hiddenToo) is { } below) return below;
        return null;
    }

    public static T? GetBelow<T>(this Component c, bool hiddenToo = false) where T : class => c.Host.GetBelow<T>(hiddenToo);

    /// <summary>All on the object itself and below it, depth first.</summary>
    public static List<T> AllBelow<T>(this SceneObject o, bool hiddenToo = false) where T : class
    {
        var list = new List<T>();
        Gather(o);
        return list;

        void Gather(SceneObject at)
        {
            if (!hiddenToo && !at.Active) return;
            foreach (var c in at.components)
                if (c is T found && c.Exists()) list.Add(found);
            foreach (var child in at.children) Gather(child);
        }
    }

    public static List<T> AllBelow<T>(this Component c, bool hiddenToo = false) where T : class => c.Host.AllBelow<T>(hiddenToo);

    /// <summary>A descendant by its path of names, such as "BK/Name"; hidden ones too.</summary>
    public static SceneObject? Find(this SceneObject o, string path)
    {
        var at = o;
        foreach (var part in path.Split('/'))
        {
            at = at.children.Find(c => c.Name == part);
            if (at is null) return null;
        }
        return at;
    }

    public static void SetLayerBelow(this SceneObject o, int layer)
    {
        o.Layer = layer;
        foreach (var child in o.children) child.SetLayerBelow(layer);
    }

    /// <summary>Destroys one component when the frame ends; its object stays.</summary>
    public static void Destroy(this Component c) => World.DestroyLater(c);

    /// <summary>The same at once: its end has run when the call returns.</summary>
    public static void DestroyNow(this Component c)
    {
        if (c.Exists()) c.Host.Remove(c);
    }

    /// <summary>Runs an action once, when the component is next hidden, switched off or destroyed.</summary>
    public static void WhenDisabled(this Component c, Action action) => c.whenDisabled += action;

    public static void WhenDestroyed(this Component c, Action action) => c.whenDestroyed += action;

    /// <summary>Starts a routine: its first step runs inside this call. It ends when the object is hidden or destroyed.</summary>
    public static Routine StartRoutine(this Component c, IEnumerator steps) => Routines.Start(c, steps);

    public static void StopRoutines(this Component c) => Routines.StopOf(c);

    /// <summary>
    /// Calls an operation once after some game time, never inside this call. It runs on an inactive object too and ends
    /// with the component.
    /// </summary>
    public static void Delay(this Component c, Action operation, float seconds) => Delays.Add(c, operation, seconds, 0);

    public static void Repeat(this Component c, Action operation, float first, float every) => Delays.Add(c, operation, first, every);

    /// <summary>Cancels the delayed and repeated calls of one operation of this component, by its name, or all of them.</summary>
    public static void CancelDelay(this Component c, string? operation = null) => Delays.Cancel(c, operation);

    public static bool IsDelayed(this Component c, string? operation = null) => Delays.IsPending(c, operation);
}
