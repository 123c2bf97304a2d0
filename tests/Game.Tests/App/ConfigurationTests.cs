/*
 * Checks what a start makes of remote values, menu choice and saved player data, as seen in
 * preferences, coins and feature switches. The tests on GameStage fill Menu or Config first and
 * then call Start, so that the start already works with them. The test of old versions never
 * starts the stage. It builds a ConfigControllerTws by hand on a Headless game, so that it can
 * write the saved data of an earlier player before InitDataFromConfig runs.
 */
using static Twinsight.Game.AbTests;

namespace Twinsight.Game.Tests;

/// <summary>Tests how remote values, A/B tests and the installed version decide which features a player gets.</summary>
public sealed class ConfigurationTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose()
    {
        _stage.Dispose();
        // The flag is static, so it would outlive the stage and change the levels of tests that
        // run later in the same process.
        LevelsContent.TwsLevelsLooping = false;
    }

    [Theory]
    [InlineData("library", true, true, true, 5)]
    [InlineData("classic", false, true, false, 5)]
    [InlineData("art", false, false, false, 5)]
    public void Each_menu_starts_the_tutorial_with_its_own_features(string menu, bool isLibrary, bool hasCoins, bool isPremium, int toFind)
    {
        _stage.Menu = menu;
        _stage.Start();
        Assert.Equal((GameModeType.Tutorial, toFind), (_stage.Get<GameModeController>().Mode, _stage.Get<GameModeController>().ObjToFind));
        Assert.Equal(
            (isLibrary, hasCoins, isPremium), (DevicePrefsManager.IsLibraryMode, DevicePrefsManager.IsCoinsMode, RemoteValues.PremiumLevelsEnabled.IsOn));
        Assert.True(DevicePrefsManager.IsLivesMode);
        Assert.True(ComboHelper.IsEnabled);
        Assert.Equal(hasCoins ? 15 : 0, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins));
    }

    [Fact]
    public void The_shipped_settings_contain_only_remote_values_that_the_game_has()
    {
        var shipped = ShippedSettings.Read<PlatformSettings>("platform");
        // Keys must differ, because two remote values with one key would share the same setting.
        string[] known = [.. RemoteValues.All.Select(static value => value.Key)];
        Assert.Distinct(known);
        // The settings of each single menu are checked together with the common ones, so a
        // misspelled key fails in either place.
        foreach (var values in shipped.Menus.Values.Append(shipped.Config))
            foreach (var (key, _) in values) Assert.Contains(key, known);
    }

    [Theory]
    [InlineData("20", 20)]
    [InlineData("abc", 17)]
    public void A_remote_value_that_cannot_be_read_has_its_default(string value, int saved)
    {
        // "20" is stored as 20, while "abc" is no number and leaves the default of 17.
        _stage.Config["coins_reward"] = value;
        // A negative start amount must end as 0 coins, not as a debt.
        _stage.Config["coins_start"] = -4;
        _stage.Start();
        Assert.Equal(saved, _stage.Game.App.Preferences.GetInt("coins_reward"));
        Assert.Equal(0, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins));

        // Later starts change neither coins that may have been earned nor a setting that the player may have changed.
        _stage.Config["coins_start"] = 100;
        _stage.Config["ep_haptic_state"] = 1;
        _stage.Start();
        Assert.Equal(0, _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins));
        Assert.Equal(0, _stage.Game.App.Preferences.GetInt("ep_haptic_state"));
    }

    /// <summary>
    /// The first two rows differ in both days and group: coins go from 0 to 2 and the tutorial from
    /// -1 to 5. From 2.7.0 on the timer is 0, only 3.4.0 has the library, and only 3.5.0 keeps the
    /// art value that was saved as 1.
    /// </summary>
    [Theory]
    [InlineData("2.6.0", 10, ab_diffcount_early_new.ab_diffcount_early_new_out, "coins 0 timer 120 library 0 combo 0 art 0 tutorial -1")]
    [InlineData("2.6.0", 14, ab_diffcount_early_new.ab_diffcount_early_new_on, "coins 2 timer 120 library 0 combo 0 art 0 tutorial 5")]
    [InlineData("2.7.0", 0, ab_diffcount_early_new.ab_diffcount_early_new_off, "coins 2 timer 0 library 0 combo 0 art 0 tutorial -1")]
    [InlineData("3.4.0", 0, ab_diffcount_early_new.ab_diffcount_early_new_out, "coins 2 timer 0 library 1 combo 1 art 0 tutorial -1")]
    [InlineData("3.5.0", 0, ab_diffcount_early_new.ab_diffcount_early_new_out, "coins 0 timer 0 library 0 combo 1 art 1 tutorial -1")]
    public void Without_remote_values_players_of_old_versions_keep_their_features(string began, int daysAgo, ab_diffcount_early_new group, string values)
    {
        using var game = new Headless();
        DesktopModules.Install(new PlatformSettings(), new TestPanels());
        QuorAppControllerTws.Instance.Initialize();
        var player = new NewPlayer();
        // These entries turn a new player into an old one: the first version, a first session some
        // days back and an art switch that is already on.
        player.Data.SetString("FirstInstallVersion", began);
        player.Data.SetDate("FirstSessionTime", DateHelper.Now.AddDays(-daysAgo));
        player.Data.SetInt("paintpair_enabled", 1);
        var remoteConfig = new QuorConfig();
        remoteConfig.Initialize(new RuntimeJsonProvider(), false);
        var config = new ConfigControllerTws(player.Data, remoteConfig, new MerchantInventory(new Products(), player.Data), player.Version,
            new AppSessionsHelper(player.Data), new PreloadSettings(), new PaintpairHelper(player.Counter, player.Data));
        var tests = new StartedTests { Groups = { [typeof(ab_diffcount_early_new)] = group } };
        // The second call must change nothing. If it noted the previous art value again, it would
        // replace the 1 in paintpair_enabled_before with the 0 that the first call has left in
        // most rows.
        config.InitDataFromConfig(tests);
        config.InitDataFromConfig(tests);
        Assert.Equal(values, $"coins {Saved("coins_mode")} timer {Saved("timer_seconds")} library {Saved("library_mode")} "
            + $"combo {Saved("combo_enabled")} art {Saved("paintpair_enabled")} tutorial {Saved("tutor_diffcount")}");
        Assert.Equal(1, Saved("paintpair_enabled_before"));

        int Saved(string key) => player.Data.GetInt(key);
    }
}
