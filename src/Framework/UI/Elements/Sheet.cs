namespace Twinsight.Framework.UI.Elements;

/// <summary>A large popup with a title and "Done", for settings, awards and the like; on phones it fills the screen.</summary>
public sealed class Sheet : Component
{
    /// <summary>The height of the part with the title.</summary>
    public const float Head = 76;

    private Sheet(SimpleButton done, Node content) => (Done, Content) = (done, content);

    public SimpleButton Done { get; }

    /// <summary>Everything below the title.</summary>
    public Node Content { get; }

    public static Sheet Put(Node parent, Words title, Words done, float width, float height)
    {
        var node = Cards.Popup(parent, Measures.Of(32, phone: 0)).Node;
        node.Name = "Sheet";
        if (Measures.IsPhone) node.Stretch();
        else node.Size = new Vector2(width, height);
        Labels.Line(node, TypeStyle.H2, title).AtMiddle(21);
        var button = Buttons.Primary(node, done, size: ButtonSize.Small).AtRight(Measures.Of(20, phone: 16), 15);
        float edge = Measures.Of(20, phone: 16);
        return node.Add(new Sheet(button, new Node("Content", node).Stretch(edge, Head, edge, edge)));
    }
}
