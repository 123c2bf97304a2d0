using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Finds the font file of a language: the downloaded one if it exists, otherwise the installed one.</summary>
public sealed class RichFontsProvider
{
    private readonly RichFontFileMeta[] _metas;
    private readonly RichFontsProviderExternal? _external;

    public RichFontsProvider(RichFontsControllerSettings settings, RichFontsControllerSetup setup)
    {
        _metas = settings.Fonts;
        if (setup.ResourcesProvider == null) return;
        _external = new RichFontsProviderExternal(setup.ResourcesProvider);
        _external.FontDownloaded += meta => FontsUpdated?.Invoke(meta);
    }

    /// <summary>Raised when a font file has been downloaded.</summary>
    public event Action<RichFontFileMeta>? FontsUpdated;

    public RichFontFileMeta? SelectFontFileMeta(string code) => Array.Find(_metas, m => m.Languages.Contains(code));

    public bool IsSameFonts(string code1, string code2)
    {
        if (code1.Length == 0) return false;
        if (code1 == code2) return true;
        return SelectFontFileMeta(code1) is { } meta && meta == SelectFontFileMeta(code2);
    }

    /// <summary>Returns the fonts that are available now. If there are better ones on the server, their download is started.</summary>
    public RichFontFile GetFontFile(RichFontFileMeta meta) =>
        IsExternal(meta) && _external.IsFontDownloaded(meta) ? _external.GetFontFile(meta) ?? meta.BuiltIn : meta.BuiltIn;

    /// <summary>Whether there is a package with better fonts, and a server to download it from.</summary>
    [MemberNotNullWhen(true, nameof(_external))]
    public bool IsExternal(RichFontFileMeta meta) => _external != null && meta.QgasLink.Length > 0;

    public void UnloadFont(RichFontFileMeta meta) => _external?.UnloadFont(meta);
}

/// <summary>Downloads font packages from the asset server, and keeps the fonts that are in use registered.</summary>
public sealed class RichFontsProviderExternal(ResourcesProvider resourcesProvider)
{
    private readonly Dictionary<RichFontFileMeta, FontPackage> _packages = [];

    /// <summary>Raised when a missing package has been downloaded.</summary>
    public event Action<RichFontFileMeta>? FontDownloaded;

    /// <summary>Whether the package is available. If not, its download is started.</summary>
    public bool IsFontDownloaded(RichFontFileMeta meta)
    {
        if (_packages.ContainsKey(meta) || resourcesProvider.IsResourceCached(meta.QgasLink)) return true;
        resourcesProvider.GetResourcePath(meta.QgasLink, _ => FontDownloaded?.Invoke(meta), () => { }, _ => FontDownloaded?.Invoke(meta), priority: 0);
        return false;
    }

    /// <summary>Returns the downloaded fonts. If the package is damaged, deletes it, so that it is downloaded again next time, and returns null.</summary>
    public RichFontFile? GetFontFile(RichFontFileMeta meta)
    {
        if (_packages.TryGetValue(meta, out var known)) return known.FontFile;
        return resourcesProvider.GetResourcePath(meta.QgasLink, out string path) ? LoadFont(meta, path) : null;
    }

    public void UnloadFont(RichFontFileMeta meta)
    {
        if (_packages.Remove(meta, out var package)) package.Dispose();
    }

    private RichFontFile? LoadFont(RichFontFileMeta meta, string path)
    {
        try
        {
            return (_packages[meta] = FontPackage.Open(path, meta.QgasLink)).FontFile;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or System.Text.Json.JsonException)
        {
            Log.Error($"The font package '{meta.QgasLink}' can't be used; the built-in fonts are used instead.", e);
            resourcesProvider.InvalidateResource(meta.QgasLink);
            return null;
        }
    }
}
