namespace Twinsight.Framework.UI.Localization;

/// <summary>Keeps a text readable in a window that is mirrored for Arabic. Other code sets the text's content.</summary>
public sealed class RichBidiFlip : Component
{
    private LocalizationController? _localization;
    private Text? _field;
    private Vector2 _scale;
    private TextAlign _align;
    private bool _isStarted, _isMirrored;

    public bool NeedArabicScaleInverse { get; init; } = true;

    /// <summary>Whether the text is adapted at the start, not only when the language changes.</summary>
    public bool AutomaticFirstUpdate { get; init; } = true;

    public void Start()
    {
        if (_isStarted) return;
        _isStarted = true;
        _localization = LocalizationController.Instance;
        _field = Node.Get<Text>() ?? (Node.ActiveInTree ? null : Node.GetBelow<Text>(inactive: true));
        _scale = Node.Scale;
        _align = _field?.Align ?? default;
        if (AutomaticFirstUpdate) Apply();
        if (_localization != null) _localization.OnLanguageChange += Apply;
    }

    protected override void OnStart() => Start();

    protected override void OnDestroy()
    {
        if (_localization != null) _localization.OnLanguageChange -= Apply;
    }

    private void Apply()
    {
        bool isArabic = _localization?.IsArabic() == true;
        if (_field == null || !NeedArabicScaleInverse || isArabic == _isMirrored) return;
        _isMirrored = isArabic;
        _field.Align = isArabic ? ArabicRichTextHelper.InvertHorizontalTextAlignment(_align) : _align;
        Node.Scale = isArabic ? _scale with { X = -_scale.X } : _scale;
    }
}
