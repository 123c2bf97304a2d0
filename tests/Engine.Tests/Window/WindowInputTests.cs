/*
 * Feeds hand-made SDL events to WindowInput and reads the effect from the input of a headless
 * game. Each test handles an event, steps the game, and then looks at what that frame heard.
 */
using SDL;

namespace Twinsight.Engine.Tests.Window;

public sealed class WindowInputTests
{
    [Theory]
    [InlineData(SDL_Keymod.SDL_KMOD_NONE, true)]
    [InlineData(SDL_Keymod.SDL_KMOD_LSHIFT, true)]
    [InlineData(SDL_Keymod.SDL_KMOD_LGUI, false)]
    [InlineData(SDL_Keymod.SDL_KMOD_RCTRL, false)]
    [InlineData(SDL_Keymod.SDL_KMOD_LALT, false)]
    public void Keys_pressed_with_a_system_modifier_are_ignored(SDL_Keymod held, bool isHeard)
    {
        using var game = new Headless();
        var input = new WindowInput(game.App.Input, game.App.Screen);
        var e = new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_UP, mod = held, down = true } };
        input.Handle(e, 1);
        game.Step();
        Assert.Equal(isHeard, game.App.Input.WasPressed(Key.Up));
    }
    [Theory]
    [InlineData(4, 1, 1)]
    [InlineData(90, 0, 2)]
    [InlineData(0, 100, 2)]
    public void Two_clicks_within_milliseconds_in_the_same_place_count_as_one(int after, int aside, int clicks)
    {
        using var game = new Headless();
        var input = new WindowInput(game.App.Input, game.App.Screen);
        int heard = 0;
        // SDL counts timestamps in nanoseconds, so the gap in milliseconds is multiplied by
        // 1,000,000. Both events of a click share one timestamp, as the time moves on only after
        // the release.
        ulong now = 1_000_000_000;
        for (int i = 0; i < 2; i++, now += (ulong)after * 1_000_000)
        {
            foreach (bool isDown in new[] { true, false })
            {
                var type = isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
                input.Handle(new SDL_Event { button = new() { type = type, button = 1, down = isDown, timestamp = now, x = i * aside } }, 1);
                // Stepping after each single event gives a press a frame of its own, so that two
                // presses can be counted as two. With 4 ms and 1 pixel between them, only the
                // first is heard.
                game.Step();
                if (game.App.Input.HasTouchStarted) heard++;
            }
        }
        Assert.Equal(clicks, heard);
    }
}
