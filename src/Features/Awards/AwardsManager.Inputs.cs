/*
 * Feeds the cabinet's saved data from its inputs: the two adapters, the session state and data of
 * older versions. Each Listen method first imports old progress once, then subscribes, and only
 * then calls ReadyToListen, so that nothing the adapter reports in reply is missed. Changes are
 * written into the shared _data and saved, and CheckUnwatched raises UnwatchedCountChanged if the
 * number of new awards differs from the stored one.
 */
using Quorvane.Extensions;

namespace Twinsight.Awards;

public sealed partial class AwardsManager
{
    private void ListenToChallenges()
    {
        if (_setup.AdapterChallenges is not { } challenges) return;
        if (!_data.IsChallengesMigrated)
        {
            foreach (var (year, month, days) in challenges.Migrate() ?? []) SetCupProgress(year, month, days);
            // The flag is set only after the import, so an import that throws is tried again at
            // the next call.
            _data.IsChallengesMigrated = true;
            Save();
        }
        challenges.OnProgressChanged += SetCupProgress;
        challenges.OnContentUpdated += UpdateCupPictures;
        var told = new HashSet<string>();
        // Note listens only during ReadyToListen and collects the ids of the months reported in
        // that call. Empty, locked cups that are not among them are removed below.
        challenges.OnProgressChanged += Note;
        challenges.ReadyToListen();
        challenges.OnProgressChanged -= Note;
        // A wrong system clock may have created cups for months that can't be played any more.
        _data.MedalsChallenges.RemoveAll(cup => cup is { CurrentValue: 0, state: AwardState.Locked } && !told.Contains(cup.id));

        void Note(int year, int month, int completedDays) => told.Add(GetCupId(year, month));
    }

    private void ListenToEvents()
    {
        if (_setup.AdapterEvents is not { } events) return;
        if (!_data.IsEventsMigrated)
        {
            AddOrUpdateAwards(events.Migrate() ?? []);
            _data.IsEventsMigrated = true;
            Save();
        }
        events.OnEventAwardChanged += award => AddOrUpdateAwards([award]);
        events.OnEventAwardsChanged += AddOrUpdateAwards;
        events.ReadyToListen();
    }

    /// <summary>Sets the completed days of a month's cup, and creates the cup if it is missing.</summary>
    private void SetCupProgress(int year, int month, int completedDays)
    {
        // More days than the month has are cut: 31 reported for a February of 28 days gives 28,
        // which completes the cup.
        int days = DateTime.DaysInMonth(year, month), done = Math.Min(completedDays, days);
        var cup = _data.MedalsChallenges.Find(award => award.Year == year && award.Month == month);
        // An unchanged value ends here, so a repeated report doesn't renew the date of a completed
        // cup. A missing cup gives null, which never equals a number, so a month with 0 days still
        // gets its cup.
        if (cup?.CurrentValue == done) return;
        bool isNew = cup == null;
        if (cup == null)
        {
            cup = new AwardChallenge
            {
                id = GetCupId(year, month),
                localization_key = AwardTexts.MonthKey(month),
                award_type = AwardType.Challenge,
                RequiredValue = days,
                Month = month,
                Year = year,
                resource_id = GetCupPictureId(year, month),
            };
            _data.MedalsChallenges.Add(cup);
        }
        cup.CurrentValue = done;
        if (done == cup.RequiredValue) (cup.state, cup.received_timestamp) = (AwardState.Accepted, ETime.Now.ToSecondsPrecision());
        else (cup.state, cup.is_watched) = (AwardState.Locked, false);
        EDebug.LogD(LogTag, $"[challenges] {cup.id}: {done} of {cup.RequiredValue} days");
        // The save is forced because the progress has changed even when the number of new awards
        // has not.
        CheckUnwatched(forceSave: true);
        if (isNew) CupAdded?.Invoke();
    }

    private void UpdateCupPictures()
    {
        foreach (var cup in _data.MedalsChallenges)
        {
            cup.resource_id = GetCupPictureId(cup.Year, cup.Month);
            AwardResourceIdUpdated?.Invoke(cup.id, cup.resource_id);
        }
        Save();
    }

    private void AddOrUpdateAwards(IReadOnlyList<AwardEvent> awards)
    {
        foreach (var award in awards) Take(award);
        Save();
        TryLoadAwards();
        CheckUnwatched();
    }

    /// <summary>Adds an award, or updates the one with the same id.</summary>
    private void Take(AwardEvent award)
    {
        EDebug.LogD(LogTag, $"[events] {award.id}: {award.state}");
        if (_data.MedalsEvents.Find(known => known.id == award.id) is not { } known)
        {
            // The list keeps the passed object itself, and later reports with the same id change
            // it in place.
            _data.MedalsEvents.Add(award);
            return;
        }
        if (award.state == AwardState.Hidden) known.is_watched = false;
        (known.EventType, known.state, known.flags) = (award.EventType, award.state, award.flags);
        // A tournament that a wrong clock ended too early may still end with a better medal.
        if (award is { EventType: AwardEventType.Tournaments, state: AwardState.Accepted, resource_id.Length: > 0 }) known.resource_id = award.resource_id;
    }

    private void OnSessionStateChanged(QuorSessionState state)
    {
        if (state is QuorSessionState.started or QuorSessionState.merged) TryLoadAwards();
        // The end of a session is reported on a background thread.
        else App.Current.MainThread.Post(StopLoadingAwards);
    }

    /// <summary>Saves the number of new awards and reports it when it has changed.</summary>
    private void CheckUnwatched(bool forceSave = false)
    {
        int total = GetTotalUnwatched();
        bool isChanged = total != _data.TotalUnwatched;
        _data.TotalUnwatched = total;
        if (isChanged || forceSave) Save();
        if (isChanged) UnwatchedCountChanged?.Invoke();
    }

    /// <summary>Converts data that an older version has saved.</summary>
    private void MigrateVersion()
    {
        if (_data.VersionStr == VersionStr) return;
        // A missing or unreadable version counts as 0.0, so every step runs. The steps build on
        // each other from old to new: data from 1.4.0 skips the first and gets the second.
        if (!Version.TryParse(_data.VersionStr, out var version)) version = new Version(0, 0);
        if (version < new Version(1, 2, 0))
        {
            foreach (var cup in _data.MedalsChallenges)
                if (cup.award_type == AwardType.Challenge) cup.resource_id = GetCupPictureId(cup.Year, cup.Month);
            // This default has to come before the next step, where the adapter may replace it with
            // the exact type.
            foreach (var award in _data.MedalsEvents)
                if (award.EventType == AwardEventType.None) award.EventType = AwardEventType.LiveOps;
        }
        if (version < new Version(1, 6, 0))
        {
            foreach (var cup in _data.MedalsChallenges) cup.id = GetCupId(cup.Year, cup.Month);
            foreach (var (id, type, resource) in _setup.AdapterEvents?.MigrateLocalAwards() ?? [])
                if (_data.MedalsEvents.Find(award => award.id == id) is { } known) (known.EventType, known.resource_id) = (type, resource);
        }
        _data.VersionStr = VersionStr;
        Save();
    }

    /// <summary>
    /// March 2024 gives "0324". ListenToChallenges compares saved ids with this form, so older ids
    /// must have been converted by then.
    /// </summary>
    private static string GetCupId(int year, int month) => $"{month:00}{year % 100:00}";

    private string GetCupPictureId(int year, int month) => _setup.AdapterChallenges?.GetCupAssetIdForMonth(new DateTime(year, month, 1)) ?? "";
}
