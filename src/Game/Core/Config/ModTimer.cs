namespace GameClient;

using Engine;

/// <summary>
/// Deferred work, looked for once a second while the client is initialised: once at a moment of server time, or again
/// and again after so many seconds of real time.
/// </summary>
public class ModTimer : ClientModule
{
    private const float checkTime = 1;

    private sealed class UpdateTimer
    {
        public double lastUpdateTime;
        public Action? func;
    }

    private readonly SortedList<long, Action?> timerList = [];
    private readonly SortedList<float, UpdateTimer> updateTimerList = [];
    private readonly List<(long Time, Action Func)> timerAddList = [], timerRemoveList = [];
    private readonly List<UpdateTimer> due = [];
    private double lastUpdateTimer;

    /// <summary>Runs an action once when server time reaches <paramref name="date"/>; it counts from the next check.</summary>
    public void AddTimer(long date, Action act) => timerAddList.Add((date, act));
    public void RemoveTimer(long date, Action act) => timerRemoveList.Add((date, act));

    /// <summary>Runs an action every <paramref name="time"/> seconds, the first time at the next check.</summary>
    public void AddUpdateTimer(float time, Action act) => updateTimerList.Opt(time).func += act;

    public void RemoveUpdateTimer(float time, Action act)
    {
        // An empty group stays until the next check: who comes back before that keeps its beat.
        if (updateTimerList.TryGetValue(time, out var group)) group.func -= act;
    }

    protected override void OnFrame()
    {
        if (!Client.Inited || Clock.RealTime - lastUpdateTimer <= checkTime) return;
        lastUpdateTimer = Clock.RealTime;
        CheckTimers(Client.System.NowTimeStamp);
        CheckUpdateTimers(lastUpdateTimer);
    }

    private void CheckTimers(long now)
    {
        while (timerList.Count > 0 && timerList.GetKeyAtIndex(0) <= now)
        {
            var act = timerList.GetValueAtIndex(0);
            timerList.RemoveAt(0);
            Run(act);
        }
        // Merged after the walk, removals last: actions may add and remove as they like.
        foreach (var (time, func) in timerAddList) timerList[time] = timerList.GetValueOrDefault(time) + func;
        timerAddList.Clear();
        foreach (var (time, func) in timerRemoveList)
        {
            if (!timerList.TryGetValue(time, out var act)) continue;
            act -= func;
            if (act is null) timerList.Remove(time);
            else timerList[time] = act;
        }
        timerRemoveList.Clear();
    }

    private void CheckUpdateTimers(double now)
    {
        for (int i = updateTimerList.Count - 1; i >= 0; i--)
            if (updateTimerList.GetValueAtIndex(i).func is null) updateTimerList.RemoveAt(i);
        for (int i = 0; i < updateTimerList.Count; i++)
            if (updateTimerList.GetKeyAtIndex(i) < now - updateTimerList.GetValueAtIndex(i).lastUpdateTime)
                due.Add(updateTimerList.GetValueAtIndex(i));
        foreach (var group in due)
        {
            // An action may log the player out.
            if (!Client.Inited) break;
            group.lastUpdateTime = now;
            Run(group.func);
        }
        due.Clear();
    }

    /// <summary>One action that raises must not hold the others back.</summary>
    private static void Run(Action? actions)
    {
        foreach (var act in Delegate.EnumerateInvocationList(actions))
        {
            try
            {
                act();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    public override void ResetInfo()
    {
        timerList.Clear();
        updateTimerList.Clear();
    }
}
