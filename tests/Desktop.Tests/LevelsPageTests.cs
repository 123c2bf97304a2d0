/*
 * Opens the levels page and checks that the hint's rings mark the places where the two pictures
 * differ, and that both cameras show the same section after zooming and dragging. Differing
 * compares the pixels of a screenshot, and Rings converts the ring positions through the left
 * camera, so both give screen points of the left picture that can be compared directly. The
 * gestures build on each other: each starts from the zoom and position that the previous one left.
 */
namespace Twinsight.Desktop.Tests;

public sealed class LevelsPageTests
{
    [Fact]
    public void Both_pictures_of_a_level_move_together_and_differ_only_inside_the_rings()
    {
        using var game = new Headless(new(1024, 768));
        GalleryScreen.ShowOnly(GalleryPages.Find("levels")!, DeviceForm.Tablet);
        // Levels are built on other threads while the game runs, which may take minutes on a busy computer.
        SpinWait.SpinUntil(() =>
        {
            // This is read before the step, so that when building has ended, one more step still
            // runs and can show the result.
            bool isOver = ShippedLevels.Running is not { IsBusy: true };
            game.Step();
            return isOver || game.App.Root.AllBelow<Sprite>().Count > 0;
        });

        Assert.Empty(Rings(game));
        // Measured while no ring is shown, since the rings' own pixels could otherwise count as
        // differences.
        var plain = Differing(game);
        game.Tap("Hint");
        game.StepSeconds(1);
        var rings = Rings(game);
        Assert.Equal(12, rings.Count);
        // Two directions are checked: each ring has a differing pixel less than 20 pixels from its
        // centre, and no differing pixel is 50 or more away from every ring.
        Assert.Equal(12, rings.Count(r => plain.Any(p => Vector2.Distance(p, r) < 20)));
        Assert.All(plain, p => Assert.Contains(rings, r => Vector2.Distance(p, r) < 50));

        var (left, right) = (Cameras(game)[0], Cameras(game)[1]);
        var middle = left.WorldToScreen(new(-20, 0));
        var (under, aside) = (left.ScreenToWorld(middle + new Vector2(100, 0)), middle + new Vector2(100, 0));
        game.TurnWheel(aside, new(0, 3));
        Assert.True(Vector2.Distance(under, left.ScreenToWorld(aside)) < 0.01f, "The point under the mouse must stay there while zooming.");
        float zoomed = left.Size;
        // Two fingers that move apart.
        game.Push(InputKind.Down, middle, 1);
        // The second finger goes from 40 to 52 pixels away from the first. That is a factor of 52
        // / 40 = 1.3, so the camera's size, which shrinks when zooming in, must be divided by 1.3.
        game.Drag(middle + new Vector2(40, 0), middle + new Vector2(52, 0), finger: 2);
        game.Push(InputKind.Up, middle, 1);
        Assert.Equal(zoomed / 1.3f, left.Size, 0.01f);
        var held = left.ScreenToWorld(middle);
        game.Drag(middle, middle + new Vector2(-30, 10));
        Assert.True(Vector2.Distance(middle + new Vector2(-30, 10), left.WorldToScreen(held)) < 0.1f, "The picture must follow the finger.");
        // Far more than the picture allows, so that the drag ends at the limit.
        game.Drag(middle, middle + new Vector2(4000, 4000));
        Assert.Equal((left.Node.Position, left.Size), (right.Node.Position, right.Size));
        // The picture can't be dragged beyond its corner.
        Assert.True(Vector2.Distance(new(-28, -5), left.ViewToWorld(Vector2.Zero)) < 0.01f);

        game.Tap("Hint");
        game.Step();
        Assert.Empty(Rings(game));
    }

    private static List<Camera> Cameras(Headless game) => [.. game.Find("Prints").AllBelow<CameraView>().Select(v => v.Camera!)]; // every view has a camera

    private static List<Vector2> Rings(Headless game) =>
        [.. game.App.Root.AllBelow<ClickItem>().Select(m => Cameras(game)[0].WorldToScreen(m.Node.Position))];

    /// <summary>Returns the points of the left picture where the right one differs.</summary>
    private static List<Vector2> Differing(Headless game)
    {
        var views = game.Find("Prints").AllBelow<CameraView>().ConvertAll(v => v.Node);
        Vector2 min = views[0].ToScreen(views[0].Rect.Min), max = views[0].ToScreen(views[0].Rect.Max);
        // Both pictures start at a whole pixel, so their distance is a whole number.
        int apart = (int)(MathF.Round(views[1].ToScreen(views[1].Rect.Min).X) - MathF.Round(min.X));
        using var screen = game.TakePicture();
        var found = new List<Vector2>();
        // A margin of 20 pixels keeps the frames of the views out of the comparison. Screen points
        // count y from the bottom but bitmap rows from the top: in a picture 768 high, y = 0 is
        // row 767. Colour differences that add up to 3 or less are ignored.
        for (int y = (int)min.Y + 20; y < max.Y - 20; y++)
            for (int x = (int)min.X + 20; x < max.X - 20; x++)
                if (Distance(screen.GetPixel(x, screen.Height - 1 - y), screen.GetPixel(x + apart, screen.Height - 1 - y)) > 3) found.Add(new Vector2(x, y));
        return found;

        static int Distance(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue);
    }
}
