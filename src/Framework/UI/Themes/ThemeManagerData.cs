namespace Twinsight.Framework.UI.Themes;

/// <summary>What is remembered of the themes between two starts.</summary>
public sealed class ThemeManagerData
{
    public string? ThemeName { get; set; }

    public int CurrentTheme { get; set; }

    public bool IsLocked { get; set; }
}
