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
