namespace Twinsight.Game;

/// <summary>Copies the remote parameters, or their default values, to the saved values that the game reads.</summary>
/// <remarks>Values are not validated here. The code that reads them has to keep them within limits.</remarks>
public sealed class ConfigControllerTws(
    IDataService dataService, IConfigController config, MerchantInventory inventory, AppVersionHelper appVersion, AppSessionsHelper appSessions,
    PreloadSettings preload, GameplaySettings gameplay, PaintpairHelper paintpair)
{
    private const string PaintpairKey = "paintpair_enabled", PaintpairBeforeKey = "paintpair_enabled_before",
        PaintpairCheckedKey = "paintpair_enabled_before_checked";

    // Players who started before coins existed get them after this many days.
    private const int DaysToCoins = 14;

    /// <summary>Call this after all A/B tests have started. Parameters that arrive later are copied at the next start.</summary>
    public void InitDataFromConfig(IQuorAbController abController)
    {
        bool hasCoins = appVersion.IsFirstInstallVersionEqualOrHigher_2_7_0_android;
        bool isEarlyGroup = abController.GetGroup<AbTests.ab_diffcount_early_new>() == AbTests.ab_diffcount_early_new.ab_diffcount_early_new_on;

        // Saved only once, so that later changes of the parameter don't affect existing players.
        if (!dataService.HasKey("ep_haptic_state")) SetValueFromConfig("ep_haptic_state", 0);
        SetValueFromConfig("is_install_version_101", -1);
        SetValueFromConfig("lives_count", 3);
        SetValueFromConfig("timer_seconds", hasCoins ? 0 : 120);
        SetValueFromConfig("level_stages", "");
        SetValueFromConfig("level_progress_enabled", 0);
        SetValueFromConfig("ss_delay", 900);

        SetValueFromConfig("tutor_diffcount", isEarlyGroup ? 5 : -1);
        SetValueFromConfig("game_diffcount", -1);
        SetValueFromConfig("game_skip2_diffcount", -1);
        SetValueFromConfig("second_level_diff_count", -1);
        SetValueFromConfig("dc_diffcount", -1);

        SetValueFromConfig("combo_enabled", appVersion.IsFirstInstallVersionEqualOrHigher_3_4_0_android ? 1 : 0);
        SetValueFromConfig("combo_multiplier_min", 1);
        SetValueFromConfig("combo_multiplier_max", 10);
        SetValueFromConfig("combo_multiplier_step", 1);
        SetValueFromConfig("combo_counter_duration", 10f);
        SetValueFromConfig("combo_counter_step", 0.3f);
        SetValueFromConfig("combo_points_silver", 25);
        SetValueFromConfig("combo_points_gold", 50);
        SetValueFromConfig("combo_recalculate_percent", 0.9f);

        SetValueFromConfig("coins_mode", hasCoins || appSessions.DaysFromFirstSession >= DaysToCoins ? 2 : 0);
        SetValueFromConfig("coins_reward", 17);
        SetValueFromConfig("coins_reward_levels", 8);
        SetValueFromConfig("hint_coins_cost", 9);
        SetValueFromConfig("time_coins_cost", 9);
        SetValueFromConfig("live_coins_cost", 9);

        SetValueFromConfig("library_mode", appVersion.IsFirstInstallVersionEqualOrHigher_2_8_0_android ? 1 : gameplay.LibraryMode);
        SetValueFromConfig("prem_levels", 0);
        SetValueFromConfig("prem_lvls_cost", 9);
        SetValueFromConfig("prem_lvls_order", "");

        SetValueFromConfig("dc_lives_mode", 0);
        SetValueFromConfig("ep_dc_reminder", 5);
        SetValueFromConfig("lo_lives_mode", 0);
        SetValueFromConfig("tdg_enabled", 0);
        SetValueFromConfig("tdg_secret_levels_per_day_count", 1);

        SetValueFromConfig("banner_visible", 1);
        SetValueFromConfig("ep_inter_limit", 0);
        SetValueFromConfig("intertimeout_reward", 60);
        SetValueFromConfig("gsinter_state", 0);
        SetValueFromConfig("gsinter_state_pictavo", 1);
        SetValueFromConfig("gsinter_delay", 155);
        SetValueFromConfig("gsinter_delay_pictavo", "1=3600,4=180");
        SetValueFromConfig("gsinter_min_solved", 1);
        SetValueFromConfig("gsinter_emotions", 0);

        SavePaintpairEnabledBefore();
        SetValueFromConfig(PaintpairKey, appVersion.IsFirstInstallVersionEqualOrHigher_3_5_0_android ? 1 : 0);
        SetValueFromConfig("paintpair_keys_per_level", 9);
        SetValueFromConfig("paintpair_keys_for_open", 5);
        SetValueFromConfig("paintpair_keys_for_migration", 35);
        SetValueFromConfig("paintpair_free_levels", 2);
        SetValueFromConfig("paintpair_free_hints", 0);
        paintpair.Init();

        if (paintpair.IsEnabled)
        {
            // The art mode repeats won levels, so they have to be preloaded too.
            preload.PreloadCompletedLevel = true;
            SetParametersForPaintpair();
        }
        LevelsContent.TwsLevelsLooping = paintpair.IsEnabled;
    }

    /// <summary>Gives the player the initial coins, unless the player has ever had coins.</summary>
    public void AddStartingCoinsCount()
    {
        if (!inventory.Had(ProductsHelper.Coins)) inventory.Set(ProductsHelper.Coins, Math.Max(0, config.GetConfigValue("coins_start", 15)));
    }

    /// <summary>Saves, once, whether the art mode was already on before it became configurable. Such players are not migrated to it.</summary>
    private void SavePaintpairEnabledBefore()
    {
        if (dataService.GetInt(PaintpairCheckedKey) != 0) return;
        dataService.SetInt(PaintpairCheckedKey, 1);
        dataService.SetInt(PaintpairBeforeKey, dataService.GetInt(PaintpairKey));
    }

    /// <summary>Sets the parameters that the art mode requires, regardless of the remote configuration.</summary>
    private void SetParametersForPaintpair()
    {
        dataService.SetInt("coins_mode", 0);
        dataService.SetInt("library_mode", 0);
        dataService.SetInt("prem_levels", 0);
        dataService.SetInt("tdg_enabled", 0);
        dataService.SetInt("level_progress_enabled", 0);
        dataService.SetInt("combo_enabled", 1);
    }

    private void SetValueFromConfig(string name, int otherwise) => dataService.SetInt(name, config.GetConfigValue(name, otherwise));

    private void SetValueFromConfig(string name, float otherwise) => dataService.SetFloat(name, config.GetConfigValue(name, otherwise));

    private void SetValueFromConfig(string name, string otherwise) => dataService.SetString(name, config.GetConfigValue(name, otherwise));
}
