/*
 * Tests the search for ways, and the agents that walk them, on small meshes of rectangles and on
 * the shipped scenes. Shapes are laid over one another in order, so a door put on a wall opens it.
 * Tests of the search ask a NavMesh directly; tests of walking set NavMesh.Current first, then
 * enter agents and let frames pass. AreaAt giving 0 is the sign, throughout, that a point is on
 * open ground.
 */
namespace Tests;

using System.Numerics;
using Engine;

public sealed class NavigationTests : EngineTest
{
    /// <summary>
    /// Expects the smaller x and z first and goes round the corners in order.
    /// </summary>
    private static NavShape Rect(float x0, float z0, float x1, float z1, int area = NavMesh.Ground) =>
        new([new(x0, z0), new(x1, z0), new(x1, z1), new(x0, z1)], area);

    /// <summary>Two rooms side by side with a door between them, and a pillar in the left one.</summary>
    private static NavMesh Rooms() => new(
    [
        Rect(-10, -5, 10, 5),
        Rect(-0.5f, -5, 0.5f, 5, NavMesh.Blocked),
        Rect(-0.5f, -1, 0.5f, 1, NavMesh.Door),
        Rect(-6, -2, -4, 2, NavMesh.Blocked),
    ], height: 2);

    private static NavAgent Walker(Vector3 at, float speed = 4)
    {
        var agent = Enter(at: at).Add<NavAgent>();
        agent.speed = speed;
        return agent;
    }

    /// <summary>Compared with a search over a fine grid, which is never shorter than the shortest way and at most 9 % longer.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Finds_the_shortest_way_between_any_obstacles(int seed)
    {
        var random = new Random(seed);
        // A polygon of 24 corners at radius 8 and a rectangle across it overlap as ground. The
        // blocked rectangles follow them in the list so as to lie on top.
        var shapes = new List<NavShape> { new([.. Enumerable.Range(0, 24)
            .Select(i => new Vector2(MathF.Cos(i * MathF.Tau / 24), MathF.Sin(i * MathF.Tau / 24)) * 8)], 0), Rect(-8, -2, 8, 2) };
        for (int i = 0; i < 9; i++)
        {
            float x = random.NextSingle() * 13 - 7, z = random.NextSingle() * 13 - 7;
            shapes.Add(Rect(x, z, x + 0.5f + random.NextSingle() * 3, z + 0.5f + random.NextSingle() * 3, NavMesh.Blocked));
        }
        var mesh = new NavMesh(shapes);
        var path = new NavPath();
        int reached = 0;
        for (int i = 0; i < 25; i++)
        {
            var from = Cell(random);
            var grid = Distances(mesh, from);
            var to = Cell(random);
            bool found = mesh.FindPath(Place(from), Place(to), 1, path);
            // Pairs the grid can't join prove nothing: it may miss a narrow gap that the mesh
            // finds. A blocked start gives an empty grid and is skipped here too.
            if (!grid.TryGetValue(to, out float least)) continue;
            Assert.True(found);
            reached++;
            float length = 0;
            for (int k = 1; k < path.Corners.Count; k++)
            {
                Vector3 a = path.Corners[k - 1], b = path.Corners[k];
                length += Vector3.Distance(a, b);
                // Samples each leg at steps of a fiftieth, so a corner cut through an obstacle
                // shows up.
                for (float s = 0; s <= 1; s += 0.02f) Assert.Equal(0, mesh.AreaAt(new(a.X + (b.X - a.X) * s, a.Z + (b.Z - a.Z) * s)));
            }
            // With steps in eight directions a grid's way is at most about 1.082 times the
            // straight one, and 0.3 allows for the coarse cells. A grid length of 10.9 permits 9.7
            // to 11.2.
            Assert.InRange(length, least / 1.09f - 0.3f, least + 0.3f);
        }
        // Keeps the test from passing because nearly all pairs were skipped.
        Assert.True(reached > 8);
    }

    private const float Step = 0.2f;
    /// <summary>
    /// The upper bound is left out, so cells run from -35 to 34, which Place turns into -7 to 6.8.
    /// </summary>
    private static (int x, int z) Cell(Random random) => (random.Next(-35, 35), random.Next(-35, 35));
    private static Vector3 Place((int x, int z) cell) => new(cell.x * Step, 0, cell.z * Step);

