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
