namespace Twinsight.Framework.UI.Look;

/// <summary>Arranges the children of an element in a row or column: <c>Cards.Card(page).AsColumn(gap: 8, edge: 16).AtRight(32, 112, 296)</c>.</summary>
/// <remarks>The element adapts to the size of its content, unless it has a fixed size.</remarks>
public static class Stacking
{
    /// <summary>Arranges the children in a row and centres them vertically.</summary>
    /// <param name="sides">The padding at the left and right.</param>
    public static Node AsRow(this Node node, float gap, float sides = 0)
    {
        node.Add(new Row { Spacing = gap, Padding = new Padding(sides, 0), Align = new Vector2(0, 0.5f) });
        node.FitContent();
        return node;
    }

    /// <summary>Arranges the children in a column and stretches them to its width.</summary>
    /// <param name="edge">The padding on all sides.</param>
    public static T AsColumn<T>(this T element, float gap, float edge = 0) where T : Component
    {
        element.Node.Add(new Column { Spacing = gap, Padding = new Padding(edge), ExpandWidth = true });
        element.Node.FitContent();
        return element;
    }
}

/// <summary>Gives a node the preferred size of a row or column inside it, for cases where the node itself doesn't arrange it.</summary>
public sealed class ContentSize(Arranger content) : Component, ISized
{
    public Vector2 PreferredSize(float width) => content.PreferredSize;

    public float MinWidth => content.MinWidth;
}
