using System.Globalization;
using System.Text.Json;

namespace Twinsight.TodaysGoals;

/// <summary>Selects the player's secret levels: one a day, pack after pack. After the last pack, the first one is repeated.</summary>
public sealed class TodaysGoalsLevelsProvider(
    TodaysGoalsResourcesManager resourcesManager,
    IDataProvider dataProvider,
    IJsonProvider jsonProvider,
    ITodaysGoalsAppStateSender appStateSender,
    TodaysGoalsSegmentController segmentController,
    TodaysGoalsDataController dataController,
    TodaysGoalsTimeController timeController,
    TodaysGoalsAnalytics analytics)
{
    private const string Key = "TodaysGoalsLevelsProvider.Data";

    /// <summary>Occurs when a level is available.</summary>
    public OneTimeEvent Initialized { get; } = new();

    public TodaysGoalsLevelsProviderData Data { get; private set; } = dataProvider.GetValue(Key, new TodaysGoalsLevelsProviderData());

    /// <summary>The player's progress in today's level, from 0 to 1.</summary>
    public float ActualLevelProgress => IsSetUpToday ? Data.ActualProgress : 0;

    public bool IsActualLevelCompleted => IsSetUpToday && Data.IsLevelCompleted;

    /// <summary>Whether the player has started today's level and can continue it.</summary>
    public bool IsActualLevelOpen => IsSetUpToday && !Data.IsLevelCompleted;

    /// <summary>Returns the list entry of the current pack; null when the list doesn't contain it.</summary>
    public TodaysGoalsBackendContent? GetActualPackageData() => Packs.FirstOrDefault(pack => pack.sequence == Data.ActualSequence);

    private bool IsSetUpToday => Data.LevelSetupDate == timeController.TodayBinary;

    private IReadOnlyList<TodaysGoalsBackendContent> Packs => resourcesManager.Packages?.content ?? [];

    public void Initialize()
    {
        if (resourcesManager.IsActualLevelPackageExist) LoadData();
        resourcesManager.PackagesLoaded += LoadData;
        resourcesManager.PackagesMaxSequenceChanged += packs =>
        {
            if (Data.WasLooped && Data.SavedMaxSequence < packs.max_sequence) resourcesManager.UpdatedPackagesContentList(Data.SavedMaxSequence + 1);
        };
        appStateSender.LevelStarted += OnLevelStarted;
        appStateSender.LevelCompleted += OnLevelCompleted;
        appStateSender.LevelProgressChanged += OnLevelProgressChanged;
    }

    /// <summary>Returns the address of today's level, or an empty string when there is none. The first call of a day selects the level.</summary>
    public string GetActualLevel()
    {
        if (ParseLevelPackage(GetActualPackageData()) is not { } levels) return "";
        int index = Data.ActualLevelIndex;
        if (!IsSetUpToday && ++index >= levels.Count)
        {
            if (!SelectActualPackage() || ParseLevelPackage(GetActualPackageData()) is not { } next) return "";
            (levels, index) = (next, Data.ActualLevelIndex);
        }
        index = Math.Clamp(index, 0, levels.Count - 1);
        if (!IsSetUpToday) (Data.ActualProgress, Data.IsLevelStarted) = (0, false);
        if (!Data.IsLevelStarted) Data.IsLevelCompleted = false;
        (Data.ActualLevelIndex, Data.LevelSetupDate, Data.IsLevelStarted) = (index, timeController.TodayBinary, true);
        SaveData();
        EDebug.LogD(TodaysGoalsController.LogTag, $"secret level: {levels[index]}, {index + 1} of {levels.Count} in pack {Data.ActualSequence}");
        return levels[index];
    }

    /// <summary>
    /// Returns the levels of a pack in their order; null when there are none or the pack can't be read. Skips addresses outside the levels' folders.
    /// </summary>
    public IReadOnlyList<string>? ParseLevelPackage(TodaysGoalsBackendContent? pack)
    {
        if (pack == null) return null;
        try
        {
            if (jsonProvider.FromJson<TodaysGoalsLevelsPackContentModel>(resourcesManager.GetLevelPackageFile(pack))?.Content?.Where(IsInOwnFolder)
                .ToArray() is { Length: > 0 } levels)
                return levels;
        }
        catch (Exception e) when (e is JsonException or InvalidDataException or IOException)
        {
            Log.Warn($"The pack {pack.sequence} of secret levels can't be read, so there is no secret level today: {e.Message}");
        }
        analytics.SendContentError(Data.ActualSequence.ToString(CultureInfo.InvariantCulture), TodaysGoalsContentType.levels);
        return null;
    }

    /// <summary>Continues with new packs if the old ones are being repeated.</summary>
    public void OnApplyUpdates()
    {
        if (!Data.WasLooped || Data.SavedMaxSequence >= (resourcesManager.Packages?.max_sequence ?? 0) || Packs is not [var first, ..]) return;
        Data.WasLooped = false;
        if (first.sequence != Data.ActualSequence) StartPack(first.sequence);
        SaveData();
    }

    /// <summary>Takes over the progress of another device.</summary>
    public void SyncData(TodaysGoalsLevelsProviderData data)
    {
        Data = data;
        SaveData();
        resourcesManager.DownloadAndApplyPackagesAfterSync(data.ActualSequence);
    }

    // Files are written and deleted at these addresses.
    private static bool IsInOwnFolder(string level)
    {
        string root = App.Current.Files.DataFolder;
        return level.StartsWith('/') && Files.Resolve(root, level[1..].TrimEnd('/')) is { } place && Path.GetDirectoryName(place) != root;
    }

    private void LoadData()
    {
        if (SelectActualPackage(hasAsked: true)) Initialized.Raise();
    }

    /// <summary>Selects the pack of the next level; returns false if it has not been downloaded yet.</summary>
    /// <param name="hasAsked">Whether the pack was just requested from the server, so that another request would return the same answer.</param>
    private bool SelectActualPackage(bool hasAsked = false)
    {
        var packs = Packs;
        if (packs.Count == 0) return false;
        if (GetActualPackageData() == null)
        {
            resourcesManager.DeleteContentPackage(Data.ActualSequence);
            StartPack((packs.FirstOrDefault(pack => pack.sequence > Data.ActualSequence) ?? packs[0]).sequence);
        }
        if (ParseLevelPackage(GetActualPackageData()) is not { } levels) return false;
        // If the player has already started the last level of the pack today, keep it.
        if (Data.ActualLevelIndex < levels.Count - 1 || (ActualLevelProgress > 0 && !Data.IsLevelCompleted)) return true;

        int used = Data.ActualSequence;
        // If the program runs for a long time, the server may have added packs since the list was loaded.
        if (used == packs[^1].sequence && resourcesManager.TrySwitchToLatestPackages(used)) packs = Packs;
        bool isLast = used == packs[^1].sequence;
        // The server has more packs, but could not be reached when they were requested. Until they are downloaded, the last level is repeated each day.
        if (isLast && used < resourcesManager.Packages?.max_sequence) return true;
        if (isLast) (Data.WasLooped, Data.SavedMaxSequence) = (true, Math.Max(Data.SavedMaxSequence, used));
        if (isLast && packs.Count == 1)
        {
            StartPack(used);
            SaveData();
            return true;
        }
        int next = packs[isLast ? 0 : packs.Count(pack => pack.sequence <= used)].sequence;
        bool isNextThere = resourcesManager.UpdateActualPackageExistFlag(next);
        if (!isNextThere && !isLast)
        {
            // The connection was lost after the list was loaded. Here too, repeat the last level until the next pack is downloaded.
            if (!hasAsked) resourcesManager.UpdatedPackagesContentList(next);
            return true;
        }
        // The first pack was deleted when it was completed. Until it is downloaded again, repeat the last one.
        if (!isNextThere) StartPack(used);
        else
        {
            resourcesManager.DeleteContentPackage(used);
            StartPack(next);
        }
        if (!isLast) Data.SavedMaxSequence = Math.Max(Data.SavedMaxSequence, Data.ActualSequence);
        SaveData();
        bool isThere = resourcesManager.UpdateActualPackageExistFlag(Data.ActualSequence) && ParseLevelPackage(GetActualPackageData()) != null;
        resourcesManager.UpdatedPackagesContentList(next);
        return isThere;
    }

    private void StartPack(int sequence) =>
        (Data.ActualSequence, Data.ActualLevelIndex, Data.ActualProgress, Data.IsLevelStarted, Data.IsLevelCompleted) = (sequence, -1, 0, false, false);

    private void OnLevelStarted(string levelId, string difficulty)
    {
        if (!Initialized.HasHappened) return;
        analytics.SendSecretLevelStart(levelId, difficulty, SecondsLeft, dataController.Data.ActualSegmentIndex + 1);
        Data.IsLevelStarted = true;
        SaveData();
    }

    private void OnLevelCompleted(string levelId, int seconds, string difficulty)
    {
        if (!Initialized.HasHappened) return;
        analytics.SendSecretLevelFinish(levelId, difficulty, SecondsLeft, seconds, dataController.Data.ActualSegmentIndex + 1);
        Data.IsLevelCompleted = true;
        SaveData();
    }

    private void OnLevelProgressChanged(string levelId, float progress)
    {
        if (!IsSetUpToday) return;
        Data.ActualProgress = progress;
        SaveData();
    }

    private int SecondsLeft
    {
        get
        {
            int hour = segmentController.Settings.StartTime + segmentController.Settings.AllottedTime;
            var end = timeController.Today.AddDays(hour > 23 ? 1 : 0).AddHours(hour % 24);
            return (int)(end - timeController.Now).TotalSeconds;
        }
    }

    private void SaveData() => dataProvider.SetValue(Key, Data);
}

/// <summary>The player's saved progress in the secret levels.</summary>
public sealed class TodaysGoalsLevelsProviderData
{
    /// <summary>The number of the current pack.</summary>
    public int ActualSequence { get; set; } = 1;

    /// <summary>The index of the level in the pack; -1 before the first one.</summary>
    public int ActualLevelIndex { get; set; } = -1;

    public float ActualProgress { get; set; }

    public bool IsLevelCompleted { get; set; }

    public bool IsLevelStarted { get; set; }

    /// <summary>The day for which the level was selected.</summary>
    public long LevelSetupDate { get; set; }

    /// <summary>The last pack that was reached before the repetition started.</summary>
    public int SavedMaxSequence { get; set; }

    /// <summary>Whether the packs are being repeated.</summary>
    public bool WasLooped { get; set; }
}

/// <summary>The addresses of the levels in a pack.</summary>
public sealed record TodaysGoalsLevelsPackContentModel(IReadOnlyList<string>? Content);
