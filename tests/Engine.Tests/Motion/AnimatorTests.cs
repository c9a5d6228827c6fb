/*
 * Plays the animations of a real figure and checks the state shown, the progress through it and
 * the methods called on the character. The constructor puts a Listener on the body and the
 * Animator on a child object, so events have to travel up to the parent. A test starts something
 * by trigger, flag or CrossFade, lets frames pass with Run or World.Tick, and compares State,
 * NormalizedTime or what the listener heard. xUnit builds the class anew for each test, so nothing
 * heard carries over.
 */
namespace Tests;

using System.Numerics;
using Engine;

public sealed class AnimatorTests : EngineTest
{
    /// <summary>
    /// Nothing here calls these private methods directly. An event names its method as text, as in
    /// Operation == "OnAttack", so renaming one would cut it off.
    /// </summary>
    private sealed class Listener : Component
    {
        internal readonly List<string> heard = [];
        /// <summary>
        /// Runs inside the event's own call, which lets a test change the animation while the
        /// animator is still busy with the frame.
        /// </summary>
        internal Action? onAttack;
        private void OnAttack() { heard.Add("attack"); onAttack?.Invoke(); }
        private void OnFootStep() => heard.Add("step");
        private void OnDeathAnimationEnd() => heard.Add("dead");
    }

    private readonly SceneObject body;
    private readonly Listener listener;
    private readonly Animator animator;

    public AnimatorTests()
    {
        // Loaded once and kept for the whole process; whichever test comes first pays for it.
        WorldArt.Shipped ??= new WorldArt(ContentFolder.Of("world"));
        body = Enter("hero");
        listener = body.Add<Listener>();
        var figure = new SceneObject("figure", body);
        figure.Add<FigureRenderer>().figure = "spear";
        animator = figure.Add<Animator>();
    }

    [Fact]
    public void Calls_what_a_clip_says_once_each_time_it_passes()
    {
        animator.CrossFade("attack1", 0.08f);
        // This frame ends right on the event.
        animator.Advance(animator.Clip!.Events.First(moment => moment.Operation == "OnAttack").Time);
        // A single entry after two more seconds shows that an event on the border between two
        // frames belongs to one of them, neither lost nor heard twice.
        Run(2);
        Assert.Equal(["attack"], listener.heard);
        Assert.Equal("stand", animator.State);

        listener.heard.Clear();
        animator.SetBool("run", true);
        float round = animator.Clip!.Length;
        // Stops one step short of three full rounds, so that no event of a fourth can slip in. Six
        // calls are then two a round.
        Run(round * 3 - 0.05f, 0.05f);
        Assert.Equal(6, listener.heard.Count);
        animator.SetBool("run", false);
        Assert.Equal("stand", animator.State);
    }

    [Fact]
    public void Shows_the_end_of_a_clip_for_a_whole_frame_however_slow_frames_are()
    {
        foreach (var step in new[] { 1 / 60f, 0.3f })
        {
            animator.CrossFade("attack1", 0.08f);
            bool seen = false;
            for (int i = 0; i < 100; i++)
            {
                World.Tick(step);
                // Looks between frames, as a game would. A step of 0.3 s can leap over the last
                // tenth of a clip, so the animator has to halt at the end for one frame before it
                // moves on.
                seen |= animator.State == "attack1" && animator.NormalizedTime >= 0.9f;
            }
            Assert.True(seen);
        }
    }

    [Fact]
    public void What_an_event_starts_takes_over_at_once()
    {
        listener.onAttack = () => animator.CrossFade("attack2", 0.08f);
        animator.SetTrigger("attack1");
        Run(0.5f);
        Assert.Equal("attack2", animator.State);
        // A small value shows that attack2 began at its own start and didn't take over the
        // progress of attack1.
        Assert.InRange(animator.NormalizedTime, 0, 0.3f);
    }

    [Fact]
    public void Keeps_the_last_pose_of_death_and_nothing_else()
    {
        animator.SetTrigger("death");
        Run(5);
        Assert.Equal(("death", 1f), (animator.State, animator.NormalizedTime));
        Assert.Equal(["dead"], listener.heard);
        animator.CrossFade("idle0", 0.2f);
        // State and clip have different names here: idle0 plays the clip idle. It also shows that
        // death can be left when asked.
        Assert.Equal("idle", animator.Clip!.Name);
    }

    [Fact]
    public void Goes_back_to_the_flag_that_is_still_on()
    {
        animator.SetBool("faint", true);
        animator.SetTrigger("stun");
        Run(1);
        // The trigger plays over the flag; when it has run out, the flag set earlier decides, not
        // the standing pose.
        Assert.Equal("faint", animator.State);
    }

    [Fact]
    public void Follows_its_own_speed_and_clock()
    {
        animator.speed = 2;
        animator.SetBool("run", true);
        float length = animator.Clip!.Length;
        Run(0.5f);
        // Half a second at double speed is one second of the clip, so the progress is 1 / length.
        // It stays there while the time scale is 0, and real time then adds the same amount again.
        Assert.Equal(1 / length, animator.NormalizedTime, 0.01f);
        Clock.TimeScale = 0;
        Run(0.5f);
        Assert.Equal(1 / length, animator.NormalizedTime, 0.01f);
        animator.realTime = true;
        Run(0.5f);
        Assert.Equal(2 / length, animator.NormalizedTime, 0.01f);
    }

    [Fact]
    public void Hidden_it_begins_anew_switched_off_it_holds_still()
    {
        animator.SetTrigger("attack1");
        Run(0.2f);
        float time = animator.NormalizedTime;
        animator.IsEnabled = false;
        Run(0.2f);
        animator.IsEnabled = true;
        // Switching off the component keeps state and time to the digit; switching off the whole
        // object below throws them away.
        Assert.Equal(("attack1", time), (animator.State, animator.NormalizedTime));
        body.Active = false;
        body.Active = true;
        Assert.Equal("stand", animator.State);
    }

    [Fact]
    public void Carries_along_what_hangs_on_a_hand()
    {
        var hand = new SceneObject("hand", animator.Host);
        hand.Add<MountPoint>().mount = FigureMount.RightHand;
        var glow = new SceneObject("glow", hand) { LocalPosition = new(0, 0, 0.1f) };
        body.Position = new(5, 0, 0);

        animator.SetTrigger("attack1");
        var places = new List<Vector3>();
        for (int i = 0; i < 20; i++)
        {
            World.Tick(1 / 30f);
            // The angles are read before and after glow.Position, since asking for a child's place
            // must not turn the hand it hangs on.
            var angles = hand.LocalAngles;
            places.Add(glow.Position);
            Assert.Equal(hand.LocalAngles, angles);
            var real = animator.Figure!.Mount(FigureMount.RightHand);
            Assert.True(Vector3.Distance(real.Translation, hand.Position) < 0.001f);
            // The glow hangs 0.1 from the hand, a distance that holds however the hand turns.
            Assert.Equal(0.1f, Vector3.Distance(real.Translation, glow.Position), 0.001f);
        }
        Assert.InRange(places[0].X, 4, 6);
        Assert.True(places.Max(p => p.Z) - places.Min(p => p.Z) > 0.2f, "the hand should thrust");
    }
}
