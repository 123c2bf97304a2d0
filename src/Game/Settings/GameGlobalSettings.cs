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
    public string LevelsJson10DiffAndroid => ReadBuiltInCatalogue();
    public string LevelsJson12Diff => ReadBuiltInCatalogue();
    public string LevelsJson12DiffAbDiffcountEarlyNewOn => ReadBuiltInCatalogue();
    public string LevelsJson15Diff => ReadBuiltInCatalogue();
    public string LevelsJsonHard => ReadBuiltInCatalogue();
    public string LevelsJsonDynamic1 => ReadBuiltInCatalogue();
    public string LevelsJsonDynamic2 => ReadBuiltInCatalogue();
    public string LevelsPremium => ReadBuiltInCatalogue();
    public string LevelsArt => ReadBuiltInCatalogue();
    public string PreviewPacksInfoJsonAndroid => ReadBuiltInCatalogue();

    /// <summary>Returns whether the game can use haptics on this device.</summary>
    public bool GetVibration() => App.Current.Device.CanVibrate && Vibration;

    private static string ReadBuiltInCatalogue([CallerMemberName] string name = "")
    {
        string file = Path.Combine(AppContext.BaseDirectory, "levels", "lists", name + ".json");
        return File.Exists(file) ? File.ReadAllText(file) : "{}";
    }
}
