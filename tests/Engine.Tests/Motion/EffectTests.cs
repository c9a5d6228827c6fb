/*
 * Checks particles, trails, lines and camera shakes by letting frames pass and looking at what
 * would be drawn. Drawn has a renderer fill the one shared mesh as seen from the camera, and tests
 * then read places, colours and texture coordinates from its vertices, which belong to the latest
 * call. Fountain supplies particles with a fixed seed, so their pictures can be repeated. The
 * shake test needs no mesh and watches the camera's viewOffset instead.
 */
namespace Tests;

using System.Numerics;
using Engine;

public sealed class EffectTests : EngineTest
{
    private readonly Camera camera;
    private readonly FlatMesh mesh = new();

    public EffectTests() => camera = Enter("camera", new(0, 0, -10)).Add<Camera>();

    /// <summary>
    /// Six vertices, two triangles, make one piece: a particle or a stretch of a band. Clearing
    /// first keeps the count to this renderer.
    /// </summary>
    private int Drawn(FlatRenderer renderer)
    {
        mesh.Clear();
        renderer.Fill(mesh, camera);
        return mesh.Vertices.Length / 6;
    }

    private static Particles Fountain(Action<Particles>? set = null)
    {
        var o = new SceneObject("fountain");
        var p = o.Add<Particles>();
        p.rate = 20;
        p.life = 2;
        p.seed = 7;
        // Comes after the defaults, so a test can override them, and before the object enters the
        // scene, so the particles start with the final values.
        set?.Invoke(p);
        World.Enter(o);
        return p;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(90)]
    [InlineData(4000)]
    public void Holds_rate_times_life_however_seldom_one_looks(int framesBetweenLooks)
    {
        var p = Fountain();
        for (int i = 0; i < 4500; i++)
        {
            World.Tick(1 / 60f);
            if (i % framesBetweenLooks == 0) _ = p.Live;
        }
        // 20 a second living 2 s make 40, with 3 to spare either way. With 4000 frames between
        // looks, Live is read just twice in the 75 s of the loop, and the number must come out the
        // same.
        Assert.InRange(p.Live.Length, 37, 43);
        Assert.Equal(p.Live.Length, Drawn(p));
        foreach (var one in p.Live) Assert.True(one.position.Y > 0 && one.age <= 2);
    }

    [Fact]
    public void Rewinds_to_the_same_picture()
    {
        var p = Fountain(p => p.burst = 5);
        p.Simulate(1.2f, restart: true);
        var before = p.Live.ToArray();
        p.Simulate(3, restart: true);
        // Goes past the moment and back, so the picture must follow from seed and time, not from
        // what was there before. Simulate also pauses: a second of frames changes nothing until it
        // is called again.
        p.Simulate(1.2f, restart: true);
        Assert.Equal(before, p.Live.ToArray());
        Assert.True(p.IsPaused);
        Run(1);
        Assert.Equal(before, p.Live.ToArray());
        p.Simulate(0.1f);
        Assert.NotEqual(before[0].age, p.Live[0].age);
    }

    [Fact]
    public void A_burst_ends_by_itself_and_plays_again_when_shown_again()
    {
        var p = Fountain(p =>
        {
            p.rate = 0;
            p.burst = 12;
            p.loops = false;
            p.duration = 0.5f;
            p.life = new Spread(0.2f, 0.4f);
        });
        World.Tick(1 / 60f);
        Assert.Equal(12, Drawn(p));
        // The longest life of 0.4 s and the duration of 0.5 s both end within this second.
        Run(1);
        Assert.True(p.IsStopped);
        Assert.Equal(0, Drawn(p));
        p.Host.Active = false;
        p.Host.Active = true;
        World.Tick(1 / 60f);
        Assert.Equal(12, Drawn(p));
    }

    [Fact]
    public void Stops_pauses_and_clears_with_those_below()
    {
        var p = Fountain();
        var child = new SceneObject("child", p.Host).Add<Particles>();
        Run(1);
        int flying = p.Live.Length;
        p.Stop();
        Run(0.5f);
        // Stop ends the supply, but particles in the air live out their time, so the effect still
        // counts as playing after half a second. The next three seconds outlast a life of 2 s.
        Assert.InRange(p.Live.Length, 1, flying);
        Assert.True(p.IsPlaying);
        Run(3);
        Assert.True(p.IsStopped && child.IsStopped);
        p.Play();
        Run(1);
        p.Pause();
        Assert.True(child.IsPaused);
        p.Clear();
        Assert.Equal(0, p.Live.Length + child.Live.Length);
        p.emits = false;
        p.Play();
        Run(1);
        Assert.Equal(0, p.Live.Length);
        // Emit works even with emits off, which holds back only the steady supply.
        p.Emit(new(3, 4, 5));
        Assert.Equal(new Vector3(3, 4, 5), p.Live[0].position);
    }

