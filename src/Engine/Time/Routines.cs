/*
 * Runs iterators as routines that belong to a component. Start takes the first step at once, up to
 * the first yield that waits; after that each Run steps the routines that are ready, and a Run
 * with frameEnd set steps those that wait for the frame's end. Stopping only sets IsDone; the next
 * Run skips the routine and removes it.
 */
namespace Engine;

using System.Collections;

/// <summary>What a routine can yield; null waits for the next frame, another <see cref="Routine"/> or iterator for its end.</summary>
public sealed class Wait
{
    internal enum Kind { GameSeconds, RealSeconds, FrameEnd, Until }

    internal readonly Kind kind;
    internal readonly float seconds;
    internal readonly Func<bool>? until;

    private Wait(Kind kind, float seconds = 0, Func<bool>? until = null)
    {
        this.kind = kind;
        this.seconds = seconds;
        this.until = until;
    }

    public static readonly Wait FrameEnd = new(Kind.FrameEnd);
    public static Wait Seconds(float game) => new(Kind.GameSeconds, game);
    public static Wait RealSeconds(float real) => new(Kind.RealSeconds, real);
    public static Wait Until(Func<bool> holds) => new(Kind.Until, 0, holds);
}

/// <summary>A running routine: resumable steps, one a frame.</summary>
public sealed class Routine
{
    internal readonly Component owner;
    /// <summary>
    /// Nested iterators, the innermost on top; only that one is advanced.
    /// </summary>
    internal readonly Stack<IEnumerator> steps = new();
    internal int lastFrame;
    internal Wait? wait;
    /// <summary>
    /// Measured in game or real time, as the kind of wait says.
    /// </summary>
    internal double due;
    internal Routine? waitsFor;

    internal Routine(Component owner, IEnumerator first)
    {
        this.owner = owner;
        steps.Push(first);
    }

    public bool IsDone { get; internal set; }

    /// <summary>
    /// When a routine stops itself, its code still runs on to the next yield.
    /// </summary>
    public void Stop() => IsDone = true;
}

internal static class Routines
{
    private static readonly List<Routine> running = [];

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        if (!owner.Exists() || !owner.Host.IsLive || !owner.Host.ActiveInTree)
        {
            // Already done, so a routine that waits for it doesn't wait forever.
            routine.IsDone = true;
            return routine;
        }
        running.Add(routine);
        Step(routine);
        return routine;
    }

    private static void Step(Routine r)
    {
        r.lastFrame = Clock.Frame;
        r.wait = null;
        r.waitsFor = null;
        while (!r.IsDone && r.steps.TryPeek(out var top))
        {
            bool more;
            try { more = top.MoveNext(); }
            catch (Exception e)
            {
                // An error in an inner iterator ends the whole routine, not just that level.
                Log.Exception(e, r.owner);
                r.IsDone = true;
                return;
            }
            if (!more)
            {
                // The outer iterator goes on at once, just as a pushed one starts at once, so
                // nesting costs no frame.
                r.steps.Pop();
                continue;
            }
            switch (top.Current)
            {
                case Wait w:
                    r.wait = w;
                    r.due = w.kind switch
                    {
                        Wait.Kind.GameSeconds => Clock.GameTime + w.seconds,
                        Wait.Kind.RealSeconds => Clock.RealTime + w.seconds,
                        _ => 0,
                    };
                    return;
                case Routine other:
                    r.waitsFor = other;
                    return;
                case IEnumerator inner:
                    r.steps.Push(inner);
                    continue;
                default:
                    return;
            }
        }
        r.IsDone = true;
    }

    private static bool IsReady(Routine r)
    {
        // Comes before the frame check, so the waiting routine can go on in the very frame in
        // which the other ends.
        if (r.waitsFor is not null) return r.waitsFor.IsDone;
        // Keeps a routine that was just started from being stepped again in the same frame.
        if (r.lastFrame == Clock.Frame) return false;
        return r.wait?.kind switch
        {
            null => true,
            Wait.Kind.GameSeconds => Clock.GameTime >= r.due,
            Wait.Kind.RealSeconds => Clock.RealTime >= r.due,
            Wait.Kind.Until => r.wait.until!(),
            _ => false,
        };
    }

    internal static void Run(bool frameEnd)
    {
        // By index, since a step may start routines and so lengthen the list, which foreach would
        // not allow. Removal waits until after the loop, so that the indexes hold.
        for (int i = 0; i < running.Count; i++)
        {
            var r = running[i];
            if (r.IsDone) continue;
            try
            {
                if (frameEnd ? r.wait?.kind == Wait.Kind.FrameEnd : IsReady(r)) Step(r);
            }
            catch (Exception e)
            {
                // Only the condition that a routine waits for can still throw here.
                Log.Exception(e, r.owner);
                r.IsDone = true;
            }
        }
        running.RemoveAll(static r => r.IsDone);
    }

    internal static void StopOf(Component owner)
    {
        // Only marked, as a step may lead here while Run goes through the list.
        foreach (var r in running)
            if (r.owner == owner) r.IsDone = true;
    }

    internal static void StopBelow(SceneObject root)
    {
        foreach (var r in running)
            if (!r.IsDone && r.owner.Host.IsWithin(root)) r.IsDone = true;
    }

    internal static void Reset() => running.Clear();
}
