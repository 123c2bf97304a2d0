namespace Twinsight.Engine;

/// <remarks>
/// Where a node is. Its rectangle hangs on its parent's: the anchors (0 to 1 of the parent, from the lower left) say to
/// which part, <see cref="Offset"/> how far the pivot is from there, <see cref="Extra"/> how much larger than the
/// anchored part it is. x goes right, y goes up. A node made without any of this sits in its parent's middle with no
/// size, which is all that a thing of the world needs.
/// </remarks>
public sealed partial class Node
{
    private Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f);
    private Vector2 _offset, _extra, _scale = Vector2.One, _size;
    private float _rotation, _z, _depth;
    private Matrix3x2 _toWorld = Matrix3x2.Identity;
    private bool _moved = true;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>Both anchors at once: a point of the parent.</summary>
    public Vector2 Anchor { set => AnchorMin = AnchorMax = value; }

    /// <summary>The point of the node's own rectangle that is its origin: it turns and grows around it.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>How far the pivot is from the anchored part of the parent.</summary>
    public Vector2 Offset { get => _offset; set => Set(ref _offset, value); }

    /// <summary>How much larger the node is than the anchored part of the parent.</summary>
    public Vector2 Extra
    {
        get => _extra;
        set
        {
            if (_extra == value) return;
            Set(ref _extra, value);
            App.Current.Layout.Request(Parent);
        }
    }

    public Vector2 Scale { get => _scale; set => Set(ref _scale, value); }

    /// <summary>Degrees, against the clock.</summary>
    public float Rotation { get => _rotation; set => Set(ref _rotation, value); }

    /// <summary>Distance from the viewer relative to the parent; nearer things of the world are drawn over farther ones.</summary>
    public float Z { get => _z; set => Set(ref _z, value); }

    /// <summary>The size that results from anchors and parent. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get { Settle(); return _size; }
        set => Extra = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    public float Width { get => Size.X; set => Size = new Vector2(value, Size.Y); }

    public float Height { get => Size.Y; set => Size = new Vector2(Size.X, value); }

    /// <summary>The node's rectangle in its own coordinates, the pivot being (0, 0).</summary>
    public Box Rect
    {
        get { var size = Size; return new Box(-_pivot * size, size); }
    }

    /// <summary>The pivot's place in the parent's coordinates.</summary>
    public Vector2 LocalPosition
    {
        get => AnchorPoint + _offset;
        set => Offset = value - AnchorPoint;
    }

    /// <summary>The pivot's place in the world; for what stands on an overlay canvas that is the screen, in pixels.</summary>
    public Vector2 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Parent.FromWorld(value);
    }

    /// <summary>Distance from the viewer, all parents included.</summary>
    public float Depth
    {
        get { Settle(); return _depth; }
    }

    /// <summary>Turns the node's own coordinates into the world's.</summary>
    public Matrix3x2 ToWorld
    {
        get { Settle(); return _toWorld; }
    }

    public Vector2 WorldPoint(Vector2 local) => Vector2.Transform(local, ToWorld);

    /// <summary>The point of the world in this node's coordinates; (0, 0) when the node is scaled to nothing.</summary>
    public Vector2 FromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>A point of the screen (pixels, y upwards) in this node's coordinates, through the camera that shows the node.</summary>
    public Vector2 FromScreen(Vector2 point) =>
        FromWorld(Matrix3x2.Invert(View, out var back) ? Vector2.Transform(point, back) : point);

    /// <summary>Where a point in this node's coordinates is on the screen.</summary>
    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(WorldPoint(local), View);

    /// <summary>The part of the screen that the rectangle lies in, in pixels.</summary>
    public Box OnScreen()
    {
        var rect = Rect;
        Vector2 one = ToScreen(rect.Min), other = ToScreen(rect.Max), min = Vector2.Min(one, other);
        return new Box(min, Vector2.Max(one, other) - min);
    }

    /// <summary>The corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void WorldCorners(Span<Vector2> corners)
    {
        var r = Rect;
        corners[0] = WorldPoint(r.Min);
        corners[1] = WorldPoint(new Vector2(r.Left, r.Top));
        corners[2] = WorldPoint(r.Max);
        corners[3] = WorldPoint(new Vector2(r.Right, r.Bottom));
    }

    /// <summary>Fills the parent, but for the margins given.</summary>
    public Node Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        Extra = new Vector2(-left - right, -top - bottom);
        Offset = new Vector2(left, bottom) + _pivot * Extra;
        return this;
    }

    /// <summary>Places the node at a distance from one edge of the parent, with the size given along that direction.</summary>
    public Node Inset(Edge edge, float distance, float size)
    {
        bool across = edge is Edge.Left or Edge.Right;
        float at = edge is Edge.Right or Edge.Top ? 1 : 0;
        float pivot = across ? _pivot.X : _pivot.Y;
        float offset = at == 1 ? -distance - size * (1 - pivot) : distance + size * pivot;
        if (across) (AnchorMin, AnchorMax, Extra, Offset) = (new(at, _anchorMin.Y), new(at, _anchorMax.Y), new(size, _extra.Y), new(offset, _offset.Y));
        else (AnchorMin, AnchorMax, Extra, Offset) = (new(_anchorMin.X, at), new(_anchorMax.X, at), new(_extra.X, size), new(_offset.X, offset));
        return this;
    }

    /// <summary>Places the node by its upper left corner, measured from the parent's, as a designer's drawing does.</summary>
    public Node At(float left, float top, float width, float height)
    {
        Anchor = new Vector2(0, 1);
        Extra = new Vector2(width, height);
        Offset = new Vector2(left + width * _pivot.X, -top - height * (1 - _pivot.Y));
        return this;
    }

    /// <summary>Turns the world that the node stands in into pixels of the screen.</summary>
    internal Matrix3x2 View => (RootCanvas is { } root ? root.Camera : Camera.Showing(this))?.ToScreen ?? Matrix3x2.Identity;

    /// <summary>The uppermost canvas that the node stands on; null for a thing of the world.</summary>
    private Canvas? RootCanvas
    {
        get
        {
            Canvas? root = null;
            for (var node = this; node != null; node = node.Parent) root = node.Canvas ?? root;
            return root;
        }
    }

    private Vector2 ParentSize => Parent?.Size ?? Vector2.Zero;

    private Vector2 AnchorPoint =>
        Parent == null ? Vector2.Zero : Parent.Rect.Min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * Parent.Size;

    private void Set<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        MarkMoved();
    }

    private void MarkMoved()
    {
        // A node that is settled has settled parents, so below one that moved already there is nothing left to mark.
        if (_moved) return;
        _moved = true;
        App.Current.RedrawChanges();
        foreach (var child in _children) child.MarkMoved();
    }

    private void Settle()
    {
        if (!_moved) return;
        _size = (_anchorMax - _anchorMin) * ParentSize + _extra;
        var local = Matrix3x2.CreateScale(_scale);
        if (_rotation != 0) local *= Matrix3x2.CreateRotation(_rotation * (MathF.PI / 180));
        local.Translation = LocalPosition;
        _toWorld = Parent == null ? local : local * Parent.ToWorld;
        _depth = _z + (Parent?.Depth ?? 0);
        _moved = false;
    }

    private void TakeWorldPlace(Matrix3x2 world, float depth)
    {
        if (Parent == null || !Matrix3x2.Invert(Parent.ToWorld, out var back)) return;
        var local = world * back;
        float turn = MathF.Atan2(local.M12, local.M11), width = MathF.Sqrt(local.M11 * local.M11 + local.M12 * local.M12);
        // A mirrored node keeps its mirrored width, not a turn by half a circle.
        if (_scale.X < 0) (turn, width) = (MathF.Atan2(-local.M12, -local.M11), -width);
        Rotation = MathF.Abs(turn) < 1e-6f ? 0 : turn * (180 / MathF.PI);
        Scale = new Vector2(width, width == 0 ? _scale.Y : local.GetDeterminant() / width);
        LocalPosition = local.Translation;
        Z = depth - Parent.Depth;
    }
}
