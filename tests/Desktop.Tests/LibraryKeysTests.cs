namespace Twinsight.Desktop.Tests;

/// <summary>A player who goes through the library by key.</summary>
public sealed class LibraryKeysTests
{
    [Fact]
    public void Every_banner_comes_into_view_as_a_whole_between_the_top_bar_and_the_pictures()
    {
        using var game = new Headless(new(1024, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("menu-library")!, DeviceForm.Tablet); // the gallery has it
        game.StepSeconds(1);
        var slides = game.Find("Banners/Content").Children;
        float place = slides[0].Position.Y;
        Assert.Equal("gear", Press(Key.Tab)?.Name);
        Assert.Equal("trophy", Press(Key.Right)?.Name);
        foreach (var slide in slides)
        {
            Assert.True(Press(Key.Tab)?.IsWithin(slide));
            Assert.InRange(slide.ToScreen(slide.Rect.Min).X, 0, 1024 - slide.Width);
            Assert.Equal(place, slide.Position.Y);
        }
        Assert.NotNull(Press(Key.Tab)?.GetAbove<ScrollItemLevelPreview>());

        Node? Press(Key key)
        {
            game.Type(key);
            game.StepSeconds(0.6);
            return game.App.Input.Focus.Control?.Node;
        }
    }
}
