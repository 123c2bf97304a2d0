namespace Twinsight.Framework.UI.Look;

/// <summary>Lets what is put on a card stand in a row or column: <c>Cards.Card(page).AsColumn(gap: 8, edge: 16).AtRight(32, 112, 296)</c>.</summary>
/// <remarks>The card is as large as its content, except where it is given a size.</remarks>
public static class Stacking
{
    /// <summary>What is in the row stands in its middle.</summary>
    /// <param name="sides">The room at the left and the right.</param>
    public static Node AsRow(this Node node, float gap, float sides = 0)
    {
        node.Add(new Row { Spacing = gap, Padding = new Padding(sides, 0), Align = new Vector2(0, 0.5f) });
        node.FitContent();
        return node;
    }

    /// <summary>Everything in the column is as wide as the column.</summary>
    /// <param name="edge">The room on all sides.</param>
    public static T AsColumn<T>(this T element, float gap, float edge = 0) where T : Component
    {
        element.Node.Add(new Column { Spacing = gap, Padding = new Padding(edge), ExpandWidth = true });
        element.Node.FitContent();
        return element;
    }
}

/// <summary>Makes a node wish to be as large as a row or column inside it, which it does not arrange itself.</summary>
public sealed class ContentSize(Arranger content) : Component, ISized
{
    public Vector2 PreferredSize(float width) => content.PreferredSize;

    public float LeastWidth => content.LeastWidth;
}
