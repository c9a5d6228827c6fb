/*
 * Pins down the order in which components are created, enabled, started, run and destroyed, and
 * what happens when callbacks interfere with that order. Witness components write each callback
 * into one static list; Told gives the lines since the last call and empties the list, so a bare
 * call to it just drops what came before. Actions put into does run inside the callback of that
 * name, after its line is written. Tree builds objects that stay silent until World.Enter brings
 * them to life. Errors thrown by callbacks are collected in problems instead of reaching the test.
 */
namespace Tests;

using Engine;

public sealed class LifecycleTests : EngineTest
{
    /// <summary>
    /// The list is static and outlives each test, so it has to be emptied before the next one.
    /// </summary>
    public LifecycleTests() => Witness.Seen.Clear();

    /// <summary>A tree that isn't alive yet: a with the children b and c, and d below c.</summary>
    private static (Witness a, Witness b, Witness c, Witness d) Tree()
    {
        var a = new SceneObject("a");
        // The elements are evaluated from left to right, so c exists by the time Find looks for
        // it; d needs its object as parent.
        var made = (a.Add<Witness>(), new SceneObject("b", a).Add<Witness>(), new SceneObject("c", a).Add<Witness>(), a.Find("c")!);
        return (made.Item1, made.Item2, made.Item3, new SceneObject("d", made.Item4).Add<Witness>());
    }

    /// <summary>
    /// Each stage goes through the whole tree, parents first, before the next stage begins. Shown
    /// again, the components are enabled but not started a second time, and a tick of 0.001 is too
    /// short for a physics step.
    /// </summary>
    [Fact]
    public void Is_created_as_a_whole_then_enabled_then_started_before_its_first_frame()
    {
        var (a, _, _, _) = Tree();
        Assert.Equal("", Witness.Told());
        World.Enter(a.Host);
        Assert.Equal("a.created b.created c.created d.created a.enabled b.enabled c.enabled d.enabled", Witness.Told());
        World.Tick(0.02f);
        Assert.Equal("a.started b.started c.started d.started a.physics b.physics c.physics d.physics "
            + "a.frame b.frame c.frame d.frame a.late b.late c.late d.late", Witness.Told());
        a.Host.Active = false;
        Assert.Equal("a.disabled b.disabled c.disabled d.disabled", Witness.Told());
        a.Host.Active = true;
        World.Tick(0.001f);
        Assert.StartsWith("a.enabled b.enabled c.enabled d.enabled a.frame", Witness.Told());
    }

    /// <summary>
    /// While the tree is being created, switching on and off sends no messages; only the state at
    /// the end counts. So b, hidden before its turn, is never created and its exception never
    /// thrown, c stays off, and a is enabled once despite being toggled.
    /// </summary>
    [Fact]
    public void What_a_creation_step_hides_or_switches_off_is_not_enabled()
    {
        var (a, b, c, d) = Tree();
        a.does["created"] = () => b.Host.Active = false;
        b.does["created"] = () => throw new InvalidOperationException("never created");
        c.does["created"] = () => c.IsEnabled = false;
        d.does["created"] = () => { c.IsEnabled = true; c.IsEnabled = false; a.IsEnabled = false; a.IsEnabled = true; };
        World.Enter(a.Host);
        Assert.Equal("a.created c.created d.created a.enabled d.enabled", Witness.Told());
        Assert.Empty(problems);
    }

    [Fact]
    public void Hidden_parts_are_created_at_their_first_activation_inside_the_call()
    {
        var (a, b, _, _) = Tree();
        b.Host.Active = false;
        World.Enter(a.Host);
        Witness.Told();
        b.Host.Active = true;
        Assert.Equal("b.created b.enabled", Witness.Told());
    }

