namespace Engine;

/// <summary>The one clock. Game time stops with the time scale, real time never does.</summary>
public static class Clock
{
    public const float PhysicsStep = 0.02f;
    private const float LongestGameFrame = 1 / 3f;

    private static double sceneStart;
    private static int sceneStartFrame;

    public static int Frame { get; private set; }

    /// <summary>Frames since the current scene was loaded. What decides a fight counts by its scene, so that it goes the same way whenever it begins.</summary>
    public static int SceneFrame => Frame - sceneStartFrame;

    /// <summary>Seconds of this frame in game time.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds of this frame whatever the time scale.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Seconds since the start. The game may stay open for weeks, after which a float would count in steps longer than a frame.</summary>
    public static double GameTime { get; private set; }
    public static double RealTime { get; private set; }

    /// <summary>Game seconds since the current scene was loaded.</summary>
    public static double SceneTime => GameTime - sceneStart;

    /// <summary>Speed of game time: 0 holds the game while the interface goes on.</summary>
    public static float TimeScale { get; set => field = MathF.Max(0, value); } = 1;

    /// <summary>Where the device's date comes from; tests put their own clock here.</summary>
    public static TimeProvider Provider
    {
        get => provider ?? TimeProvider.System;
        set => provider = value;
    }
    private static TimeProvider? provider;

    /// <summary>The device's local date and time.</summary>
    public static DateTime Now => Provider.GetLocalNow().DateTime;

    internal static void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Delta = MathF.Min(seconds, LongestGameFrame) * TimeScale;
        RealTime += seconds;
        GameTime += Delta;
    }

    internal static void SceneChanged()
    {
        sceneStart = GameTime;
        sceneStartFrame = Frame;
    }

    internal static void Reset()
    {
        GameTime = RealTime = sceneStart = 0;
        Frame = sceneStartFrame = 0;
        Delta = RealDelta = 0;
        TimeScale = 1;
        provider = null;
    }
}
