namespace Twinsight.Framework.UI.Themes;

/// <summary>Theme settings with free keys, for the themes that events bring with them.</summary>
public sealed class ThemeStringKeysSetting(
    string settingName, List<ThemeDataColor> colors, List<ThemeDataSprite> sprites, List<ThemeDataBool> states)
    : AbstractThemeSettingBase, IThemeSettings<bool>
{
    public override string SettingName => settingName;

    public override bool GetColor(string key, out SKColor color)
    {
        bool found = ThemeSettings.TryFind(colors, key, out var entry);
        color = entry?.Value ?? SKColor.Empty;
        return found;
    }

    public override bool GetSprite(string key, out Picture? sprite)
    {
        bool found = ThemeSettings.TryFind(sprites, key, out var entry);
        sprite = entry?.Value;
        return found;
    }

    public bool GetValue(string key, out bool value)
    {
        bool found = ThemeSettings.TryFind(states, key, out var entry);
        value = entry?.Value ?? false;
        return found;
    }
}

/// <summary>A state of a theme under its key.</summary>
public sealed record ThemeDataBool(string Key, bool Value) : IKeyElement;
