namespace Engine;

using System.Numerics;

/// <summary>Keys of a keyboard, a gamepad and a remote control, as far as the game knows them.</summary>
public enum Key
{
    None, Up, Down, Left, Right, Confirm, Escape, Menu, Home, Pause, Backspace, Delete, End, Tab, F1,
    PadConfirm, PadBack, PadMenu, Copy, Paste, Cut, SelectAll,
}

/// <summary>What the player pressed in this frame. The program feeds what happens to the window, in its order; a test feeds it by hand.</summary>
public static class Input
{
    private static readonly Queue<Happening> coming = new();
    private static readonly HashSet<Key> held = [], pressed = [], released = [];
    private static bool pointerHeld, pointerWasHeld;
    private static Vector2 nextWheel;
    private static double lastPress;

    /// <summary>Pixels from the lower left.</summary>
    public static Vector2 Pointer { get; private set; }
    public static Vector2 Wheel { get; private set; }

    /// <summary>Real seconds since the player pressed anything.</summary>
    public static float IdleTime => (float)(Clock.RealTime - lastPress);

    public static bool IsPointerHeld => pointerHeld;
    public static bool IsPointerPressed => pointerHeld && !pointerWasHeld;
    public static bool IsPointerReleased => !pointerHeld && pointerWasHeld;

    /// <summary>Fingers on the screen; the left mouse button is one.</summary>
    public static int TouchCount => pointerHeld ? 1 : 0;

    /// <summary>While a text is edited, keys are its own: nobody else hears of them.</summary>
    public static bool IsHeld(Key key) => held.Contains(key);
    public static bool IsPressed(Key key) => pressed.Contains(key);
    public static bool IsReleased(Key key) => released.Contains(key);

    /// <param name="isHeld">Null: as before.</param>
    public static void FeedPointer(Vector2 pixel, bool? isHeld = null) => coming.Enqueue(new() { Place = pixel, IsDown = isHeld });

    /// <summary>The player has turned to another window. Nobody tells of the release of what he holds, nor of the end of a half-typed word.</summary>
    public static void FeedFocusLost() => coming.Enqueue(new() { IsFocusLost = true });

    public static void FeedWheel(Vector2 steps) => nextWheel += steps;

    /// <param name="isRepeat">The key has been down for a while, which strikes again in a text only.</param>
    public static void FeedKey(Key key, bool isDown, bool isRepeat = false)
    {
        if (key != Key.None) coming.Enqueue(new() { Key = key, IsDown = isDown, IsRepeat = isRepeat });
    }

    public static void FeedText(string text) => coming.Enqueue(new() { Text = text });

    /// <summary>What an input method has put together so far of the text to come.</summary>
    public static void FeedUnfinished(string text) => coming.Enqueue(new() { Text = text, IsUnfinished = true });

    private readonly record struct Happening
    {
        public Vector2? Place { get; init; }
        public string? Text { get; init; }
        public bool IsUnfinished { get; init; }
        public Key Key { get; init; }
        public bool? IsDown { get; init; }
        public bool IsRepeat { get; init; }
        public bool IsFocusLost { get; init; }

        /// <summary>A frame knows one state of the pointer and of each key, so that even the shortest press is one. A text takes all at once.</summary>
        public bool FitsFrame => pointerHeld == pointerWasHeld && (InputField.Focused is not null || !pressed.Contains(Key) && !released.Contains(Key));
    }

    internal static void NextFrame()
    {
        pressed.Clear();
        released.Clear();
        pointerWasHeld = pointerHeld;
        Wheel = nextWheel;
        nextWheel = Vector2.Zero;
        while (coming.TryPeek(out var next) && next.FitsFrame) Take(coming.Dequeue());
        if (pointerHeld || held.Count > 0) lastPress = Clock.RealTime;
    }

    private static void Take(in Happening next)
    {
        var field = InputField.Focused;
        if (next.Place is { } place)
        {
            Pointer = place;
            pointerHeld = next.IsDown ?? pointerHeld;
            return;
        }
        if (next.IsFocusLost)
        {
            field?.Compose("");
            // Given up, not released: that would be a tap.
            pointerHeld = pointerWasHeld = false;
            UiInput.LetGo();
            return;
        }
        lastPress = Clock.RealTime;
        if (next.IsUnfinished) field?.Compose(next.Text!);
        else if (next.Text is { } text) field?.Type(text);
        else if (next.IsDown is true && field is not null) field.Strike(next.Key);
        else if (next.IsDown is true && !next.IsRepeat && held.Add(next.Key)) pressed.Add(next.Key);
        else if (next.IsDown is false && held.Remove(next.Key) && field is null) released.Add(next.Key);
    }

    internal static void Reset()
    {
        coming.Clear();
        held.Clear();
        pressed.Clear();
        released.Clear();
        pointerHeld = pointerWasHeld = false;
        Pointer = Wheel = nextWheel = Vector2.Zero;
        lastPress = 0;
    }
}
