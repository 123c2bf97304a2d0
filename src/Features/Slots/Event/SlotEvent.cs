namespace Twinsight.Slots;

/// <summary>The state of a tournament.</summary>
public enum SlotEventState { Pending, Active, Finished }

/// <summary>A tournament, with the player's progress in it.</summary>
public sealed class SlotEvent
{
    private const string BannerShowed = "BannerShowed", RewardsApplied = "RewardsApplied";

    private readonly ISlotsProgressCollection _saved;
    private readonly SlotsBackendController _backend;
    private readonly EventProgress _progress;
    private readonly RealTimer _stateChange;
    private bool _isDestroyed;

    internal SlotEvent(EventResponse response, ISlotsProgressCollection saved, SlotsBackendController backend)
    {
        (_saved, _backend, Id) = (saved, backend, response.uuid);
        _stateChange = new RealTimer(CalculateState);
        _progress = saved.GetProgress(Id) ?? new EventProgress();
        RetrieveInfo(response.info);
        UpdateState();
        if (State == SlotEventState.Finished || _progress.NewEventSend) return;
        SlotsAnalytics.NewSlot(Name, State == SlotEventState.Active);
        _progress.NewEventSend = true;
        Save();
    }

    public event Action? OnUpdated;

    public string Id { get; }

    public string Name { get; private set; } = "";

    /// <summary>The start of the tournament in Unix seconds, by the server's clock.</summary>
    public long StartDate { get; private set; }

    /// <summary>The end of the tournament in Unix seconds, by the server's clock.</summary>
    public long FinishDate { get; private set; }

    /// <summary>Whether the tournament is hidden from players.</summary>
    public bool Silent { get; private set; }

    public SlotEventState State { get; private set; }

    /// <summary>Whether the result is known.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>The player's points on the leaderboard.</summary>
    public int TotalScore { get; private set; }

    /// <summary>The player's points, including those that are not on the leaderboard yet.</summary>
    public int LocalTotalScore => TotalScore + _progress.PendingScore;

    public bool HasPoints => TotalScore > 0;

    public LeaderboardData? Leaderboard { get; private set; }

    /// <summary>The medal that the player has won; null until the result is known, or if there is none.</summary>
    public AchievementInfo? Achievement { get; private set; }

    /// <summary>The medals, best first, each with the last place that wins it, from 1.</summary>
    public IReadOnlyList<(TrophyType Medal, int MaxPlace)> AvailableTrophies { get; private set; } = [];

    /// <summary>Whether the player is waiting for the result. It is then shown immediately, even without a medal.</summary>
    public bool ForceShowFinishPopUp { get; set; }

    /// <summary>The place from which the player has requested the result.</summary>
    public SlotsOpenPlacement ForceShowPlacement { get; set; }

    /// <summary>Whether the result is being shown. Until it is closed, answers of the server are ignored.</summary>
    internal bool SkipUpdate { get; set; }

    public bool IsBannerShown => IsCustomValue(BannerShowed);

    /// <summary>Whether the player has seen the tournament's screen.</summary>
    public bool VisitedEventScreen
    {
        get => _progress.VisitedEventScreen;
        set
        {
            if (_progress.VisitedEventScreen == value) return;
            _progress.VisitedEventScreen = value;
            Save();
        }
    }

    /// <summary>The player's place when the leaderboard was last opened, from 0; -1 if it never was.</summary>
    public int VisitedPlayerRank => _progress.SeenPlayerRank;

    /// <summary>Whether the medal that the player has won is already in the trophy cabinet.</summary>
    /// <remarks>If the clock was ahead, the tournament may have ended before, with another medal or none.</remarks>
    internal bool AchievementsApplied => _progress.GetCustomValue(RewardsApplied, out string? medal) && medal == WonMedal;

    /// <summary>Returns the player's place, from 0; -1 if unknown.</summary>
    public int GetPlayerRank() => Leaderboard?.PlayerRank ?? -1;

    public void EnableForceShow(SlotsOpenPlacement placement) => (ForceShowFinishPopUp, ForceShowPlacement) = (true, placement);

    /// <summary>Called when the player opens the leaderboard. Saves the player's place.</summary>
    public void OnLeaderboardVisited()
    {
        _progress.SeenPlayerRank = GetPlayerRank();
        Save();
    }

