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

    public void Dispose() => World.Reset();
}
