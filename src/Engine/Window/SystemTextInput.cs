using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Turns the system's text input on while a text field has the focus.</summary>
internal sealed unsafe class SystemTextInput(SDL_Window* window)
{
    private Box? _place;

    /// <summary>Sets the area of the screen where text is entered; null when there is none.</summary>
    /// <param name="scale">The number of pixels for each unit of SDL's window coordinates.</param>
    public void SetInputArea(Box? place, float height, float scale)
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
