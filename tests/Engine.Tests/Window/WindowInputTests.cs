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
    public void Shortcuts_of_the_system_are_not_the_games(SDL_Keymod held, bool isHeard)
    {
        using var game = new Headless();
        var input = new WindowInput(game.App.Input, game.App.Screen);
        var e = new SDL_Event { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_UP, mod = held, down = true } };
        input.Handle(e, 1);
        game.Step();
        Assert.Equal(isHeard, game.App.Input.WasPressed(Key.Up));
    }
}