    [Fact]
    public void Ranges_gradients_and_sheets_are_written_in_templates()
    {
        var p = Fountain(p =>
        {
            p.sheet = new(2, 2);
            p.colorOverLife = Gradient.Parse("0 #FFFFFF, 1 #FFFFFF00");
            p.rate = 0;
            p.burst = 1;
        });
        Assert.Equal(new Spread(0.5f, 2), Spread.Parse("0.5 2"));
        World.Tick(1 / 60f);
        Drawn(p);
        // The colour's top byte is its opacity. One frame in, hardly any of 255 has faded, and
        // Close allows for a difference of less than 4.
        Assert.Equal((new Vector2(0, 0.5f), 254f), (mesh.Vertices[0].Uv, mesh.Vertices[0].Color >> 24), Close);
        // At about 1.6 s of 2 the age is 0.8 of the life; times four pictures that is 3.2, so the
        // last picture shows, at the right of the lower row.
        Run(1.6f);
        Drawn(p);
        Assert.Equal(new Vector2(0.5f, 1), mesh.Vertices[0].Uv);

        static bool Close((Vector2 uv, float alpha) a, (Vector2 uv, float alpha) b) => a.uv == b.uv && MathF.Abs(a.alpha - b.alpha) < 4;
    }

    [Fact]
    public void A_trail_follows_fades_and_can_be_held_at_its_start()
    {
        var trail = Enter().Add<Trail>();
        World.Tick(0.01f);
        for (int i = 1; i <= 20; i++)
        {
            trail.Host.Position = new(i * 0.1f, 0, 0);
            World.Tick(0.02f);
        }
        Assert.InRange(trail.Count, 19, 21);
        Assert.InRange(Drawn(trail), 18, 21);
        // The band is as wide as it should be where the object is, and lies across its way.
        Assert.Equal(0.3f, Vector3.Distance(mesh.Vertices[0].Position, mesh.Vertices[1].Position), 0.01f);
        // The old points fade within the two seconds, and the pinned start is the one point left.
        // Without a pin that goes too.
        trail.Pinned = Enter("hilt", new(0, 2, 0));
        trail.emits = false;
        Run(2);
        Assert.Equal(1, trail.Count);
        trail.Pinned = null;
        Run(2);
        Assert.Equal(0, trail.Count);
    }

    [Fact]
    public void A_line_spans_its_points_in_either_space()
    {
        var line = Enter(at: new(0, 5, 0)).Add<LineRenderer>();
        line.points[1] = new(4, 0, 0);
        Assert.Equal(1, Drawn(line));
        // The same points lie at height 5 when measured from the object and at 0 when taken as
        // places in the world.
        Assert.Equal(5, mesh.Vertices[0].Position.Y, 0.1f);
        line.inWorld = true;
        Drawn(line);
        Assert.Equal(0, mesh.Vertices[0].Position.Y, 0.1f);
    }

    [Fact]
    public void A_shake_moves_the_picture_and_never_the_camera_and_then_rests()
    {
        camera.shakes = true;
        int ended = 0;
        // Lets the given time pass in steps of 0.01 s and returns the greatest shift of the view
        // on the way, so calling it also moves the shake on.
        float Strongest(float seconds)
        {
            float most = 0;
            for (; seconds > 0; seconds -= 0.01f)
            {
                World.Tick(0.01f);
                most = MathF.Max(most, camera.viewOffset.Translation.Length());
            }
            return most;
        }
        void Shake() => CameraShake.Shake(4, Vector3.UnitY, Vector3.Zero, 0.25f, 50, 0.2f, done: () => ended++);

        // The next shake replaces this one at once. Its done would throw, so the test also shows
        // that a replaced shake is dropped without calling it.
        CameraShake.Shake(4, Vector3.UnitY, Vector3.Zero, 0.25f, 50, 0.2f, done: () => throw new InvalidOperationException());
        Shake();
        Assert.InRange(Strongest(0.13f), 0.2f, 0.25f);
        Assert.InRange(Strongest(0.36f), 0.1f, 0.21f);
        // The tuple is evaluated from left to right, so ended is read after the half second has
        // passed.
        Assert.Equal((0f, 1), (Strongest(0.5f), ended));
        Assert.Equal(new Vector3(0, 0, -10), camera.Host.Position);

        // Fifty shakes, each begun 0.01 s after the last, must not add up beyond the strength of
        // one.
        for (int i = 0; i < 50; i++) { Shake(); Assert.True(Strongest(0.01f) <= 0.25f); }
        Clock.TimeScale = 0;
        var held = camera.viewOffset;
        Strongest(1);
        Assert.Equal(held, camera.viewOffset);
        Clock.TimeScale = 1;
        Strongest(1);
        Assert.True(camera.viewOffset.IsIdentity);
    }
}
