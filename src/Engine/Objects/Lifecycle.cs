/*
 * Tracks how far each component has come as bits in its state and calls its callbacks when those
 * bits allow it. Attach has to come first, since it sets host, serial and callback kinds; Activate
 * or Added then creates and enables, and Enable queues first runs for RunStarts and enters the
 * component in the frame lists. FrameList.Run calls only what is both Enabled and Started.
 * Callbacks may switch, add or destroy components, so state is changed before them and looked at
 * again after them.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Runs the callbacks of components in their fixed order and keeps the lists of those that take part in a frame.</summary>
internal static class Lifecycle
{
    private static readonly ConcurrentDictionary<Type, CallbackKinds> KindsByType = new();
    private static readonly Stack<List<Component>> Buffers = new();

    internal static readonly FrameList Physics = new(), Frame = new(), Late = new();
    private static readonly List<Component> toStart = [];
    private static long nextSerial;

    /// <summary>
    /// The count of children places the component in Collect's walk, and the serial orders starts
    /// and frame calls by age.
    /// </summary>
    internal static void Attach(Component c, SceneObject host, int childrenBefore)
    {
        c.Host = host;
        c.childrenBefore = childrenBefore;
        c.serial = Interlocked.Increment(ref nextSerial);
        c.callbacks = KindsByType.GetOrAdd(c.GetType(), FindCallbacks);
        host.callbacks |= c.callbacks;
    }

    /// <summary>
    /// GetMethod yields the most derived version of a callback, so a declaring type other than
    /// Component means that a subclass has its own.
    /// </summary>
    private static CallbackKinds FindCallbacks(Type type)
    {
        bool Overrides(string name) =>
            type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
        return (Overrides(nameof(Component.OnPhysicsStep)) ? CallbackKinds.Physics : 0)
             | (Overrides(nameof(Component.OnFrame)) ? CallbackKinds.Frame : 0)
             | (Overrides(nameof(Component.OnLateFrame)) ? CallbackKinds.Late : 0)
             | (Overrides(nameof(Component.OnStarted)) ? CallbackKinds.Start : 0)
             | (type.IsAssignableTo(typeof(IContactStay)) ? CallbackKinds.Stay : 0);
    }

    /// <summary>Creates and then enables everything below an object that has just become active.</summary>
    internal static void Activate(SceneObject root)
    {
        var list = Rent();
        Collect(root, list);
        // Arriving makes Enable return early, so an OnCreated that switches on another component
        // of this list can't get it enabled before the next loop has created them all. The last
        // loop lifts the mark one by one.
        foreach (var c in list) c.state |= ComponentState.Arriving;
        foreach (var c in list)
            if (c.Host.ActiveInTree && (c.state & (ComponentState.Created | ComponentState.Destroyed)) == 0) Create(c);
        foreach (var c in list)
        {
            c.state &= ~ComponentState.Arriving;
            if (c.Host.ActiveInTree) Enable(c);
        }
        Return(list);
    }

    /// <summary>A component added to an object that is live and active already.</summary>
    internal static void Added(Component c)
    {
        if (!c.Host.IsLive || !c.Host.ActiveInTree) return;
        Create(c);
        // OnCreated may have hidden the host, so it is asked again.
        if (c.Host.ActiveInTree) Enable(c);
    }

    internal static void SwitchChanged(Component c)
    {
        if ((c.state & ComponentState.Created) == 0) return;
        if (c.isEnabled && c.Host.ActiveInTree) Enable(c);
        else Disable(c);
    }

    private static void Create(Component c)
    {
        c.state |= ComponentState.Created;
        Newest.Add(c);
        try { c.OnCreated(); }
        catch (Exception e) { Log.Exception(e, c); }
    }

    private static void Enable(Component c)
    {
        const ComponentState Decisive =
            ComponentState.Created | ComponentState.Enabled | ComponentState.Destroyed | ComponentState.Ending | ComponentState.Arriving;
        // The masked state has to be Created and nothing else: Created with Started passes, as
        // Started isn't in the mask, while Created with Enabled is turned away.
        if (!c.isEnabled || (c.state & Decisive) != ComponentState.Created) return;
        c.state |= ComponentState.Enabled;
        // WaitsForStart keeps a component that goes off and on before its first run from being
        // queued twice.
        if ((c.state & (ComponentState.Started | ComponentState.WaitsForStart)) == 0)
        {
            if (c.callbacks == CallbackKinds.None) c.state |= ComponentState.Started;
            else
            {
                c.state |= ComponentState.WaitsForStart;
                toStart.Add(c);
            }
        }
        if ((c.callbacks & CallbackKinds.Physics) != 0) Physics.Add(c);
        if ((c.callbacks & CallbackKinds.Frame) != 0) Frame.Add(c);
        if ((c.callbacks & CallbackKinds.Late) != 0) Late.Add(c);
        try { c.OnEnabled(); }
        catch (Exception e) { Log.Exception(e, c); }
    }

    internal static void Disable(Component c)
    {
        if ((c.state & ComponentState.Enabled) == 0) return;
        // Cleared before the calls, so a nested Disable returns at once. The frame lists aren't
        // touched here; FrameList.Run drops the component later.
        c.state &= ~ComponentState.Enabled;
        RunOnce(ref c.whenDisabled);
        try { c.OnDisabled(); }
        catch (Exception e) { Log.Exception(e, c); }
    }

    private static void RunOnce(ref Action? waiting)
    {
        var actions = waiting;
        // Emptied before the call, so an action registered meanwhile waits for the next time
        // instead of being lost.
        waiting = null;
        Handlers.Call(actions);
    }

    /// <summary>Ends one component: hidden first, then told of its end, then absent for everybody. False if it was ending already.</summary>
    internal static bool End(Component c)
    {
        if ((c.state & (ComponentState.Destroyed | ComponentState.Ending)) != 0) return false;
        // From here on Enable refuses the component and a second End returns false.
        c.state |= ComponentState.Ending;
        Disable(c);
        if ((c.state & ComponentState.Created) != 0)
        {
            try { c.OnDestroyed(); }
            catch (Exception e) { Log.Exception(e, c); }
            Newest.Remove(c);
        }
        // Disable returns early for a component that wasn't enabled, and callbacks may have
        // registered more since, so what is left runs now.
        RunOnce(ref c.whenDisabled);
        RunOnce(ref c.whenDestroyed);
        Delays.Forget(c);
        Routines.StopOf(c);
        c.state |= ComponentState.Destroyed;
        return true;
    }

    /// <summary>First runs, oldest first, until none is left; those made on the way take part.</summary>
    internal static void RunStarts()
    {
        while (toStart.Count > 0)
        {
            var batch = Rent();
            // OnStarted may enable others and so add to toStart; the walk uses a copy, and the
            // outer loop takes the newcomers as its next batch.
            batch.AddRange(toStart);
            toStart.Clear();
            batch.Sort(BySerial);
            foreach (var c in batch)
            {
                // Cleared even if the component is off by now, so that its next Enable queues it
                // again.
                c.state &= ~ComponentState.WaitsForStart;
                if ((c.state & (ComponentState.Enabled | ComponentState.Destroyed)) != ComponentState.Enabled) continue;
                c.state |= ComponentState.Started;
                try { c.OnStarted(); }
                catch (Exception e) { Log.Exception(e, c); }
            }
            Return(batch);
        }
    }

    internal static readonly Comparison<Component> BySerial = static (a, b) => a.serial.CompareTo(b.serial);

    /// <summary>Components in the order of the file: those written below n children come after the first n children.</summary>
    internal static void Collect(SceneObject o, List<Component> into, bool activeOnly = true)
    {
        if (activeOnly && !o.Active) return;
        // With children A and B and own components whose childrenBefore is 0, 1 and 2, the order
        // is: first, all of A, second, all of B, third.
        int next = 0;
        var own = o.components;
        for (int i = 0; i < o.children.Count; i++)
        {
            while (next < own.Count && own[next].childrenBefore <= i) into.Add(own[next++]);
            Collect(o.children[i], into, activeOnly);
        }
        while (next < own.Count) into.Add(own[next++]);
    }

    internal static List<Component> Rent() => Buffers.TryPop(out var list) ? list : new List<Component>(64);

    internal static void Return(List<Component> list)
    {
        list.Clear();
        Buffers.Push(list);
    }

    internal static void Reset()
    {
        Physics.Clear();
        Frame.Clear();
        Late.Clear();
        toStart.Clear();
        Newest.Reset();
    }
}

/// <summary>Enabled components with one kind of frame call, oldest first. One that is switched on during a walk takes part from the next one on.</summary>
internal sealed class FrameList
{
    private static readonly IComparer<Component> OldestFirst = Comparer<Component>.Create(Lifecycle.BySerial);

    /// <summary>
    /// Newcomers wait in added because a callback may enable components while Run is walking items.
    /// </summary>
    private readonly List<Component> items = [], added = [];
    private bool hasIdle;

    internal void Add(Component c) => added.Add(c);

    /// <summary>
    /// BinarySearch gives the complement of the insertion index for a missing component: with
    /// serials 3, 7, 9 in the list, 8 yields -3, and ~(-3) = 2 puts it before 9.
    /// </summary>
    internal void Run(Action<Component> call)
    {
        // One that was off for a moment only is still in its place.
        foreach (var c in added)
            if (items.BinarySearch(c, OldestFirst) is < 0 and var place) items.Insert(~place, c);
        added.Clear();
        // The walk below only notes that it met a disabled component, as it can't remove while
        // iterating; the next run sweeps it out, unless it was enabled again.
        if (hasIdle) items.RemoveAll(static c => (c.state & ComponentState.Enabled) == 0);
        hasIdle = false;
        foreach (var c in items)
        {
            if ((c.state & ComponentState.Enabled) == 0) hasIdle = true;
            else if ((c.state & ComponentState.Started) != 0)
            {
                try { call(c); }
                catch (Exception e) { Log.Exception(e, c); }
            }
        }
    }

    internal void Clear()
    {
        items.Clear();
        added.Clear();
    }
}
