using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Has the system send letters, and not only keys, as long as the player writes something.</summary>
internal sealed unsafe class Typing(SDL_Window* window)
{
    private Box? _place;

    /// <summary>Tells the system where on the screen is written; null when nothing is.</summary>
    /// <param name="scale">The number of pixels for each unit that SDL measures the window in.</param>
    public void Follow(Box? place, float height, float scale)
    {
        if (place == _place) return;
        if (place is { } box)
        {
            var area = new SDL_Rect
            {
                x = (int)(box.Left / scale), y = (int)((height - box.Top) / scale), w = (int)(box.Width / scale), h = (int)(box.Height / scale),
            };
            SDL_SetTextInputArea(window, &area, 0);
            if (_place == null) SDL_StartTextInput(window);
        }
        else SDL_StopTextInput(window);
        _place = place;
    }
}
