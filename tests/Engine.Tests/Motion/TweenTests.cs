/*
 * Checks tweens, smoothing and curves by stepping the world and comparing values with ones worked
 * out by hand. Most tween tests start from Move, which gives a tween that stands still until it is
 * played. Progress comes only from Run or World.Tick, so what is read after a Play call is still
 * the old place until time passes.
 */
namespace Tests;

using System.Numerics;
using Engine;

public sealed class TweenTests : EngineTest
{
    private static TweenPosition Move(float duration = 1)
    {
        var tween = Enter().Add<TweenPosition>();
        // A tween just added would run by itself; switched off, it waits for the test to play it.
        tween.IsEnabled = false;
        tween.to = new(10, 0, 0);
        tween.duration = duration;
        return tween;
    }

    /// <summary>
    /// Half a second leads to about 5, a quarter back to about 2.5, and the last second is more
    /// than the 0.75 still needed. Turning round midway must not count as finishing.
    /// </summary>
    [Fact]
    public void Runs_to_its_end_reports_once_and_turns_back_from_where_it_is()
    {
        var tween = Move();
        int finished = 0;
        tween.AddOnFinished(() => finished++);

        tween.PlayForward();
        Run(0.5f);
        Assert.InRange(tween.value.X, 4.5f, 5.1f);
        Assert.True(tween.IsEnabled);

        tween.PlayReverse();
        Run(0.25f);
        Assert.InRange(tween.value.X, 2, 3);
        tween.PlayForward();
        Run(1);
        Assert.Equal(new Vector3(10, 0, 0), tween.value);
        Assert.Equal((1, false), (finished, tween.IsEnabled));
    }

    [Fact]
    public void Goes_back_to_where_the_direction_last_played_began()
    {
        var tween = Move();
        tween.Factor = 0.5f;
        tween.ResetToBeginning();
        Assert.Equal(0, tween.value.X);
        // Played in reverse, the beginning is the far end, so the same reset now gives 10 instead
        // of 0.
        tween.PlayReverse();
        Run(0.1f);
        tween.ResetToBeginning();
        Assert.Equal(10, tween.value.X);
    }

