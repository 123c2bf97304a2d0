namespace Twinsight.Framework.UI.Localization;

/// <summary>Follows the language with the fonts: built-in ones at first, downloaded ones as soon as they are there.</summary>
public sealed class RichFontsController(ILocalizationController localizationController, RichFontsControllerSettings settings, RichFontsControllerSetup setup)
    : RichFontsControllerBase
{
    private readonly RichFontsProvider _provider = new(settings, setup);
    private RichFontFileAbstract? _fontFile;
    private RichFontFileMeta? _meta;
    private string _languageCode = "";

    public void Initialize()
    {
        Instance = this;
        _provider.FontsUpdated += OnFontUpdated;
        localizationController.OnLanguageChange += OnLanguageChanged;
        OnLanguageChanged();
    }

    public override IRichFont? GetFont(ProjectFontStyle style) => _fontFile?.Fonts.FirstOrDefault(f => f.Style == style);

    private void OnLanguageChanged()
    {
        var code = localizationController.GetActual();
        bool same = _provider.IsSameFonts(_languageCode, code);
        _languageCode = code;
        if (same) return;
        if (_meta != null) _provider.UnloadFont(_meta);
        _meta = _provider.SelectFontFileMeta(code);
        _fontFile = _meta == null ? null : _provider.GetFontFile(_meta);
        InvokeFontsUpdated();
    }

    private void OnFontUpdated(RichFontFileMeta meta)
    {
        if (meta != _meta || _provider.GetFontFile(meta) is var file && file == _fontFile) return;
        _fontFile = file;
        InvokeFontsUpdated();
    }
}
