namespace Twinsight.Framework.UI.Themes;

/// <summary>Answers theme keys that the catalog doesn't hold, such as those of an event's own theme.</summary>
public interface IThemeProvider
{
    bool GetColor(string key, out SKColor color);

    bool GetSprite(string key, out Picture? sprite);

    bool GetState(string key, out bool state);

    void ThemeChanged(string themeName);
}
