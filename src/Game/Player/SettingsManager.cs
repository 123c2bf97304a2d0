namespace Twinsight.Game;

/// <summary>The player's settings. Saves changes and raises events for them.</summary>
public sealed class SettingsManager
{
    internal const string DarkThemeKey = "Twinsight.Settings.DarkTheme";

    private const string SoundKey = "Twinsight.Settings.Sound", MusicKey = "Twinsight.Settings.Music", VibrationKey = "Twinsight.Settings.Vibration";
    private const string FreeHintsKey = "Twinsight.Settings.FH";
    private const string DebugDcAwardsKey = "Twinsight.Settings.DebugDcAwards", DebugFromJsonKey = "Twinsight.Settings.DebugFromJson";
    private const string SoundMuteReason = "settings.sound", MusicMuteReason = "settings.music";

    private readonly GameGlobalSettings _settings;
    private readonly IDataService _dataService;
    private readonly AppVersionHelper _appVersion;

    public SettingsManager(GameGlobalSettings settings, IDataService dataService, AppVersionHelper appVersion)
    {
        (_settings, _dataService, _appVersion) = (settings, dataService, appVersion);
        // Apply the saved mute settings at startup.
        if (!Sound) PlaybackController.AddSoundMuteReason(SoundMuteReason);
        if (!Music) PlaybackController.AddMusicMuteReason(MusicMuteReason);
    }

    /// <summary>Raised with the new value, before it is saved.</summary>
    public event Action<bool>? OnChangeSound, OnChangeMusic;

    /// <summary>Raised with the new value of <see cref="DarkMode"/>.</summary>
    public event Action<bool>? OnChangeTheme;

    public bool Sound
    {
        get => _dataService.GetBool(SoundKey, _settings.Sound);
        set
        {
            if (value) PlaybackController.RemoveSoundMuteReason(SoundMuteReason);
            else PlaybackController.AddSoundMuteReason(SoundMuteReason);
            OnChangeSound?.Invoke(value);
            _dataService.SetBool(SoundKey, value);
        }
    }

    public bool Music
    {
        get => _dataService.GetBool(
            MusicKey, _appVersion.IsFirstInstallVersionEqualOrHigher_3_6_0_android ? _settings.MusicForNewPlayers : _settings.MusicForOldPlayers);
        set
        {
            if (value) PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
            else PlaybackController.AddMusicMuteReason(MusicMuteReason);
            OnChangeMusic?.Invoke(value);
            _dataService.SetBool(MusicKey, value);
        }
    }

    public bool Vibration
    {
        get => _dataService.GetBool(VibrationKey, _settings.GetVibration() && RemoteValues.HapticState.Value > 0);
        set => _dataService.SetBool(VibrationKey, value);
    }

    public bool DarkMode
    {
        // The theme of the start options holds until the player chooses another one, and is not saved.
        get => App.Current.Device.DarkOverride ?? _dataService.GetBool(DarkThemeKey, _settings.DarkTheme);
        set
        {
            App.Current.Device.DarkOverride = null;
            _dataService.SetBool(DarkThemeKey, value);
            OnChangeTheme?.Invoke(value);
        }
    }

    /// <summary>A developer option: hints are free.</summary>
    public bool FreeHints
    {
        get => _dataService.GetBool(FreeHintsKey, _settings.FreeHints);
        set => _dataService.SetBool(FreeHintsKey, value);
    }

    /// <summary>A developer option: all days of the daily challenge count as won for the awards.</summary>
    public bool DebugDcAwards
    {
        get => _dataService.GetBool(DebugDcAwardsKey, _settings.DebugDcAwards);
        set => _dataService.SetBool(DebugDcAwardsKey, value);
    }

    /// <summary>A developer option without effect: the value is saved but not used yet.</summary>
    public bool DebugFromJson
    {
        get => _dataService.GetBool(DebugFromJsonKey, _settings.DebugFromJson);
        set => _dataService.SetBool(DebugFromJsonKey, value);
    }
}

/// <summary>The game's themes. The values are indexes into the theme catalogue.</summary>
public enum Theme { Light = 0, Dark = 1 }
