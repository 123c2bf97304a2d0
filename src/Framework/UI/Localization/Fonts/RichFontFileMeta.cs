namespace Twinsight.Framework.UI.Localization;

/// <summary>A font file and the languages that it serves.</summary>
public sealed class RichFontFileMeta
{
    private RichFontFile? _builtIn;

    public required string[] Languages { get; init; }

    /// <summary>The name of the font file that came with the program.</summary>
    public required string FontFileReference { get; init; }

    /// <summary>The package on the asset server that holds better fonts; empty when there is none.</summary>
    public string QgasLink { get; init; } = "";

    internal RichFontFile BuiltIn => _builtIn ??= RichFontFile.Load(FontFileReference);
}