    [Fact]
    public void Components_join_at_once_and_run_frames_only_after_their_first_run()
    {
        var host = Enter("host");
        var first = host.Add<Witness>();
        first.does["frame"] = () =>
        {
            // Cleared first, so that the component is added only once and not again in the next
            // frame.
            first.does.Clear();
            Witness.Told();
            // Add creates and enables before it returns, so those two lines still carry the host's
            // name. The newcomer gets neither frame nor late in the running tick.
            host.Add<Witness>().name = "late";
        };
        World.Tick(0.001f);
        Assert.Equal("host.created host.enabled host.late", Witness.Told());
        World.Tick(0.001f);
        Assert.Equal("late.started host.frame late.frame host.late late.late", Witness.Told());
    }

    [Fact]
    public void First_runs_go_on_until_none_is_left()
    {
        var a = Enter("a").Add<Witness>();
        // Each first run adds the next object, and all three must have started before any of them
        // gets its first frame.
        a.does["started"] = () => Enter("b").Add<Witness>().does["started"] = () => Enter("c").Add<Witness>();
        World.Tick(0.001f);
        Assert.Equal("a.created a.enabled a.started b.created b.enabled b.started c.created c.enabled c.started "
            + "a.frame b.frame c.frame a.late b.late c.late", Witness.Told());
    }

    [Fact]
    public void First_runs_go_by_age_whoever_was_enabled_first()
    {
        // The older component is enabled last, so going by the order of enabling would start young
        // first.
        var old = Enter("old");
        old.Active = false;
        old.Add<Witness>();
        Enter("young").Add<Witness>();
        old.Active = true;
        World.Tick(0.001f);
        Assert.Contains("old.started young.started", Witness.Told());
    }

    /// <summary>
    /// The first run is put off, not lost: it comes in the first tick after the component is
    /// switched on again.
    /// </summary>
    [Fact]
    public void Who_is_switched_off_before_its_first_run_has_it_later()
    {
        var a = Enter("a").Add<Witness>();
        a.IsEnabled = false;
        World.Tick(0.02f);
        Assert.Equal("a.created a.enabled a.disabled", Witness.Told());
        a.IsEnabled = true;
        World.Tick(0.001f);
        Assert.Equal("a.enabled a.started a.frame a.late", Witness.Told());
    }

    [Fact]
    public void An_error_in_one_callback_stops_nobody_else()
    {
        var (a, b, c, _) = Tree();
        foreach (var what in new[] { "created", "enabled", "started", "physics", "frame", "late", "disabled", "destroyed" })
            b.does[what] = () => throw new InvalidOperationException(what);
        World.Enter(a.Host);
        World.Tick(0.02f);
        Witness.Told();
        World.Tick(0.02f);
        // Four components with physics, frame and late each make 12 lines; b still writes its own
        // because the line comes before the throw.
        Assert.Equal(12, Witness.Seen.Count);
        a.Host.DestroyNow();
        Assert.Contains("d.destroyed", Witness.Told());
        // Errors of b: created and enabled on entering, four in the first tick, three in the
        // second (no start again), and two on destruction, 11 in all.
        Assert.Equal(11, problems.Count);
        Assert.False(c.Exists());
    }

    [Fact]
    public void Destroyed_later_it_exists_until_the_frame_ends_destroyed_now_it_is_gone()
    {
        var (a, b, _, d) = Tree();
        World.Enter(a.Host);
        World.Tick(0.001f);
        Witness.Told();

        b.Host.Destroy();
        // Asking twice must not end it twice; the expected lines hold one b.disabled and one
        // b.destroyed, after the last late.
        b.Host.Destroy();
        Assert.True(b.Exists());
        World.Tick(0.001f);
        Assert.Equal("a.frame b.frame c.frame d.frame a.late b.late c.late d.late b.disabled b.destroyed", Witness.Told());
        Assert.False(b.Exists() || b.Host.Exists());

        // The root is destroyed again from inside its own destruction; this must neither repeat
        // messages nor leave anything out.
        d.does["destroyed"] = () => a.Host.DestroyNow();
        a.Host.DestroyNow();
        Assert.Equal("a.disabled a.destroyed c.disabled c.destroyed d.disabled d.destroyed", Witness.Told());
        Assert.DoesNotContain(a.Host, World.Roots);
        World.Tick(0.02f);
        Assert.Equal("", Witness.Told());
    }

