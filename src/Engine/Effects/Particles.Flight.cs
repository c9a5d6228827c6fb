/*
 * Works out the flight of a particle system only when it is needed: OnFrame adds passing time to
 * waiting, and CatchUp turns that into short steps when Live, Emit, Stop, Simulate or Fill asks
 * for the state. Each step runs Fly, which ages, moves and drops particles, and then pays off debt
 * through Begin. The first count entries of live are those in the air, in no fixed order. Restart
 * sets up a fresh run and Halt ends one.
 */
namespace Engine;

using System.Numerics;

public sealed partial class Particles
{
    private enum Mode { Stopped, Playing, Paused }

    private const float LongestStep = 1 / 30f;

    private static int starts;

    [State] private Particle[] live = [];
    [State] private int count;
    [State] private Mode mode;
    /// <summary>
    /// Seconds worked out so far, seconds passed but not yet worked out, and new particles owed,
    /// whose fraction carries over to the next step.
    /// </summary>
    [State] private float time, waiting, debt;
    /// <summary>
    /// Must not be 0, since Chance would then give 0 for good; Restart sets the last bit for that.
    /// </summary>
    [State] private uint chance = 1;
    /// <summary>No new ones come, since this time.</summary>
    [State] private bool isEnding;
    [State] private float endedAt;

    public bool IsPlaying => mode == Mode.Playing;
    public bool IsPaused => mode == Mode.Paused;

    /// <summary>Nothing flies and nothing will, until it is played again.</summary>
    public bool IsStopped => mode == Mode.Stopped;

    /// <summary>Those in the air now. Writing to them counts until they are gone.</summary>
    public Span<Particle> Live
    {
        get
        {
            CatchUp();
            return live.AsSpan(0, count);
        }
    }

    /// <summary>Goes on after a pause, else plays from the start.</summary>
    /// <param name="below">Also all particle systems below this one; the same with the other calls.</param>
    public void Play(bool below = true)
    {
        if (below) Each(Host, static p => p.Play(below: false));
        else if (mode == Mode.Paused) mode = Mode.Playing;
        else if (mode == Mode.Stopped) Restart();
        else if (isEnding)
        {
            isEnding = false;
            time = 0;
            debt = burst;
        }
    }

    public void Pause(bool below = true)
    {
        if (below) Each(Host, static p => p.Pause(below: false));
        else if (mode == Mode.Playing) mode = Mode.Paused;
    }

    /// <summary>No new ones come; those in the air fly on to their end.</summary>
    public void Stop(bool below = true)
    {
        if (below)
        {
            Each(Host, static p => p.Stop(below: false));
            return;
        }
        // Time that passed before the stop still brings its particles, so it is worked out before
        // isEnding shuts them off.
        CatchUp();
        isEnding = true;
        endedAt = time;
        if (count == 0) Halt();
    }

    public void Clear(bool below = true)
    {
        if (below) Each(Host, static p => p.Clear(below: false));
        else
        {
            count = 0;
            // Otherwise the next look would work out the dropped time and fill the air again.
            waiting = 0;
        }
    }

    /// <summary>Moves on by some seconds at once and pauses there.</summary>
    /// <param name="restart">From the start instead of from now.</param>
    public void Simulate(float seconds, bool restart = false, bool below = true)
    {
        if (below)
        {
            SimulateAll(Host, seconds, restart);
            return;
        }
        if (restart) Restart();
        CatchUp();
        waiting = MathF.Max(0, seconds);
        CatchUp();
        mode = Mode.Paused;
    }

    /// <summary>Adds one at a place in the world; everything else follows the settings.</summary>
    public void Emit(Vector3 at)
    {
        // First the old time, or the new particle would age by seconds from before it began.
        CatchUp();
        if (mode == Mode.Stopped) Restart();
        if (count >= maxCount) return;
        Begin(0);
        live[count - 1].position = inWorld ? at : Host.PointToLocal(at);
    }

    private static void SimulateAll(SceneObject o, float seconds, bool restart)
    {
        foreach (var c in o.components)
            if (c is Particles p && p.Exists()) p.Simulate(seconds, restart, below: false);
        foreach (var child in o.children) SimulateAll(child, seconds, restart);
    }

    private static void Each(SceneObject o, Action<Particles> call)
    {
        foreach (var c in o.components)
            if (c is Particles p && p.Exists()) call(p);
        foreach (var child in o.children) Each(child, call);
    }

    private void Restart()
    {
        count = 0;
        time = 0;
        waiting = 0;
        debt = burst;
        isEnding = false;
        chance = (uint)(seed != 0 ? seed : ++starts) * 2654435761 | 1;
        mode = Mode.Playing;
    }

    private void Halt()
    {
        mode = Mode.Stopped;
        count = 0;
        waiting = 0;
    }

    protected internal override void OnFrame()
    {
        if (mode != Mode.Playing) return;
        waiting += Clock.Delta;
        // Judged by the clock alone, so that an effect nobody looks at ends too. Stopped at 3 with
        // a longest life of 1, it halts once the time passes 4.
        if ((isEnding || !loops) && time + waiting > (isEnding ? endedAt : duration) + life.Max) Halt();
    }

