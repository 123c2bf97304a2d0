using static Twinsight.Framework.Core.DevicePrefsExtensions;

namespace Twinsight.Game;

/// <summary>The switches of the game modes. They are set once all A/B tests have started.</summary>
public static class DevicePrefsManager
{
    /// <summary>The main ladder is played from the level library.</summary>
    public static bool IsLibraryMode
    {
        get => GetBool("ab_library_mode");
        set => SetBool("ab_library_mode", value);
    }

    /// <summary>The main ladder is the chain with a difficulty selector.</summary>
    public static bool IsAbDifficultSelector
    {
        get => GetBool("levels_chain");
        set => SetBool("levels_chain", value);
    }

    /// <summary>Levels of the main ladder are played with lives.</summary>
    public static bool IsLivesMode
    {
        get => GetBool("ab_lives_mode");
        set => SetBool("ab_lives_mode", value);
    }

    /// <summary>Levels of the daily challenge are played with lives.</summary>
    public static bool IsDcLivesMode
    {
        get => GetBool("dc_lives_mode");
        set => SetBool("dc_lives_mode", value);
    }

    /// <summary>Levels of live events are played with lives.</summary>
    public static bool IsLoLivesMode
    {
        get => GetBool("lo_lives_mode");
        set => SetBool("lo_lives_mode", value);
    }

    /// <summary>Coins are the currency inside a level.</summary>
    public static bool IsCoinsMode
    {
        get => GetBool("ab_coins_mode");
        set => SetBool("ab_coins_mode", value);
    }

    /// <summary>The player's coins are still to be turned into hints, once.</summary>
    public static bool CanConvertCoinsIntoHints
    {
        get => GetBool("can_convert_coins_into_hints");
        set => SetBool("can_convert_coins_into_hints", value);
    }

    /// <summary>Premium levels are offered.</summary>
    public static bool IsPremiumEnabled
    {
        get => GetBool("prem_levels");
        set => SetBool("prem_levels", value);
    }
}
