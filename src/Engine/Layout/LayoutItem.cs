namespace Twinsight.Engine;

/// <summary>Sets how much space a node gets in a row, a column or a fitted node.</summary>
/// <remarks>Negative sizes count as not set; the node's content then decides.</remarks>
public sealed class LayoutItem : Component
{
    private Vector2 _min = new(-1), _preferred = new(-1), _flexible = new(-1);
    private int _priority = 1;
    private bool _ignored, _keepsPreferredSize;

    public float MinWidth { get => _min.X; set => Set(ref _min, _min with { X = value }); }

    public float MinHeight { get => _min.Y; set => Set(ref _min, _min with { Y = value }); }

    public float PreferredWidth { get => _preferred.X; set => Set(ref _preferred, _preferred with { X = value }); }

    public float PreferredHeight { get => _preferred.Y; set => Set(ref _preferred, _preferred with { Y = value }); }

    /// <summary>The node's share of the extra width, relative to its siblings.</summary>
    public float FlexibleWidth { get => _flexible.X; set => Set(ref _flexible, _flexible with { X = value }); }

    /// <summary>The node's share of the extra height, relative to its siblings.</summary>
    public float FlexibleHeight { get => _flexible.Y; set => Set(ref _flexible, _flexible with { Y = value }); }

    /// <summary>If a node has several layout items, the highest priority wins; with equal ones the larger size. The node's content has priority 0.</summary>
    public int Priority { get => _priority; set => Set(ref _priority, value); }

    /// <summary>Whether the parent's layout leaves the node where it is.</summary>
    public bool Ignored { get => _ignored; set => Set(ref _ignored, value); }

    /// <summary>Whether the node always gets its preferred size; with too little space only its siblings shrink.</summary>
    public bool KeepsPreferredSize { get => _keepsPreferredSize; set => Set(ref _keepsPreferredSize, value); }

    internal Vector2 Min => _min;

    internal Vector2 Preferred => _preferred;

    internal Vector2 Flexible => _flexible;

    protected override void OnEnable() => App.Current.Layout.Request(Node);

    protected override void OnDisable() => App.Current.Layout.Request(Node);

    private void Set<T>(ref T field, T value) where T : struct, IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        if (Node != null) App.Current.Layout.Request(Node);
    }
}
