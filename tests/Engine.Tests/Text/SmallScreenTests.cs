namespace Twinsight.Engine.Tests.Texts;

public sealed class SmallScreenTests : CanvasTest
{
    [Fact]
    public void In_a_small_window_small_text_is_enlarged_and_gets_the_space_for_it()
    {
        Node small = Put(12), large = Put(30);
        float width = small.Width, wide = large.Width;

        // The same aspect ratio, so that the canvas keeps its size in its own units.
        Game.App.Screen.Resize(new(512, 384), 1);
        Game.Step();
        Assert.InRange(small.Width, 1.2f * width, 1.3f * width);
        Assert.Equal(wide, large.Width);

        // On a screen with two pixels per unit, this is the same small window.
        Game.App.Screen.Resize(new(1024, 768), 2);
        Game.Step();
        Assert.InRange(small.Width, 1.2f * width, 1.3f * width);

        Game.App.Screen.Resize(new(1024, 768), 1);
        Game.Step();
        Assert.Equal(width, small.Width);
    }

    private Node Put(float fontSize)
    {
        var card = new Node("Card", Canvas);
        card.Add(new Row());
        card.Add(new Fitter { Width = Fit.Preferred });
        new Node("Text", card).Add(new Text("12 of 31 pictures", fontSize, 700, SKColors.White));
        Game.Step();
        return card;
    }
}
