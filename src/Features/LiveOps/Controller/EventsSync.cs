namespace Twinsight.LiveOps;

/// <summary>Synchronizes event progress between devices. The sync stores hold the progress of another device.</summary>
internal sealed class EventsSync(EventsRecord record, EventSelection selection, bool withLevelsInProgress)
{
    /// <summary>Writes the progress from an older version of the program to the stores, if they contain no events yet.</summary>
    public static void MigrateToQuorLiveOps(
        IDataProvider dataProvider, ILiveOpsProgressCollection progressCollection, LiveOpsCommonProgress previousProgress,
        LiveOpsEventProgress? currentEventProgress, LiveOpsPostcardLevelsProgress? currentPostcardProgress, MapProgress? currentMapProgress)
    {
        if (dataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) != null) return;
        dataProvider.SetValue(LiveOpsCommonProgress.Key, previousProgress);
        int id = previousProgress.CurrentEventId;
        if (id < 1) return;
        if (currentEventProgress != null) progressCollection.SetProgress(id, currentEventProgress);
        if (currentPostcardProgress != null) progressCollection.SetProgress(id, currentPostcardProgress);
        if (currentMapProgress != null) progressCollection.SetProgress(id, currentMapProgress);
    }

    /// <summary>Writes the player's progress to the sync stores.</summary>
    public void GetSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection)
    {
        record.CopyTo(syncDataProvider);
        int id = record.CurrentEventId;
        if (id == -1 || record.GetProgress(id) is not { } progress) return;
        progress.EventId = $"{id}";
        syncProgressCollection.SetProgress(id, progress);
        if (record.Events.GetProgress<LiveOpsPostcardLevelsProgress>(id) is { } postcards) syncProgressCollection.SetProgress(id, postcards);
        else if (record.Events.GetProgress<MapProgress>(id) is { } map) syncProgressCollection.SetProgress(id, map);
    }

    /// <summary>Takes over progress from the sync stores where the other device is further ahead.</summary>
    public void MergeSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection)
    {
        if (syncDataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) is not { } common) return;
        record.SyncCommonProgress(common);
        int id = common.CurrentEventId;
        if (id < 1 || syncProgressCollection.GetProgress<LiveOpsEventProgress>(id) is not { } synced) return;
        if (selection.Find(id) is { } known)
        {
            if (known != selection.Current || known.Progress.IsNeedToMerge(synced)) known.Merge(syncProgressCollection, synced, withLevelsInProgress);
            return;
        }
        var own = record.GetProgress(id);
        if (own?.IsNeedToMerge(synced) == false) return;
        if (own == null || own.Merge(synced)) record.Events.SetProgress(id, own ?? synced);
        if (!SyncStageBasedProgress<LiveOpsPostcardLevelsProgress>(syncProgressCollection, id)) SyncStageBasedProgress<MapProgress>(syncProgressCollection, id);
    }

    /// <summary>Merges the levels of one type of event; returns false when the sync store has none.</summary>
    private bool SyncStageBasedProgress<T>(ILiveOpsProgressCollection syncCollection, int id) where T : LiveOpsStageBasedProgress
    {
        if (syncCollection.GetProgress<T>(id) is not { } synced) return false;
        if (!withLevelsInProgress) synced.ResetProgressForIncompleteLevels();
        var own = record.Events.GetProgress<T>(id);
        if (own == null || own.Merge(synced)) record.Events.SetProgress(id, own ?? synced);
        return true;
    }
}
