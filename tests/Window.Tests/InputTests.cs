/*
 * Feeds SDL events to WindowInput.Take and reads the outcome from Input or from an input field
 * after World.Tick. Events only queue up until a tick, so each test ticks before it asserts. The
 * engine's state is static and shared, which is why the class belongs to a collection and resets
 * the world after each test.
 */
namespace Tests;

using System.Numerics;
using Desktop;
using Engine;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_Keycode;

/// <summary>What the system tells the window, handed to an engine without one.</summary>
[Collection("engine")]
public sealed class InputTests : IDisposable
{
    public InputTests() => Screen.SetSize(1000, 2000);

    [Fact]
    public void A_click_counts_in_pixels_where_it_was_made()
    {
        const float Density = 2;
        foreach (var type in (SDL_EventType[])[SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EVENT_MOUSE_BUTTON_UP])
            Take(new() { button = new() { type = type, button = (byte)SDLButton.SDL_BUTTON_LEFT, down = type == SDL_EVENT_MOUSE_BUTTON_DOWN, x = 100, y = 300 } });
        // Press, release and motion arrive within one frame but show in three successive ticks, so
        // a quick click is not lost and keeps its place. With density 2 and y counted from the
        // bottom, (100, 300) becomes (200, 2000 - 600) = (200, 1400).
        Take(new() { motion = new() { type = SDL_EVENT_MOUSE_MOTION, x = 400, y = 400 } });
        World.Tick(0.02f);
        Assert.Equal((true, new Vector2(200, 1400)), (Input.IsPointerPressed, Input.Pointer));
        World.Tick(0.02f);
        Assert.Equal((true, new Vector2(200, 1400)), (Input.IsPointerReleased, Input.Pointer));
        World.Tick(0.02f);
        Assert.Equal(new(800, 1200), Input.Pointer);

        static void Take(SDL_Event next) => WindowInput.Take(next, Density);
    }

    [Fact]
    public void Letters_are_keys_only_with_control()
    {
        Strike(SDLK_C, 0);
        Assert.False(Input.IsPressed(Key.Copy));
        Strike(SDLK_C, SDL_Keymod.SDL_KMOD_LCTRL);
        Assert.True(Input.IsPressed(Key.Copy));

        static void Strike(SDL_Keycode key, SDL_Keymod mod)
        {
            WindowInput.Take(new() { key = new() { type = SDL_EVENT_KEY_DOWN, key = key, mod = mod, down = true } }, 1);
            World.Tick(0.02f);
        }
    }

    [Fact]
    public void A_half_typed_word_ends_with_the_focus()
    {
        var field = Edit(InputKind.Plain);
        Input.FeedUnfinished("qi");
        World.Tick(0.02f);
        Assert.Equal("qi", field.label!.Value);
        WindowInput.Take(new() { window = new() { type = SDL_EVENT_WINDOW_FOCUS_LOST } }, 1);
        World.Tick(0.02f);
        Assert.Equal("", field.label.Value);
    }

    [Fact]
    public void Keys_write_a_password_by_themselves()
    {
        // No text event is sent: the characters come from the key's place and Shift alone.
        // Control+A and Tab write nothing, which leaves A, a, 1 and 0.
        var field = Edit(InputKind.Password);
        Strike(SDL_Scancode.SDL_SCANCODE_A, SDL_Keymod.SDL_KMOD_LSHIFT);
        Strike(SDL_Scancode.SDL_SCANCODE_A, 0);
        Strike(SDL_Scancode.SDL_SCANCODE_A, SDL_Keymod.SDL_KMOD_LCTRL);
        Strike(SDL_Scancode.SDL_SCANCODE_TAB, 0);
        Strike(SDL_Scancode.SDL_SCANCODE_KP_1, 0);
        Strike(SDL_Scancode.SDL_SCANCODE_KP_0, 0);
        World.Tick(0.02f);
        Assert.Equal("Aa10", field.Value);

        static void Strike(SDL_Scancode place, SDL_Keymod mod) =>
            WindowInput.Take(new() { key = new() { type = SDL_EVENT_KEY_DOWN, scancode = place, mod = mod, down = true } }, 1);
    }

    private static InputField Edit(InputKind kind)
    {
        var o = new SceneObject("Field");
        o.AddRect();
        var label = new SceneObject("Label", o);
        label.AddRect().SizeOffset = new(400, 80);
        label.Add<Text>();
        var field = o.Add<InputField>();
        field.kind = kind;
        // The field enters the world with its label and kind in place, and must be selected to
        // receive what is typed.
        UiInput.Select(World.Enter(o));
        return field;
    }

    public void Dispose() => World.Reset();
}
