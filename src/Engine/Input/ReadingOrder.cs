namespace Twinsight.Engine;

/// <summary>Lists controls in the order in which the eye meets them, whatever the order in which they were made.</summary>
/// <remarks>
/// What stands on one node stays together, as a card's buttons do. Beside each other are cards and loose controls sorted
/// like a page: line by line, and where lines can't be told apart, column by column. A mirrored page begins at its right.
/// </remarks>
internal static class ReadingOrder
{
    /// <summary>Adds all controls on a node and below it that count.</summary>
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
        // Of a list only the part that is seen stands before or after something else.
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

    /// <summary>Sorts the parts along one direction and cuts them wherever there is a gap between them.</summary>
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

    /// <summary>Controls that belong together, and the room that they take up.</summary>
    private sealed record Part(List<Control> Controls, Vector2 Min, Vector2 Max);
}
