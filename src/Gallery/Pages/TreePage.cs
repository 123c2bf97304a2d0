/*
 * Builds a small tree of plain rectangles: Turned and Corner are children of Outer, so they are
 * placed relative to it.
 */
namespace Twinsight.Gallery;

/// <summary>Nested nodes with anchors, rotation and mirrored scale.</summary>
internal static class TreePage
{
    [GalleryPage("tree", IsScreen = false)]
    public static void Build(Node page)
    {
        PageHelpers.AddBackground(page);
        var outer = Tile(page, "Outer", new(0xFF, 0xF7, 0xEE), new(600, 400));
        var turned = Tile(outer, "Turned", new(0xEE, 0x4C, 0x2E), new(200, 120));
        turned.Rotation = 20;
        // Anchor and pivot name the same corner, so the tile sits in that corner of its parent,
        // and the offset of -16 pulls it inwards on both axes.
        var corner = Tile(outer, "Corner", new(0x0D, 0x8F, 0x81), new(80, 80));
        (corner.Anchor, corner.Pivot, corner.Offset) = (Vector2.One, Vector2.One, new(-16));
    }

    private static Node Tile(Node parent, string name, SKColor color, Vector2 size)
    {
        var node = new Node(name, parent) { Size = size };
        node.Add(new PlainColor { Color = color });
        return node;
    }
}
