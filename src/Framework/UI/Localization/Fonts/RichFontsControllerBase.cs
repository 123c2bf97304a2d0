namespace Twinsight.Framework.UI.Localization;

/// <summary>Knows the font of every style in the current language.</summary>
public abstract class RichFontsControllerBase
{
    /// <summary>Raised when styles have other fonts than before.</summary>
    public event Action? FontsUpdated;

    public static RichFontsControllerBase? Instance { get; protected set; }

    /// <summary>The font of a style; null when the current language has none, and texts keep theirs.</summary>
    public abstract RichFont? GetFont(ProjectFontStyle style);

    protected void InvokeFontsUpdated() => FontsUpdated?.Invoke();
}
