namespace Twinsight.Framework.UI.Localization;

/// <summary>Keeps a part of a window, such as a picture with letters, as it is when the window is mirrored for Arabic.</summary>
public sealed class LocalizedRectNode : Component
{
    private LocalizationController? _localization;
    private MirroredPlace? _place;

    public bool NeedArabicScaleInverse { get; init; } = true;

    public bool NeedInversePosition { get; init; }

    protected override void OnCreate()
    {
        _localization = LocalizationController.Instance;
        _place = new MirroredPlace(Node);
        if (_localization == null || !NeedArabicScaleInverse) return;
        _localization.OnLanguageChange += Apply;
        Apply();
    }

    protected override void OnDestroy()
    {
        if (_localization != null) _localization.OnLanguageChange -= Apply;
    }

    private void Apply() => _place?.Apply(_localization?.IsArabic() == true, NeedInversePosition);
}

/// <summary>Turns a node around in a window that is mirrored for Arabic, and back. What else moves the node meanwhile keeps its effect.</summary>
internal sealed class MirroredPlace(Node node)
{
    private bool _isMirrored;

    /// <summary>Mirrors the node, so that it looks in a mirrored window as it did before; or puts it back.</summary>
    public void Apply(bool isMirrored, bool inversesPosition)
    {
        if (isMirrored == _isMirrored) return;
        _isMirrored = isMirrored;
        node.Pivot = node.Pivot with { X = 1 - node.Pivot.X };
        if (inversesPosition) node.Offset = node.Offset with { X = -node.Offset.X };
        node.Scale *= new Vector2(-1, 1);
    }
}

/// <summary>Mirrors a node and everything on it for Arabic; one that is hidden follows when it is shown again.</summary>
public sealed class TransformBidiFlip : Component
{
    private LocalizationController? _localization;
    private bool _isMirrored, _isPending;

    /// <summary>Mirrors the node if the language asks for it.</summary>
    public void UpdateTransform()
    {
        _isPending = false;
        if (_localization == null || _localization.IsArabic() == _isMirrored) return;
        if (Node.ActiveInTree) OnUpdateTransform();
        else _isPending = true;
    }

    protected override void OnCreate()
    {
        _localization = LocalizationController.Instance;
        if (_localization != null) _localization.OnLanguageChange += UpdateTransform;
        UpdateTransform();
    }

    protected override void OnEnable()
    {
        if (_isPending) UpdateTransform();
    }

    protected override void OnDestroy()
    {
        if (_localization != null) _localization.OnLanguageChange -= UpdateTransform;
    }

    private void OnUpdateTransform()
    {
        _isMirrored = !_isMirrored;
        Node.Scale = Node.Scale with { X = -Node.Scale.X };
    }
}
