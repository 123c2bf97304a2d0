namespace Twinsight.Framework.UI.Localization;

/// <summary>Shows the localized text of a key in the text field on its node, and updates it when the language changes.</summary>
public sealed class LocalizedRichTextField : LocalizedRichComponent
{
    private string _key;

    public LocalizedRichTextField(string key, ProjectFontStyle style)
    {
        (_key, ProjectFontStyle) = (key, style);
        NeedArabicScaleInverse = true;
    }

    public string KeyProperty
    {
        get => _key;
        set
        {
            _key = value;
            UpdateTextValue();
        }
    }

    /// <summary>Whether the text uses the language's font instead of its own.</summary>
    public bool NeedUpdateFonts { get; init; } = true;

    /// <summary>Whether Arabic letters are joined and reordered; false for text that is already prepared.</summary>
    public bool NeedArabicFix { get; init; } = true;

    /// <summary>Whether the text may wrap, so that Arabic lines have to be ordered from top to bottom.</summary>
    public bool NeedFixLinesOrder { get; init; }

    public bool UseHinduIfPossible { get; init; } = true;

    protected override void OnLanguageChange() => UpdateTextValue();

    protected override void UpdateFonts()
    {
        if (NeedUpdateFonts) base.UpdateFonts();
    }

    private void UpdateTextValue()
    {
        if (Field == null || Localization == null) return;
        var text = Localization.GetValueByKey(_key);
        Mirror();
        if (Localization.IsArabic() && NeedArabicFix) text = ArabicText.Shape(text, UseHinduIfPossible && Localization.UseHindu);
        Field.Content = text;
        Field.ReadsFromRight = NeedFixLinesOrder && Localization.IsArabic();
    }
}

/// <summary>Shows the localized text of a key, in the text field's own font for every language.</summary>
public sealed class LocalizedTextField(string key) : Component
{
    private LocalizationController? _localization;
    private Text? _field;

    /// <summary>Whether the text is mirrored back in a window that is mirrored for Arabic, so that it stays readable.</summary>
    public bool NeedArabicScaleInverse { get; init; } = true;

    /// <summary>Whether Arabic letters are joined and reordered; false for text that is already prepared.</summary>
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
        _field.ReadsFromRight = isShaped;
    }
}
