namespace Twinsight.Framework.UI.Screens;

/// <summary>Keeps its node's pivot at a percentage of its parent's height, measured from the bottom of the safe area.</summary>
public sealed class PercentOfParentHeight : Component
{
    private float _percent, _percentOnLandscape, _parentHeight;
    private bool _changeOnLandscape;
    private IWindowsManager? _windowsManager;

    public float Percent { get => _percent; set => Set(ref _percent, value); }

    /// <summary>Whether <see cref="PercentOnLandscape"/> is used in landscape.</summary>
    public bool ChangeOnLandscape { get => _changeOnLandscape; set => Set(ref _changeOnLandscape, value); }

    public float PercentOnLandscape { get => _percentOnLandscape; set => Set(ref _percentOnLandscape, value); }

    /// <summary>The safe area's borders; the bottom one is left free. Null to measure from the parent's bottom.</summary>
    public SafeAreaBorders? SafeArea { get; init; }

    protected override void OnStart()
    {
        _windowsManager = Node.GetAbove<IWindowsManager>();
        if (_windowsManager != null) _windowsManager.OrientationChanged += OnOrientationChanged;
        if (SafeArea != null) SafeArea.Applied += Calculate;
        Calculate();
    }

    protected override void OnLateUpdate()
    {
        if (_parentHeight != Node.Parent?.Height) Calculate();
    }

    protected override void OnDestroy()
    {
        if (_windowsManager != null) _windowsManager.OrientationChanged -= OnOrientationChanged;
        if (SafeArea != null) SafeArea.Applied -= Calculate;
    }

    private void OnOrientationChanged(QuorScreenOrientation orientation) => Calculate();

    private void Calculate()
    {
        if (Node.Parent is not { } parent) return;
        _parentHeight = parent.Height;
        bool lies = _changeOnLandscape && _windowsManager != null && (_windowsManager.Orientation & QuorScreenOrientation.Portrait) == 0;
        float y = (lies ? _percentOnLandscape : _percent) * _parentHeight / 100;
        if (SafeArea is { IsApplied: true, Bottom: { } covered }) y += covered.Height;
        Node.Offset = Node.Offset with { Y = y - _parentHeight * Node.AnchorMin.Y };
    }

    private void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        if (Node != null) Calculate();
    }
}
