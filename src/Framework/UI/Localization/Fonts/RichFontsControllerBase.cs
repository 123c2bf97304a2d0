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
