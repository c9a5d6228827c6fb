namespace Tests.Battle;

using Engine;

/// <summary>Effects are shown, rest in the pool, and are shown again: a value of theirs has to take its course each time.</summary>
public abstract class EffectTest : IDisposable
{
    protected const float Step = 0.01f;

    protected readonly GameHost game = new();

    // Its requests would run out of time: here, frames don't wait for the wire.
    protected EffectTest() => game.PassStart();

    public virtual void Dispose() => game.Dispose();

    /// <summary>Plays one show, and tells where the value leaves its course.</summary>
    protected static IEnumerable<string> Deviations(Func<float> value, IEnumerable<(float Time, float Value)> course)
    {
        float now = 0;
        foreach (var (time, expected) in course)
        {
            for (; now < time - Step / 2; now += Step) World.Tick(Step);
            float found = value();
            if (!(MathF.Abs(found - expected) <= 0.04f * MathF.Max(1, expected))) yield return $"at {time} s it is {found}, not {expected}";
        }
    }
}
