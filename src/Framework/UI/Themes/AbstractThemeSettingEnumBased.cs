namespace Twinsight.Framework.UI.Themes;

/// <summary>A module's theme settings whose keys are the names of enumerations.</summary>
public abstract class AbstractThemeSettingEnumBased : AbstractThemeSettingBase
{
    /// <summary>Takes the values of a theme from the file that is named after the setting.</summary>
    internal abstract void Read(int theme);
}
