namespace Twinsight.Engine;

/// <summary>Says how much room a node wants in the row, column or fitted node that it stands in.</summary>
/// <remarks>Negative sizes are not set: the node's content decides.</remarks>
public sealed class LayoutItem : Component
{
    private Vector2 _min = new(-1), _preferred = new(-1), _flexible = new(-1);
    private int _priority = 1;
    private bool _ignored, _isFirm;

    public float MinWidth { get => _min.X; set => Set(ref _min, _min with { X = value }); }

    public float MinHeight { get => _min.Y; set => Set(ref _min, _min with { Y = value }); }

    public float PreferredWidth { get => _preferred.X; set => Set(ref _preferred, _preferred with { X = value }); }

    public float PreferredHeight { get => _preferred.Y; set => Set(ref _preferred, _preferred with { Y = value }); }

    /// <summary>The node's share of the width that is left over, against those of its neighbours.</summary>
    public float FlexibleWidth { get => _flexible.X; set => Set(ref _flexible, _flexible with { X = value }); }

    /// <summary>The node's share of the height that is left over, against those of its neighbours.</summary>
    public float FlexibleHeight { get => _flexible.Y; set => Set(ref _flexible, _flexible with { Y = value }); }

    /// <summary>The highest on a node counts, and equals take the larger size; the node's content has priority 0.</summary>
    public int Priority { get => _priority; set => Set(ref _priority, value); }

    /// <summary>The node stands where it was put, as if its parent arranged nothing.</summary>
    public bool Ignored { get => _ignored; set => Set(ref _ignored, value); }

    /// <summary>The node never gets less than it would like: where room is short, its neighbours give way.</summary>
    public bool IsFirm { get => _isFirm; set => Set(ref _isFirm, value); }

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
