namespace Twinsight.Framework.UI.Themes;

/// <summary>Keeps and saves the current theme, and returns colours, pictures and states for its keys.</summary>
public sealed class ThemeManager
{
    private const string DataKey = "ThemeManager.Data";

    private static readonly PerApp<ThemeManager> Current = new();
    private static readonly List<IThemeProvider> Providers = [];

    private IDataProvider? _dataProvider;
    private ThemesCatalog _catalog = new();
    private ThemeManagerData _data = new();

    /// <summary>The manager that was initialized last.</summary>
    public static ThemeManager? Instance => Current.Value;

    /// <summary>Additional providers for keys that the catalog doesn't contain, in the order in which they are asked.</summary>
    public static IReadOnlyList<IThemeProvider> ThemeProviders => Providers;

    /// <summary>The index of the current theme; -1 if there is no manager.</summary>
    public static int ThemeStatic
    {
        get => Instance?.Theme ?? -1;
        set
        {
            if (Instance != null) Instance.Theme = value;
        }
    }

    public static string? ThemeName => Instance is { } manager && manager._catalog.Has(manager.Theme)
        ? manager._catalog.Themes[manager.Theme]?.ThemeName
        : null;

    public static int ThemeCount => Instance?._catalog.Themes.Count ?? -1;

    public int Theme
    {
        get => _data.CurrentTheme;
        set
        {
            if (value == _data.CurrentTheme) return;
            _data.CurrentTheme = value;
            Save();
            if (_catalog.Has(value))
            {
                var name = _catalog.Themes[value]?.ThemeName ?? "";
                foreach (var provider in Providers.ToArray()) provider.ThemeChanged(name);
            }
            InvokeThemeChange();
        }
    }

    public void Init(IDataProvider dataProvider, ThemesCatalog catalog)
    {
        _dataProvider = dataProvider;
        LoadData();
        _catalog = catalog;
        Current.Value = this;
    }

    public static bool GetColorStatic(string key, out SKColor color)
    {
        color = SKColor.Empty;
        if (Instance == null) return false;
        if (Instance.GetColor(key, out color)) return true;
        foreach (var provider in Providers)
            if (provider.GetColor(key, out color)) return true;
        color = SKColor.Empty;
        return false;
    }

    public static bool GetSpriteStatic(string key, out Picture? sprite)
    {
        sprite = null;
        if (Instance == null) return false;
        if (Instance.GetSprite(key, out sprite)) return true;
        foreach (var provider in Providers)
            if (provider.GetSprite(key, out sprite)) return true;
        sprite = null;
        return false;
    }

    /// <summary>Returns the picture for a key that is not a string, such as an enum value.</summary>
    public static bool GetSpriteStatic(object? key, out Picture? sprite)
    {
        sprite = null;
        return key?.ToString() is { } text && GetSpriteStatic(text, out sprite);
    }

    public static bool GetStateStatic(string key, out bool state)
    {
        state = false;
        if (Instance == null) return false;
        if (Instance.GetState(key, out state)) return true;
        foreach (var provider in Providers)
            if (provider.GetState(key, out state)) return true;
        return state = false;
    }

    public static void RegisterThemeProvider(IThemeProvider? provider)
    {
        if (provider != null && !Providers.Contains(provider)) Providers.Add(provider);
    }

    public static bool UnregisterThemeProvider(IThemeProvider provider) => Providers.Remove(provider);

    public bool GetColor(string key, out SKColor color) => _catalog.GetColor(Theme, key, out color);

    public bool GetSprite(string key, out Picture? sprite) => _catalog.GetSprite(Theme, key, out sprite);

    public bool GetState(string key, out bool state) => _catalog.GetState(Theme, key, out state);

    /// <summary>Notifies all active listeners. They don't have to subscribe: screens contain hundreds of them, and the theme rarely changes.</summary>
    public void InvokeThemeChange()
    {
        foreach (var listener in App.Running?.Root.AllBelow<IThemeListener>() ?? [])
            if (listener is Component { IsActive: true }) listener.OnThemeChanged();
    }

    public void LoadData() => _data = _dataProvider?.GetValue(DataKey, new ThemeManagerData()) ?? new ThemeManagerData();

    public void Save() => _dataProvider?.SetValue(DataKey, _data);
}

/// <summary>The saved settings of the theme manager.</summary>
public sealed class ThemeManagerData
{
    public string? ThemeName { get; set; }

    public int CurrentTheme { get; set; }

    public bool IsLocked { get; set; }
}

/// <summary>A component that is notified when the theme has changed, while it is active.</summary>
public interface IThemeListener
{
    void OnThemeChanged();
}

/// <summary>Provides values for theme keys that the catalog doesn't contain, such as those of an event.</summary>
public interface IThemeProvider
{
    bool GetColor(string key, out SKColor color);

    bool GetSprite(string key, out Picture? sprite);

    bool GetState(string key, out bool state);

    void ThemeChanged(string themeName);
}
