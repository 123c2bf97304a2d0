/*
 * Checks the keys that open pictures in the art mode, the one-time exchange of coins for hints
 * when that mode arrives, and the carrying over of an old rating answer. PaintpairHelper, the
 * inventory and the migration share one player's data, so a test prepares settings there and then
 * calls SwitchOn or Init. A migration is created afterwards and needs Initialize before
 * MigrateIfNeed.
 */
using static Twinsight.Game.ProductsHelper;

namespace Twinsight.Game.Tests;

public sealed class ArtKeysTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly NewPlayer _player = new();
    private readonly PaintpairHelper _paintpair;
    private readonly MerchantInventory _inventory;
    /// <summary>
    /// The index matters: the level with index 1 is open without keys, while this one costs 5.
    /// </summary>
    private readonly Level _level = new("/levels/kitchen", false, 1) { Index = 2 };

    public ArtKeysTests()
    {
        _paintpair = new PaintpairHelper(_player.Counter, _player.Data);
        _inventory = new MerchantInventory(new Products(Coins, Hint), _player.Data);
        // Makes the player one who installed the game before the art mode, which the migration
        // requires for its gifts. One test overrides it.
        _player.Data.SetString("FirstInstallVersion", "3.4.0");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Keys_are_spent_on_a_picture_until_it_is_open()
    {
        SwitchOn();
        _paintpair.ReceiveKeysFromPictavoLevel();
        Assert.Equal((9, 9, (0, 5), false),
            (_paintpair.NotDistributedKeys, _player.Counter.GetSingle(Counters.PaintpairKey), _paintpair.GetTwsLevelKeys(_level),
                _paintpair.IsLevelOpen(_level)));
        // Of the 9 keys received, 3 and then 2 go to this picture. That reaches its price of 5 and
        // leaves 4 to distribute.
        _paintpair.AddKeysForTwsLevel(_level, 3);
        Assert.Equal((3, 5), _paintpair.GetTwsLevelKeys(_level));
        _paintpair.AddKeysForTwsLevel(_level, 2);
        Assert.Equal((4, (5, 5), true), (_paintpair.NotDistributedKeys, _paintpair.GetTwsLevelKeys(_level), _paintpair.IsLevelOpen(_level)));
        // An open picture stays open when the price rises.
        _player.Data.SetInt("paintpair_keys_for_open", 7);
        _paintpair.Init();
        Assert.True(_paintpair.IsLevelOpen(_level));
        Assert.True(_paintpair.IsLevelOpen(new Level("/levels/free", false, 1) { Index = 1 }));
    }

    [Fact]
    public void Outside_the_art_mode_every_picture_is_open_and_there_are_no_keys()
    {
        // The mode is not switched on here, so Init leaves it off and the keys of a finished level
        // are not credited.
        _paintpair.Init();
        _paintpair.ReceiveKeysFromPictavoLevel();
        Assert.Equal((0, (0, 0), true), (_paintpair.NotDistributedKeys, _paintpair.GetTwsLevelKeys(_level), _paintpair.IsLevelOpen(_level)));
    }

    /// <summary>
    /// A remainder of coins still buys a whole hint: 100 coins at 9 each make 11.1, which becomes
    /// 12, and all 100 are taken. A cost of 0 means no exchange, so the coins stay and there is no
    /// division by zero. The 35 keys are given in both cases.
    /// </summary>
    [Theory]
    [InlineData(9, 12, 0, 100)]
    [InlineData(0, 0, 100, 0)]
    public void Coins_are_exchanged_for_hints_once_when_the_art_mode_is_turned_on(int cost, int hints, int coinsLeft, int taken)
    {
        _player.Data.SetInt("hint_coins_cost", cost);
        _inventory.Set(Coins, 100);
        DevicePrefsManager.CanConvertCoinsIntoHints = true;
        SwitchOn();
        // The second pass uses a new migration object on the same data, as after a restart. Its
        // totals must equal those of the first, so nothing is given or taken twice.
        for (int start = 0; start < 2; start++)
        {
            var migration = new MigrationToPaintpairHelper(_inventory, _player.Data, _paintpair, _player.Version);
            migration.Initialize();
            migration.MigrateIfNeed();
            Assert.Equal((hints, coinsLeft, 35), (_inventory.Count(Hint), _inventory.Count(Coins), _paintpair.NotDistributedKeys));
            Assert.Equal((taken, hints, true),
                (_paintpair.PaintpairMigrationTakenCoinsCount, _paintpair.PaintpairMigrationGivenHintsCount, _paintpair.ShouldShowPaintpairWelcomePopup));
        }
    }

    /// <summary>
    /// Either sign is enough to refuse the gifts: a first install at 3.5.0, or an older install for
    /// which the mode was already on.
    /// </summary>
    [Theory]
    [InlineData("3.5.0", 0)]
    [InlineData("3.4.0", 1)]
    public void A_player_who_never_knew_another_mode_gets_nothing_for_the_change(string firstVersion, int wasOnBefore)
    {
        _player.Data.SetString("FirstInstallVersion", firstVersion);
        _player.Data.SetInt("paintpair_enabled_before", wasOnBefore);
        SwitchOn();
        var migration = new MigrationToPaintpairHelper(_inventory, _player.Data, _paintpair, _player.Version);
        migration.Initialize();
        migration.MigrateIfNeed();
        Assert.Equal((0, false), (_paintpair.NotDistributedKeys, _paintpair.ShouldShowPaintpairWelcomePopup));
    }

    [Fact]
    public void A_player_who_has_rated_the_game_in_an_older_version_is_not_asked_again()
    {
        var provider = new DevicePrefsDataProvider(new RuntimeJsonProvider());
        provider.SetValue("UserClickRateIt", 1);
        new RateUsMigrationHelper().MigrateToNewRateAsModule(provider);
        Assert.Equal(1, provider.GetValue("rate_already_rated", 0));
        // The old answer is still 1 from the first run, but the 0 written here must survive the
        // second, so the answer is carried over only once.
        provider.SetValue("rate_already_rated", 0);
        new RateUsMigrationHelper().MigrateToNewRateAsModule(provider);
        Assert.Equal(0, provider.GetValue("rate_already_rated", 0));
    }

    private void SwitchOn()
    {
        // The setting is written before Init, so that Init finds the mode on.
        _player.Data.SetInt("paintpair_enabled", 1);
        _paintpair.Init();
    }
}
