namespace Twinsight.Game;

/// <summary>Manages the keys of the art mode, which are earned in the picture-pieces game and spent to unlock pictures.</summary>
public sealed class PaintpairHelper(EventsCounter eventsCounter, IDataService dataService)
{
    private const string PoolKey = "twinsight_paintpair_not_distributed_keys";
    private const string LevelKey = "twinsight_paintpair_level_keys", LevelIndexKey = "twinsight_paintpair_level_index_keys";
    private const string WelcomeKey = "was_paintpair_welcome_shown2";
    private const string TakenCoinsKey = "was_paintpair_migration_taken_coins", GivenHintsKey = "was_paintpair_migration_given_hints";

    // Saved instead of a key count when a picture is unlocked, so that it stays unlocked if the price changes.
    private const int EnoughKeysValue = -1;

    private KeyRules? _rules;

    /// <summary>Overrides <see cref="IsEnabled"/> for screenshots; null for no override. The option <c>--screenshots</c> doesn't use it.</summary>
    public bool? EnabledForScreenCaster { get; set; }

    /// <summary>Whether the art mode is on.</summary>
    public bool IsEnabled => EnabledForScreenCaster ?? PaintpairEnabled;

    public bool PaintpairEnabled => CurrentRules.IsEnabled;
    public int PaintpairKeysForOpen => CurrentRules.KeysForOpen;
    public int PaintpairFreeLevels => CurrentRules.FreeLevels;
    public int PaintpairKeysPerLevel => CurrentRules.KeysPerLevel;
    public int PaintpairKeysForMigration => CurrentRules.KeysForMigration;

    /// <summary>Whether the animation for newly earned keys still has to be shown.</summary>
    public bool NeedShowKeyAnimation { get; set; }

    /// <summary>The earned keys that have not been spent on a picture yet.</summary>
    public int NotDistributedKeys
    {
        get => dataService.GetInt(PoolKey);
        set => dataService.SetInt(PoolKey, value);
    }

    public bool ShouldShowPaintpairWelcomePopup => IsEnabled && !WasPaintpairWelcomePopupShown;

    public bool WasPaintpairWelcomePopupShown
    {
        get => dataService.GetBool(WelcomeKey);
        set => dataService.SetBool(WelcomeKey, value);
    }

    /// <summary>The number of coins taken from the player by the migration to the art mode.</summary>
    public int PaintpairMigrationTakenCoinsCount => dataService.GetInt(TakenCoinsKey);

    /// <summary>The number of hints given in exchange for the coins.</summary>
    public int PaintpairMigrationGivenHintsCount => dataService.GetInt(GivenHintsKey);

    private KeyRules CurrentRules
    {
        get
        {
            if (_rules != null) return _rules;
            Log.Error("PaintpairHelper can't be used yet: call Init first.");
            return KeyRules.Unknown;
        }
    }

    /// <summary>Reads the rules from the remote values. Call this after the A/B tests have started.</summary>
    public void Init() => _rules = new KeyRules(
        RemoteValues.PaintpairEnabled.IsOn,
        RemoteValues.PaintpairKeysForOpen.Value,
        RemoteValues.PaintpairFreeLevels.Value,
        RemoteValues.PaintpairKeysPerLevel.Value,
        RemoteValues.PaintpairKeysForMigration.Value);

    /// <summary>Returns the keys spent on a picture and the keys needed to unlock it; (0, 0) for a picture that needs no keys.</summary>
    public (int Collected, int Needed) GetTwsLevelKeys(Level level)
    {
        if (!IsEnabled || level.Index < PaintpairFreeLevels) return (0, 0);
        int collected = dataService.GetInt(LevelIndexKey + level.Index);
        return (collected == EnoughKeysValue ? PaintpairKeysForOpen : collected, PaintpairKeysForOpen);
    }

    public bool IsLevelOpen(Level level) => GetTwsLevelKeys(level) is var (collected, needed) && collected >= needed;

    /// <summary>Spends keys from <see cref="NotDistributedKeys"/> on a picture.</summary>
    public void AddKeysForTwsLevel(Level level, int count)
    {
        int total = GetTwsLevelKeys(level).Collected + count;
        SetLevelKeysCount(level, total >= PaintpairKeysForOpen ? EnoughKeysValue : total);
        NotDistributedKeys -= count;
    }

    public void SetLevelOpen(Level level) => SetLevelKeysCount(level, EnoughKeysValue);

    public void SetLevelKeysCount(Level level, int totalKeys)
    {
        dataService.SetInt(LevelKey + level.Id, totalKeys);
        dataService.SetInt(LevelIndexKey + level.Index, totalKeys);
    }

    public void ReceiveKeysFromPictavoLevel()
    {
        if (AddKeys(PaintpairKeysPerLevel)) eventsCounter.IncrementSingle(Counters.PaintpairKey, PaintpairKeysPerLevel);
    }

    public void ReceiveKeysForMigration() => AddKeys(PaintpairKeysForMigration);

    /// <summary>Saves the number of keys on each picture under its index too, so that the keys are kept when the picture's path changes.</summary>
    public void MigrateKeys(IReadOnlyList<Level> levels)
    {
        foreach (var level in levels)
            if (dataService.HasKey(LevelKey + level.Id) && !dataService.HasKey(LevelIndexKey + level.Index))
                dataService.SetInt(LevelIndexKey + level.Index, dataService.GetInt(LevelKey + level.Id));
    }

    public void SetPaintpairWelcomePopupShown() => WasPaintpairWelcomePopupShown = true;

    public void SetMigrationInfo(int takenCoinsCount, int givenHintsCount)
    {
        dataService.SetInt(TakenCoinsKey, takenCoinsCount);
        dataService.SetInt(GivenHintsKey, givenHintsCount);
    }

    /// <summary>Adds keys; returns false if the art mode is off.</summary>
    private bool AddKeys(int keys)
    {
        if (!IsEnabled) return false;
        NeedShowKeyAnimation = true;
        NotDistributedKeys += keys;
        return true;
    }

    private sealed record KeyRules(bool IsEnabled, int KeysForOpen, int FreeLevels, int KeysPerLevel, int KeysForMigration)
    {
        public static readonly KeyRules Unknown = new(false, 0, 0, 0, 0);
    }
}
