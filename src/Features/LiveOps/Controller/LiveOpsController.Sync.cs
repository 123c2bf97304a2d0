/*
 * Passes progress in two layers: the common record of all events, then the progress of one event
 * with its postcard or map levels. GetSyncData writes both layers out, and MergeSyncData reads
 * them back in the same order. An event in _selectableEvents merges through its own object, while
 * any other is merged directly in ProgressCollection. The migration is static and works only on
 * the stores it is given, so it needs no controller.
 */
namespace Twinsight.LiveOps;

// Carries progress between devices and from older programs. A second store is what the caller has of another device.
public sealed partial class LiveOpsController
{
    /// <summary>Fills stores that have no events yet with what an older program knew.</summary>
    public static void MigrateToQuorLiveOps(
        IDataProvider dataProvider, ILiveOpsProgressCollection progressCollection, LiveOpsCommonProgress previousProgress,
        LiveOpsEventProgress? currentEventProgress, LiveOpsPostcardLevelsProgress? currentPostcardProgress, MapProgress? currentMapProgress)
    {
        // The common record marks a store as filled. It is written even without a current event,
        // so a second call ends here and overwrites nothing.
        if (dataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) != null) return;
        dataProvider.SetValue(LiveOpsCommonProgress.Key, previousProgress);
        int id = previousProgress.CurrentEventId;
        if (id < 1) return;
        // Three kinds of progress can lie under one id; GetProgress tells them apart by type.
        if (currentEventProgress != null) progressCollection.SetProgress(id, currentEventProgress);
        if (currentPostcardProgress != null) progressCollection.SetProgress(id, currentPostcardProgress);
        if (currentMapProgress != null) progressCollection.SetProgress(id, currentMapProgress);
    }

    /// <summary>Writes the player's progress into a second store.</summary>
    public void GetSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection)
    {
        syncDataProvider.SetValue(LiveOpsCommonProgress.Key, _commonProgress);
        int id = _commonProgress.CurrentEventId;
        if (id == -1 || GetProgress(id) is not { } progress) return;
        progress.EventId = $"{id}";
        syncProgressCollection.SetProgress(id, progress);
        // Only one kind of levels is written, and postcards go before a map.
        if (ProgressCollection.GetProgress<LiveOpsPostcardLevelsProgress>(id) is { } postcards) syncProgressCollection.SetProgress(id, postcards);
        else if (ProgressCollection.GetProgress<MapProgress>(id) is { } map) syncProgressCollection.SetProgress(id, map);
    }

    /// <summary>Takes over where a second store is further.</summary>
    public void MergeSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection)
    {
        if (syncDataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) is not { } common) return;
        SyncCommonProgress(common);
        // This is the second store's current event, which may differ from the player's own.
        int id = common.CurrentEventId;
        if (id < 1 || syncProgressCollection.GetProgress<LiveOpsEventProgress>(id) is not { } synced) return;
        if (_selectableEvents.Find(ev => ev.Id == id) is { } known)
        {
            // An event that is merely selectable always merges; the current one does so only if
            // IsNeedToMerge asks for it. Either way the work ends here, without the direct path
            // below.
            if (known != _currentEvent || known.Progress.IsNeedToMerge(synced)) known.Merge(syncProgressCollection, synced, _settings.SyncLevelsInProgress);
            return;
        }
        var own = GetProgress(id);
        // Without own progress the comparison is null == false, which is not true, so the method
        // goes on and stores the synced progress as it is.
        if (own?.IsNeedToMerge(synced) == false) return;
        if (own == null || own.Merge(synced)) ProgressCollection.SetProgress(id, own ?? synced);
        // A map is looked for only if the second store has no postcards for this id.
        if (!SyncStageBasedProgress<LiveOpsPostcardLevelsProgress>(syncProgressCollection, id)) SyncStageBasedProgress<MapProgress>(syncProgressCollection, id);
    }

    /// <summary>Takes over what a second store knows of all events together.</summary>
    public void SyncCommonProgress(LiveOpsCommonProgress syncProgress)
    {
        // The earlier install date wins: with 2000 here and 1500 there, 1500 is kept.
        bool isChanged = syncProgress.InstallDateLong < _commonProgress.InstallDateLong;
        if (isChanged) _commonProgress.InstallDateLong = syncProgress.InstallDateLong;
        foreach (var type in syncProgress.FinishedTutorials.Except(_commonProgress.FinishedTutorials).ToList())
        {
            _commonProgress.FinishedTutorials.Add(type);
            isChanged = true;
        }
        // ToList settles which events are missing before the loop adds to the list they are
        // compared with.
        foreach (var finished in syncProgress.FinishedEvents.Where(ev => !_commonProgress.IsEventFinished(ev.Id)).ToList())
        {
            _commonProgress.FinishedEvents.Add(finished);
            // The event itself goes on until another one is chosen.
            if (finished.Id == _commonProgress.CurrentEventId) _commonProgress.CurrentEventId = -1;
            isChanged = true;
        }
        // One save covers all changes, and there is none if the second store knew nothing new.
        if (isChanged) SaveCommonProgress();
    }

    /// <summary>Whether the second store has such levels.</summary>
    private bool SyncStageBasedProgress<T>(ILiveOpsProgressCollection syncCollection, int id) where T : LiveOpsStageBasedProgress
    {
        if (syncCollection.GetProgress<T>(id) is not { } synced) return false;
        // Done before merging or storing, so that levels begun but not completed elsewhere don't
        // bring their progress along.
        if (!_settings.SyncLevelsInProgress) synced.ResetProgressForIncompleteLevels();
        var own = ProgressCollection.GetProgress<T>(id);
        if (own == null || own.Merge(synced)) ProgressCollection.SetProgress(id, own ?? synced);
        // True even if the merge changed nothing: the caller asks only which kind of levels the
        // store holds.
        return true;
    }
}
