namespace Engine;

using System.Numerics;

/// <summary>The window's drawable area in pixels. Set by whoever owns the window.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 1080;
    public static int Height { get; private set; } = 1920;
    public static Vector2 Size => new(Width, Height);

    /// <summary>Everything is shown at half of the size that it was drawn for, or less.</summary>
    public static bool IsSmall => Math.Max(Width, Height) <= 960;

    public static event Action? Resized;

    /// <summary>The next frame has to be drawn even if nobody looks: it leaves a picture that the game goes on to use.</summary>
    public static bool NeedsFrame { get; set; }

    /// <summary>The game works through many short steps, a frame each: not every frame has to be seen.</summary>
    public static bool IsHurrying { get; set; }

    public static void SetSize(int width, int height)
    {
        if (width <= 0 || height <= 0 || (width, height) == (Width, Height)) return;
        Width = width;
        Height = height;
        Handlers.Call(Resized);
    }
}
