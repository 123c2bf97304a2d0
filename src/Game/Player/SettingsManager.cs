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
    private readonly IDataService _data;
    private readonly AppVersionHelper _appVersionHelper;

    public SettingsManager(GameGlobalSettings settings, IDataService data, AppVersionHelper appVersionHelper)
    {
        (_settings, _data, _appVersionHelper) = (settings, data, appVersionHelper);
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
        get => _data.GetBool(SoundKey, _settings.Sound);
        set
        {
            if (value) PlaybackController.RemoveSoundMuteReason(SoundMuteReason);
            else PlaybackController.AddSoundMuteReason(SoundMuteReason);
            OnChangeSound?.Invoke(value);
            _data.SetBool(SoundKey, value);
        }
    }

    public bool Music
    {
        get => _data.GetBool(
            MusicKey, _appVersionHelper.IsFirstInstallVersionEqualOrHigher_3_6_0_android ? _settings.MusicForNewPlayers : _settings.MusicForOldPlayers);
        set
        {
            if (value) PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
            else PlaybackController.AddMusicMuteReason(MusicMuteReason);
            OnChangeMusic?.Invoke(value);
            _data.SetBool(MusicKey, value);
        }
    }

    public bool Vibration
    {
        get => _data.GetBool(VibrationKey, _settings.GetVibration());
        set => _data.SetBool(VibrationKey, value);
    }

    public bool DarkMode
    {
        // The theme of the start options holds until the player chooses another one, and is not saved.
        get => App.Current.Device.OnlyDark ?? _data.GetBool(DarkThemeKey, _settings.DarkTheme);
        set
        {
            App.Current.Device.OnlyDark = null;
            _data.SetBool(DarkThemeKey, value);
            OnChangeTheme?.Invoke(value);
        }
    }

    /// <summary>A developer option: hints are free.</summary>
    public bool FreeHints
    {
        get => _data.GetBool(FreeHintsKey, _settings.FreeHints);
        set => _data.SetBool(FreeHintsKey, value);
    }

    /// <summary>A developer option: all days of the daily challenge count as won for the awards.</summary>
    public bool DebugDcAwards
    {
        get => _data.GetBool(DebugDcAwardsKey, _settings.DebugDcAwards);
        set => _data.SetBool(DebugDcAwardsKey, value);
    }

    /// <summary>A developer option without effect: the value is saved but not used yet.</summary>
    public bool DebugFromJson
    {
        get => _data.GetBool(DebugFromJsonKey, _settings.DebugFromJson);
        set => _data.SetBool(DebugFromJsonKey, value);
    }
}

/// <summary>The game's themes. The values are indexes into the theme catalogue.</summary>
public enum Theme { Light = 0, Dark = 1 }
