using System.Runtime.CompilerServices;

namespace Twinsight.Game;

/// <summary>The default player settings, and the level catalogues that are used until the content server has sent newer ones.</summary>
public sealed record GameGlobalSettings
{
    public bool Sound { get; init; } = true;

    public bool MusicForOldPlayers { get; init; } = true;

    public bool MusicForNewPlayers { get; init; } = true;

    /// <summary>Whether the game uses haptics at all.</summary>
    public bool Vibration { get; init; } = true;

    public bool DarkTheme { get; init; }

    public bool FreeHints { get; init; }

    public bool DebugDcAwards { get; init; }

    public bool DebugFromJson { get; init; }

    /// <summary>A catalogue of levels shipped with the program, as JSON. The file is read on each access.</summary>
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

    /// <summary>Returns whether haptics are on by default. They are off if the remote configuration disables them or the device has none.</summary>
    public bool GetVibration() => App.Current.Device.CanVibrate && Vibration && App.Current.Preferences.GetInt("ep_haptic_state", 1) > 0;

    private static string BuiltIn([CallerMemberName] string name = "")
    {
        string file = Path.Combine(AppContext.BaseDirectory, "levels", "lists", name + ".json");
        return File.Exists(file) ? File.ReadAllText(file) : "{}";
    }
}
