using SDL;

namespace Twinsight.Engine.Tests.Window;

public sealed class WindowPlaceTests
{
    [Theory]
    // The same place is used again, on either screen.
    [InlineData(100, 80, 1280, 800, true, 100, 80, 1280, 800)]
    [InlineData(2000, 80, 1280, 800, true, 2000, 80, 1280, 800)]
    // The window's screen is gone, so the desktop chooses the place.
    [InlineData(5000, 80, 1280, 800, false, 640, 80, 1280, 800)]
    // The window is larger than the screen.
    [InlineData(-20, 30, 2500, 1400, true, 0, 30, 1920, 1050)]
    // The title bar, which is 24 high, would lie under the desktop's own bar.
    [InlineData(100, 40, 1280, 1050, true, 100, 54, 1280, 1026, 24)]
    public void A_window_reopens_inside_an_existing_screen(int x, int y, int w, int h, bool isThere, int newX, int newY, int newW, int newH, int title = 0)
    {
        var place = new SDL_Rect { x = x, y = y, w = w, h = h };
        SDL_Rect[] screens = [new() { x = 0, y = 30, w = 1920, h = 1050 }, new() { x = 1920, y = 0, w = 2560, h = 1440 }];
        Assert.Equal(isThere, WindowPlace.Fit(ref place, screens, title));
        Assert.Equal((newX, newY, newW, newH), (place.x, place.y, place.w, place.h));
    }
}
