using System.Globalization;
using System.Text.Json;

namespace Twinsight.TodaysGoals;

/// <summary>Decides which secret level the player gets: one a day, pack after pack, and from the first pack again when there is no other.</summary>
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

    /// <summary>There is a level.</summary>
    public Moment Initialized { get; } = new();

    public TodaysGoalsLevelsProviderData Data { get; private set; } = dataProvider.GetValue(Key, new TodaysGoalsLevelsProviderData());

    /// <summary>How much of today's level is found, from 0 to 1.</summary>
    public float ActualLevelProgress => IsSetUpToday ? Data.ActualProgress : 0;

    public bool IsActualLevelCompleted => IsSetUpToday && Data.IsLevelCompleted;

    /// <summary>Whether the player has begun today's level and may go on with it.</summary>
    public bool IsActualLevelOpen => IsSetUpToday && !Data.IsLevelCompleted;

    /// <summary>The list entry of the pack that is being played; null when the server has none like it.</summary>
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

    /// <summary>The address of today's level, which is set up the first time that it is asked for; empty when there is none.</summary>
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
    /// The levels of a pack in their order; null when there are none to be read.
    /// Addresses that lead out of the folders of levels are left out.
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
            Log.Warn($"The pack {pack.sequence} of secret levels can't be read, so there is none of them today: {e.Message}");
        }
        analytics.SendContentError(Data.ActualSequence.ToString(CultureInfo.InvariantCulture), TodaysGoalsContentType.levels);
        return null;
    }

    /// <summary>Goes on with new packs, if the old ones are only being repeated.</summary>
    public void OnApplyUpdates()
    {
        if (!Data.WasLooped || Data.SavedMaxSequence >= (resourcesManager.Packages?.max_sequence ?? 0) || Packs is not [var first, ..]) return;
        Data.WasLooped = false;
        if (first.sequence != Data.ActualSequence) Begin(first.sequence);
        SaveData();
    }

    /// <summary>Takes over how far the player has come on another device.</summary>
    public void SyncData(TodaysGoalsLevelsProviderData data)
    {
        Data = data;
        SaveData();
        resourcesManager.DownloadAndApplyPackagesAfterSync(data.ActualSequence);
    }

    // Files are written and deleted by these addresses.
    private static bool IsInOwnFolder(string level)
    {
        string root = App.Current.Files.DataFolder;
        return level.StartsWith('/') && Files.Resolve(root, level[1..].TrimEnd('/')) is { } place && Path.GetDirectoryName(place) != root;
    }

    private void LoadData()
    {
        if (SelectActualPackage(hasAsked: true)) Initialized.Come();
    }

    /// <summary>Finds the pack of the next level; false when it is not there yet.</summary>
    /// <param name="hasAsked">Whether the server was just asked for it, and would only answer the same again.</param>
    private bool SelectActualPackage(bool hasAsked = false)
    {
        var packs = Packs;
        if (packs.Count == 0) return false;
        if (GetActualPackageData() == null)
        {
            resourcesManager.DeleteContentPackage(Data.ActualSequence);
            Begin((packs.FirstOrDefault(pack => pack.sequence > Data.ActualSequence) ?? packs[0]).sequence);
        }
        if (ParseLevelPackage(GetActualPackageData()) is not { } levels) return false;
        // Whoever has begun the pack's last level today goes on with it.
        if (Data.ActualLevelIndex < levels.Count - 1 || (ActualLevelProgress > 0 && !Data.IsLevelCompleted)) return true;

        int used = Data.ActualSequence;
        // A program that runs for long comes to the end of its list, which the server has continued since.
        if (used == packs[^1].sequence && resourcesManager.TakePackagesAfter(used)) packs = Packs;
        bool isLast = used == packs[^1].sequence;
        // The server has more, and was away when they were asked for. Until they have come, the last level is there each day.
        if (isLast && used < resourcesManager.Packages?.max_sequence) return true;
        if (isLast) (Data.WasLooped, Data.SavedMaxSequence) = (true, Math.Max(Data.SavedMaxSequence, used));
        if (isLast && packs.Count == 1)
        {
            Begin(used);
            SaveData();
            return true;
        }
        int next = packs[isLast ? 0 : packs.Count(pack => pack.sequence <= used)].sequence;
        bool isNextThere = resourcesManager.UpdateActualPackageExistFlag(next);
        if (!isNextThere && !isLast)
        {
            // The server went away just after it had told of that pack: here too the last level stays until it has come.
            if (!hasAsked) resourcesManager.UpdatedPackagesContentList(next);
            return true;
        }
        // The first pack was deleted when it was done. Until it has come again, the last one is repeated.
        if (!isNextThere) Begin(used);
        else
        {
            resourcesManager.DeleteContentPackage(used);
            Begin(next);
        }
        if (!isLast) Data.SavedMaxSequence = Math.Max(Data.SavedMaxSequence, Data.ActualSequence);
        SaveData();
        bool isThere = resourcesManager.UpdateActualPackageExistFlag(Data.ActualSequence) && ParseLevelPackage(GetActualPackageData()) != null;
        resourcesManager.UpdatedPackagesContentList(next);
        return isThere;
    }

    private void Begin(int sequence) =>
        (Data.ActualSequence, Data.ActualLevelIndex, Data.ActualProgress, Data.IsLevelStarted, Data.IsLevelCompleted) = (sequence, -1, 0, false, false);

    private void OnLevelStarted(string levelId, string difficulty)
    {
        if (!Initialized.HasCome) return;
        analytics.SendSecretLevelStart(levelId, difficulty, SecondsLeft, dataController.Data.ActualSegmentIndex + 1);
        Data.IsLevelStarted = true;
        SaveData();
    }

    private void OnLevelCompleted(string levelId, int seconds, string difficulty)
    {
        if (!Initialized.HasCome) return;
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

/// <summary>How far the player has come in the secret levels, as it is saved.</summary>
public sealed class TodaysGoalsLevelsProviderData
{
    /// <summary>The number of the pack.</summary>
    public int ActualSequence { get; set; } = 1;

    /// <summary>The place in the pack; -1 before its first level.</summary>
    public int ActualLevelIndex { get; set; } = -1;

    public float ActualProgress { get; set; }

    public bool IsLevelCompleted { get; set; }

    public bool IsLevelStarted { get; set; }

    /// <summary>The day for which the level was chosen.</summary>
    public long LevelSetupDate { get; set; }

    /// <summary>The last pack that was reached before they began to repeat.</summary>
    public int SavedMaxSequence { get; set; }

    /// <summary>Whether the packs are being repeated.</summary>
    public bool WasLooped { get; set; }
}

/// <summary>The addresses of the levels in a pack.</summary>
public sealed record TodaysGoalsLevelsPackContentModel(IReadOnlyList<string>? Content);
