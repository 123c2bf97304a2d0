namespace Twinsight.Framework.UI.Look;

/// <summary>Positions elements by their distances from the parent's edges. A size is only needed where it matters.</summary>
/// <remarks>
/// Without a width or height, an element keeps its size or adapts to its content. It never gets larger
/// than its parent. Put elements that stand side by side into a row, so that they share the width.
/// </remarks>
public static class Placing
{
    private const float Margin = 16;

    /// <summary>Positions the element by its distance from the parent's left and upper edge.</summary>
    public static T At<T>(this T element, float left, float top, float width = 0, float height = 0) where T : Component =>
        Put(element, 0, left, top, width, height);

    /// <summary>Positions the element by its distance from the parent's right and upper edge.</summary>
    public static T AtRight<T>(this T element, float right, float top, float width = 0, float height = 0) where T : Component =>
        Put(element, 1, -right, top, width, height);

    /// <summary>Centres the element horizontally, at a distance from the parent's upper edge.</summary>
    public static T AtMiddle<T>(this T element, float top, float width = 0, float height = 0) where T : Component =>
        Put(element, 0.5f, 0, top, width, height);

    /// <summary>Positions the element at the parent's left edge and centres it vertically, as in the rows of a list.</summary>
    public static T AtStart<T>(this T element, float distance) where T : Component => PutBeside(element, 0, distance);

    /// <summary>Stretches the element over its parent, except for the given margins. Text is limited to this area.</summary>
    public static T Fill<T>(this T element, float left = 0, float top = 0, float right = 0, float bottom = 0) where T : Component
    {
        element.Node.Get<Fitter>()?.Remove();
        element.Node.Stretch(left, top, right, bottom);
        return element;
    }

    /// <summary>Adapts the size of a node to its content, unless the parent is a row or column, which sets the size itself.</summary>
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
        // Elements that adapt to their content must grow away from the edge they are attached to.
        node.Pivot = new Vector2(fitter is { Width: not Fit.None } || size.X == 0 ? side : 0.5f, fitter is { Height: not Fit.None } || size.Y == 0 ? 1 : 0.5f);
        node.ExtraSize = size;
        node.Offset = new Vector2(distance + (node.Pivot.X - side) * size.X, -top - (1 - node.Pivot.Y) * size.Y);
        return element;
    }
}

/// <summary>Runs an action each time the size of its node has changed.</summary>
internal sealed class SizeListener(Action fit) : Component
{
    protected override void OnResize() => fit();
}
