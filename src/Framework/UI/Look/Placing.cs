namespace Twinsight.Framework.UI.Look;

/// <summary>Places elements on a screen as a designer's drawing does: distances from the edges, sizes only where they matter.</summary>
/// <remarks>
/// Without a width or height an element keeps the one that it has, or the one that its content needs. It never grows out of
/// what it was put on. What stands beside something else goes into a row, where both give way.
/// </remarks>
public static class Placing
{
    private const float Margin = 16;

    /// <summary>From the left and upper edge of the parent.</summary>
    public static T At<T>(this T element, float left, float top, float width = 0, float height = 0) where T : Component =>
        Put(element, 0, left, top, width, height);

    /// <summary>From the right and upper edge.</summary>
    public static T AtRight<T>(this T element, float right, float top, float width = 0, float height = 0) where T : Component =>
        Put(element, 1, -right, top, width, height);

    /// <summary>In the middle between left and right.</summary>
    public static T AtMiddle<T>(this T element, float top, float width = 0, float height = 0) where T : Component =>
        Put(element, 0.5f, 0, top, width, height);

    /// <summary>At the left edge, in the middle of the height, as in the rows of a list.</summary>
    public static T AtStart<T>(this T element, float distance) where T : Component => PutBeside(element, 0, distance);

    /// <summary>Over the whole parent, but for the margins given: its words get no more room than that.</summary>
    public static T Fill<T>(this T element, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Component
    {
        element.Node.Get<Fitter>()?.Remove();
        element.Node.Stretch(left, top, right, bottom);
        return element;
    }

    /// <summary>Lets a node be as large as its content, unless a row or column above decides that.</summary>
    public static void FitContent(this Node node, bool height = true)
    {
        if (node.Parent?.Get<Arranger>() == null) node.Add(new Fitter { Width = Fit.Preferred, Height = height ? Fit.Preferred : Fit.None });
    }

    private static T PutBeside<T>(T element, float side, float offset) where T : Component
    {
        var place = new Vector2(side, 0.5f);
        (element.Node.Anchor, element.Node.Pivot, element.Node.Offset) = (place, place, new Vector2(offset, 0));
        if (element.Node.Get<Fitter>() is { } fitter) fitter.Margin = Math.Min(Margin, Math.Abs(offset));
        return element;
    }

    private static T Put<T>(T element, float side, float distance, float top, float width, float height) where T : Component
    {
        var node = element.Node;
        var fitter = node.Get<Fitter>();
        if (width > 0 && fitter != null) fitter.Width = Fit.None;
        if (height > 0 && fitter != null) fitter.Height = Fit.None;
        if (fitter != null) fitter.Margin = side == 0.5f ? Margin : Math.Clamp(Math.Abs(distance), 0, Margin);
        var size = new Vector2(width > 0 ? width : node.Width, height > 0 ? height : node.Height);
        node.Anchor = new Vector2(side, 1);
        // What gets its size from its content, now or later, grows from the edge that it hangs on.
        node.Pivot = new Vector2(fitter is { Width: not Fit.None } || size.X == 0 ? side : 0.5f, fitter is { Height: not Fit.None } || size.Y == 0 ? 1 : 0.5f);
        node.Extra = size;
        node.Offset = new Vector2(distance + (node.Pivot.X - side) * size.X, -top - (1 - node.Pivot.Y) * size.Y);
        return element;
    }
}

/// <summary>Does something whenever its node has got another size.</summary>
internal sealed class SizeListener(Action fit) : Component
{
    protected override void OnResize() => fit();
}
