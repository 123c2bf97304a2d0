using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>A theme: its common colours and pictures, and the settings of each module.</summary>
public sealed class ThemeSettings
{
    public string ThemeName { get; init; } = "";

    public StatusBarStyle DefaultStatusBarStyle { get; init; }

    public StatusBarStyle AlternativeStatusBarStyle { get; init; }

    public List<ThemeDataColor> CommonColors { get; init; } = [];

    public List<ThemeDataSprite> CommonSprites { get; init; } = [];

    /// <summary>The settings of the modules. The first one that contains a key is used; the common settings come last.</summary>
    public List<AbstractThemeSettingBase> Settings { get; init; } = [];

    public bool GetColor(string key, out SKColor color)
    {
        foreach (var setting in Settings)
            if (setting.GetColor(key, out color)) return true;
        bool found = TryFind(CommonColors, key, out var common);
        color = common?.Value ?? SKColor.Empty;
        return found;
    }

    public bool GetSprite(string key, out Picture? sprite)
    {
        foreach (var setting in Settings)
            if (setting.GetSprite(key, out sprite)) return true;
        bool found = TryFind(CommonSprites, key, out var common);
        sprite = common?.Value;
        return found;
    }

    public bool GetState(string key, out bool state)
    {
        foreach (var setting in Settings)
            if (setting is IThemeSettings<bool> states && states.GetValue(key, out state)) return true;
        return state = false;
    }

    internal static bool TryFind<T>(List<T> entries, string key, [NotNullWhen(true)] out T? found) where T : class, IKeyElement =>
        (found = entries.Find(entry => entry.Key == key)) != null;
}

/// <summary>The settings of a module for values of another type, such as states.</summary>
public interface IThemeSettings<T> where T : struct
{
    bool GetValue(string key, out T value);
}

/// <summary>The settings of a module in one theme: colours and pictures by the module's own keys.</summary>
public abstract class AbstractThemeSettingBase
{
    public abstract string SettingName { get; }

    public abstract bool GetColor(string key, out SKColor color);

    public abstract bool GetSprite(string key, out Picture? sprite);
}

/// <summary>The settings of a module as lists, as in its file in art/themes/keys.</summary>
public sealed class ThemeStringKeysSetting(
    string settingName, List<ThemeDataColor> colors, List<ThemeDataSprite> sprites, List<ThemeDataBool> states)
    : AbstractThemeSettingBase, IThemeSettings<bool>
{
    // A dictionary, because some colours are read in every frame.
    private readonly Dictionary<string, SKColor> _colors = colors.DistinctBy(c => c.Key).ToDictionary(c => c.Key, c => c.Value);

    public override string SettingName => settingName;

    public override bool GetColor(string key, out SKColor color) => _colors.TryGetValue(key, out color);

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

/// <summary>Makes the tones available as theme keys, under their names.</summary>
internal sealed class ThemeSettingsTones(int theme) : AbstractThemeSettingBase
{
    private static readonly Dictionary<string, Tone> Names = Enum.GetValues<Tone>().ToDictionary(t => t.ToString());

    public override string SettingName => "Tones";

    public override bool GetColor(string key, out SKColor color)
    {
        bool known = Names.TryGetValue(key, out var tone);
        color = known ? ThemeFiles.Tones.Of(tone, theme) : SKColor.Empty;
        return known;
    }

    public override bool GetSprite(string key, out Picture? sprite)
    {
        sprite = null;
        return false;
    }
}

/// <summary>An entry that is identified by a key.</summary>
public interface IKeyElement
{
    string Key { get; }
}

/// <summary>A key and its colour in a theme.</summary>
public sealed record ThemeDataColor(string Key, SKColor Value) : IKeyElement;

/// <summary>A key and its picture in a theme.</summary>
public sealed record ThemeDataSprite(string Key, Picture Value) : IKeyElement;

/// <summary>A key and its state in a theme.</summary>
public sealed record ThemeDataBool(string Key, bool Value) : IKeyElement;
