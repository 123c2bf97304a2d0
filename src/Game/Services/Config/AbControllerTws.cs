using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>The game's A/B tests. When all have started it decides how the game is played, and opens the splash, before anybody else hears of it.</summary>
public sealed class AbControllerTws(
    ConfigControllerTws config, GameplaySettingsProvider gameplay, AdvertiseManager ads, IDataService data, PaintpairHelper paintpair)
    : QuorAbController
{
    public override IReadOnlyDictionary<string, string> GetMockGroups() => new Dictionary<string, string>
    {
        [nameof(ab_newcore)] = nameof(ab_newcore.ab_newcore_out),
        [nameof(ab_diffcount2)] = nameof(ab_diffcount2.ab_diffcount2_out),
        [nameof(ab_diffcount3)] = nameof(ab_diffcount3.ab_diffcount3_out),
        [nameof(ab_dynamicdiff)] = nameof(ab_dynamicdiff.ab_dynamicdiff_out),
        [nameof(ab_library_old)] = nameof(ab_library_old.ab_library_old_out),
        [nameof(levels_chain)] = nameof(levels_chain.ab_levels_chain_out),
        [nameof(ab_tg_new)] = nameof(ab_tg_new.ab_tg_new_out),
        [nameof(ab_diffcount_early_new)] = nameof(ab_diffcount_early_new.ab_diffcount_early_new_out),
    };

    protected override void OnInitialize() => AddTests(GetMockGroups().Keys);

    protected override void OnAllTestsStarted()
    {
        config.InitDataFromConfig(this);
        DevicePrefsManager.IsAbDifficultSelector = GetGroup<levels_chain>() == levels_chain.ab_levels_chain_selector;
        DevicePrefsManager.IsLivesMode = GetGroup<ab_newcore>() == ab_newcore.ab_newcore_on || gameplay is { Seconds: <= 0, Lives: > 0 } || paintpair.IsEnabled;
        DevicePrefsManager.IsDcLivesMode = DevicePrefsManager.IsLoLivesMode = true;
        if (paintpair.IsEnabled) SetParametersForPaintpair();
        // Whoever had coins until now may change them if there are none any more.
        if (DevicePrefsManager.IsCoinsMode) DevicePrefsManager.CanConvertCoinsIntoHints = true;
        DevicePrefsManager.IsCoinsMode = gameplay.CoinsMode >= 1 && !paintpair.IsEnabled;
        if (DevicePrefsManager.IsCoinsMode) config.AddStartingCoinsCount();
        DevicePrefsManager.IsLibraryMode = gameplay.LibraryMode > 0;
        DevicePrefsManager.IsPremiumEnabled = gameplay.PremiumLevelsEnabled;
        ads.UpdateState();
        // Whoever else wants a scene comes after it.
        App.Current.Scenes.Load((int)Scenes.Splash);
    }

    /// <summary>The art mode is a game of its own, whatever the configuration says about the other one.</summary>
    private void SetParametersForPaintpair()
    {
        data.SetInt("coins_mode", 0);
        data.SetInt("library_mode", 0);
        data.SetInt("prem_levels", 0);
        data.SetInt("tdg_enabled", 0);
        data.SetInt("combo_enabled", 1);
    }
}
