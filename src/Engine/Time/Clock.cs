namespace Engine;

/// <summary>The one clock. Game time stops with the time scale, real time never does.</summary>
public static class Clock
{
    public const float PhysicsStep = 0.02f;
    private const float LongestGameFrame = 1 / 3f;

    private static double gameTime, realTime, sceneStart;
    private static int sceneStartFrame;

    public static int Frame { get; private set; }

    /// <summary>Frames since the current scene was loaded. What decides a fight counts by its scene, so that it goes the same way whenever it begins.</summary>
    public static int SceneFrame => Frame - sceneStartFrame;

    /// <summary>Seconds of this frame in game time.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds of this frame whatever the time scale.</summary>
    public static float RealDelta { get; private set; }

    public static float GameTime => (float)gameTime;
    public static float RealTime => (float)realTime;

    /// <summary>Game seconds since the current scene was loaded.</summary>
    public static float SceneTime => (float)(gameTime - sceneStart);

    internal static double ExactGameTime => gameTime;
    internal static double ExactRealTime => realTime;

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
        realTime += seconds;
        gameTime += Delta;
    }

    internal static void SceneChanged()
    {
        sceneStart = gameTime;
        sceneStartFrame = Frame;
    }

    internal static void Reset()
    {
        gameTime = realTime = sceneStart = 0;
        Frame = sceneStartFrame = 0;
        Delta = RealDelta = 0;
        TimeScale = 1;
        provider = null;
    }
}
