/*
 * Resolves a key for one theme by asking the modules' settings in list order and then, for colours
 * and pictures, the common entries. The result tells whether the key was found, and the out value
 * is a default when it wasn't.
 */
using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>One theme: its common colours and pictures, and what it holds for each module.</summary>
public sealed class ThemeSettings
{
    public string ThemeName { get; init; } = "";

    public StatusBarStyle DefaultStatusBarStyle { get; init; }

    public StatusBarStyle AlternativeStatusBarStyle { get; init; }

    public List<ThemeDataColor> CommonColors { get; init; } = [];

    public List<ThemeDataSprite> CommonSprites { get; init; } = [];

    /// <summary>The modules' settings; the first that knows a key answers it, before the common ones.</summary>
    public List<AbstractThemeSettingBase> Settings { get; init; } = [];

    public StatusBarStyle GetStatusBar(bool useDefault) => useDefault ? DefaultStatusBarStyle : AlternativeStatusBarStyle;

    /// <summary>
    /// A module can override a common colour by holding the same key, and an earlier module hides a
    /// later one.
    /// </summary>
    public bool GetColor(string key, out SKColor color)
    {
        foreach (var setting in Settings)
            if (setting.GetColor(key, out color)) return true;
        bool found = TryFind(CommonColors, key, out var common);
        // An unknown key gives the empty colour together with false, so callers should check the
        // result before using it.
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

    /// <summary>
    /// States have no common list: only settings that implement IThemeSettings&lt;bool&gt; are
    /// asked.
    /// </summary>
    public bool GetState(string key, out bool state)
    {
        foreach (var setting in Settings)
            if (setting is IThemeSettings<bool> states && states.GetValue(key, out state)) return true;
        return state = false;
    }

    /// <summary>
    /// Compares keys exactly, case included, and takes the first match if a key occurs twice.
    /// </summary>
    internal static bool TryFind<T>(List<T> entries, string key, [NotNullWhen(true)] out T? found) where T : class, IKeyElement =>
        (found = entries.Find(entry => entry.Key == key)) != null;
}
