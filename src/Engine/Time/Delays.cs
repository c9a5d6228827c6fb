/*
 * Keeps the calls in one list; Run copies those that are due into a second one, sorts them and
 * runs them. Cancelling only marks a call, which Run skips and removes at its end.
 */
namespace Engine;

/// <summary>Delayed and repeated calls, on game time, in the order in which they fall due.</summary>
internal static class Delays
{
    private sealed class Call
    {
        internal required Component Owner;
        internal required Action Operation;
        internal double Due;
        internal float Every;
        internal int BornInFrame;
        internal long Serial;
        internal bool Cancelled;
    }

    /// <summary>
    /// Operations may add calls while Run goes through due, which a foreach over calls itself would
    /// not survive.
    /// </summary>
    private static readonly List<Call> calls = [], due = [];
    private static long lastSerial;

    internal static void Add(Component owner, Action operation, float seconds, float every)
    {
        if (!owner.Exists()) return;
        calls.Add(new Call
        {
            Owner = owner,
            Operation = operation,
            Due = Clock.GameTime + Math.Max(0, seconds),
            Every = every,
            BornInFrame = Clock.Frame,
            Serial = ++lastSerial,
        });
    }

    private static bool Is(Call call, Component owner, string? operation) =>
        call.Owner == owner && !call.Cancelled && (operation is null || call.Operation.Method.Name == operation);

    internal static void Cancel(Component owner, string? operation)
    {
        // The mark also reaches a call that Run has already put into due.
        foreach (var call in calls)
            if (Is(call, owner, operation)) call.Cancelled = true;
    }

    internal static bool IsPending(Component owner, string? operation)
    {
        foreach (var call in calls)
            if (Is(call, owner, operation)) return true;
        return false;
    }

    internal static void Forget(Component owner) => Cancel(owner, null);

    internal static void Run()
    {
        double now = Clock.GameTime;
        // A call never runs in the frame that added it, even with a delay of 0.
        foreach (var call in calls)
            if (!call.Cancelled && call.Due <= now && call.BornInFrame != Clock.Frame) due.Add(call);
        // List.Sort is not stable, so the serial keeps calls of the same time in the order they
        // were added.
        if (due.Count > 1) due.Sort(static (a, b) => a.Due != b.Due ? a.Due.CompareTo(b.Due) : a.Serial.CompareTo(b.Serial));
        foreach (var call in due)
        {
            if (call.Cancelled || !call.Owner.Exists()) continue;
            // A call whose time came several times in one long frame runs that often, as a clock would strike.
            do
            {
                // Settled before the operation, so a call that throws still moves on. With Due 1,
                // Every 0.25 and now 1.5 it runs three times, and Due ends at 1.75.
                if (call.Every > 0) call.Due += call.Every;
                else call.Cancelled = true;
                try { call.Operation(); }
                catch (Exception e) { Log.Exception(e, call.Owner); }
            }
            while (!call.Cancelled && call.Every > 0 && call.Due <= now);
        }
        due.Clear();
        calls.RemoveAll(static c => c.Cancelled);
    }

    internal static void Reset()
    {
        calls.Clear();
        due.Clear();
    }
}
