/*
 * Proves that a running scene allocates no managed memory once it has warmed up. Six walkers
 * combine navigation, animation, physics, tweens, particles and a routine, and Frame ticks the
 * world and fills one shared mesh. The measurement counts only if things really happened, so the
 * attacks and contacts gathered by Walker are checked afterwards.
 */
namespace Tests;

using System.Collections;
using Engine;

public sealed class SteadyFrameTests : EngineTest
{
    private sealed class Walker : Component, IContactStay
    {
        /// <summary>
        /// Kept and refilled for each new route, since a new path per route would show up as
        /// garbage.
        /// </summary>
        private readonly NavPath path = new();
        internal int touched, attacks;

        /// <summary>
        /// The endless routine puts the resuming of routines under the measurement too.
        /// </summary>
        protected internal override void OnStarted() => this.StartRoutine(Watch());

        private static IEnumerator Watch()
        {
            while (true) yield return null;
        }

        protected internal override void OnFrame()
        {
            var agent = this.Get<NavAgent>()!;
            // Near its goal the walker turns to the point mirrored through the origin, so it keeps
            // crossing the arena: from (2, 0, 4) to (-2, 0, -4).
            if (agent.RemainingDistance < 0.5f && agent.CalculatePath(-Host.Position, path)) agent.SetPath(path);
            var animator = this.Get<Animator>()!;
            if (animator.State == "stand") animator.CrossFade("attack1", 0.08f);
        }

        private void OnAttack() => attacks++;
        public void OnContactStay(Contact contact) => touched++;
    }

    [Fact]
    public void Everything_that_moves_goes_on_without_garbage()
    {
        WorldArt.Shipped ??= new WorldArt(ContentFolder.Of("world"));
        var ground = new SceneObject("ground");
        ground.Add<SceneryRenderer>().scenery = "arena";
        ground.Add<WalkableGround>();
        World.Enter(ground);
        var camera = Enter("camera", new(0, 10, -10)).Add<Camera>();
        var walkers = new List<Walker>();
        for (int i = 0; i < 6; i++)
        {
            var o = Enter("walker", new(i - 2.5f, 0, 4));
            o.Add<FigureRenderer>().figure = "spear";
            o.Add<Animator>();
            o.Add<NavAgent>();
            o.Add<Body>();
            o.Add<CapsuleVolume>().trigger = true;
            o.Add<Trail>();
            o.Add<Particles>();
            o.Add<TweenScale>().to = new(1.1f);
            o.Get<TweenScale>()!.loop = TweenLoop.PingPong;
            walkers.Add(o.Add<Walker>());
        }
        var mesh = new FlatMesh();
        void Frame()
        {
            World.Tick(1 / 60f);
            // Without clearing, the mesh could grow from frame to frame and would have to
            // allocate.
            mesh.Clear();
            for (int i = 0; i < walkers.Count; i++)
            {
                walkers[i].Get<Particles>()!.Fill(mesh, camera);
                walkers[i].Get<Trail>()!.Fill(mesh, camera);
            }
        }
        // These 20 seconds of game time let buffers grow and first-use work finish before counting
        // starts; the 600 frames after them must add nothing.
        for (int i = 0; i < 1200; i++) Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 600; i++) Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(walkers.TrueForAll(w => w.attacks > 10));
        Assert.Contains(walkers, w => w.touched > 0);
        Assert.Empty(problems);
    }
}