    /// <summary>
    /// Dijkstra's search. The queue hands out the cheapest cell first, so the first cost stored for
    /// a cell is final and later copies fail at TryAdd. A straight step costs 0.2, a slanting one
    /// about 0.283. Cells never reached are missing from the result.
    /// </summary>
    private static Dictionary<(int, int), float> Distances(NavMesh mesh, (int x, int z) from)
    {
        var best = new Dictionary<(int, int), float>();
        if (mesh.AreaAt(new(from.x * Step, from.z * Step)) != 0) return best;
        var open = new PriorityQueue<(int x, int z), float>();
        open.Enqueue(from, 0);
        while (open.TryDequeue(out var at, out float cost))
        {
            if (!best.TryAdd(at, cost)) continue;
            for (int dx = -1; dx <= 1; dx++)
                for (int dz = -1; dz <= 1; dz++)
                {
                    var next = (x: at.x + dx, z: at.z + dz);
                    // A slanting step needs both straight neighbours open as well, so the grid
                    // can't slip past the corner of an obstacle.
                    if (best.ContainsKey(next) || !Open(next) || !Open((at.x + dx, at.z)) || !Open((at.x, at.z + dz))) continue;
                    open.Enqueue(next, cost + Step * MathF.Sqrt(dx * dx + dz * dz));
                }
        }
        return best;

        // Also looks half a step further along x, so that a cell right before an obstacle counts
        // as closed.
        bool Open((int x, int z) c) => mesh.AreaAt(new(c.x * Step, c.z * Step)) == 0 && mesh.AreaAt(new((c.x + 0.5f) * Step, c.z * Step)) == 0;
    }

    [Theory]
    [InlineData(-1, true)]
    [InlineData(7, true)]
    [InlineData(1, false)]
    public void Passes_doors_only_when_the_mask_allows_it(int mask, bool passes)
    {
        // The wall runs the full depth, so the door is the one way across and the mask alone
        // decides. Mask 1 holds just the lowest bit, which is enough for ground but not for a
        // door.
        Assert.Equal(passes, Rooms().FindPath(new(-8, 2, 0), new(8, 2, 3), mask, new NavPath()));
    }

    [Fact]
    public void Finds_the_nearest_place_to_stand_on()
    {
        var mesh = Rooms();
        // The border at x = 10 is 30 away, beyond the reach of 20. From (28, 9) the corner (10, 5)
        // is about 18.4 away and is found.
        Assert.False(mesh.Nearest(new(40, 0, 0), 20, -1, out _));
        Assert.True(mesh.Nearest(new(28, 0, 9), 20, -1, out var corner));
        Assert.True(Vector3.Distance(corner, new(10, 2, 5)) < 0.05f);
        // This point lies inside the pillar, 0.2 from its side at x = -4, and is moved out to
        // there.
        Assert.True(mesh.Nearest(new(-4.2f, 0, 0.5f), 20, 1, out var beside));
        Assert.True(Vector3.Distance(beside, new(-4, 2, 0.5f)) < 0.05f);
        Assert.True(mesh.FindPath(corner, beside, -1, new NavPath()));
    }

    [Fact]
    public void Walks_around_things_arrives_and_keeps_the_ground_under_its_feet()
    {
        NavMesh.Current = Rooms();
        var agent = Walker(new(-9, 0, 0));
        agent.stoppingDistance = 0.5f;
        var path = new NavPath();
        Assert.True(agent.CalculatePath(new(-2, 0, 0), path));
        // SetPath lifts this hold: the agent walks in the loop below though nobody sets IsStopped
        // back.
        agent.IsStopped = true;
        agent.SetPath(path);
        // The agent keeps a way of its own, so emptying the caller's path doesn't shorten it.
        path.Clear();
        // Straight through it would be 7. Round the pillar's corners at z = 2 it is 3.6 + 2 + 2.8,
        // about 8.4.
        Assert.InRange(agent.RemainingDistance, 7.5f, 9);

        float remaining = agent.RemainingDistance;
        for (int i = 0; i < 240; i++)
        {
            World.Tick(1 / 60f);
            Assert.Equal(0, NavMesh.Current.AreaAt(new(agent.Host.Position.X, agent.Host.Position.Z)));
            // What remains may shrink by one frame's walk, 4 / 60, and must not grow beyond
            // rounding, so the agent neither jumps nor turns back.
            Assert.InRange(remaining - agent.RemainingDistance, -0.001f, 4 / 60f + 0.01f);
            remaining = agent.RemainingDistance;
        }
        Assert.Equal(0.5f, remaining, 0.01f);
        Assert.Equal(2, agent.Host.Position.Y);
        agent.ResetPath();
        Assert.Equal(0, agent.RemainingDistance);
    }

