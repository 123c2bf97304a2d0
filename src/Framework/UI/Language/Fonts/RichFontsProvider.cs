using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Localization;

/// <summary>Finds the font file of a language, the downloaded one before the built-in one.</summary>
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

    /// <summary>Raised when a font file was downloaded.</summary>
    public event Action<RichFontFileMeta>? FontsUpdated;

    public RichFontFileMeta? SelectFontFileMeta(string code) => Array.Find(_metas, m => m.Languages.Contains(code));

    public bool IsSameFonts(string code1, string code2)
    {
        if (code1.Length == 0) return false;
        if (code1 == code2) return true;
        return SelectFontFileMeta(code1) is { } meta && meta == SelectFontFileMeta(code2);
    }

    /// <summary>The fonts to use now; better ones are sent for, when there are any.</summary>
    public RichFontFile GetFontFile(RichFontFileMeta meta) =>
        IsExternal(meta) && _external.IsFontDownloaded(meta) ? _external.GetFontFile(meta) ?? meta.BuiltIn : meta.BuiltIn;

    /// <summary>Whether there is a package with better fonts, and a server to send for it.</summary>
    [MemberNotNullWhen(true, nameof(_external))]
    public bool IsExternal(RichFontFileMeta meta) => _external != null && meta.QgasLink.Length > 0;

    public void UnloadFont(RichFontFileMeta meta) => _external?.UnloadFont(meta);
}

/// <summary>Fetches font packages from the asset server and keeps those open that are in use.</summary>
public sealed class RichFontsProviderExternal(ResourcesProvider resourcesProvider)
{
    private readonly Dictionary<RichFontFileMeta, FontPackage> _packages = [];

    /// <summary>Raised when a package that was missing is there.</summary>
    public event Action<RichFontFileMeta>? FontDownloaded;

    /// <summary>Whether the package is there; if not, it is sent for.</summary>
    public bool IsFontDownloaded(RichFontFileMeta meta)
    {
        if (_packages.ContainsKey(meta) || resourcesProvider.IsResourceCached(meta.QgasLink)) return true;
        resourcesProvider.GetResourcePath(meta.QgasLink, _ => FontDownloaded?.Invoke(meta), () => { }, _ => FontDownloaded?.Invoke(meta), priority: 0);
        return false;
    }

    /// <summary>The downloaded fonts; null when the package is damaged, which is then forgotten and fetched anew next time.</summary>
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
            Log.Error($"The font package '{meta.QgasLink}' can't be used; the built-in fonts stay.", e);
            resourcesProvider.InvalidateResource(meta.QgasLink);
            return null;
        }
    }
}
