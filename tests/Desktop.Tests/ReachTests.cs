namespace Twinsight.Desktop.Tests;

/// <summary>What can be pressed lies where a player can press it.</summary>
public sealed class ReachTests
{
    // In pixels. Smaller ones would be hard to hit.
    private const float LeastSize = 20;

    [Theory]
    [InlineData(DeviceForm.Tablet, 1024, 768)]
    [InlineData(DeviceForm.Phone, 375, 667)]
    [InlineData(DeviceForm.Phone, 500, 480)]
    public void No_button_lies_beside_the_screen_or_under_something_else_of_its_window(DeviceForm device, float width, float height)
    {
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All)
        {
            using var game = new Headless(new(width, height));
            GalleryScreen.ShowOnly(page, device);
            game.StepSeconds(1.5); // until what slides in is there
            var windows = game.Find("Gallery/" + page.Name).Children;
            foreach (var button in game.Find("Gallery").AllBelow<Button>())
            {
                var node = button.Node;
                // What can be moved may be out of sight, but nobody moves a popup to look for its buttons.
                bool canMove = node.GetAbove<PopupBody>() == null && (node.GetAbove<ScrollArea>() != null || node.GetAbove<IDragListener>() != null);
                if (!button.IsInteractable || canMove) continue;
                var size = node.OnScreen().Size;
                if (page.IsScreen && Math.Min(size.X, size.Y) < LeastSize) complaints.Add($"{page.Name}: {node.Path} is too small, {size}.");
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
