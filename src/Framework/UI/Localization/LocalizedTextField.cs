namespace Twinsight.Framework.UI.Localization;

/// <summary>Shows the text of a key in every language, in the one font that its text field has.</summary>
public sealed class LocalizedTextField(string key) : Component
{
    private LocalizationController? _localization;
    private Text? _field;

    /// <summary>Whether the text turns itself around in a window that is mirrored for Arabic, to stay readable.</summary>
    public bool NeedArabicScaleInverse { get; init; } = true;

    /// <summary>Whether Arabic letters are joined and put in order; off for a text that is ready as it is.</summary>
    public bool NeedArabicFix { get; init; } = true;

    protected override void OnStart()
    {
        _localization = LocalizationController.Instance;
        _field = Node.Get<Text>();
        if (NeedArabicScaleInverse) Node.Add(new RichBidiFlip());
        if (_localization == null) return;
        _localization.OnLanguageChange += Apply;
        Apply();
    }

    protected override void OnDestroy()
    {
        if (_localization != null) _localization.OnLanguageChange -= Apply;
    }

    private void Apply()
    {
        if (_field == null || _localization == null) return;
        var text = _localization.GetValueByKey(key);
        bool isShaped = NeedArabicFix && _localization.IsArabic();
        _field.Content = isShaped ? ArabicText.Shape(text, easternDigits: true) : text;
        _field.FixArabicLines(isShaped);
    }
}
