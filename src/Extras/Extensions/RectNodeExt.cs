namespace Twinsight;

/// <summary>Changes pivots and anchors of nodes without moving them, and finds points of their rectangles.</summary>
public static class RectNodeExt
{
    /// <summary>Returns the preset's point, from (0, 0) at the lower left to (1, 1).</summary>
    public static Vector2 GetVector(this PivotPreset preset) => PointOf((int)preset);

    public static Vector2 GetVector(this AnchorPreset preset) => PointOf((int)preset);

    public static void SetPivot(this Node rectNode, Vector2 pivot)
    {
        rectNode.Offset += (pivot - rectNode.Pivot) * rectNode.ExtraSize;
        rectNode.Pivot = pivot;
    }

    public static void SetPivot(this Node rectNode, PivotPreset preset) => rectNode.SetPivot(preset.GetVector());

    public static void SetAnchors(this Node rectNode, Vector2 min, Vector2 max)
    {
        var position = rectNode.Position;
        (rectNode.AnchorMin, rectNode.AnchorMax) = (min, max);
        rectNode.Position = position;
    }

    public static void SetAnchors(this Node rectNode, Vector2 anchor) => rectNode.SetAnchors(anchor, anchor);

    public static void SetAnchors(this Node rectNode, AnchorPreset preset) => rectNode.SetAnchors(preset.GetVector());

    /// <summary>Returns the children after an index; none if the index is out of range.</summary>
    public static List<Node> GetChildsAfter(this Node rectNode, int index) =>
        HasChild(rectNode, index) ? rectNode.Children.Skip(index + 1).ToList() : [];

    /// <summary>Returns the children before an index; none if the index is out of range.</summary>
    public static List<Node> GetChildsBefore(this Node rectNode, int index) =>
        HasChild(rectNode, index) ? rectNode.Children.Take(index).ToList() : [];

    /// <summary>Returns the centre of the node's rectangle in world coordinates. Only correct for nodes that aren't scaled.</summary>
    public static Vector2 GetCenterPosition(this Node rectNode) => rectNode.Position + rectNode.Rect.Middle;

    public static Vector2 GetLocalCenterPosition(this Node rectNode) => rectNode.LocalPosition + rectNode.Rect.Middle;

    /// <summary>Returns the vector from the rectangle's centre to its upper right corner.</summary>
    public static Vector2 GetHalveOfDiagonal(this Node rectNode) => rectNode.Size / 2;

    /// <summary>Converts an offset from the centre, in world units, to a share of the node's size; (0.5, 0.5) is the centre.</summary>
    public static Vector2 GetNormalisedPosition(this Node rectNode, Vector2 point) => point / rectNode.GetWorldRect().Size + new Vector2(0.5f);

    public static Box GetWorldRect(this Node rectNode)
    {
        var min = rectNode.WorldPoint(rectNode.Rect.Min);
        return new Box(min, rectNode.WorldPoint(rectNode.Rect.Max) - min);
    }

    private static bool HasChild(Node node, int index) => index >= 0 && index < node.Children.Count;

    private static Vector2 PointOf(int preset) => preset is >= 0 and <= 8 ? new Vector2(preset % 3, 2 - preset / 3) / 2 : Vector2.Zero;
}

/// <summary>The point of its parent to which a node is anchored.</summary>
public enum AnchorPreset
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}

/// <summary>The position of a node's pivot in its own rectangle.</summary>
public enum PivotPreset
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}

/// <summary>Calls actions after a delay in game seconds, as routines of a component.</summary>
public static class ScriptletExt
{
    public static Routine Invoke(this Component component, Action? action, float time) => component.Run(InvokeAfter(time, action));

    public static Routine Invoke<T>(this Component component, Action<T>? action, float time, T arg) =>
        component.Run(InvokeAfter(time, () => action?.Invoke(arg)));

    private static IEnumerator<Wait> InvokeAfter(float time, Action? action)
    {
        yield return Wait.Seconds(time);
        action?.Invoke();
    }
}
