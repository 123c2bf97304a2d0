using System.Runtime.CompilerServices;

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

    /// <summary>The built-in catalogues, as JSON. A file is read when somebody needs it.</summary>
    public string LevelsJson10DiffAndroid => BuiltIn();
    public string LevelsJson12Diff => BuiltIn();
    public string LevelsJson12DiffAbDiffcountEarlyNewOn => BuiltIn();
    public string LevelsJson15Diff => BuiltIn();
    public string LevelsJsonHard => BuiltIn();
    public string LevelsJsonDynamic1 => BuiltIn();
    public string LevelsJsonDynamic2 => BuiltIn();
    public string LevelsPremium => BuiltIn();
    public string LevelsArt => BuiltIn();
    public string PreviewPacksInfoJsonAndroid => BuiltIn();

    /// <summary>Whether haptics are on until the player chooses. The configuration may switch them off for everybody, and a desktop has none.</summary>
    public bool GetVibration() => App.Current.Device.CanVibrate && Vibration && App.Current.Preferences.GetInt("ep_haptic_state", 1) > 0;

    private static string BuiltIn([CallerMemberName] string name = "")
    {
        string file = Path.Combine(AppContext.BaseDirectory, "levels", "lists", name + ".json");
        return File.Exists(file) ? File.ReadAllText(file) : "{}";
    }
}
