namespace Twinsight.Framework.UI.Localization;

/// <summary>The base of what gives a text field the current language's font for its style.</summary>
public abstract class LocalizedRichComponent : Component
{
    private RichFontsControllerBase? _fonts;
    private MirroredPlace? _place;
    private TextAlign _align;
    private bool _isStarted;

    /// <summary>What the text is; its font follows from that.</summary>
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

    /// <summary>Off: only the font changes with the language, and the text keeps its size and spacing.</summary>
    public bool NeedUpdateFontStyleSettings { get; init; } = true;

    /// <summary>Whether the text turns itself around in a window that is mirrored for Arabic, to stay readable.</summary>
    public bool NeedArabicScaleInverse { get; init; }

    /// <summary>Whether its distance from its anchor is mirrored too.</summary>
    public bool NeedInversePosition { get; init; }

    protected Text? Field { get; private set; }

    protected LocalizationController? Localization { get; private set; }

    /// <summary>Takes font and language on; later calls do nothing. Who makes a text and measures it at once calls this.</summary>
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

    /// <summary>Aligns the text anew, as in a language that is read from the left.</summary>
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

    /// <summary>Keeps the text readable in a mirrored window, at the side where a reader looks for it.</summary>
    protected void Mirror()
    {
        if (!NeedArabicScaleInverse || Localization == null) return;
        bool isArabic = Localization.IsArabic();
        _place?.Apply(isArabic, NeedInversePosition);
        if (Field != null) Field.Align = isArabic ? ArabicRichTextHelper.InvertHorizontalTextAlignment(_align) : _align;
    }
}

/// <summary>Turns alignments around for languages that are read from right to left.</summary>
public static class ArabicRichTextHelper
{
    /// <summary>Left becomes right and right left; everything else stays.</summary>
    public static TextAlign InvertHorizontalTextAlignment(TextAlign alignment) => alignment.Across switch
    {
        TextAcross.Left => alignment with { Across = TextAcross.Right },
        TextAcross.Right => alignment with { Across = TextAcross.Left },
        _ => alignment,
    };
}

/// <summary>Lets wrapped texts in Arabic be read from their first line down.</summary>
public static class RichTextExt
{
    /// <summary>To be called when a shaped text was set; gives back whether it has several lines. Labels do this by themselves.</summary>
    public static bool FixArabicLines(this Text field, bool isFixArabic)
    {
        field.ReadsFromRight = isFixArabic;
        return isFixArabic && field.LinesOf(field.Content).Count > 1;
    }
}
