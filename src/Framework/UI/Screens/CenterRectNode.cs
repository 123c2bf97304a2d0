/*
 * Moves the node vertically on creation and in late updates, but recalculates only when a border's
 * offset or the parent's height has changed.
 */
namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps its node half-way between an upper and a lower border, which have the same parent.</summary>
public sealed class CenterRectNode : Component
{
    /// <summary>
    /// NaN equals nothing and is near nothing, so the first call that finds both borders and a
    /// parent gets past the comparison.
    /// </summary>
    private (float Top, float Bottom, float Height) _previous = (float.NaN, float.NaN, float.NaN);

    public Node? TopBorder { get; set; }

    public Node? BottomBorder { get; set; }

    protected override void OnCreate() => Place();

    protected override void OnLateUpdate() => Place();

    private void Place()
    {
        if (TopBorder == null || BottomBorder == null || Node.Parent is not { } parent) return;
        float height = parent.Height;
        var now = (TopBorder.Offset.Y, BottomBorder.Offset.Y, height);
        if (Near(now.Item1, _previous.Top) && Near(now.Item2, _previous.Bottom) && height == _previous.Height) return;
        _previous = now;
        float bottom = now.Item2 + height * BottomBorder.AnchorMin.Y + BottomBorder.Height * (1 - BottomBorder.Pivot.Y);
        float top = now.Item1 + height * TopBorder.AnchorMax.Y - TopBorder.Height * (1 - TopBorder.Pivot.Y);
        // Turns a height in the parent into an offset from the anchor: a middle of 300 in a parent
        // 800 high, anchored at 0.5, gives -100.
        Node.Offset = Node.Offset with { Y = (bottom + top) / 2 - height * Node.AnchorMin.Y };
    }

    private static bool Near(float a, float b) => MathF.Abs(a - b) < 0.01f;
}
