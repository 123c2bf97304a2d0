namespace Twinsight.Engine;

/// <summary>Fades a node with all below it, and says whether pointers reach it.</summary>
public sealed class Group : Component
{
    private float _alpha = 1;

    /// <summary>Multiplied with that of the groups above.</summary>
    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha == value) return;
            _alpha = value;
            if (Node != null) App.Current.RedrawChanges();
        }
    }

    /// <summary>Off: what is below looks and acts as disabled.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off: pointers pass through to what lies behind.</summary>
    public bool CatchesInput { get; set; } = true;
}
