namespace Twinsight.Framework.UI.Localization;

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
