namespace Twinsight.Framework.UI.Localization;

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
