namespace Twinsight.Framework.UI.Localization;

/// <summary>The base of font files, which hold the fonts of all styles for some languages.</summary>
public abstract class RichFontFileAbstract
{
    public abstract IReadOnlyList<IRichFont> Fonts { get; }
}
