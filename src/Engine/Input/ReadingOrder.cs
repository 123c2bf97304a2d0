namespace Twinsight.Engine;

/// <summary>Lists controls in reading order, independent of the order in which they were created.</summary>
/// <remarks>
/// Controls on the same node, such as the buttons of a card, stay together. Groups and single controls are sorted line by line; where there are
/// no clear lines, column by column. A mirrored page starts at the right.
/// </remarks>
internal static class ReadingOrder
{
    /// <summary>Adds all controls on a node and below it that meet a condition.</summary>
    public static void Gather(Node node, Predicate<Control> counts, List<Control> found)
    {
        if (!node.ActiveInTree) return;
        if (node.Get<Control>() is { } control && counts(control)) found.Add(control);
        var parts = new List<Part>();
        foreach (var child in node.ChildList)
        {
            var controls = new List<Control>();
            Gather(child, counts, controls);
            if (controls.Count > 0) parts.Add(Measure(node, child, controls));
        }
        Sort(parts, found);
    }

    private static Part Measure(Node node, Node child, List<Control> controls)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var control in controls)
        {
            control.Node.WorldCorners(corners);
            foreach (var corner in corners)
            {
                var own = node.FromWorld(corner);
                (min, max) = (Vector2.Min(min, own), Vector2.Max(max, own));
            }
        }
        if (child.Mask is not { } mask) return new Part(controls, min, max);
        // Only the visible part of a list counts for its position.
        var (one, other) = (node.FromWorld(child.WorldPoint(mask.Window.Min)), node.FromWorld(child.WorldPoint(mask.Window.Max)));
        var (seenMin, seenMax) = (Vector2.Max(min, Vector2.Min(one, other)), Vector2.Min(max, Vector2.Max(one, other)));
        return seenMin.X < seenMax.X && seenMin.Y < seenMax.Y ? new Part(controls, seenMin, seenMax) : new Part(controls, min, max);
    }

    private static void Sort(List<Part> parts, List<Control> found)
    {
        var groups = Split(parts, static p => (-p.Max.Y, -p.Min.Y));
        if (groups.Count == 1 && Split(parts, static p => (p.Min.X, p.Max.X)) is { Count: > 1 } columns) groups = columns;
        foreach (var group in groups)
        {
            if (groups.Count > 1 && group.Count > 1) Sort(group, found);
            else foreach (var part in group) found.AddRange(part.Controls);
        }
    }

    /// <summary>Sorts the parts in one direction and splits them into groups at the gaps.</summary>
    private static List<List<Part>> Split(List<Part> parts, Func<Part, (float Start, float End)> extent)
    {
        const float hair = 1;
        var groups = new List<List<Part>>();
        float end = float.MinValue;
        foreach (var part in parts.OrderBy(p => extent(p).Start))
        {
            var (start, ownEnd) = extent(part);
            if (groups.Count == 0 || start > end - hair) groups.Add([]);
            groups[^1].Add(part);
            end = Math.Max(end, ownEnd);
        }
        return groups;
    }

    /// <summary>Controls that belong together, and their bounds.</summary>
    private sealed record Part(List<Control> Controls, Vector2 Min, Vector2 Max);
}
