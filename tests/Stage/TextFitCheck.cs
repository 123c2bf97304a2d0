namespace Twinsight.Tests;

/// <summary>Finds the labels of a screen that are cut off or overlap something else.</summary>
public static class TextFitCheck
{
    private const float Tolerance = 1.5f;

    public static List<string> FindProblems(Node screen)
    {
        var complaints = new List<string>();
        var seen = new List<(string Words, Box Place, Node? Window)>();
        foreach (var text in screen.AllBelow<Text>())
        {
            // Skip invisible texts. A segment, for example, contains its title twice and shows one of them.
            if (text.Content.Length == 0 || text.Color.Alpha == 0 || text.Node.Get<LocalizedRichComponent>() == null) continue;
            var lines = text.LinesOf(text.Content);
            var size = new Vector2(lines.Max(l => l.Width), lines.Sum(l => l.Height));
            var words = $"'{text.Content}' ({text.Node.Path})";
            if (text.MinWidth > text.Node.Width + Tolerance) complaints.Add($"{words} has a word that is wider than its node.");
            if (size.X > text.Node.Width + Tolerance) complaints.Add($"{words} needs a width of {size.X:0}, but has only {text.Node.Width:0}.");
            var place = PlaceOf(text.Node, size);
            if (FindGround(text.Node) is { } ground && !Contains(PlaceOf(ground, ground.Size), place)) complaints.Add($"{words} reaches outside its background.");
            bool isAside = place.Left < -Tolerance || place.Right > App.Current.Screen.Size.X + Tolerance;
            // A text that can be dragged into view may start outside the screen.
            if (isAside && text.Node.GetAbove<IDragListener>() == null) complaints.Add($"{words} reaches outside the screen.");
            // A part that is scrolled out of view overlaps nothing.
            if (text.Node.GetAbove<ScrollArea>()?.Node is { } area) place = Intersect(place, PlaceOf(area, area.Size));
            var window = FindWindow(text.Node);
            // Each line has some empty space above and below its letters.
            float air = lines[0].Height / 4 * place.Size.Y / size.Y;
            foreach (var (other, taken, itsWindow) in seen)
            {
                // The same text may be drawn twice in one place, each time over another part of its background.
                bool isSame = place == taken && other.StartsWith($"'{text.Content}' (", StringComparison.Ordinal);
                if (window == itsWindow && !isSame && Overlap(place, taken, air)) complaints.Add($"{words} overlaps {other}.");
            }
            seen.Add((words, place, window));
        }
        return complaints;
    }

    /// <summary>Returns the plate or bubble behind a label; null when the label can be scrolled out of it.</summary>
    private static Node? FindGround(Node label)
    {
        for (var node = label.Parent; node != null && node.Get<ScrollArea>() == null; node = node.Parent)
            if (node.Get<Plate>() != null || node.Get<Bubble>() != null) return node;
        return null;
    }

    /// <summary>Returns the window or toast that contains a node. Texts in different windows may overlap.</summary>
    private static Node? FindWindow(Node? node)
    {
        while (node != null && node.Get<ToastController>() == null && node.Parent?.Get<WindowsManager>() == null) node = node.Parent;
        return node;
    }

    private static Box PlaceOf(Node node, Vector2 size)
    {
        var middle = node.Rect.Middle;
        Vector2 a = node.ToScreen(middle - size / 2), b = node.ToScreen(middle + size / 2);
        return new Box(Vector2.Min(a, b), Vector2.Abs(a - b));
    }

    private static Box Intersect(Box a, Box b)
    {
        var corner = new Vector2(Math.Max(a.Left, b.Left), Math.Max(a.Bottom, b.Bottom));
        return new Box(corner, Vector2.Max(Vector2.Zero, new Vector2(Math.Min(a.Right, b.Right), Math.Min(a.Top, b.Top)) - corner));
    }

    private static bool Contains(Box outer, Box inner) =>
        inner.Left > outer.Left - Tolerance && inner.Right < outer.Right + Tolerance && inner.Top < outer.Top + Tolerance
            && inner.Bottom > outer.Bottom - Tolerance;

    private static bool Overlap(Box a, Box b, float air) =>
        Math.Min(a.Right, b.Right) - Math.Max(a.Left, b.Left) > Tolerance && Math.Min(a.Top, b.Top) - Math.Max(a.Bottom, b.Bottom) > air;
}
