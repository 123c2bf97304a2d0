namespace Twinsight.Framework.UI.Localization;

/// <summary>Prevents a part of a window from being mirrored for Arabic, for example a picture with letters.</summary>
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

/// <summary>Mirrors a node back in a mirrored window, and restores it later. Other changes to the node's position in between are kept.</summary>
internal sealed class MirroredPlace(Node node)
{
    private bool _isMirrored;

    /// <summary>Mirrors the node, so that it looks normal in a mirrored window, or restores it.</summary>
    public void Apply(bool isMirrored, bool inversesPosition)
    {
        if (isMirrored == _isMirrored) return;
        _isMirrored = isMirrored;
        node.Pivot = node.Pivot with { X = 1 - node.Pivot.X };
        if (inversesPosition) node.Offset = node.Offset with { X = -node.Offset.X };
        node.Scale *= new Vector2(-1, 1);
    }
}

/// <summary>Mirrors a node and its children for Arabic. A hidden node is mirrored when it is shown again.</summary>
public sealed class TransformBidiFlip : Component
{
    private LocalizationController? _localization;
    private bool _isMirrored, _isPending;

    /// <summary>Mirrors or restores the node, depending on the current language.</summary>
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
