namespace Twinsight.Engine;

/// <summary>An invisible rectangle on a node of the world, for hit tests.</summary>
public sealed class HitBox : Component
{
    /// <summary>The size in the node's own units, independent of its picture.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The position of the box's middle relative to the node's pivot.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Returns the active nodes of a layer whose box touches a circle, front to back. Use a radius of 0 for a point.</summary>
    public static List<Node> Find(Vector2 center, float radius, string layer)
    {
        var hits = new List<(Node Node, int Order)>();
        Gather(App.Current.Root, center, radius, RenderLayers.Mask(layer), 0, hits);
        return hits.ConvertAll(static hit => hit.Node);
    }

    /// <summary>Whether the box touches a circle in the world.</summary>
    public bool Touches(Vector2 center, float radius)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Vector2 right = new(Size.X / 2, 0), up = new(0, Size.Y / 2);
        corners[0] = Node.WorldPoint(Offset - right - up) - center;
        corners[1] = Node.WorldPoint(Offset - right + up) - center;
        corners[2] = Node.WorldPoint(Offset + right + up) - center;
        corners[3] = Node.WorldPoint(Offset + right - up) - center;
        int left = 0;
        for (int i = 0; i < 4; i++)
        {
            Vector2 a = corners[i], side = corners[(i + 1) % 4] - a;
            float along = side == Vector2.Zero ? 0 : Math.Clamp(-Vector2.Dot(a, side) / side.LengthSquared(), 0, 1);
            if ((a + side * along).LengthSquared() <= radius * radius) return true;
            if (side.X * a.Y - side.Y * a.X > 0) left++;
        }
        // The middle is inside when it is on the same side of all four edges; on which side depends on mirroring.
        return left is 0 or 4;
    }

    private static void Gather(Node node, Vector2 center, float radius, uint layer, int order, List<(Node Node, int Order)> hits)
    {
        if (!node.ActiveInTree) return;
        order = node.Order ?? order;
        if ((node.LayerBit & layer) != 0 && node.Get<HitBox>() is { IsActive: true } box && box.Touches(center, radius))
        {
            // With equal order and depth, the node that comes later in the tree is in front.
            int place = 0;
            while (place < hits.Count && (hits[place].Order > order || (hits[place].Order == order && hits[place].Node.Depth < node.Depth))) place++;
            hits.Insert(place, (node, order));
        }
        foreach (var child in node.ChildList) Gather(child, center, radius, layer, order, hits);
    }
}
