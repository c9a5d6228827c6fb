/*
 * Measures a tick of a fight between thirteen figures, first with their bones written out and then
 * without. Run makes all fighters, then gives each a target, and only then ticks, because OnFrame
 * relies on the target. From there each Fighter steers itself, choosing between running and
 * striking. The static list All ties Run to the fighters and, like the World, outlives the run
 * unless it is cleared.
 */
namespace Benchmarks;

using System.Numerics;
using Desktop;
using Engine;

/// <summary>Five against eight on the road: walking, aiming, striking, with everything but the game's rules. Once seen, once not.</summary>
internal class MotionBenchmark : IBenchmark
{
    private const float Frame = 1 / 60f;

    private static readonly string[] figures = ["spear", "maiden", "archer", "fan", "drum", "raider", "guard", "bomber", "shaman", "raider", "guard",
        "raider", "tyrant"];

    public void Run()
    {
        World.Reset();
        WorldArt.Shipped = new WorldArt(Path.Combine(ShippedContent.Folder, "world"));
        var scene = new SceneObject("road");
        scene.Add<SceneryRenderer>().scenery = "bamboo";
        scene.Add<WalkableGround>();
        World.Enter(scene);
        for (int i = 0; i < figures.Length; i++) Fighter.Make(figures[i], isHero: i < 5, i);
        // This waits until both sides exist. Find takes the first match, so all heroes aim at
        // figure 5 and all enemies at figure 0.
        foreach (var fighter in Fighter.All) fighter.target = Fighter.All.Find(other => other.isHero != fighter.isHero && other.Host.Layer > 0);

        // One buffer serves all fighters, each overwriting the last, so it adds nothing to the
        // bytes per frame.
        var rows = new float[Skeleton.MaxBones * 12];
        var (seen, seenBytes) = Measure.Frame(() =>
        {
            World.Tick(Frame);
            foreach (var fighter in Fighter.All) fighter.figure.Poser!.WriteBones(fighter.figure.Host.ToWorld, rows);
        }, warmUp: 1800, frames: 600);
        var (unseen, unseenBytes) = Measure.Frame(static () => World.Tick(Frame), warmUp: 1800, frames: 600);
        // A frame has 16.67 ms: 0.5 ms seen prints as 3 percent of it, and 0.25 ms unseen as 67
        // times real time.
        Console.WriteLine($"motion: 13 fighters take {seen / (Frame * 1000):P1} of a frame at 60 a second ({seen:0.000} ms, {seenBytes:0} bytes);"
            + $" unseen, the fight runs {Frame * 1000 / unseen:0} times as fast as real time ({unseenBytes:0} bytes a frame)");
        Fighter.All.Clear();
        World.Reset();
    }

    private sealed class Fighter : Component
    {
        internal static readonly List<Fighter> All = [];
        private static readonly int sight = LayerNames.Mask("wall", "door");

        internal bool isHero;
        internal Fighter? target;
        internal FigureRenderer figure = null!;
        private Animator animator = null!;
        private NavAgent agent = null!;
        private readonly NavPath path = new();
        private SceneObject strike = null!;
        private int number;
        private bool isRunning;

        internal static void Make(string name, bool isHero, int number)
        {
            // Heroes 0 to 4 stand in a line at z -2; enemies 5 to 9 at z 7 and 10 to 12 at z 8.
            var body = new SceneObject(name) { Layer = isHero ? 8 : 9, LocalPosition = new(number % 5 - 2, 0, isHero ? -2 : 6 + number / 5) };
            body.Add<Body>();
            body.Add<CapsuleVolume>().radius = 0.4f;
            var fighter = body.Add<Fighter>();
            fighter.agent = body.Add<NavAgent>();
            var shape = new SceneObject("figure", body);
            fighter.figure = shape.Add<FigureRenderer>();
            fighter.figure.figure = name;
            fighter.animator = shape.Add<Animator>();
            fighter.isHero = isHero;
            fighter.number = number;

            fighter.strike = new SceneObject("strike", body) { Active = false, Layer = 10, LocalPosition = new(0, 1, 1) };
            fighter.strike.Add<SphereVolume>().trigger = true;
            fighter.strike.Add<Particles>();
            World.Enter(body);
            All.Add(fighter);
        }

        /// <summary>
        /// The goal changes in blocks of 300 frames, and the number shifts the blocks, so only
        /// about a third of the fighters run off at once. In frame 600 fighter 1 has (2 + 1) % 3 =
        /// 0 and heads for x -2, z -6; fighter 2 goes for its target.
        /// </summary>
        protected override void OnFrame()
        {
            // Now and then everybody runs somewhere else, so that the fight never settles.
            var goal = (Clock.Frame / 300 + number) % 3 == 0 ? new Vector3(number % 7 - 3, 0, Clock.Frame / 300 % 20 - 8) : target!.Host.Position;
            float distance = Vector3.Distance(goal, Host.Position);
            // The distance is tested first, so a ray is cast only by those already near. A wall or
            // door in between keeps a fighter running.
            if (distance < 1.5f && !Physics.Raycast(Host.Position, goal - Host.Position, distance, sight))
            {
                if (isRunning)
                {
                    isRunning = false;
                    agent.IsStopped = true;
                    animator.SetBool("run", false);
                }
                // Only from standing, or a strike under way would start again in each frame.
                if (animator.State == "stand") animator.CrossFade("attack1", 0.08f);
            }
            else if ((Clock.Frame + number) % 20 == 0)
            {
                if (!isRunning)
                {
                    isRunning = true;
                    animator.SetBool("run", true);
                }
                // Each fighter gets here at most once in 20 frames, in a frame set by its number,
                // which spreads the path searches out.
                if (agent.CalculatePath(goal, path)) agent.SetPath(path);
            }
        }

        /// <summary>
        /// Switched off first, because a strike still on from the last attack would otherwise see
        /// no change.
        /// </summary>
        private void OnAttack()
        {
            strike.Active = false;
            strike.Active = true;
        }
    }
}
