namespace Twinsight.Engine;

/// <summary>Fades a node with everything below it, and can disable its input.</summary>
public sealed class Group : Component
{
    private float _alpha = 1;

    /// <summary>The opacity from 0 to 1, multiplied with that of the groups above.</summary>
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

    /// <summary>Whether the controls below are enabled. Disabled controls also look disabled.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Whether the nodes below receive pointer input; false lets it pass to what lies behind.</summary>
    public bool CatchesInput { get; set; } = true;
}
