using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Provides the fonts of the text styles in the current language.</summary>
public abstract class RichFontsControllerBase
{
    private static readonly PerApp<RichFontsControllerBase> Current = new();

    /// <summary>Raised when the fonts of the text styles have changed.</summary>
    public event Action? FontsUpdated;

    public static RichFontsControllerBase? Instance
    {
        get => Current.Value;
        protected set => Current.Value = value;
    }

    /// <summary>Returns the font of a style; null if the current language doesn't define one, and texts keep their font.</summary>
    public abstract IRichFont? GetFont(ProjectFontStyle style);

    protected void InvokeFontsUpdated() => FontsUpdated?.Invoke();
}

/// <summary>Switches the fonts when the language changes. It uses the installed fonts until better ones are downloaded.</summary>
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

/// <summary>The font files of all languages. The first match is used.</summary>
public sealed class RichFontsControllerSettings
{
    public RichFontFileMeta[] Fonts { get; init; } = [];

    /// <summary>Reads the list that is installed with the program.</summary>
    public static RichFontsControllerSettings Load() =>
        JsonSerializer.Deserialize<RichFontsControllerSettings>(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "fonts.json")),
            JsonFormat.Standard)
        ?? throw new InvalidDataException("The list of fonts is empty; install the program again.");
}

/// <summary>The services for the fonts controller. Without a resources provider, no fonts are downloaded.</summary>
public sealed record RichFontsControllerSetup(ResourcesProvider? ResourcesProvider);
