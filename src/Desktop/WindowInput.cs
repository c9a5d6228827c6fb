namespace Desktop;

using System.Numerics;
using System.Text;
using Engine;
using Raylib_cs;

/// <summary>Hands the window's keys, pointer, wheel and typed characters to the engine.</summary>
internal static class WindowInput
{
    private static readonly (KeyboardKey, Key)[] Keys =
    [
        (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down), (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right),
        (KeyboardKey.Enter, Key.Confirm), (KeyboardKey.KpEnter, Key.Confirm), (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Menu, Key.Menu),
        (KeyboardKey.RightControl, Key.Menu), (KeyboardKey.Home, Key.Home), (KeyboardKey.Pause, Key.Pause), (KeyboardKey.Backspace, Key.Backspace),
        (KeyboardKey.Delete, Key.Delete), (KeyboardKey.End, Key.End), (KeyboardKey.Tab, Key.Tab), (KeyboardKey.F1, Key.F1),
    ];

    private static readonly (KeyboardKey, Key)[] WithControl =
        [(KeyboardKey.C, Key.Copy), (KeyboardKey.V, Key.Paste), (KeyboardKey.X, Key.Cut), (KeyboardKey.A, Key.SelectAll)];

    private static readonly (GamepadButton, Key)[] Buttons =
    [
        (GamepadButton.LeftFaceUp, Key.Up), (GamepadButton.LeftFaceDown, Key.Down), (GamepadButton.LeftFaceLeft, Key.Left),
        (GamepadButton.LeftFaceRight, Key.Right),
        (GamepadButton.RightFaceDown, Key.PadConfirm), (GamepadButton.RightFaceRight, Key.PadBack), (GamepadButton.MiddleRight, Key.PadMenu),
    ];

    /// <summary>Off while a list is played, whose pointer the real one would lift in the next frame.</summary>
    public static bool HeedsPointer { get; set; } = true;

    public static void Feed()
    {
        if (HeedsPointer) FeedPointer();
        // The queue also has the keys that are up again already.
        for (int struck = Raylib.GetKeyPressed(); struck != 0; struck = Raylib.GetKeyPressed())
            foreach (var (key, meaning) in Keys)
            {
                if ((int)key != struck) continue;
                Input.FeedKey(meaning, true);
                if (Raylib.IsKeyUp(key)) Input.FeedKey(meaning, false);
            }
        foreach (var (key, meaning) in Keys)
            if (Raylib.IsKeyReleased(key)) Input.FeedKey(meaning, false);
        bool hasControl = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl)
            || Raylib.IsKeyDown(KeyboardKey.LeftSuper) || Raylib.IsKeyDown(KeyboardKey.RightSuper);
        foreach (var (key, meaning) in WithControl)
        {
            if (hasControl && Raylib.IsKeyPressed(key)) Input.FeedKey(meaning, true);
            if (Raylib.IsKeyReleased(key)) Input.FeedKey(meaning, false);
        }
        if (Raylib.IsGamepadAvailable(0))
            foreach (var (button, meaning) in Buttons)
            {
                if (Raylib.IsGamepadButtonPressed(0, button)) Input.FeedKey(meaning, true);
                if (Raylib.IsGamepadButtonReleased(0, button)) Input.FeedKey(meaning, false);
            }
        for (int typed = Raylib.GetCharPressed(); typed != 0; typed = Raylib.GetCharPressed())
            if (Rune.IsValid(typed)) Input.FeedText(new Rune(typed).ToString());
    }

    private static void FeedPointer()
    {
        // The window counts from the top, and on macOS in its own units; the engine in pixels from the bottom.
        var mouse = Raylib.GetMousePosition();
        var scale = OperatingSystem.IsMacOS()
            ? Screen.Size / new Vector2(Math.Max(1, Raylib.GetScreenWidth()), Math.Max(1, Raylib.GetScreenHeight())) : Vector2.One;
        var pixel = new Vector2(mouse.X * scale.X, Screen.Height - mouse.Y * scale.Y);
        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) Input.FeedPointer(pixel, true);
        Input.FeedPointer(pixel, Raylib.IsMouseButtonDown(MouseButton.Left));
        var wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != Vector2.Zero) Input.FeedWheel(wheel);
    }
}
