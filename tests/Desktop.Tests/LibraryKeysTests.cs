/*
 * Opens the library page of the gallery in a window too narrow for all banners, or in a wider one,
 * and moves through the banners with the arrow buttons or the Tab key. After each press the game
 * runs for 0.6 seconds, so that positions and focus are read once the scrolling has had time to
 * happen.
 */
namespace Twinsight.Desktop.Tests;

/// <summary>Tests moving through the library's banners with the keyboard and the mouse.</summary>
public sealed class LibraryKeysTests
{
    [Fact]
    public void The_arrow_buttons_scroll_to_banners_outside_the_screen_and_back()
    {
        const float width = 680;
        using var game = new Headless(new(width, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("menu-library")!, DeviceForm.Tablet); // the gallery has this page
        game.StepSeconds(1);
        var slides = game.Find("Banners/Content").Children;
        Assert.Equal((true, false), (IsSeen("chevron-right"), IsSeen("chevron-left")));
        // Limited to one press per banner, so an arrow that never disappears leads to a failed
        // check below and not to an endless loop.
        for (int i = 0; i < slides.Count && IsSeen("chevron-right"); i++) Press("chevron-right");
        Assert.InRange(slides[^1].ToScreen(slides[^1].Rect.Max).X, 0, width);
        // Goes back only until the first banner's left edge is at 0 or further right.
        for (int i = 0; i < slides.Count && slides[0].ToScreen(slides[0].Rect.Min).X < 0; i++) Press("chevron-left");
        Assert.Equal((true, true), (IsSeen("chevron-right"), slides[0].ToScreen(slides[0].Rect.Min).X >= 0));

        // A hidden arrow stays among the nodes with an alpha of 0, so finding it is not enough.
        bool IsSeen(string arrow) => game.Find("Banners").AllBelow<Group>().Exists(group => group.Node.Name == arrow && group.Alpha > 0);

        void Press(string arrow)
        {
            game.Tap("Banners/" + arrow);
            game.StepSeconds(0.6);
        }
    }

    [Fact]
    public void Every_banner_scrolls_fully_into_view_when_it_gets_the_keyboard_focus()
    {
        using var game = new Headless(new(1024, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("menu-library")!, DeviceForm.Tablet); // the gallery has this page
        game.StepSeconds(1);
        var slides = game.Find("Banners/Content").Children;
        float place = slides[0].Position.Y;
        Assert.Equal("gear", Press(Key.Tab)?.Name);
        Assert.Equal("trophy", Press(Key.Right)?.Name);
        var chosen = Press(Key.Tab);
        // The goals have no buttons, so they are skipped.
        foreach (var slide in slides.Where(static slide => slide.AllBelow<Button>().Exists(static button => button.IsInteractable)))
        {
            Assert.True(chosen?.IsWithin(slide));
            // The left edge may be at most the window's width minus the banner's, so a banner 300
            // wide must start between 0 and 724 to be fully visible.
            Assert.InRange(slide.ToScreen(slide.Rect.Min).X, 0, 1024 - slide.Width);
            // Scrolling to the focus must not shift the banners vertically.
            Assert.Equal(place, slide.Position.Y);
            // Some banners have two buttons.
            while (chosen?.IsWithin(slide) == true) chosen = Press(Key.Tab);
        }
        // The loop has pressed Tab past the last banner, so the focus must now be in the level
        // preview.
        Assert.NotNull(chosen?.GetAbove<ScrollItemLevelPreview>());

        Node? Press(Key key)
        {
            game.Type(key);
            game.StepSeconds(0.6);
            return game.App.Input.Focus.Control?.Node;
        }
    }
}