    [Fact]
    public void Joining_a_live_object_it_may_hide_it_at_once()
    {
        var a = Enter("a");
        a.Add<HidesItself>();
        Assert.False(a.Active);
        Assert.Empty(problems);
    }

    private sealed class HidesItself : Component
    {
        /// <summary>
        /// Hiding the host during creation must keep OnEnabled from running; its exception would
        /// otherwise turn up in problems.
        /// </summary>
        protected internal override void OnCreated() => Host.Active = false;
        protected internal override void OnEnabled() => throw new InvalidOperationException("enabled while hidden");
    }

    [Fact]
    public void What_joins_an_object_while_it_is_destroyed_ends_with_it()
    {
        var a = Enter("a").Add<Witness>();
        var guest = Enter("guest").Add<Witness>();
        World.Tick(0.001f);
        Witness.Told();

        // What is added during the destruction must not come to life: a creation would show up as
        // a second a.created, since the name is set only after Add.
        a.does["disabled"] = () => a.Host.Add<Witness>().name = "new";
        // The guest was alive already, so it gets its full farewell together with its new parent.
        a.does["destroyed"] = () => guest.Host.SetParent(a.Host);
        a.Host.DestroyNow();
        Assert.Equal("a.disabled a.destroyed guest.disabled guest.destroyed", Witness.Told());
        Assert.False(guest.Exists());
        World.Tick(0.02f);
        Assert.Equal("", Witness.Told());
    }

    /// <summary>
    /// A part that was hidden from the start has set nothing up, so it hears neither disabled nor
    /// destroyed.
    /// </summary>
    [Fact]
    public void What_was_never_created_is_never_told_of_its_end()
    {
        var (a, b, _, _) = Tree();
        b.Host.Active = false;
        World.Enter(a.Host);
        Witness.Told();
        a.Host.DestroyNow();
        Assert.DoesNotContain("b.", Witness.Told());
    }

    [Fact]
    public void A_single_component_can_be_destroyed()
    {
        var (a, _, _, _) = Tree();
        World.Enter(a.Host);
        Witness.Told();
        a.Destroy();
        World.Tick(0.001f);
        // The component goes at the end of the tick, while its object lives on.
        Assert.EndsWith("a.disabled a.destroyed", Witness.Told());
        Assert.Null(a.Host.Get<Witness>());
        Assert.True(a.Host.Exists());
    }

    [Fact]
    public void Moving_below_a_hidden_parent_hides_and_back_shows()
    {
        var (a, b, c, d) = Tree();
        World.Enter(a.Host);
        b.Host.Active = false;
        Witness.Told();
        c.Host.SetParent(b.Host);
        Assert.Equal("c.disabled d.disabled", Witness.Told());
        d.Host.SetParent(a.Host);
        Assert.Equal("d.enabled", Witness.Told());
        // Neither a place below its own child nor one below an object outside the world is
        // allowed, and a refused move must leave the old parent in place.
        Assert.Throws<ArgumentException>(() => a.Host.SetParent(b.Host));
        Assert.Throws<InvalidOperationException>(() => d.Host.SetParent(new SceneObject("template")));
        Assert.Same(a.Host, d.Host.Parent);
    }

    [Fact]
    public void Physics_steps_follow_game_time()
    {
        var a = Enter("a").Add<Witness>();
        World.Tick(0.001f);
        int Steps(float seconds)
        {
            Witness.Told();
            World.Tick(seconds);
            return Witness.Seen.Count(s => s == "a.physics");
        }
        // Steps are 0.02 long: 0.001 left from the first tick plus 0.1 gives five.
        Assert.Equal(5, Steps(0.1f));
        // Five seconds would need 250 steps; the limit keeps one slow frame from causing a flood
        // of them.
        Assert.Equal(16, Steps(5));
        // With time stopped there are no steps, but frames go on.
        Clock.TimeScale = 0;
        Assert.Equal(0, Steps(5));
        Assert.Contains("a.frame", Witness.Seen);
        Assert.True(a.IsEnabled);
    }

