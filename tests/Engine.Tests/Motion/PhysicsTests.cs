/*
 * Checks ray casts, overlap tests and contact messages of the physics world. The geometry tests
 * draw random volumes with Make and judge each answer against brute-force point samples, so no
 * expected result has to be stored. Their rounds share one world, so each round destroys its
 * volumes before the next. The contact tests put a trigger from Zone and a moving figure from Hero
 * at the same place, step time with Run and compare the lines noted by Ears.
 */
namespace Tests;

using System.Numerics;
using Engine;

public sealed class PhysicsTests : EngineTest
{
    private const int Wall = 14, Player = 8, Skill = 10, Select = 11;

    /// <summary>
    /// The fixed seed makes each run draw the same volumes and rays, so a failure can be repeated;
    /// one more draw anywhere shifts all that follow it in that test.
    /// </summary>
    private readonly Random random = new(5);

    /// <summary>
    /// Each coordinate falls in [-reach, reach): with reach 6, a draw of 0.75 gives 0.75 * 12 - 6 =
    /// 3.
    /// </summary>
    private Vector3 Somewhere(float reach) => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * (2 * reach) - new Vector3(reach);

    private Volume Make(int kind)
    {
        var o = Enter(at: Somewhere(1));
        o.LocalAngles = Somewhere(180);
        o.LocalScale = new(0.5f + random.NextSingle());
        Volume made;
        switch (kind)
        {
            case 0: o.Add<BoxVolume>().size = new(0.2f + random.NextSingle() * 3, 1, 0.5f); made = o.Get<BoxVolume>()!; break;
            case 1: o.Add<SphereVolume>().radius = 0.3f + random.NextSingle(); made = o.Get<SphereVolume>()!; break;
            default: o.Add<CapsuleVolume>().radius = 0.2f + random.NextSingle() / 2; made = o.Get<CapsuleVolume>()!; break;
        }
        made.centre = Somewhere(0.5f);
        return made;
    }

    /// <summary>
    /// Rays aim near the volume, not at its middle, so that some of them miss. A start inside the
    /// volume must give no hit. For a hit, the point must lie on the surface, samples before it
    /// must be outside, and a ray cut 0.01 short must find nothing. For a miss, no sample along the
    /// ray may be inside.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void A_ray_hits_where_it_comes_in(int kind)
    {
        int hits = 0;
        for (int round = 0; round < 300; round++)
        {
            var volume = Make(kind);
            var from = Somewhere(6);
            var ray = new Ray(from, Vector3.Normalize(volume.Host.Position + Somewhere(0.7f) - from));
            bool hit = Physics.Raycast(ray, 20, -1, out var found);
            if (Inside(from)) Assert.False(hit);
            else if (hit)
            {
                hits++;
                Assert.True(Inside(found.Point, 0.002f));
                for (float at = 0; at < found.Distance - 0.02f; at += 0.1f) Assert.False(Inside(ray.At(at), 0));
                Assert.False(Physics.Raycast(ray, found.Distance - 0.01f, -1, out _));
            }
            else
                for (float at = 0; at < 20; at += 0.1f) Assert.False(Inside(ray.At(at), 0), $"missed at {at}");
            // The queries ask for all layers (-1), so a volume left over would answer for those of
            // later rounds.
            volume.Host.DestroyNow();
        }
        // The bounds prove that both branches ran: at least 80 hits, and at least one round
        // without.
        Assert.InRange(hits, 80, 299);

        static bool Inside(Vector3 point, float margin = 0.001f) => Physics.OverlapsSphere(point, margin, -1);
    }

    /// <summary>Compared with the plain way: try many points of the one against the other.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 1)]
    [InlineData(0, 2)]
    [InlineData(1, 2)]
    [InlineData(2, 2)]
    public void Volumes_touch_when_they_share_a_point(int one, int other)
    {
        int together = 0;
        for (int round = 0; round < 60; round++)
        {
            Volume a = Make(one), b = Make(other);
            // Separate layers let a query of radius 0 ask whether a point lies in one particular
            // volume.
            a.Host.Layer = 1;
            b.Host.Layer = 2;
            bool shared = false;
            for (int i = 0; i < 4000 && !shared; i++)
            {
                var point = Vector3.Lerp(a.Host.Position, b.Host.Position, 0.5f) + Somewhere(1.5f);
                shared = Physics.OverlapsSphere(point, 0, 1 << 1) && Physics.OverlapsSphere(point, 0, 1 << 2);
            }
            bool touch = Shape.Touch(a.Shape, b.Shape);
            // The answer must not depend on which shape comes first.
            Assert.Equal(touch, Shape.Touch(b.Shape, a.Shape));
            if (shared)
            {
                together++;
                Assert.True(touch);
            }
            // A brush that no sample found is thin: a little smaller, and they are apart.
            else if (touch)
            {
                a.Host.LocalScale *= 0.75f;
                b.Host.LocalScale *= 0.75f;
                // Dividing the centre undoes the smaller scale, so each volume shrinks about its
                // own middle: an offset of 0.6 becomes 0.8, and 0.8 * 0.75 is 0.6 again.
                a.centre /= 0.75f;
                b.centre /= 0.75f;
                Assert.False(Shape.Touch(a.Shape, b.Shape));
            }
            a.Host.DestroyNow();
            b.Host.DestroyNow();
        }
        Assert.InRange(together, 10, 59);
    }

