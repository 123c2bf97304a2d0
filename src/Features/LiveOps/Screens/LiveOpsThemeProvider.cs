namespace Twinsight.LiveOps;

/// <summary>Provides the colours, pictures and states that the current event defines for the current theme.</summary>
internal sealed class LiveOpsThemeProvider : IThemeProvider
{
    private readonly LiveOpsController _liveOps;
    private LiveOpsThemeSettings? _settings;

    public LiveOpsThemeProvider(LiveOpsController liveOps)
    {
        _liveOps = liveOps;
        liveOps.EventChanged += () => ThemeChanged(ThemeManager.ThemeName ?? "");
        liveOps.EventInitializationStateChanged += _ => Load(ThemeManager.ThemeName ?? "");
    }

    public bool GetColor(string key, out SKColor color)
    {
        var found = _settings?.Colors.Find(entry => entry.Key == key) ?? _liveOps.CurrentEventBundleData?.CustomColors.Find(entry => entry.Key == key);
        color = found?.Color ?? SKColor.Empty;
        return found != null;
    }

    public bool GetSprite(string key, out Picture? sprite)
    {
        var found = _settings?.Sprites.Find(entry => entry.Key == key);
        sprite = found?.Value;
        return found != null;
    }

    public bool GetState(string key, out bool state)
    {
        var found = _settings?.States.Find(entry => entry.Key == key);
        state = found?.Value ?? false;
        return found != null;
    }

    public void ThemeChanged(string themeName)
    {
        _settings = null;
        Load(themeName);
    }

    private void Load(string themeName)
    {
        if (_liveOps.CurrentEvent is not { IsInitialized: true } ev || themeName.Length == 0) return;
        if (themeName.Equals(_settings?.SettingName, StringComparison.OrdinalIgnoreCase)) return;
        if (ev.BundleData?.GetThemeSettingsPath(themeName) is { Length: > 0 } path)
            _settings = _liveOps.ResourceManager.LoadResource<LiveOpsThemeSettings>(
                ev.Config.resource_pack?.id ?? 0, LiveOpsResourceType.ResourcePack, path);
    }
}

/// <summary>The values that an event defines for one theme of the game, by theme key. Stored as an asset in its resource pack.</summary>
public sealed class LiveOpsThemeSettings
{
    /// <summary>The theme's name.</summary>
    public string SettingName { get; init; } = "";

    public List<LiveOpCustomColor> Colors { get; init; } = [];

    public List<LiveOpsSpritePair> Sprites { get; init; } = [];

    public List<LiveOpsStatePair> States { get; init; } = [];
}

/// <summary>A picture of the event for one of the game's theme keys.</summary>
public sealed record LiveOpsSpritePair(string Key, Picture? Value);

/// <summary>A state of the event, on or off, for one of the game's theme keys.</summary>
public sealed record LiveOpsStatePair(string Key, bool Value);
