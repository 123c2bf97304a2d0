namespace Twinsight.Game;

/// <summary>The player's own settings: kept between starts, and told to whoever follows them.</summary>
public sealed class SettingsManager(GameGlobalSettings settings, IDataService data)
{
    private const string SoundKey = "Twinsight.Settings.Sound";
    private const string MusicKey = "Twinsight.Settings.Music";
    private const string VibrationKey = "Twinsight.Settings.Vibration";
    private const string DarkThemeKey = "Twinsight.Settings.DarkTheme";

    /// <summary>Raised with the new value, before it is kept.</summary>
    public event Action<bool>? OnChangeSound, OnChangeMusic;

    /// <summary>Raised with the new value of <see cref="DarkMode"/>.</summary>
    public event Action<bool>? OnChangeTheme;

    public bool Sound
    {
        get => data.GetBool(SoundKey, settings.Sound);
        set
        {
            OnChangeSound?.Invoke(value);
            data.SetBool(SoundKey, value);
        }
    }

    public bool Music
    {
        get => data.GetBool(MusicKey, settings.Music);
        set
        {
            OnChangeMusic?.Invoke(value);
            data.SetBool(MusicKey, value);
        }
    }

    public bool Vibration
    {
        get => data.GetBool(VibrationKey, settings.Vibration);
        set => data.SetBool(VibrationKey, value);
    }

    public bool DarkMode
    {
        get => data.GetBool(DarkThemeKey, settings.DarkTheme);
        set
        {
            data.SetBool(DarkThemeKey, value);
            OnChangeTheme?.Invoke(value);
        }
    }
}

/// <summary>The game's themes; the value is the theme's place in the catalog.</summary>
public enum Theme { Light = 0, Dark = 1 }
