using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Knows the font of every style in the current language.</summary>
public abstract class RichFontsControllerBase
{
    private static readonly PerApp<RichFontsControllerBase> Current = new();

    /// <summary>Raised when styles have other fonts than before.</summary>
    public event Action? FontsUpdated;

    public static RichFontsControllerBase? Instance
    {
        get => Current.Value;
        protected set => Current.Value = value;
    }

    /// <summary>The font of a style; null when the current language has none, and texts keep theirs.</summary>
    public abstract IRichFont? GetFont(ProjectFontStyle style);

    protected void InvokeFontsUpdated() => FontsUpdated?.Invoke();
}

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

/// <summary>Which languages have which fonts; the first match counts.</summary>
public sealed class RichFontsControllerSettings
{
    public RichFontFileMeta[] Fonts { get; init; } = [];

    /// <summary>Reads the list that came with the program.</summary>
    public static RichFontsControllerSettings Load() =>
        JsonSerializer.Deserialize<RichFontsControllerSettings>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "fonts.json")),
            JsonFormat.Standard)
        ?? throw new InvalidDataException("The list of fonts is empty; install the program again.");
}

/// <summary>What the fonts controller is started with; without an asset server the built-in fonts stay.</summary>
public sealed record RichFontsControllerSetup(ResourcesProvider? ResourcesProvider);
