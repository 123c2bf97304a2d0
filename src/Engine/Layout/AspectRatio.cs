namespace Twinsight.Engine;

/// <summary>Keeps the aspect ratio of its node.</summary>
public sealed class AspectRatio : LayoutPart
{
    private float _ratio = 1;
    private AspectMode _mode;

    /// <summary>Width divided by height.</summary>
    public float Ratio { get => _ratio; set => Set(ref _ratio, Math.Max(0.001f, value)); }

    public AspectMode Mode { get => _mode; set => Set(ref _mode, value); }

    internal override Vector2 AvailableSize => IsFree || Node.Parent == null ? Node.Size : Node.Parent.Size;

    private bool IsFree => _mode is AspectMode.HeightFromWidth or AspectMode.WidthFromHeight;

    internal override void SetSize(int axis)
    {
        // Both sides depend on each other, so wait for the second direction, when both are known.
        if (axis == 0) return;
        var size = Node.Size;
        float width = size.X;
        if (_mode == AspectMode.HeightFromWidth) size.Y = size.X / _ratio;
        else if (_mode == AspectMode.WidthFromHeight) size.X = size.Y * _ratio;
        else if (Node.Parent != null)
        {
            var room = Node.Parent.Size;
            bool full = room.X / _ratio <= room.Y == (_mode == AspectMode.InsideParent);
            size = full ? new Vector2(room.X, room.X / _ratio) : new Vector2(room.Y * _ratio, room.Y);
        }
        Node.Size = size;
        if (size.X != width) Layout.Arrange(Node, 0);
    }
}
