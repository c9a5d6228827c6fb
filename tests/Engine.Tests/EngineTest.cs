namespace Tests;

using System.Numerics;
using Engine;

/// <summary>An empty running scene. The engine is one per process, so classes that step it run one after another.</summary>
[Collection("Engine")]
public abstract class EngineTest : IDisposable
{
    /// <summary>Warnings and errors logged so far.</summary>
    protected readonly List<string> problems = [];

    protected EngineTest()
    {
        World.Reset();
        Log.Written += Keep;
    }

    private void Keep(LogLevel level, string line)
    {
        if (level != LogLevel.Info) problems.Add(line);
    }

    public virtual void Dispose() => World.Reset();

    protected static SceneObject Enter(string name = "object", Vector3 at = default)
    {
        var o = new SceneObject(name) { LocalPosition = at };
        return World.Enter(o);
    }

    protected static void Run(float seconds, float step = 1 / 60f)
    {
        for (int frames = (int)MathF.Round(seconds / step); frames > 0; frames--) World.Tick(step);
    }
}
