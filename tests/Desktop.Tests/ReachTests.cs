namespace Twinsight.Desktop.Tests;

/// <summary>Tests that players can reach all buttons.</summary>
public sealed class ReachTests
{
    // The smallest size of a button, in pixels, that is still easy to hit.
    private const float MinSize = 20;

    [Theory]
    [InlineData(DeviceForm.Tablet, 1024, 768)]
    [InlineData(DeviceForm.Phone, 375, 667)]
    [InlineData(DeviceForm.Phone, 500, 480)]
    public void Every_button_is_on_the_screen_and_not_covered(DeviceForm device, float width, float height)
    {
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All)
        {
            using var game = new Headless(new(width, height));
            GalleryScreen.ShowOnly(page, device);
            game.StepSeconds(1.5); // until everything has slid in
            var windows = game.Find("Gallery/" + page.Name).Children;
            foreach (var button in game.Find("Gallery").AllBelow<Button>())
            {
                var node = button.Node;
                // Buttons in scrollable content may be outside the screen, but players don't scroll a popup to find its buttons.
                bool canMove = node.GetAbove<PopupBody>() == null && (node.GetAbove<ScrollArea>() != null || node.GetAbove<IDragListener>() != null);
                if (!button.IsInteractable || canMove) continue;
                var size = node.GetScreenArea().Size;
                if (page.IsScreen && Math.Min(size.X, size.Y) < MinSize) complaints.Add($"{page.Name}: {node.Path} is too small, {size}.");
                foreach (var part in (ReadOnlySpan<Vector2>)[Vector2.Zero, new(-0.25f, 0), new(0.25f, 0), new(0, -0.25f), new(0, 0.25f)])
                {
                    var hit = game.App.Input.NodeAt(node.ToScreen(node.Rect.Middle + part * node.Size));
                    if (hit?.IsWithin(node) == true || hit != null && WindowOf(hit) != WindowOf(node)) continue;
                    complaints.Add($"{page.Name}: {node.Path} {(hit == null ? "is out of reach" : $"lies under {hit.Path}")}.");
                    break;
                }
            }

            Node? WindowOf(Node node) => windows.FirstOrDefault(node.IsWithin);
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints));
    }
}
