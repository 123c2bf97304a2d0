using SDL;

namespace Twinsight.Engine;

/// <summary>Converts key combinations such as those for copy and paste to the engine's keys, depending on the operating system.</summary>
internal static class Shortcuts
{
    private const SDL_Keymod Control = SDL_Keymod.SDL_KMOD_CTRL, Option = SDL_Keymod.SDL_KMOD_ALT, Command = SDL_Keymod.SDL_KMOD_GUI;

    public static Key Find(SDL_Keycode key, SDL_Keymod held)
    {
        bool isMac = OperatingSystem.IsMacOS();
        if (IsHeldAlone(held, isMac ? Command : Control))
        {
            var asked = key switch
            {
                SDL_Keycode.SDLK_A => Key.SelectAll,
                SDL_Keycode.SDLK_X => Key.Cut,
                SDL_Keycode.SDLK_C => Key.Copy,
                SDL_Keycode.SDLK_V => Key.Paste,
                SDL_Keycode.SDLK_LEFT when isMac => Key.Home,
                SDL_Keycode.SDLK_RIGHT when isMac => Key.End,
                _ => Key.None,
            };
            if (asked != Key.None) return asked;
        }
        if (!IsHeldAlone(held, isMac ? Option : Control)) return Key.None;
        return key switch
        {
            SDL_Keycode.SDLK_LEFT => Key.WordLeft,
            SDL_Keycode.SDLK_RIGHT => Key.WordRight,
            _ => Key.None,
        };
    }

    // Ignore combinations with other keys: on many keyboards Ctrl+Alt (AltGr) types extra characters.
    private static bool IsHeldAlone(SDL_Keymod held, SDL_Keymod wanted) =>
        (held & wanted) != 0 && (held & (Control | Option | Command) & ~wanted) == 0;
}