    [Fact]
    public void Copies_can_be_adjusted_before_they_live_and_point_into_themselves()
    {
        var (a, b, c, _) = Tree();
        a.friend = c;
        // One reference points into the tree and one out of it: the copy must lead the first to
        // its own c and keep the second as it is.
        b.friend = Enter("outside").Add<Witness>();
        c.IsEnabled = false;
        c.Host.LocalPosition = new(1, 2, 3);
        Witness.Told();

        var copy = Templates.Copy(a.Host);
        Assert.Equal("", Witness.Told());
        var own = copy.Get<Witness>()!;
        Assert.Same(copy.Find("c"), own.friend!.Host);
        Assert.Same(b.friend, copy.Find("b")!.Get<Witness>()!.friend);
        Assert.Equal(c.Host.LocalPosition, own.friend.Host.LocalPosition);

        // Changed between copying and entering, so the name is already in use for the first
        // message and the hidden b is never created. The copied c is created but, being switched
        // off, not enabled.
        own.name = "copy";
        copy.Find("b")!.Active = false;
        World.Enter(copy, Enter("parent"));
        Assert.Equal("copy.created c.created d.created copy.enabled d.enabled", Witness.Told());
        Assert.Equal("", a.name);
    }

    [Fact]
    public void Taken_out_of_a_hidden_object_it_wakes_up()
    {
        var (a, b, _, _) = Tree();
        a.Host.Active = false;
        World.Enter(a.Host);
        // Without a parent it becomes a root of its own, no longer hidden by a, and so gets the
        // creation it had missed.
        b.Host.SetParent(null);
        Assert.Equal("b.created b.enabled", Witness.Told());
        b.Host.SetParent(a.Host);
        Assert.Equal("b.disabled", Witness.Told());
    }

    [Fact]
    public void Shown_again_by_what_was_hidden_it_stays_whole()
    {
        var (a, b, _, _) = Tree();
        World.Enter(a.Host);
        World.Tick(0.001f);
        // The object is shown again while it is still being hidden. Whatever order the messages
        // take then, in the next tick all four must run, with no second start.
        a.does["disabled"] = () =>
        {
            a.does.Clear();
            a.Host.Active = true;
        };
        a.Host.Active = false;
        Witness.Told();
        World.Tick(0.001f);
        Assert.Equal("a.frame b.frame c.frame d.frame a.late b.late c.late d.late", Witness.Told());
    }

    [Fact]
    public void Whatever_a_component_left_to_undo_is_undone_though_one_part_fails()
    {
        var a = Enter("a").Add<Witness>();
        var undone = new List<string>();
        // The failing action is registered before the working one for each event, so the second
        // runs only if errors are caught action by action.
        a.WhenDisabled(() => throw new InvalidOperationException("hidden"));
        a.WhenDisabled(() => undone.Add("hidden"));
        a.WhenDestroyed(() => throw new InvalidOperationException("gone"));
        a.WhenDestroyed(() => undone.Add("gone"));
        a.Host.DestroyNow();
        Assert.Equal(["hidden", "gone"], undone);
        Assert.Equal(2, problems.Count);
    }

    [Fact]
    public void Everybody_hears_that_the_program_pauses_and_ends()
    {
        var heard = new List<string>();
        // A plain call of an event stops at the first handler that throws, so the second handler
        // hears something only if the handlers are called one by one.
        World.Paused += _ => throw new InvalidOperationException("paused");
        World.Paused += paused => heard.Add("paused " + paused);
        World.Quitting += () => throw new InvalidOperationException("quitting");
        World.Quitting += () => heard.Add("quitting");
        World.RaisePaused(true);
        World.Quit();
        Assert.Equal(["paused True", "quitting"], heard);
        Assert.Equal(2, problems.Count);
    }

    [Fact]
    public void A_place_among_siblings_brings_nothing_into_the_scene()
    {
        // Setting the index of an object that isn't in the world must not make it a root as a side
        // effect.
        var copy = new SceneObject("copy") { SiblingIndex = 0 };
        Assert.Empty(World.Roots);
        var parent = Enter("parent");
        World.Enter(copy, parent);
        Assert.Equal([parent], World.Roots);
    }
}
