namespace Twinsight.Game;

/// <summary>How the game is set until the player chooses, and the catalogues that it begins with when there is no server.</summary>
public sealed record GameGlobalSettings
{
    public bool Sound { get; init; } = true;

    public bool MusicForOldPlayers { get; init; } = true;

    public bool MusicForNewPlayers { get; init; } = true;

    /// <summary>Whether the game has haptics at all.</summary>
    public bool Vibration { get; init; } = true;

    public bool DarkTheme { get; init; }

    public bool FreeHints { get; init; }

    public bool DebugDcAwards { get; init; }

    public bool DebugFromJson { get; init; }

    /// <summary>The built-in catalogues, as JSON.</summary>
    public string LevelsJson10DiffAndroid { get; init; } = "";
    public string LevelsJson12Diff { get; init; } = "";
    public string LevelsJson12DiffAbDiffcountEarlyNewOn { get; init; } = "";
    public string LevelsJson15Diff { get; init; } = "";
    public string LevelsJsonHard { get; init; } = "";
    public string LevelsJsonDynamic1 { get; init; } = "";
    public string LevelsJsonDynamic2 { get; init; } = "";
    public string LevelsPremium { get; init; } = "";
    public string LevelsArt { get; init; } = "";
    public string PreviewPacksInfoJsonAndroid { get; init; } = "";

    /// <summary>Whether haptics are on until the player chooses. The configuration may switch them off for everybody.</summary>
    public bool GetVibration() => Vibration && App.Current.Preferences.GetInt("ep_haptic_state", 1) > 0;
}
