namespace Twinsight.Engine;

/// <remarks>
/// This part holds the node's position and size, with x to the right and y upwards. The anchors (0 to 1 from the lower left) select a part of
/// the parent's rectangle. <see cref="Offset"/> is the distance of the pivot from there, and <see cref="ExtraSize"/> how much larger the node is
/// than that part. By default a node is in the middle of its parent and has no size, which is enough for nodes of the world.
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

    /// <summary>Sets both anchors to the same point of the parent.</summary>
    public Vector2 Anchor { set => AnchorMin = AnchorMax = value; }

    /// <summary>The node's origin within its rectangle, 0 to 1 from the lower left. The node rotates and scales around it.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>The distance of the pivot from the anchored part of the parent.</summary>
    public Vector2 Offset { get => _offset; set => Set(ref _offset, value); }

    /// <summary>How much larger the node is than the anchored part of the parent.</summary>
    public Vector2 ExtraSize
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

    /// <summary>The rotation in degrees, counterclockwise.</summary>
    public float Rotation { get => _rotation; set => Set(ref _rotation, value); }

    /// <summary>The distance from the viewer, relative to the parent. Near nodes of the world are drawn over far ones.</summary>
    public float Z { get => _z; set => Set(ref _z, value); }

    /// <summary>The node's size, computed from its anchors and its parent. Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get { UpdatePlace(); return _size; }
        set => ExtraSize = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    public float Width { get => Size.X; set => Size = new Vector2(value, Size.Y); }

    public float Height { get => Size.Y; set => Size = new Vector2(Size.X, value); }

    /// <summary>The node's rectangle in its own coordinates, with the pivot at (0, 0).</summary>
    public Box Rect
    {
        get { var size = Size; return new Box(-_pivot * size, size); }
    }

    /// <summary>The position of the pivot in the parent's coordinates.</summary>
    public Vector2 LocalPosition
    {
        get => AnchorPoint + _offset;
        set => Offset = value - AnchorPoint;
    }

    /// <summary>The position of the pivot in the world. For nodes on an overlay canvas this is in pixels of the screen.</summary>
    public Vector2 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Parent.FromWorld(value);
    }

    /// <summary>The distance from the viewer, including that of all parents.</summary>
    public float Depth
    {
        get { UpdatePlace(); return _depth; }
    }

    /// <summary>The matrix from the node's own coordinates to the world.</summary>
    public Matrix3x2 ToWorld
    {
        get { UpdatePlace(); return _toWorld; }
    }

    public Vector2 WorldPoint(Vector2 local) => Vector2.Transform(local, ToWorld);

    /// <summary>Converts a point of the world to this node's coordinates; returns (0, 0) when the node is scaled to zero.</summary>
    public Vector2 FromWorld(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>Converts a point of the screen (pixels, y upwards) to this node's coordinates, through the camera that shows the node.</summary>
    public Vector2 FromScreen(Vector2 point) =>
        FromWorld(Matrix3x2.Invert(View, out var back) ? Vector2.Transform(point, back) : point);

    /// <summary>Converts a point in this node's coordinates to the screen.</summary>
    public Vector2 ToScreen(Vector2 local) => Vector2.Transform(WorldPoint(local), View);

    /// <summary>Returns the area of the screen that the node covers, in pixels.</summary>
    public Box GetScreenArea()
    {
        var rect = Rect;
        Vector2 one = ToScreen(rect.Min), other = ToScreen(rect.Max), min = Vector2.Min(one, other);
        return new Box(min, Vector2.Max(one, other) - min);
    }

    /// <summary>Gets the corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void WorldCorners(Span<Vector2> corners)
    {
        var r = Rect;
        corners[0] = WorldPoint(r.Min);
        corners[1] = WorldPoint(new Vector2(r.Left, r.Top));
        corners[2] = WorldPoint(r.Max);
        corners[3] = WorldPoint(new Vector2(r.Right, r.Bottom));
    }

    /// <summary>Fills the parent, except for the given margins.</summary>
    public Node Stretch(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        ExtraSize = new Vector2(-left - right, -top - bottom);
        Offset = new Vector2(left, bottom) + _pivot * ExtraSize;
        return this;
    }

    /// <summary>Places the node at a distance from an edge of the parent and sets its size in that direction.</summary>
    public Node Inset(Edge edge, float distance, float size)
    {
        bool across = edge is Edge.Left or Edge.Right;
        float at = edge is Edge.Right or Edge.Top ? 1 : 0;
        float pivot = across ? _pivot.X : _pivot.Y;
        float offset = at == 1 ? -distance - size * (1 - pivot) : distance + size * pivot;
        if (across) (AnchorMin, AnchorMax, ExtraSize, Offset) = (new(at, _anchorMin.Y), new(at, _anchorMax.Y), new(size, _extra.Y), new(offset, _offset.Y));
        else (AnchorMin, AnchorMax, ExtraSize, Offset) = (new(_anchorMin.X, at), new(_anchorMax.X, at), new(_extra.X, size), new(_offset.X, offset));
        return this;
    }

    /// <summary>Places the node's upper left corner relative to that of the parent, as in most design tools.</summary>
    public Node At(float left, float top, float width, float height)
    {
        Anchor = new Vector2(0, 1);
        ExtraSize = new Vector2(width, height);
        Offset = new Vector2(left + width * _pivot.X, -top - height * (1 - _pivot.Y));
        return this;
    }

    /// <summary>The matrix from the node's world to pixels of the screen.</summary>
    internal Matrix3x2 View => (RootCanvas is { } root ? root.Camera : Camera.FindShowing(this))?.ToScreen ?? Matrix3x2.Identity;

    /// <summary>The topmost canvas above the node; null for a node of the world.</summary>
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
        // If this node is already marked, everything below it is too.
        if (_moved) return;
        _moved = true;
        App.Current.RedrawChanges();
        foreach (var child in _children) child.MarkMoved();
    }

    private void UpdatePlace()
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

    private void SetWorldPlace(Matrix3x2 world, float depth)
    {
        if (Parent == null || !Matrix3x2.Invert(Parent.ToWorld, out var back)) return;
        var local = world * back;
        float turn = MathF.Atan2(local.M12, local.M11), width = MathF.Sqrt(local.M11 * local.M11 + local.M12 * local.M12);
        // Keep a mirrored node mirrored instead of rotating it by 180 degrees.
        if (_scale.X < 0) (turn, width) = (MathF.Atan2(-local.M12, -local.M11), -width);
        Rotation = MathF.Abs(turn) < 1e-6f ? 0 : turn * (180 / MathF.PI);
        Scale = new Vector2(width, width == 0 ? _scale.Y : local.GetDeterminant() / width);
        LocalPosition = local.Translation;
        Z = depth - Parent.Depth;
    }
}
