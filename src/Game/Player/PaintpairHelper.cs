namespace Twinsight.Game;

/// <summary>The art mode's keys: earned with picture pieces, and spent on opening pictures.</summary>
public sealed class PaintpairHelper(EventsCounter eventsCounter, IDataService dataService, GameplaySettingsProvider gameplaySettingsProvider)
{
    /// <summary>Overrules <see cref="IsEnabled"/> for pictures of screens.</summary>
    public bool? EnabledForScreenCaster { get; set; }

    public bool IsEnabled => throw new NotImplementedException();

    public bool PaintpairEnabled => throw new NotImplementedException();
    public int PaintpairKeysForOpen => throw new NotImplementedException();
    public int PaintpairFreeLevels => throw new NotImplementedException();
    public int PaintpairKeysPerLevel => throw new NotImplementedException();
    public int PaintpairKeysForMigration => throw new NotImplementedException();

    /// <summary>Whether keys came that the player has not seen fly yet.</summary>
    public bool NeedShowKeyAnimation { get; set; }

    /// <summary>Keys that were earned and lie on no picture yet.</summary>
    public int NotDistributedKeys { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public bool ShouldShowPaintpairWelcomePopup => throw new NotImplementedException();
    public bool WasPaintpairWelcomePopupShown { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>What the change to the art mode took and gave.</summary>
    public int PaintpairMigrationTakenCoinsCount { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public int PaintpairMigrationGivenHintsCount { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>Reads the configuration, which is there only after the A/B tests have started.</summary>
    public void Init() => throw new NotImplementedException();

    public (int Collected, int Needed) GetTwsLevelKeys(Level level) => throw new NotImplementedException();

    public bool IsLevelOpen(Level level) => throw new NotImplementedException();

    public void AddKeysForTwsLevel(Level level, int count) => throw new NotImplementedException();

    public void SetLevelOpen(Level level) => throw new NotImplementedException();

    public void SetLevelKeysCount(Level level, int totalKeys) => throw new NotImplementedException();

    public void ReceiveKeysFromPictavoLevel() => throw new NotImplementedException();

    public void ReceiveKeysForMigration() => throw new NotImplementedException();

    public void MigrateKeys(IReadOnlyList<Level> levels) => throw new NotImplementedException();

    public void SetPaintpairWelcomePopupShown() => throw new NotImplementedException();

    public void SetMigrationInfo(int takenCoinsCount, int givenHintsCount) => throw new NotImplementedException();
}
