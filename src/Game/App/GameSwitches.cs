using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>Sets the switches that decide how the game is played, based on the remote values and the player's A/B test groups.</summary>
public sealed class GameSwitches(ConfigControllerTws config, AdvertiseManager ads, PaintpairHelper paintpair)
{
    /// <summary>Call this when all A/B tests have started, before other code reads the switches, and again when a developer changes a value.</summary>
    public void Set(IQuorAbController abController)
    {
        config.InitDataFromConfig(abController);
        DevicePrefsManager.IsLivesMode = abController.GetGroup<ab_newcore>() == ab_newcore.ab_newcore_on
            || RemoteValues.Seconds.Value <= 0 && RemoteValues.Lives.Value > 0 || paintpair.IsEnabled;
        DevicePrefsManager.IsDcLivesMode = DevicePrefsManager.IsLoLivesMode = true;
        // If coins are switched off now, a player who had them may convert them into hints.
        if (DevicePrefsManager.IsCoinsMode) DevicePrefsManager.CanConvertCoinsIntoHints = true;
        DevicePrefsManager.IsCoinsMode = RemoteValues.CoinsMode.Value >= 1 && !paintpair.IsEnabled;
        if (DevicePrefsManager.IsCoinsMode) config.AddStartingCoinsCount();
        DevicePrefsManager.IsLibraryMode = RemoteValues.LibraryMode.Value > 0;
        // Only the classic menu lets the player choose a difficulty. In the other menus the ladder would stop after the first level.
        DevicePrefsManager.IsAbDifficultSelector = abController.GetGroup<levels_chain>() == levels_chain.ab_levels_chain_selector
            && !DevicePrefsManager.IsLibraryMode && !paintpair.IsEnabled;
        ads.UpdateState();
    }
}
