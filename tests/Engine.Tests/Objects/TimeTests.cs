/*
 * Pins down when routines, delayed calls, clocks and work from other threads run, relative to
 * World.Tick. A Worker on a fresh object starts the work, Steps and small lambdas log their
 * progress into a list, and the tests move time on by hand with Tick or Run. Reading Seen empties
 * that list, so an assertion covers what happened since the one before it.
 */
namespace Tests;

using System.Collections;
using Engine;

public sealed class TimeTests : EngineTest
{
    private sealed class Worker : Component
    {
        internal int strikes;
        internal void Strike() => strikes++;
    }

    private readonly Worker worker;
    private readonly List<string> seen = [];

    public TimeTests() => worker = Enter("worker").Add<Worker>();

    /// <summary>
    /// Reading has a side effect: the log is cleared, so a second read in a row gives an empty
    /// string.
    /// </summary>
    private string Seen
    {
        get
        {
            var all = string.Join(" ", seen);
            seen.Clear();
            return all;
        }
    }

    /// <summary>
    /// Logs name and index before each wait and name with "!" after the last one. Steps("a", null)
    /// therefore gives a0, then a! once the wait is over.
    /// </summary>
    private IEnumerator Steps(string name, params object?[] waits)
    {
        for (int i = 0; i < waits.Length; i++)
        {
            seen.Add(name + i);
            yield return waits[i];
        }
        seen.Add(name + "!");
    }

    [Fact]
    public void A_routine_begins_inside_the_call_and_goes_on_once_a_frame()
    {
        worker.StartRoutine(Steps("a", null, null, Wait.FrameEnd, null));
        Assert.Equal("a0", Seen);
        World.Tick(0.01f);
        Assert.Equal("a1", Seen);
        World.Tick(0.01f);
        // The wait for the frame's end is over within the same tick, so a2 and a3 come together,
        // while a null wait costs a whole tick.
        Assert.Equal("a2 a3", Seen);
        World.Tick(0.01f);
        Assert.Equal("a!", Seen);
    }

    [Fact]
    public void Routines_wait_for_time_conditions_and_each_other()
    {
        bool open = false;
        var inner = worker.StartRoutine(Steps("inner", Wait.Seconds(0.1f)));
        worker.StartRoutine(Steps("outer", inner, Steps("nested", [null]), Wait.Until(() => open)));
        worker.StartRoutine(Steps("real", Wait.RealSeconds(0.3f)));
        // At half speed, 0.1 game seconds take 0.2 real ones. After 0.18 the inner routine still
        // waits. After 0.24 it ends and lets outer go on through the nested steps to its
        // condition. The real-time wait ignores the scale and ends at 0.3.
        Clock.TimeScale = 0.5f;
        Assert.Equal("inner0 outer0 real0", Seen);
        Run(0.18f, 0.02f);
        Assert.Equal("", Seen);
        Run(0.06f, 0.02f);
        Assert.Equal("inner! outer1 nested0 nested! outer2", Seen);
        Run(0.04f, 0.02f);
        Assert.Equal("", Seen);
        open = true;
        Run(0.1f, 0.02f);
        Assert.Equal("outer! real!", Seen);
    }

    [Fact]
    public void Routines_end_with_their_object_and_not_with_their_component()
    {
        var routine = worker.StartRoutine(Steps("a", null, null, null, null));
        // Disabling the component leaves the routine running, which a1 shows. Deactivating the
        // object ends it for good, even if the object is active again before the next tick.
        worker.IsEnabled = false;
        World.Tick(0.01f);
        Assert.Equal("a0 a1", Seen);
        worker.Host.Active = false;
        worker.Host.Active = true;
        World.Tick(0.01f);
        Assert.True(routine.IsDone);
        worker.Host.Active = false;
        // On an inactive object a routine is done at once and not even its first step runs, so b0
        // is missing from the log.
        Assert.True(worker.StartRoutine(Steps("b", [null])).IsDone);
        Assert.Equal("", Seen);
    }

    [Fact]
    public void A_step_that_destroys_its_own_object_runs_to_its_next_wait()
    {
        IEnumerator Close()
        {
            yield return null;
            // Destroying the host cannot break off code that is already running: the step goes on
            // to its next yield, and after that nobody resumes it.
            worker.Host.DestroyNow();
            seen.Add("after");
            yield return null;
            seen.Add("never");
        }
        worker.StartRoutine(Close());
        Run(0.1f);
        Assert.Equal("after", Seen);
    }

