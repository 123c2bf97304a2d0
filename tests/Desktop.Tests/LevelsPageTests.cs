namespace Twinsight.Desktop.Tests;

public sealed class LevelsPageTests
{
    [Fact]
    public void Both_pictures_of_a_level_move_together_and_differ_only_inside_the_rings()
    {
        using var game = new Headless(new(1024, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("levels")!, GalleryDevice.Tablet);
        // Levels are built beside the game, which goes on meanwhile.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            game.Step();
            return Pictures(game)[0].Children.Count > 0;
        }, TimeSpan.FromMinutes(2)));

        var left = Pictures(game)[0];
        var rings = Rings(game);
        Assert.Empty(rings);
        var plain = Differing(game);
        game.Tap("Hint");
        game.StepSeconds(1);
        rings = Rings(game);
        Assert.Equal(12, rings.Count);
        Assert.Equal(12, rings.Count(r => plain.Any(p => Vector2.Distance(p, r) < 20)));
        Assert.All(plain, p => Assert.Contains(rings, r => Vector2.Distance(p, r) < 50));

        var middle = left.ToScreen(Vector2.Zero);
        game.Wheel(middle + new Vector2(100, 0), new(0, 3));
        float zoomed = left.Scale.X;
        // Two fingers, the second of which goes away from the first.
        game.Push(InputKind.Down, middle, 1);
        game.Drag(middle + new Vector2(40, 0), middle + new Vector2(52, 0), finger: 2);
        game.Push(InputKind.Up, middle, 1);
        Assert.Equal(zoomed * 1.3f, left.Scale.X, 0.01f);
        var before = left.Offset;
        game.Drag(middle, middle + new Vector2(-30, 10));
        Assert.Equal(new Vector2(-30, 10), left.Offset - before);
        game.Drag(middle, middle + new Vector2(4000, 4000));
        Assert.All(Pictures(game), p => Assert.Equal((left.Offset, left.Scale), (p.Offset, p.Scale)));
        // The picture's corner stops at the print's.
        Assert.Equal(left.Parent!.Rect.Left, left.LocalPosition.X - 800 * left.Scale.X, 0.01f); // it stands in a print

        game.Tap("Hint");
        game.Step();
        Assert.Empty(Rings(game));
    }

    private static List<Node> Pictures(Headless game) => [.. game.Find("Prints").AllBelow<Mask>().Select(m => m.Node.Find("Content/Level")!)]; // every print has one

    private static List<Vector2> Rings(Headless game) =>
        [.. Pictures(game)[0].AllBelow<ClickItem>().Select(m => m.Node.ToScreen(Vector2.Zero))];

    /// <summary>The points of the left picture at which the right one looks different.</summary>
    private static List<Vector2> Differing(Headless game)
    {
        var pictures = Pictures(game);
        var apart = pictures[1].ToScreen(Vector2.Zero) - pictures[0].ToScreen(Vector2.Zero);
        var view = pictures[0].Parent!; // it stands in a print
        Vector2 min = view.ToScreen(view.Rect.Min), max = view.ToScreen(view.Rect.Max);
        using var screen = game.Picture();
        var found = new List<Vector2>();
        for (int y = (int)min.Y + 20; y < max.Y - 20; y++)
            for (int x = (int)min.X + 20; x < max.X - 20; x++)
                if (Distance(Color(x, y), Color(x + (int)apart.X, y)) > 30) found.Add(new Vector2(x, y));
        return found;

        SKColor Color(int x, int y) => screen.GetPixel(x, screen.Height - 1 - y);
        static int Distance(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);
    }
}
