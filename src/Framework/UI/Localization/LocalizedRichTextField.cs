namespace Twinsight.Framework.UI.Localization;

/// <summary>Shows the text of a key on the node's text field, in every language.</summary>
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

    /// <summary>Off: the text keeps its own font.</summary>
    public bool NeedUpdateFonts { get; init; } = true;

    /// <summary>Whether Arabic letters are joined and put in order; off for a text that is ready as it is.</summary>
    public bool NeedArabicFix { get; init; } = true;

    /// <summary>Whether the text may wrap, and in Arabic is to be read from its first line down.</summary>
    public bool NeedFixLinesOrder { get; init; }

    public bool UseHinduIfPossible { get; init; } = true;

    protected override void OnLanguageChange() => UpdateTextValue();

    protected override void OnResize()
    {
        // The lines break elsewhere now.
        if (NeedFixLinesOrder && Localization?.IsArabic() == true) UpdateTextValue();
    }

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
        if (Localization.IsArabic() && NeedFixLinesOrder) Field.FixArabicLines(true);
    }
}
