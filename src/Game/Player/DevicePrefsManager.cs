using static Twinsight.Framework.Core.DevicePrefsExtensions;

namespace Twinsight.Game;

/// <summary>Saved switches for the game modes. They are set after all A/B tests have started.</summary>
public static class DevicePrefsManager
{
    /// <summary>Whether levels of the main ladder are chosen in the level library.</summary>
    public static bool IsLibraryMode
    {
        get => GetBool("ab_library_mode");
        set => SetBool("ab_library_mode", value);
    }

    /// <summary>Whether the player chooses the difficulty of the next level on the main ladder.</summary>
    public static bool IsAbDifficultSelector
    {
        get => GetBool("levels_chain");
        set => SetBool("levels_chain", value);
    }

    /// <summary>Whether levels have lives instead of a timer. The daily challenge and live events need their own switch too.</summary>
    public static bool IsLivesMode
    {
        get => GetBool("ab_lives_mode");
        set => SetBool("ab_lives_mode", value);
    }

    /// <summary>Whether levels of the daily challenge have lives, if <see cref="IsLivesMode"/> is on.</summary>
    public static bool IsDcLivesMode
    {
        get => GetBool("dc_lives_mode");
        set => SetBool("dc_lives_mode", value);
    }

    /// <summary>Whether levels of live events have lives, if <see cref="IsLivesMode"/> is on.</summary>
    public static bool IsLoLivesMode
    {
        get => GetBool("lo_lives_mode");
        set => SetBool("lo_lives_mode", value);
    }

    /// <summary>Whether hints and second chances cost coins.</summary>
    public static bool IsCoinsMode
    {
        get => GetBool("ab_coins_mode");
        set => SetBool("ab_coins_mode", value);
    }

    /// <summary>Whether the player's coins still have to be converted into hints, which happens once.</summary>
    public static bool CanConvertCoinsIntoHints
    {
        get => GetBool("can_convert_coins_into_hints");
        set => SetBool("can_convert_coins_into_hints", value);
    }
}