    /// <summary>Whether the player's place has changed since the leaderboard was last opened.</summary>
    public bool LeaderboardProgressDiffers() => _progress.SeenPlayerRank >= 0 && _progress.SeenPlayerRank != GetPlayerRank();

    /// <summary>Called when the banner appears in the menu. Reports it the first time.</summary>
    public void OnBannerShown()
    {
        if (IsBannerShown) return;
        SlotsAnalytics.BannerShown(Name);
        SetCustomValue(BannerShowed);
    }

    /// <summary>Whether the tournament has a custom value with this name.</summary>
    public bool IsCustomValue(string key) => _progress.IsCustomValue(key);

    /// <summary>Saves a custom value. It is deleted together with the tournament.</summary>
    public void SetCustomValue(string key, string value = "")
    {
        if (_progress.SetCustomValue(key, value)) Save();
    }

    internal void MarkAchievementsApplied() => SetCustomValue(RewardsApplied, WonMedal);

    internal void AddPendingScore(int score)
    {
        if (State == SlotEventState.Active) SetPendingScore(_progress.PendingScore + score);
    }

    internal void UpdateWithResponse(EventResponse response, bool isUpdatedFromServer)
    {
        RetrieveInfo(response.info);
        // A saved leaderboard doesn't contain the spins since then. A new one contains all except those that were not delivered yet.
        RetrieveLeaderBoards(response.scores, isUpdatedFromServer ? _backend.GetUndeliveredScore(StartDate) : _progress.PendingScore);
        CalculateState();
    }

    internal void UpdateWithResponse_Finished(EventResponse response)
    {
        IsFinished = true;
        RetrieveInfo(response.info);
        RetrieveLeaderBoards(response.scores, pendingScore: 0);
        Achievement = response.achievements is [{ IsValid: true } medal, ..] ? AchievementInfo.Create(medal) : null;
        State = SlotEventState.Finished;
        _stateChange.Stop();
        if (!_progress.FinishEventSend)
        {
            if (Leaderboard == null) SlotsAnalytics.FinishSlot(Name, "", "");
            else SlotsAnalytics.FinishSlot(Name, Achievement?.medal.ToString().ToLowerInvariant() ?? "", $"{GetPlayerRank() + 1}");
            _progress.FinishEventSend = true;
            Save();
        }
        OnUpdated?.Invoke();
    }

    /// <summary>Updates the state by the current time, and schedules the next update.</summary>
    internal void CalculateState()
    {
        UpdateState();
        OnUpdated?.Invoke();
        // A subscriber may have ended the tournament.
        if (State == SlotEventState.Finished || _isDestroyed) _stateChange.Stop();
        else _stateChange.Start((State == SlotEventState.Pending ? StartDate : FinishDate) - Now + 1);
    }

    /// <summary>Called when the tournament is over for the player. Deletes its saved progress.</summary>
    internal void OnDestroyed()
    {
        _isDestroyed = true;
        _stateChange.Stop();
        _saved.DeleteProgress(Id);
    }

    private void UpdateState() =>
        State = IsFinished || Now >= FinishDate ? SlotEventState.Finished : StartDate < Now ? SlotEventState.Active : SlotEventState.Pending;

    private void RetrieveInfo(EventInfoResponse? info)
    {
        if (info == null) return;
        (Name, StartDate, FinishDate, Silent) = (info.name, info.start_time, info.end_time, info.is_silent);
        AvailableTrophies =
            [.. (info.trophies ?? []).Select(trophy => (TrophyTypeUtils.ParseTrophyType(trophy.medal), trophy.max_place)).OrderBy(trophy => trophy.max_place)];
    }

    private void RetrieveLeaderBoards(EventLeaderboardResponse[]? rows, int pendingScore)
    {
        if (rows is not { Length: > 0 }) return;
        SetPendingScore(pendingScore);
        TotalScore = Array.Find(rows, row => row.p)?.ts ?? TotalScore;
        Leaderboard = new LeaderboardData(rows);
    }

    private void SetPendingScore(int score)
    {
        if (_progress.PendingScore == score) return;
        _progress.PendingScore = score;
        Save();
    }

    private long Now => _backend.TimeStampController.ServerTimeStamp;

    private string WonMedal => Achievement?.medal.ToString() ?? "";

    private void Save() => _saved.SetProgress(Id, _progress);
}
