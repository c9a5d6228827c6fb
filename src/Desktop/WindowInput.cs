namespace Desktop;

using System.Numerics;
using Engine;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_Keycode;

/// <summary>Hands keys, pointer, wheel and typed text to the engine, one event after the other.</summary>
internal static unsafe class WindowInput
{
    /// <summary>Off while a list is played, whose pointer the real one would lift in the next frame.</summary>
    public static bool HeedsPointer { get; set; } = true;

    /// <summary>
    /// The button was released while the window was minimised, and SDL believes that it is still held: it won't tell of the next press,
    /// only of what follows it.
    /// </summary>
    private static bool missesPress;

    /// <param name="density">Pixels to the window's own unit.</param>
    public static void Take(in SDL_Event next, float density)
    {
        switch (next.Type)
        {
            case SDL_EVENT_MOUSE_MOTION when HeedsPointer:
                FeedPointer(PixelAt(next.motion.x, next.motion.y, density), isHeld: null);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP when HeedsPointer && next.button.Button == SDLButton.SDL_BUTTON_LEFT:
                FeedPointer(PixelAt(next.button.x, next.button.y, density), next.button.down);
                break;
            case SDL_EVENT_MOUSE_WHEEL when HeedsPointer:
                Input.FeedWheel(new(-next.wheel.x, next.wheel.y));
                break;
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP:
                Input.FeedKey(MeaningOf(next.key), next.key.down, next.key.repeat);
                if (InputField.Focused is { kind: InputKind.Password } && LetterOf(next.key) is { } letter) Input.FeedText(letter);
                break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP:
                Input.FeedKey(MeaningOf(next.gbutton.Button), next.gbutton.down);
                break;
            case SDL_EVENT_GAMEPAD_ADDED:
                SDL3.SDL_OpenGamepad(next.gdevice.which);
                break;
            case SDL_EVENT_TEXT_EDITING:
                Input.FeedUnfinished(next.edit.GetText() ?? "");
                break;
            case SDL_EVENT_TEXT_INPUT:
                Input.FeedText(next.text.GetText() ?? "");
                break;
            case SDL_EVENT_WINDOW_FOCUS_LOST when HeedsPointer:
                Input.FeedFocusLost();
                break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED:
                missesPress = IsHeld(SDL3.SDL_GetMouseState(null, null)) && !IsHeld(SDL3.SDL_GetGlobalMouseState(null, null));
                break;
        }
    }

    /// <param name="isHeld">Null for a mere movement.</param>
    private static void FeedPointer(Vector2 pixel, bool? isHeld)
    {
        if (missesPress && (isHeld is not null || IsHeld(SDL3.SDL_GetGlobalMouseState(null, null))))
        {
            missesPress = false;
            Input.FeedPointer(pixel, true);
        }
        Input.FeedPointer(pixel, isHeld);
    }

    private static bool IsHeld(SDL_MouseButtonFlags buttons) => buttons.HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_LMASK);

    /// <summary>The window counts in its own units from the top, the engine in pixels from the bottom.</summary>
    private static Vector2 PixelAt(float x, float y, float density) => new(x * density, Screen.Height - y * density);

    private static Key MeaningOf(in SDL_KeyboardEvent struck)
    {
        // Whoever lifts the control key first has let go of both.
        bool hasControl = !struck.down || IsControlHeld(struck);
        return struck.key switch
        {
            SDLK_UP => Key.Up,
            SDLK_DOWN => Key.Down,
            SDLK_LEFT => Key.Left,
            SDLK_RIGHT => Key.Right,
            SDLK_RETURN or SDLK_KP_ENTER => Key.Confirm,
            SDLK_ESCAPE => Key.Escape,
            SDLK_APPLICATION or SDLK_RCTRL => Key.Menu,
            SDLK_HOME => Key.Home,
            SDLK_PAUSE => Key.Pause,
            SDLK_BACKSPACE => Key.Backspace,
            SDLK_DELETE => Key.Delete,
            SDLK_END => Key.End,
            SDLK_TAB => Key.Tab,
            SDLK_F1 => Key.F1,
            SDLK_C when hasControl => Key.Copy,
            SDLK_V when hasControl => Key.Paste,
            SDLK_X when hasControl => Key.Cut,
            SDLK_A when hasControl => Key.SelectAll,
            _ => Key.None,
        };
    }

    private static bool IsControlHeld(in SDL_KeyboardEvent struck) => (struck.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;

    /// <summary>What the key writes by itself. Passwords are typed so, without an input method.</summary>
    private static string? LetterOf(in SDL_KeyboardEvent struck)
    {
        if (!struck.down || IsControlHeld(struck)) return null;
        return SDL3.SDL_GetKeyFromScancode(struck.scancode, struck.mod, false) switch
        {
            SDLK_KP_0 => "0",
            >= SDLK_KP_1 and <= SDLK_KP_9 and var digit => $"{digit - SDLK_KP_1 + 1}",
            > SDLK_SPACE and < SDLK_DELETE and var letter => $"{(char)letter}",
            _ => null,
        };
    }

    private static Key MeaningOf(SDL_GamepadButton button) => button switch
    {
        SDL_GAMEPAD_BUTTON_DPAD_UP => Key.Up,
        SDL_GAMEPAD_BUTTON_DPAD_DOWN => Key.Down,
        SDL_GAMEPAD_BUTTON_DPAD_LEFT => Key.Left,
        SDL_GAMEPAD_BUTTON_DPAD_RIGHT => Key.Right,
        SDL_GAMEPAD_BUTTON_SOUTH => Key.PadConfirm,
        SDL_GAMEPAD_BUTTON_EAST => Key.PadBack,
        SDL_GAMEPAD_BUTTON_START => Key.PadMenu,
        _ => Key.None,
    };
}
