/*
 * Measures the texts below a node and returns a sentence for each problem, or an empty list.
 * Complaints walks through the visible texts once and checks their width, the plate they lie on
 * and the texts before them. Places are compared in screen coordinates, where the top is greater
 * than the bottom, so that nodes with different parents can be compared.
 */
namespace Twinsight.Framework.Tests.UI;

/// <summary>Finds the texts of a screen that a player would see cut, or running into something else.</summary>
internal static class TextRoom
{
    /// <summary>
    /// Allowed excess, which keeps rounding from being reported: a text 101 wide passes in a width
    /// of 100, one of 102 does not.
    /// </summary>
    private const float Tolerance = 1.5f;

    public static List<string> Complaints(Node screen)
    {
        var complaints = new List<string>();
        var seen = new List<(string Words, Box Place)>();
        foreach (var text in screen.AllBelow<Text>())
        {
            // A segment has its title twice, and shows one of them.
            if (text.Content.Length == 0 || text.Color.Alpha == 0) continue;
            var lines = text.LinesOf(text.Content);
            var size = new Vector2(lines.Max(l => l.Width), lines.Sum(l => l.Height));
            var words = $"'{text.Content}' ({text.Node.Path})";
            if (text.LeastWidth > text.Node.Width + Tolerance) complaints.Add($"{words} has a word that is wider than its place.");
            if (size.X > text.Node.Width + Tolerance) complaints.Add($"{words} is {size.X:0} wide and has {text.Node.Width:0}.");
            // The place is the measured size around the middle of the node, whatever the alignment
            // of the text.
            var place = PlaceOf(text.Node, text.Node.Rect.Middle, size);
            if (text.Node.Parent?.GetAbove<Plate>() is { } plate && !Holds(PlaceOf(plate.Node, plate.Node.Rect.Middle, plate.Node.Size), place))
                complaints.Add($"{words} runs out of what it lies on.");
            // Only earlier texts are in the list, so a pair is reported once and no text is
            // compared with itself.
            foreach (var (other, taken) in seen)
                if (Overlap(place, taken)) complaints.Add($"{words} runs into {other}.");
            seen.Add((words, place));
        }
        return complaints;
    }

    private static Box PlaceOf(Node node, Vector2 middle, Vector2 size)
    {
        // In a mirrored node the two corners change sides, hence the minimum and the absolute
        // difference.
        Vector2 a = node.ToScreen(middle - size / 2), b = node.ToScreen(middle + size / 2);
        return new Box(Vector2.Min(a, b), Vector2.Abs(a - b));
    }

    private static bool Holds(Box outer, Box inner) =>
        inner.Left > outer.Left - Tolerance && inner.Right < outer.Right + Tolerance && inner.Top < outer.Top + Tolerance && inner.Bottom > outer.Bottom - Tolerance;

    // Lines have some air above and below their letters.
    private static bool Overlap(Box a, Box b) =>
        Math.Min(a.Right, b.Right) - Math.Max(a.Left, b.Left) > Tolerance && Math.Min(a.Top, b.Top) - Math.Max(a.Bottom, b.Bottom) > 3;
}