    [Fact]
    public void Finds_the_nearest_and_all_on_the_layers_asked_for()
    {
        var far = Enter("far", new(0, 0, 9)).Add<BoxVolume>();
        var near = Enter("near", new(0, 0, 4)).Add<SphereVolume>();
        var other = Enter("other", new(0, 0, 2)).Add<SphereVolume>();
        far.Host.Layer = near.Host.Layer = Wall;
        // The direction is two long on purpose: the expected distance 3.5 is in world units, where
        // counting in direction lengths would give 1.75.
        var ray = new Ray(Vector3.Zero, new(0, 0, 2));
        Assert.True(Physics.Raycast(ray, 100, 1 << Wall, out var hit));
        // The sphere at 2 is nearer but not on the Wall layer, so the mask must skip it.
        Assert.Equal((near, 3.5f), (hit.Volume, hit.Distance));
        var all = new List<RayHit>();
        Physics.RaycastAll(ray, 100, -1, all);
        Assert.Equal([other, near, far], all.Select(h => h.Volume));
        near.IsEnabled = false;
        // With the near sphere switched off, only the box around z = 9 is left; its front lies
        // beyond 8 and within 9.
        Assert.False(Physics.Raycast(Vector3.Zero, Vector3.UnitZ, 8, 1 << Wall));
        Assert.True(Physics.Raycast(Vector3.Zero, Vector3.UnitZ, 9, 1 << Wall));
    }

    private sealed class Ears : Component, IContactEnter, IContactStay, IContactExit
    {
        internal readonly List<string> heard = [];
        internal Action? onEnter;
        /// <summary>
        /// The line is noted before onEnter runs, so it is kept even when the callback destroys the
        /// other side.
        /// </summary>
        public void OnContactEnter(Contact c) { heard.Add("in " + c.Other.Host.Name + (c.Body is { } b ? " of " + b.Host.Name : "")); onEnter?.Invoke(); }
        public void OnContactStay(Contact c) => heard.Add("stay");
        public void OnContactExit(Contact c) => heard.Add("out");
    }

    private static (SceneObject o, Ears ears) Zone(int layer = Skill)
    {
        var o = Enter("zone");
        o.Layer = layer;
        o.Add<SphereVolume>().trigger = true;
        return (o, o.Add<Ears>());
    }

    /// <summary>
    /// The volume sits on a child and the body on the root, so contacts of the chest must also
    /// reach listeners on the root.
    /// </summary>
    private static SceneObject Hero()
    {
        var hero = Enter("hero");
        hero.Add<Body>();
        var chest = new SceneObject("chest", hero) { Layer = Player };
        chest.Add<CapsuleVolume>();
        return hero;
    }

    [Fact]
    public void Tells_both_sides_who_comes_stays_and_goes()
    {
        var (_, ears) = Zone();
        var hero = Hero();
        var own = hero.Add<Ears>();
        // Two steps: the first brings the enter, the second the stay. After the move the first
        // step brings the exit and the second nothing.
        Run(0.04f, 0.02f);
        hero.Position = new(5, 0, 0);
        Run(0.04f, 0.02f);
        Assert.Equal(["in chest of hero", "stay", "out"], ears.heard);
        Assert.Equal(["in zone", "stay", "out"], own.heard);
    }

    [Fact]
    public void Switched_off_and_on_it_meets_everybody_anew_without_a_farewell()
    {
        var (zone, ears) = Zone();
        Hero();
        Run(0.02f, 0.02f);
        zone.Active = false;
        zone.Active = true;
        Run(0.02f, 0.02f);
        zone.Active = false;
        Run(0.02f, 0.02f);
        Assert.Equal(["in chest of hero", "in chest of hero"], ears.heard);
    }

    /// <summary>
    /// The other zone and the hero moved to the Select layer must stay unheard. The solid object
    /// has two boxes and no body, so it is reported once per box and without an owner.
    /// </summary>
    [Fact]
    public void Keeps_apart_what_has_nothing_to_do_with_each_other()
    {
        var (_, ears) = Zone();
        Zone();
        var marked = Hero();
        marked.SetLayerBelow(Select);
        var solid = Enter();
        solid.Add<BoxVolume>();
        solid.Add<BoxVolume>();
        Run(0.1f, 0.02f);
        Assert.Equal(["in object", "in object"], ears.heard.Where(h => h != "stay"));
    }

    [Fact]
    public void A_listener_may_destroy_what_touches_it()
    {
        var (zone, ears) = Zone();
        var first = Hero();
        var second = Hero();
        // Both heroes vanish during the first enter, so the second one's enter, already due in
        // that step, must be dropped, and no stay or exit may follow.
        ears.onEnter = () => { first.DestroyNow(); second.DestroyNow(); };
        Run(0.1f, 0.02f);
        Assert.Single(ears.heard);
        Assert.Empty(problems);
    }
}
