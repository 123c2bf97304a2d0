using System.Numerics;
using Twinsight.Engine;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Look;

/// <summary>Puts icons and plates on a screen.</summary>
public static class Pictures
{
    /// <summary>An icon of one colour, such as "gear", in a tone of the theme; without a tone one that has its own colours.</summary>
    public static Image Icon(Node parent, string name, float size, Tone? tone = null)
    {
        var node = new Node(name, parent) { Size = new Vector2(size) };
        node.Add(new LayoutItem { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        var image = node.Add(new Image(Icons.Get(name)) { KeepsShape = true });
        return tone is { } given ? image.In(given) : image;
    }
}
