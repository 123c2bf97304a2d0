namespace Twinsight.Framework.UI.Elements;

/// <summary>The game's icon as an element: the logo on a raised tile.</summary>
public static class AppIcon
{
    public static Node Put(Node parent, float size)
    {
        var place = new Node("App icon", parent) { Size = new Vector2(size) };
        place.Add(new LayoutItem { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        // A column may stretch the outer node, but the icon must keep its size.
        var tile = new Node("Tile", place) { Size = new Vector2(size) };
        tile.Add(new Plate
        {
            Radius = size / 4,
            Fill = new Gradient(Tones.White, new(0xFF, 0xF0, 0xDC)),
            Lip = new Line(size / 40, new(0xEB, 0xD2, 0xBD)),
        }).Themed(static p => p.Shadows = Elevation.Middle);
        Pictures.Icon(tile, "logo", size * 0.85f);
        return place;
    }
}
