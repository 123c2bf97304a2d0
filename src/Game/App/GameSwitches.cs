using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>Decides how the game is played: by the remote parameters, and by the player's groups in the A/B tests.</summary>
public sealed class GameSwitches(
    ConfigControllerTws config, GameplaySettingsProvider gameplay, AdvertiseManager ads, PaintpairHelper paintpair)
{
    /// <summary>To be called once all tests have started, before anybody asks how the game is played, and again when makers change a value.</summary>
    public void Set(IQuorAbController tests)
    {
        config.InitDataFromConfig(tests);
        DevicePrefsManager.IsLivesMode =
            tests.GetGroup<ab_newcore>() == ab_newcore.ab_newcore_on || gameplay is { Seconds: <= 0, Lives: > 0 } || paintpair.IsEnabled;
        DevicePrefsManager.IsDcLivesMode = DevicePrefsManager.IsLoLivesMode = true;
        // Whoever had coins until now may change them if there are none any more.
        if (DevicePrefsManager.IsCoinsMode) DevicePrefsManager.CanConvertCoinsIntoHints = true;
        DevicePrefsManager.IsCoinsMode = gameplay.CoinsMode >= 1 && !paintpair.IsEnabled;
        if (DevicePrefsManager.IsCoinsMode) config.AddStartingCoinsCount();
        DevicePrefsManager.IsLibraryMode = gameplay.LibraryMode > 0;
        // Only the classic menu asks for a difficulty. In the others nobody would come past the first level.
        DevicePrefsManager.IsAbDifficultSelector = tests.GetGroup<levels_chain>() == levels_chain.ab_levels_chain_selector
            && !DevicePrefsManager.IsLibraryMode && !paintpair.IsEnabled;
        DevicePrefsManager.IsPremiumEnabled = gameplay.PremiumLevelsEnabled;
        ads.UpdateState();
    }
}
