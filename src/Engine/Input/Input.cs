namespace Engine;

using System.Numerics;

/// <summary>Keys of a keyboard, a gamepad and a remote control, as far as the game knows them.</summary>
public enum Key
{
    None, Up, Down, Left, Right, Confirm, Escape, Menu, Home, Pause, Backspace, Delete, End, Tab, F1,
    PadConfirm, PadBack, PadMenu, Copy, Paste, Cut, SelectAll,
}

/// <summary>What the player pressed in this frame. The program feeds it before each frame; a test feeds it by hand.</summary>
public static class Input
{
    private static HashSet<Key>? held, pressed, released, nextPressed, nextReleased;
    private static bool pointerHeld, pointerWasHeld, nextPointerHeld, clickedBetween;

    /// <summary>Pixels from the lower left.</summary>
    public static Vector2 Pointer { get; private set; }
    public static Vector2 Wheel { get; private set; }
    public static string Typed { get; private set; } = "";

    private static Vector2 nextPointer, nextWheel;
    private static string nextTyped = "";
    private static float lastPress;

    /// <summary>Real seconds since the player pressed anything.</summary>
    public static float IdleTime => Clock.RealTime - lastPress;

    public static bool IsPointerHeld => pointerHeld;
    public static bool IsPointerPressed => pointerHeld && !pointerWasHeld;
    public static bool IsPointerReleased => !pointerHeld && pointerWasHeld;

    /// <summary>Fingers on the screen; the left mouse button is one.</summary>
    public static int TouchCount => pointerHeld ? 1 : 0;

    public static bool IsHeld(Key key) => held?.Contains(key) == true;
    public static bool IsPressed(Key key) => pressed?.Contains(key) == true;
    public static bool IsReleased(Key key) => released?.Contains(key) == true;

    public static void FeedPointer(Vector2 pixel, bool isHeld)
    {
        // A press and release between two frames still counts as both, one frame after the other.
        if (nextPointerHeld && !isHeld && !pointerHeld) clickedBetween = true;
        nextPointer = pixel;
        nextPointerHeld = isHeld;
    }

    public static void FeedWheel(Vector2 steps) => nextWheel += steps;
    public static void FeedText(string text) => nextTyped += text;

    public static void FeedKey(Key key, bool isDown)
    {
        if (isDown) (nextPressed ??= []).Add(key);
        else (nextReleased ??= []).Add(key);
    }

    internal static void NextFrame()
    {
        held ??= [];
        (pressed ??= []).Clear();
        (released ??= []).Clear();
        foreach (var key in nextPressed ??= [])
            if (held.Add(key)) pressed.Add(key);
        nextPressed.Clear();
        // One that went down and up between two frames is let go a frame later.
        foreach (var key in nextReleased ??= [])
            if (!pressed.Contains(key) && held.Remove(key)) released.Add(key);
        nextReleased.RemoveWhere(static k => !pressed!.Contains(k));

        pointerWasHeld = pointerHeld;
        pointerHeld = nextPointerHeld || clickedBetween;
        clickedBetween = false;
        Pointer = nextPointer;
        Wheel = nextWheel;
        nextWheel = Vector2.Zero;
        Typed = nextTyped;
        nextTyped = "";
        if (pointerHeld || held.Count > 0 || Typed.Length > 0) lastPress = Clock.RealTime;
    }

    internal static void Reset()
    {
        held = pressed = released = nextPressed = nextReleased = null;
        pointerHeld = pointerWasHeld = nextPointerHeld = clickedBetween = false;
        Pointer = Wheel = nextPointer = nextWheel = Vector2.Zero;
        Typed = nextTyped = "";
        lastPress = 0;
    }
}
