using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine.Tests.Window;

public sealed unsafe class DroppedLinkTests
{
    /// <summary>macOS reports a clicked link as if it were a file dropped on the window.</summary>
    [Fact]
    public void A_dropped_link_is_opened_and_a_dropped_file_is_not()
    {
        // Forces SDL's dummy driver, because there may be no screen; the window would choose a driver otherwise.
        SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "dummy"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        using var window = new Engine.Window("Links", "links", new Vector2(64), new Vector2(64));
        using var game = new Headless();
        var opened = new List<string>();
        game.App.Device.LinkOpened += opened.Add;
        var dropped = new[] { "/home/me/picture.png", "twinsight://liveops" }.Select(Marshal.StringToCoTaskMemUTF8).ToArray();
        foreach (nint text in dropped)
        {
            var e = new SDL_Event { drop = new() { type = SDL_EventType.SDL_EVENT_DROP_FILE, data = (byte*)text } };
            SDL_PushEvent(&e);
        }
        window.Run(game.App, new FrameTimes(2));
        foreach (nint text in dropped) Marshal.FreeCoTaskMem(text);
        Assert.Equal(["twinsight://liveops"], opened);
    }
}
