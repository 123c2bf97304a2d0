namespace Twinsight.Engine.Tests.Draw;

public sealed class KeptPixelsTests
{
    [Fact]
    public void What_grows_is_never_larger_or_smaller_than_it_should_be_and_sharp_in_the_end()
    {
        const int size = 400;
        using var game = new Headless(new Vector2(600));
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas { Reference = new(600, 600) });
        var card = new Node("Card", canvas) { Size = new(size) };
        card.Add(new Plate { Radius = 20, Color = SKColors.Red });
        foreach (float scale in (ReadOnlySpan<float>)[0.9f, 0.92f, 0.95f, 1])
        {
            card.Scale = new(scale);
            game.Step();
            Assert.InRange(Measure().Width, size * scale - 2, size * scale + 2);
        }
        Assert.Equal((size, 0), Measure());

        // How wide it is in its middle, and how many of these pixels are neither red nor black.
        (int Width, int Soft) Measure()
        {
            using var picture = game.Picture();
            var row = Enumerable.Range(0, picture.Width).Select(x => picture.GetPixel(x, picture.Height / 2).Red).ToList();
            return (row.Count(static red => red > 0), row.Count(static red => red is > 0 and < 255));
        }
    }
}
