using Twinsight.Framework.UI.Elements;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Describes what the player sees as lines of text, to compare it with what the same screen shows after a restart.</summary>
internal static class Appearance
{
    // A graphic with less opacity counts as invisible.
    private const float Faint = 0.08f;

    /// <summary>Lists all visible texts, pictures and switches, each with the place in the window where it belongs.</summary>
    public static List<string> Describe()
    {
        var app = App.Current;
        var lines = new List<string>();
        app.Renderer.Gather(app.Root);
        foreach (var item in app.Renderer.Items)
        {
            var node = item.Graphic.Node;
            string? what = item.Graphic switch
            {
                // Beside a clock is the time that is left.
                Text { Content.Length: > 0 } text => node.Parent?.Find("clock") != null ? "time" : $"\"{text.Content}\"",
                Image => "picture",
                _ => null,
            };
            if (what == null || item.Alpha * item.Graphic.Color.Alpha < Faint * 255 || !IsInView(app, item)) continue;
            // The arrows beside the banners depend on how far these are scrolled.
            if (!node.Name.StartsWith("chevron", StringComparison.Ordinal)) lines.Add($"{node.Path}: {what}");
        }
        foreach (var toggle in app.Root.AllBelow<SimpleToggle>()) lines.Add($"{toggle.Node.Path}: {(toggle.State ? "on" : "off")}");
        // The cells of a list are in another order when they have been reused.
        lines.Sort(StringComparer.Ordinal);
        return lines;
    }

    /// <summary>Returns the lines that only one of the two descriptions has; empty if they are equal.</summary>
    public static string Compare(List<string> before, List<string> after) =>
        string.Join('\n', Without(before, after).Select(static line => "- " + line).Concat(Without(after, before).Select(static line => "+ " + line)));

    /// <summary>Whether the player sees the middle of a graphic. All banners of the menu count, because they stay where the player has scrolled them.</summary>
    private static bool IsInView(App app, DrawItem item)
    {
        var node = item.Graphic.Node;
        var middle = node.ToScreen(node.Rect.Middle);
        return node.Path.Contains("/Banners/", StringComparison.Ordinal) || (app.Renderer.Shows(item, middle) && new Box(Vector2.Zero, app.Screen.Size).Contains(middle));
    }

    private static List<string> Without(List<string> all, List<string> others)
    {
        var left = new List<string>(all);
        foreach (string line in others) left.Remove(line);
        return left;
    }
}