    [Fact]
    public void An_error_ends_one_routine_only()
    {
        IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException();
        }
        worker.StartRoutine(Fail());
        // Here the condition throws, not the routine's own code. Both kinds of failure have to be
        // reported, one problem for each, while "good" runs to its end.
        worker.StartRoutine(Steps("bad", Wait.Until(() => throw new InvalidOperationException())));
        worker.StartRoutine(Steps("good", null, null));
        Run(0.1f);
        Assert.Equal("bad0 good0 good1 good!", Seen);
        Assert.Equal(2, problems.Count);
    }

    [Fact]
    public void Delayed_calls_never_run_inside_the_caller_and_run_in_order()
    {
        worker.Delay(() => seen.Add("later"), 0.05f);
        for (int i = 0; i < 40; i++)
        {
            // A for loop has one variable for all its rounds, so without this copy the lambdas
            // would all log 40.
            int n = i;
            worker.Delay(() => seen.Add(n.ToString()), 0);
        }
        // The inner delay is asked for while delayed calls are being run, so it has to wait for
        // the tick after.
        worker.Delay(() => worker.Delay(() => seen.Add("next"), 0), 0);
        Assert.Equal("", Seen);
        World.Tick(0.1f);
        // "later" was asked for first but is due at 0.05, so it follows the forty calls due at 0,
        // which keep the order they were made in.
        Assert.Equal(string.Join(" ", Enumerable.Range(0, 40)) + " later", Seen);
        World.Tick(0.1f);
        Assert.Equal("next", Seen);
    }

    [Fact]
    public void A_delay_of_nothing_waits_for_the_next_frame()
    {
        var witness = Enter("witness").Add<Witness>();
        // The delay is asked for in the middle of a tick, from a frame callback, and must not run
        // before that tick is over.
        witness.does["frame"] = () => worker.Delay(worker.Strike, 0);
        World.Tick(0.1f);
        Assert.Equal(0, worker.strikes);
        World.Tick(0.1f);
        Assert.Equal(1, worker.strikes);
    }

    [Fact]
    public void Repeated_calls_strike_like_a_clock()
    {
        // Strikes fall due at 0, 1 and 2, which makes 3 by 2.1 seconds. The inactive host doesn't
        // stop the one at 3.
        worker.Repeat(worker.Strike, 0, 1);
        Run(2.1f, 0.05f);
        Assert.Equal(3, worker.strikes);
        worker.Host.Active = false;
        Run(0.9f, 0.3f);
        Assert.Equal(4, worker.strikes);
        Clock.TimeScale = 0;
        Run(5, 0.5f);
        // 0.3 real seconds at scale 10 are 3 game seconds, so a single tick has to make up the
        // strikes at 4, 5 and 6: 4 + 3 = 7.
        Clock.TimeScale = 10;
        World.Tick(0.3f);
        Assert.Equal(7, worker.strikes);
    }

    [Fact]
    public void Delayed_calls_are_cancelled_by_name_and_end_with_their_component()
    {
        worker.Delay(worker.Strike, 0.1f);
        worker.Delay(worker.Strike, 0.2f);
        Assert.True(worker.IsDelayed(nameof(worker.Strike)));
        // One cancel by method name removes both pending calls.
        worker.CancelDelay(nameof(worker.Strike));
        Assert.False(worker.IsDelayed());
        worker.Repeat(worker.Strike, 0, 0.1f);
        worker.Delay(() => worker.Host.DestroyNow(), 0.15f);
        Run(1);
        // Strikes at 0 and 0.1 come before the destruction at 0.15. A delay asked of the destroyed
        // component afterwards adds none.
        Assert.Equal(2, worker.strikes);
        worker.Delay(worker.Strike, 0);
        Run(0.1f);
        Assert.Equal(2, worker.strikes);
    }

    [Fact]
    public void Game_time_stands_still_at_scale_0_and_takes_no_leaps()
    {
        World.Tick(10);
        // One tick adds at most a third of a second to game time, however long it was, while real
        // time takes the full 10.
        Assert.Equal((10f, 1 / 3f), (Clock.RealTime, Clock.GameTime));
        Clock.TimeScale = 0;
        World.Tick(0.1f);
        Assert.Equal((0f, 0.1f, 1 / 3f), (Clock.Delta, Clock.RealDelta, Clock.GameTime));
    }

    [Fact]
    public void After_weeks_time_still_passes_frame_by_frame()
    {
        // 30 days are 2,592,000 seconds. Floats of that size lie 0.25 apart and would swallow a
        // frame of 1/60, so the clock needs a finer type.
        World.Tick(30 * 86400);
        double before = Clock.RealTime;
        World.Tick(1 / 60f);
        Assert.Equal(1 / 60f, Clock.RealTime - before, 0.001);
    }

    [Fact]
    public void Other_threads_hand_their_work_to_the_next_frame()
    {
        int here = Environment.CurrentManagedThreadId, there = 0, ran = 0;
        var thread = new Thread(() =>
        {
            there = Environment.CurrentManagedThreadId;
            // The first job fails so that the second can show it still gets its turn. The job
            // queued from inside a job waits one more tick, which is why ran is the thread's
            // number first and 0 later.
            World.OnMainThread(() => throw new InvalidOperationException());
            World.OnMainThread(() => { ran = Environment.CurrentManagedThreadId; World.OnMainThread(() => ran = 0); });
        });
        thread.Start();
        // Joining first makes sure both jobs are queued, so the 0 below proves that queuing alone
        // runs nothing.
        thread.Join();
        Assert.Equal(0, ran);
        World.Tick(0.01f);
        Assert.Equal(here, ran);
        Assert.NotEqual(there, ran);
        World.Tick(0.01f);
        Assert.Equal(0, ran);
    }
}
