namespace Twinsight.Framework.UI.Themes;

/// <summary>A module's settings that also answer values of another type, such as states.</summary>
public interface IThemeSettings<T> where T : struct
{
    bool GetValue(string key, out T value);
}
