namespace Twinsight.Framework.UI.Localization;

/// <summary>The base of components that set the font of a text for its style and the current language.</summary>
public abstract class LocalizedRichComponent : Component
{
    private RichFontsControllerBase? _fonts;
    private MirroredPlace? _place;
    private TextAlign _align;
    private bool _isStarted;

    /// <summary>The style of the text, which determines its font.</summary>
    public ProjectFontStyle ProjectFontStyle
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (_isStarted) UpdateFonts();
        }
    }

    /// <summary>Whether the font's size, line height and letter spacing are applied too. If not, only the font family and weight are.</summary>
    public bool NeedUpdateFontStyleSettings { get; init; } = true;

    /// <summary>Whether to mirror the text back in windows that are mirrored for Arabic, so that it stays readable.</summary>
    public bool NeedArabicScaleInverse { get; init; }

    /// <summary>Whether to mirror the distance from the anchor too.</summary>
    public bool NeedInversePosition { get; init; }

    protected Text? Field { get; private set; }

    protected LocalizationController? Localization { get; private set; }

    /// <summary>Sets the font and the language. The engine calls this in the first frame; call it earlier to measure a new text at once.</summary>
    public void Start()
    {
        if (_isStarted) return;
        _isStarted = true;
        Field = FindField();
        _place = new MirroredPlace(Node);
        _align = Field?.Align ?? default;
        Localization = LocalizationController.Instance;
        _fonts = RichFontsControllerBase.Instance;
        UpdateFonts();
        OnLanguageChange();
        if (Localization != null) Localization.OnLanguageChange += OnLanguageChange;
        if (_fonts != null) _fonts.FontsUpdated += UpdateFonts;
    }

    /// <summary>Sets the alignment for left-to-right languages. It is reversed automatically for Arabic.</summary>
    public void Align(TextAlign alignment)
    {
        _align = alignment;
        if ((Field ?? FindField()) is { } field) field.Align = alignment;
        if (_isStarted) Mirror();
    }

    protected override void OnStart() => Start();

    protected override void OnDestroy()
    {
        if (Localization != null) Localization.OnLanguageChange -= OnLanguageChange;
        if (_fonts != null) _fonts.FontsUpdated -= UpdateFonts;
    }

    protected virtual Text? FindField() => Node.Get<Text>();

    protected abstract void OnLanguageChange();

    protected virtual void UpdateFonts()
    {
        if (Field == null || _fonts?.GetFont(ProjectFontStyle) is not { } font) return;
        Field.Family = font.Family;
        Field.Weight = font.Weight;
        if (!NeedUpdateFontStyleSettings) return;
        Field.FontSize = font.FontSize;
        Field.LineHeight = font.LineSpace / font.FontSize;
        Field.LetterSpacing = font.CharSpace;
    }

    /// <summary>Keeps the text readable in a mirrored window, and aligned to the side where its lines start.</summary>
    protected void Mirror()
    {
        if (!NeedArabicScaleInverse || Localization == null) return;
        bool isArabic = Localization.IsArabic();
        _place?.Apply(isArabic, NeedInversePosition);
        if (Field != null) Field.Align = isArabic ? ArabicRichTextHelper.InvertHorizontalTextAlignment(_align) : _align;
    }
}

/// <summary>Reverses text alignments for right-to-left languages.</summary>
public static class ArabicRichTextHelper
{
    /// <summary>Swaps left and right. Other alignments are returned unchanged.</summary>
    public static TextAlign InvertHorizontalTextAlignment(TextAlign alignment) => alignment.Horizontal switch
    {
        HorizontalAlign.Left => alignment with { Horizontal = HorizontalAlign.Right },
        HorizontalAlign.Right => alignment with { Horizontal = HorizontalAlign.Left },
        _ => alignment,
    };
}

/// <summary>Sets the line order of wrapped Arabic texts.</summary>
public static class RichTextExt
{
    /// <summary>Sets whether the text is read from right to left, and returns whether it has several Arabic lines. Labels do this automatically.</summary>
    public static bool FixArabicLines(this Text field, bool isFixArabic)
    {
        field.ReadsFromRight = isFixArabic;
        return isFixArabic && field.LinesOf(field.Content).Count > 1;
    }
}