    [Theory]
    [InlineData(-6, 2)]
    [InlineData(-6.5f, 2.5f)]
    [InlineData(-3.7f, 2)]
    public void Gets_round_a_corner_in_which_somebody_stands(float x, float z)
    {
        NavMesh.Current = Rooms();
        // This one has no goal and stands on or close to a corner of the pillar, just where the
        // shortest way bends.
        Walker(new(x, 2, z));
        var agent = Walker(new(-9, 2, 0.5f));
        agent.SetDestination(new(-2, 2, 0.5f));
        for (int i = 0; i < 240; i++)
        {
            World.Tick(1 / 60f);
            Assert.Equal(0, NavMesh.Current.AreaAt(new(agent.Host.Position.X, agent.Host.Position.Z)));
        }
        Assert.True(Vector3.Distance(agent.Host.Position, new(-2, 2, 0.5f)) < 0.05f);
    }

    [Fact]
    public void Holds_when_stopped_and_goes_on_from_there()
    {
        NavMesh.Current = Rooms();
        var agent = Walker(new(-3, 2, 4));
        agent.SetDestination(new(-3, 2, -4));
        Run(0.5f);
        agent.IsStopped = true;
        var held = agent.Host.Position;
        Run(0.5f);
        Assert.Equal(held, agent.Host.Position);
        Assert.Equal(180, agent.Host.Angles.Y, 0.5f);
        // Released, the agent goes on to its old goal without being told again: half a second at
        // speed 4 is the 2 units checked below. With turnsCharacter off, the angles set here stay.
        agent.turnsCharacter = agent.IsStopped = false;
        agent.Host.Angles = Vector3.Zero;
        Run(0.5f);
        Assert.Equal(held.Z - 2, agent.Host.Position.Z, 0.001f);
        Assert.Equal(0, agent.Host.Angles.Y);
    }

    [Fact]
    public void Takes_over_what_others_write()
    {
        NavMesh.Current = Rooms();
        var agent = Walker(new(-9, 2, 0));
        Run(0.1f);
        // Somebody else moves the object, here into the air. Within a frame the agent accepts x
        // and z and puts it back on the ground at height 2.
        agent.Host.Position = new(-3, 6, 1);
        Run(1 / 60f);
        Assert.Equal(new Vector3(-3, 2, 1), agent.Host.Position);
        // Now inside the pillar, from which it has to be brought out to open ground.
        agent.Host.Position = new(-5, 2, 0.5f);
        Run(1 / 60f);
        Assert.Equal(0, NavMesh.Current.AreaAt(new(agent.Host.Position.X, agent.Host.Position.Z)));

        // Carried to the other side of the pillar, it still arrives.
        agent.Host.Position = new(-9, 2, 0);
        Run(0.1f);
        agent.SetDestination(new(-7, 2, 0));
        Run(0.1f);
        agent.Host.Position = new(-3, 2, 0);
        Run(4);
        Assert.True(Vector3.Distance(agent.Host.Position, new(-7, 2, 0)) < 0.05f);
    }

    [Fact]
    public void A_push_ends_at_the_border_and_slides_along_it()
    {
        NavMesh.Current = Rooms();
        var agent = Walker(new(-3, 2, 0));
        agent.Move(new(0, 0, 20));
        Assert.Equal(5, agent.Host.Position.Z, 0.05f);
        // Already at the border z = 5, the push loses its part along z and keeps the -2 along x,
        // from -3 to -5.
        agent.Move(new(-2, 0, 3));
        Assert.True(Vector3.Distance(agent.Host.Position, new(-5, 2, 5)) < 0.1f);
    }