    /// <summary>Works out what has happened since somebody last looked.</summary>
    private void CatchUp()
    {
        if (waiting <= 0) return;
        // Whatever began longer ago than a life is gone by now.
        float unseen = waiting - life.Max - LongestStep;
        // With a longest life of 1 and 5 seconds waiting, about 3.97 are skipped and 1.03 worked
        // out. Older debt goes too, as its particles would be dead.
        if (unseen > 0)
        {
            count = 0;
            debt = 0;
            time += unseen;
            waiting -= unseen;
        }
        while (waiting > 0)
        {
            float step = MathF.Min(waiting, LongestStep);
            waiting = waiting <= LongestStep ? 0 : waiting - step;
            Step(step);
        }
    }

    private void Step(float seconds)
    {
        // Before the new ones begin, since Begin already moves those by their own age.
        Fly(seconds);
        float before = time;
        time += seconds;
        if (isEnding) return;
        if (!loops && before >= duration) return;
        if (loops && duration > 0 && (int)(time / duration) > (int)(before / duration)) debt += burst;
        if (!emits)
        {
            debt = 0;
            return;
        }
        debt += rate * seconds;
        // Debt is paid even when the air is full, so no backlog forms. At rate 10 and steps of
        // 1/30 it grows by a third, about one particle every three steps. The random age spreads
        // them over the step.
        for (; debt >= 1; debt--)
            if (count < maxCount) Begin(Chance() * seconds);
    }

    private void Fly(float seconds)
    {
        // Exponential, so that two half steps slow as much as a whole one.
        float kept = drag > 0 ? MathF.Exp(-drag * seconds) : 1;
        var fall = new Vector3(0, -gravity * seconds, 0);
        // Local velocities need the fall turned into the object's frame, so that it still points
        // down in the world.
        if (gravity != 0) fall = inWorld ? fall * Host.Scale.Y : Vector3.Transform(fall, Quaternion.Conjugate(Host.Rotation));
        // Backwards, because the last one fills the gap of a dead one and has already been moved
        // in this step.
        for (int i = count - 1; i >= 0; i--)
        {
            ref var p = ref live[i];
            p.age += seconds;
            if (p.age >= p.life)
            {
                p = live[--count];
                continue;
            }
            p.velocity = p.velocity * kept + fall;
            p.position += p.velocity * seconds;
            p.rotation += p.spin * seconds;
        }
    }

    private void Begin(float age)
    {
        if (live.Length < maxCount) Array.Resize(ref live, maxCount);
        var offset = new Vector3(Chance() - 0.5f, Chance() - 0.5f, Chance() - 0.5f) * area;
        if (radius.Max > 0)
        {
            var (sin, cos) = MathF.SinCos(Chance() * MathF.Tau);
            offset += new Vector3(cos, 0, sin) * radius.At(Chance());
        }
        var way = outwards && offset.LengthSquared() > 1e-9f ? Vector3.Normalize(offset) : Around(direction, outwards ? 180 : angle);
        var velocity = way * startSpeed.At(Chance());
        if (inWorld)
        {
            offset = Host.PointToWorld(offset);
            velocity = Vector3.TransformNormal(velocity, Host.ToWorld);
        }
        live[count++] = new Particle
        {
            position = offset + velocity * age,
            velocity = velocity,
            age = age,
            life = MathF.Max(0.01f, life.At(Chance())),
            startSize = startSize.At(Chance()),
            rotation = startRotation.At(Chance()),
            spin = spin.At(Chance()),
            startColor = startColor,
        };
    }

    /// <summary>A direction within some degrees of another, evenly spread over the cap.</summary>
    private Vector3 Around(Vector3 middle, float degrees)
    {
        if (middle.LengthSquared() < 1e-9f) middle = Vector3.UnitY;
        middle = Vector3.Normalize(middle);
        // The cosine is drawn evenly, which spreads directions evenly over a sphere: 180 degrees
        // gives -1 to 1, 0 gives only the middle.
        float cos = 1 - Chance() * (1 - MathF.Cos(Math.Clamp(degrees, 0, 180) * MathF.PI / 180)), sin = MathF.Sqrt(MathF.Max(0, 1 - cos * cos));
        // The helper axis must not be parallel to the middle, or the cross product would be zero.
        var aside = Vector3.Normalize(Vector3.Cross(middle, MathF.Abs(middle.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        var (s, c) = MathF.SinCos(Chance() * MathF.Tau);
        return middle * cos + (aside * c + Vector3.Cross(middle, aside) * s) * sin;
    }

    /// <summary>Its own numbers, so that what is seen never changes how a fight goes.</summary>
    private float Chance()
    {
        chance ^= chance << 13;
        chance ^= chance >> 17;
        chance ^= chance << 5;
        // The upper 24 bits divided by 2 to the 24th: from 0 up to but not including 1, exact in a
        // float.
        return (chance >> 8) / 16777216f;
    }
}