    [Fact]
    public void May_be_started_again_by_its_own_callback_but_not_by_a_mere_reset()
    {
        var tween = Move(0.1f);
        int finished = 0;
        // The forward end plays it back, the reverse end only resets. That makes two calls, and
        // the reset puts the value at 10 without switching the tween on.
        tween.SetOnFinished(() => { finished++; if (tween.IsForward) tween.PlayReverse(); else tween.ResetToBeginning(); });
        tween.PlayForward();
        Run(1);
        Assert.Equal((2, 10f, false), (finished, tween.value.X, tween.IsEnabled));
    }

    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 0)]
    public void Heeds_the_game_clock_only_when_told(bool realTime, float end)
    {
        Clock.TimeScale = 0;
        var tween = Move(0.2f);
        tween.realTime = realTime;
        tween.PlayForward();
        Run(0.5f);
        Assert.Equal(end, tween.value.X);
    }

    [Fact]
    public void Waits_before_it_starts_and_outlives_a_slow_frame()
    {
        var tween = Move(0.2f);
        tween.delay = 0.3f;
        tween.PlayForward();
        Run(0.3f);
        Assert.Equal(0, tween.value.X);
        Run(0.3f);
        Assert.Equal(10, tween.value.X);

        var other = Move(0.2f);
        other.PlayForward();
        // If both long frames counted in full, a tween of 0.2 seconds would be at 10 already; it
        // must still be in its first half.
        World.Tick(2);
        World.Tick(2);
        Assert.InRange(other.value.X, 0.1f, 5);
    }

    [Fact]
    public void Overshoots_in_scale_and_never_in_alpha_and_ends_exactly()
    {
        var o = Enter();
        o.AddRect();
        // The peak of about 1.1 lies above the end value: the scale reaches 0.8 + 0.2 * 1.1 =
        // 1.02, while alpha would reach 1.09 and must be held at 1.
        var curve = new Curve(new(0, 0, 0, 1), new(0.7f, 1.1f), new(1, 1));
        var scale = o.Add<TweenScale>();
        var alpha = o.Add<TweenCanvasGroupAlpha>();
        scale.from = new(0.8f);
        scale.to = new(1);
        scale.curve = curve;
        alpha.from = 0.1f;
        alpha.to = 1;
        alpha.curve = curve;
        float widest = 0, clearest = 0;
        for (int i = 0; i < 70; i++)
        {
            World.Tick(1 / 60f);
            widest = MathF.Max(widest, o.LocalScale.X);
            clearest = MathF.Max(clearest, alpha.alpha);
        }
        Assert.InRange(widest, 1.01f, 1.03f);
        Assert.Equal(1, clearest);
        Assert.Equal((1f, 1f), (o.LocalScale.X, o.Get<CanvasGroup>()!.alpha));
    }

    [Fact]
    public void Begins_on_an_object_with_or_without_a_tween()
    {
        var o = Enter();
        var inner = new SceneObject("inner", o).Add<CanvasGroup>();
        // A duration of 0 sets the value at once and leaves the tween off. The object has no group
        // of its own, so the one below it is used.
        var tween = TweenCanvasGroupAlpha.Begin(o, 0, 0.5f);
        Assert.Equal((0.5f, false), (inner.alpha, tween.IsEnabled));

        Assert.Same(tween, TweenCanvasGroupAlpha.Begin(o, 0.2f, 0));
        Run(0.5f);
        Assert.Equal(0, inner.alpha);
    }

    [Theory]
    [InlineData(TweenLoop.Loop, 1.25f, 2.5f)]
    [InlineData(TweenLoop.PingPong, 1.25f, 7.5f)]
    [InlineData(TweenLoop.PingPong, 2.25f, 2.5f)]
    public void Repeats(TweenLoop loop, float seconds, float place)
    {
        var tween = Move();
        tween.loop = loop;
        tween.PlayForward();
        // This first tick only starts the tween. Were it counted, the place would be off by 10 /
        // 64 = 0.16, far beyond the tolerance. Steps of 1/64 add up without rounding error.
        World.Tick(1 / 64f);
        Run(seconds, 1 / 64f);
        Assert.Equal(place, tween.value.X, 0.01f);
    }

    [Fact]
    public void Smoothing_reaches_its_target_without_passing_it()
    {
        float value = 0, speed = 0, highest = 0;
        for (int i = 0; i < 120; i++)
        {
            value = Smoothing.Damp(value, 10, ref speed, 0.2f, 1 / 60f);
            highest = MathF.Max(highest, value);
        }
        Assert.InRange(value, 9.99f, 10);
        Assert.True(highest <= 10);

        // One step worked out by hand: time 0.5, frame 0.1.
        speed = 1;
        // The rate is 2 / 0.5 = 4 and x = 4 * 0.1 = 0.4, so the decay 1 / (1 + x + 0.48x² +
        // 0.235x³) is 0.6703. The value is 10 - 13.9 * 0.6703, the speed (1 + 4 * 3.9) * 0.6703.
        Assert.Equal(0.68265f, Smoothing.Damp(0, 10, ref speed, 0.5f, 0.1f), 0.0001f);
        Assert.Equal(11.1272f, speed, 0.001f);

        speed = 3;
        // A frame of no length must change neither value nor speed.
        Assert.Equal(4, Smoothing.Damp(4, 10, ref speed, 0.5f, 0));
        Assert.Equal(3, speed);
    }

    /// <summary>
    /// Whole turns drop out (-90 to 630 is two of them), and exactly half a turn goes upwards. The
    /// blend isn't wrapped: halfway from 350 to 10 is 360.
    /// </summary>
    [Theory]
    [InlineData(350, 10, 20)]
    [InlineData(10, 350, -20)]
    [InlineData(0, 180, 180)]
    [InlineData(-90, 630, 0)]
    public void Turns_the_shorter_way(float from, float to, float turn)
    {
        Assert.Equal(turn, Smoothing.Turn(from, to));
        Assert.Equal(from + turn / 2, Smoothing.BlendAngle(from, to, 0.5f));
    }

    [Fact]
    public void A_written_curve_may_go_on_behind_its_keys()
    {
        // Only "loop" ends with p, so it is read at 2, where it begins again at 0. The others are
        // read at 3: the plain curve holds its last 1, and pingPong is at its upper turn.
        Assert.Equal([1f, 0, 1],
            new[] { "0 0, 1 1", "0 0, 1 1, loop", "0 0, 1 1, pingPong" }.Select(text => MathF.Round(Curve.Parse(text).At(text.EndsWith('p') ? 2 : 3))));
        Assert.Throws<FormatException>(() => Curve.Parse("0 0, 1 1, round"));
    }
}
