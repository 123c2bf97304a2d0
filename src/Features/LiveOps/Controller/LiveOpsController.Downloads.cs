/*
 * Reacts to the outcome of event downloads. A success sets a flag in the InitState of the matching
 * selectable event, and only the current event goes on to its next preparation step at once. A
 * failure is first reported to analytics, then handed to ResourceManager for another try.
 */
using System.Globalization;

namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    /// <summary>The menu can show an event from now on.</summary>
    internal void OnReadyToShow(EventToDownload job)
    {
        if (_selectableEvents.Find(ev => ev.Id == job.Id) is not { } ev) return;
        // The flag is kept for other events too, so the finished download is on record if one of
        // them becomes current later.
        ev.InitState |= InitState.download_banner;
        if (ev == _currentEvent) ev.TryToValidateBanner();
    }

    /// <summary>All packs of an event are there.</summary>
    internal void OnDownloadEventDepsSuccess(EventToDownload job)
    {
        // Stands before the lookup, so a download is counted even if its event is no longer
        // selectable. Updates and jobs without packages are not counted.
        if (job is { PackagesCount: > 0, IsUpdate: false }) LiveOpsAnalytics.LiveOpsDownloadSuccess(job, ResourceManager.GetAvailableSpace());
        if (_selectableEvents.Find(ev => ev.Id == job.Id) is not { } ev) return;
        ev.InitState |= InitState.download_packs;
        if (ev == _currentEvent) TryToInitializeSelected();
    }

    internal void OnDownloadEventDepsFailed(EventToDownload job, IFallbackData failure)
    {
        OnFallback(failure, job.AnalyticsId, job.Id);
        // What the player can mend is tried again until it is mended.
        ResourceManager.Retry(isFixableReason: failure is NetworkFallbackData or StorageFallbackData);
    }

    /// <param name="eventUid">-1 for the list of events itself.</param>
    private static void OnFallback(IFallbackData failure, string eventId, int eventUid)
    {
        // A failure that matches no case, such as an exception for a single event, goes
        // unreported.
        switch (failure)
        {
            case StorageFallbackData storage:
                // Converts bytes to mebibytes: 52428800 is reported as 50.
                Report(LiveOpsAnalytics.FailReason.disk_space, (storage.AvailableSpace / (1024 * 1024)).ToString(CultureInfo.InvariantCulture), 0);
                break;
            case ServerFallbackData server:
                Report(eventUid == -1 ? LiveOpsAnalytics.FailReason.config_error : LiveOpsAnalytics.FailReason.server, $"{server.ServerCode} {server.Message}",
                    server.Time1s);
                break;
            case PackageFallbackData pack:
                // Code, message and time come from the nested server failure; the pack's id goes
                // in front.
                Report(LiveOpsAnalytics.FailReason.server, $"{pack.Id} {pack.Failure.ServerCode} {pack.Failure.Message}", pack.Failure.Time1s);
                break;
            case ExceptionFallbackData exception when eventUid == -1:
                Report(LiveOpsAnalytics.FailReason.config_error, exception.Exception?.Message ?? "", 0);
                break;
        }

        void Report(LiveOpsAnalytics.FailReason reason, string message, float seconds) =>
            LiveOpsAnalytics.LiveOpsDownloadError(eventId, eventUid, reason, seconds, message);
    }
}