    [Fact]
    public void Keeps_apart_by_radius_and_lets_those_without_one_through()
    {
        NavMesh.Current = new NavMesh([Rect(-20, -20, 20, 20)]);
        // Eight agents start 0.1 apart, well within one another, and have three seconds to spread.
        var crowd = Enumerable.Range(0, 8).Select(i => Walker(new(i * 0.1f, 0, 0))).ToList();
        Run(3);
        for (int i = 0; i < 8; i++)
            for (int k = 0; k < i; k++) Assert.True(Vector3.Distance(crowd[i].Host.Position, crowd[k].Host.Position) > 0.9f);

        var passing = Walker(new(-10, 0, 0));
        passing.SetDestination(new(10, 0, 0));
        Run(7);
        Assert.True(Vector3.Distance(passing.Host.Position, new(10, 0, 0)) < 0.1f);

        // Taken after the crowd has settled. The comparison is exact: an agent of radius 0 must
        // not move the others at all.
        var before = crowd.ConvertAll(a => a.Host.Position);
        passing.radius = 0;
        passing.SetDestination(new(-10, 0, 0));
        Run(7);
        Assert.Equal(before, crowd.ConvertAll(a => a.Host.Position));
    }

    [Fact]
    public void On_the_roads_there_is_a_way_between_any_two_places_also_at_their_edges()
    {
        WorldArt.Shipped ??= new WorldArt(ContentFolder.Of("world"));
        var road = new SceneObject("road");
        road.Add<SceneryRenderer>().scenery = "circuit";
        road.Add<WalkableGround>();
        World.Enter(road);
        // Entering an object with WalkableGround sets NavMesh.Current, so it can be read only from
        // here on.
        var (ground, random, path) = (NavMesh.Current!, new Random(1), new NavPath());
        Assert.True(ground.FindPath(new(2, 0, -6.5f), new(0, 0, 3), 7, path) && ground.FindPath(new(0, 0, 3), new(-2, 0, -6.5f), 7, path));
        for (int i = 0; i < 3000; i++)
        {
            // Sliding from one place towards another often ends at an edge, which is where a
            // search is most likely to lose its footing.
            Vector3 from = Anywhere(), to = ground.Slide(Anywhere(), Anywhere(), -1);
            Assert.True(ground.FindPath(from, to, 7, path), $"{from} to {to}");
        }

        Vector3 Anywhere()
        {
            // A random point may lie off the road, so the nearest place within 20 is taken;
            // finding none fails the test.
            Assert.True(ground.Nearest(new(random.NextSingle() * 40 - 20, 0, random.NextSingle() * 70 - 10), 20, -1, out var place));
            return place;
        }
    }

    [Fact]
    public void Every_fighting_scene_lets_its_fighters_meet()
    {
        WorldArt.Shipped ??= new WorldArt(ContentFolder.Of("world"));
        int places = 0;
        foreach (var name in WorldArt.Shipped.SceneNames)
        {
            var scene = WorldArt.Shipped.LoadScene(name);
            if (scene.Walkable.Count == 0 || scene.Spawns.Count == 0) continue;
            var o = new SceneObject(name);
            o.Add<SceneryRenderer>().scenery = name;
            o.Add<WalkableGround>();
            World.Enter(o);
            foreach (var spawn in scene.Spawns)
            {
                // Ways are sought from the first spawn. If it reaches all the others, they can
                // meet there.
                Assert.True(NavMesh.Current!.FindPath(scene.Spawns[0].At, spawn.At, 7, new NavPath()), $"{name}: {spawn.Name}");
                // Falls from height 30 to compare the ground that rays hit with the height the
                // scene states for it.
                var ray = new Ray(spawn.At with { Y = 30 }, -Vector3.UnitY);
                Assert.True(Physics.Raycast(ray, 100, LayerNames.Mask("t4m"), out var ground));
                Assert.Equal(scene.GroundHeight, ground.Point.Y, 0.001f);
                places++;
            }
            // The ray starts at height 90, just inside the far corner of the piece, and is 89
            // long. It ends at height 1, so the floor at 0 can't pass for a hit.
            foreach (var fading in o.AllBelow<PieceRenderer>())
                Assert.True(Physics.Raycast(new(fading.Mesh!.Max with { Y = 90 } - new Vector3(0.1f, 0, 0.1f), -Vector3.UnitY), 89, 1, out _));
            // Must come before the next scene enters, or its walls and ground would still answer
            // the next rays.
            o.DestroyNow();
            Assert.Null(NavMesh.Current);
        }
        // Scenes without ground or spawns are skipped above, so this makes sure that enough was
        // checked.
        Assert.True(places > 4);
    }
}
