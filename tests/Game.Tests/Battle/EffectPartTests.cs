/*
 * Plays small effects built from a root and one child, and samples a value at set times. Most
 * tests add the parts under test and hand a getter with its expected course to Expect, which shows
 * the effect twice, so a part that fails to reset itself when hidden is caught in the second show.
 * Tests for which a single show is enough enter the world and step it themselves. The expected
 * values follow from the delays, durations and curves set in each test.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;

/// <summary>The parts that effects are built from.</summary>
[Collection("client")]
public sealed class EffectPartTests : EffectTest
{
    private readonly SceneObject effect = new("effect"), part;

    /// <summary>
    /// The child needs the finished root, and a field initialiser cannot refer to another instance
    /// field.
    /// </summary>
    public EffectPartTests() => part = new SceneObject("part", effect);

    /// <summary>Expects the same values at the same times in both shows.</summary>
    private void Expect(Func<float> value, params (float Time, float Value)[] course)
    {
        World.Enter(effect);
        for (int show = 0; show < 2; show++)
        {
            effect.Active = true;
            Assert.Empty(Deviations(value, course).Select(deviation => $"In show {show}, {deviation}"));
            // Hiding between the shows is what gives the parts their chance to reset.
            effect.Active = false;
        }
    }

    private float IsPartShown() => part.ActiveInTree ? 1 : 0;

    [Fact]
    public void A_delayed_part_comes_late_at_every_show()
    {
        effect.Add(new EffectDelay { DelayTime = 0.3f, EffectNeedDelay = part });
        Expect(IsPartShown, (0.25f, 0), (0.35f, 1));
    }

    [Fact]
    public void A_loop_starts_its_part_anew_in_every_round()
    {
        // Rounds begin at 0.2 and 0.7, and the part hides itself 0.2 later, so it is visible from
        // 0.2 to 0.4 and from 0.7 to 0.9.
        effect.Add(new EffectLoopPlay { DelayTime = 0.2f, LoopTime = 0.5f, EffectNeedCall = [part] });
        part.Add(new GatherAutoDisactive { time = 0.2f });
        Expect(IsPartShown, (0.1f, 0), (0.3f, 1), (0.6f, 0), (0.8f, 1));
    }

    [Fact]
    public void Particles_that_were_hidden_while_muted_still_come_back()
    {
        var particles = effect.Add(new Particles { rate = 20 });
        effect.Add(new DelayDistanceParticle { particle = particles });
        // The effect is hidden at once, while the rate is still muted. A part that took the muted
        // 0 for the real rate would never bring back the 20.
        World.Enter(effect).Active = false;
        Expect(() => particles.rate, (0.4f, 0), (0.6f, 20));
    }

    [Fact]
    public void A_curve_carries_to_its_target_and_stays_there()
    {
        part.Add(new MoveByCurve { offsetX = Curve.Linear(), time = 2 }).SetTargetPosition(new(6, 0, 0));
        Expect(() => part.Position.X, (1, 3), (2, 6), (3, 6));
    }

    [Fact]
    public void A_drift_goes_along_the_own_axes()
    {
        // A quarter turn about Y points the part's forward axis along X, where half a second must
        // yield 5. BackWhenDisable returns it, so the second show starts from 0 too.
        part.LocalAngles = new(0, 90, 0);
        part.Add(new Move { BackWhenDisable = true });
        Expect(() => part.Position.X, (0.5f, 5));
    }

    /// <summary>
    /// The curve rises to 90 in one second. Read as a speed it adds up to 45 * t * t, so 11.25 at
    /// 0.5 and 45 at the end; read as an angle it gives 45 and 90. After TotalTime both hold their
    /// value.
    /// </summary>
    [Theory]
    [InlineData(false, 11.25f, 45)]
    [InlineData(true, 45, 90)]
    public void A_curve_gives_the_speed_of_a_turn_or_its_angle(bool isAngle, float halfWay, float end)
    {
        var turn = isAngle ? part.Add<RotateByCurve2>() : part.Add<RotateByCurve>();
        turn.TotalTime = 1;
        turn.XYZ = new() { CurveY = Curve.Linear(), ScaleY = 90 };
        Expect(() => part.LocalAngles.Y, (0.5f, halfWay), (1.5f, end));
    }

    [Fact]
    public void A_value_of_a_material_fades_for_this_renderer_alone()
    {
        var shared = new Material();
        var renderer = part.Add(new PieceRenderer { sharedMaterials = [shared] });
        part.Add(new MatFloatScaleByCurve { Rend = renderer, Curve = Curve.Linear(0, 1, 1, 0), TotalTime = 1 });
        Expect(() => renderer.Material.GetFloat("_AlphaValue"), (0, 1), (0.5f, 0.5f), (2, 0));
        // The fade has to write to the renderer's own material, or others using the shared one
        // would fade as well.
        Assert.False(shared.Has("_AlphaValue"));
    }

    [Fact]
    public void A_trail_dwindles_after_its_delay()
    {
        var trail = part.Add(new Trail { startWidth = 1 });
        part.Add(new TrailRendFadeOut { Trail = trail, Delay = 0.5f, Duration = 1 });
        // At 1 second the fade has run for 0.5 of its 1 second, so half the width is left.
        Expect(() => trail.startWidth, (0.4f, 1), (1, 0.5f), (2, 0));
    }

    [Fact]
    public void A_ribbon_grows_while_its_nodes_move_and_ages_away_when_they_rest()
    {
        part.Add(new MoveByCurve { offsetX = Curve.Linear(), time = 1 });
        var ribbon = effect.Add(new NodesTrail { Nodes = [effect, part], Time = 0.45f, Interval = 0.1f });
        // Points are laid each 0.1 and live 0.45. At 0.92 those from 0.5 to 0.9 remain, which
        // makes 5. Movement ends at 1, so by 1.45 the last has aged away.
        Expect(() => ribbon.Count, (0.35f, 3), (0.92f, 5), (1.7f, 0));
    }

    [Fact]
    public void Strewn_copies_are_used_again_and_the_source_ends_itself()
    {
        var spark = new SceneObject("spark");
        spark.Add(new GatherAutoDisactive { time = 0.25f });
        part.Add(new RandomShowInCube { ShowObj = spark, Rate = 10, TotalTime = 1, XSize = 2 });
        World.Enter(effect);
        game.Play(1.2f, Step);
        // About ten sparks are shown in one second, but each lives 0.25 and they come 0.1 apart,
        // so three copies are enough if finished ones are reused.
        Assert.Equal((3, false), (part.Children.Count, part.Active));
        Assert.All(part.Children, copy => Assert.InRange(copy.LocalPosition.X, -1, 1));
    }

    [Fact]
    public void A_beam_runs_level_to_its_target()
    {
        effect.LocalPosition = Vector3.UnitY;
        part.LocalPosition = new(4, 2, 0);
        var line = effect.Add<LineRenderer>();
        effect.Add(new LineRendererCtrl { Line = line, ShootType = LineRendererCtrl.LineRendererOrientType.Target, Target = part, UseWorldSpace = true });
        // The target stands at height 3 in the world, 1 from its parent and 2 of its own, but the
        // beam must end at the root's height of 1.
        Expect(() => Vector3.Distance(line.points[1], new(4, 1, 0)), (0.1f, 0));
    }

    [Fact]
    public void A_model_fades_out_and_stays_so()
    {
        var renderer = part.Add<PieceRenderer>();
        part.Add(new ModelFade { fadeInfos = [new() { renderer = renderer }], fadeOutTime = 2, fadeOut = true });
        World.Enter(effect);
        game.Play(1, Step);
        Assert.Equal(0.5f, renderer.Material.GetFloat("_AlphaValue"), 0.02f);
        game.Play(2, Step);
        // The default of 1 makes the check fail if the value is missing from the material.
        Assert.Equal(0, renderer.Material.GetFloat("_AlphaValue", 1));
    }

    /// <summary>
    /// The spare room is split evenly: (2340 - 1920) / 2 = 210 below, (1440 - 1080) / 2 = 180 at
    /// the left.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, 0, 0)]
    [InlineData(1080, 2340, 0, 210)]
    [InlineData(1440, 1920, 180, 0)]
    public void A_fitted_camera_keeps_its_shape_between_bars(int width, int height, float left, float bottom)
    {
        var camera = effect.Add<Camera>();
        effect.Add(new FitCameraPixelRect { cam = camera });
        World.Enter(effect);
        Screen.SetSize(width, height);
        World.Tick(Step);
        var area = camera.PixelArea;
        // The screen size is shared, so it is restored before the assertion, which could otherwise
        // leave it changed for later tests.
        Screen.SetSize(1080, 1920);
        Assert.InRange(Vector4.Distance(new(left, bottom, 1080, 1920), area), 0, 0.01f);
    }
}
