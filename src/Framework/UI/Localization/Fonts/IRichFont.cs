namespace Twinsight.Framework.UI.Localization;

/// <summary>The font of one style in the current language.</summary>
public interface IRichFont
{
    ProjectFontStyle Style { get; }

    /// <summary>A font family, known to the program or part of the same package.</summary>
    string Family { get; }

    /// <summary>400 is normal, 700 bold, 800 extra bold.</summary>
    int Weight { get; }

    int FontSize { get; }

    /// <summary>From line to line, in the units of the font size.</summary>
    float LineSpace { get; }

    /// <summary>Added between letters, in parts of the font size.</summary>
    float CharSpace { get; }
}
