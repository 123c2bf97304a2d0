namespace Twinsight.Slots;

/// <summary>Where a tournament is.</summary>
public enum SlotEventState { Pending, Active, Finished }

/// <summary>One tournament, as the player sees it.</summary>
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

    /// <summary>In Unix seconds of the server's clock.</summary>
    public long StartDate { get; private set; }

    /// <inheritdoc cref="StartDate"/>
    public long FinishDate { get; private set; }

    /// <summary>Whether it takes place unseen.</summary>
    public bool Silent { get; private set; }

    public SlotEventState State { get; private set; }

    /// <summary>Whether the result is known.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>The player's points on the leaderboard.</summary>
    public int TotalScore { get; private set; }

    /// <summary>The same with those that the leaderboard does not show yet.</summary>
    public int LocalTotalScore => TotalScore + _progress.PendingScore;

    public bool HasPoints => TotalScore > 0;

    public LeaderboardData? Leaderboard { get; private set; }

    /// <summary>The medal that the player has won, once the result is known.</summary>
    public AchievementInfo? Achievement { get; private set; }

    /// <summary>The medals with the last places, counting from 1, that get them; the best first.</summary>
    public IReadOnlyList<(TrophyType Medal, int MaxPlace)> AvailableTrophies { get; private set; } = [];

    /// <summary>Whether the player waits for the result, so that it is shown at once, whatever it is.</summary>
    public bool ForceShowFinishPopUp { get; set; }

    /// <summary>Where the player waits for it.</summary>
    public SlotsOpenPlacement ForceShowPlacement { get; set; }

    /// <summary>Whether the player looks at the result, and no news may replace it.</summary>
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

    /// <summary>The player's place when the leaderboard was last looked at, counting from 0; -1 before that.</summary>
    public int VisitedPlayerRank => _progress.SeenPlayerRank;

    /// <summary>Whether the trophy cabinet has the medal that the player has won now.</summary>
    /// <remarks>A clock that was ahead may have ended the tournament before, with another one or none.</remarks>
    internal bool AchievementsApplied => _progress.GetCustomValue(RewardsApplied, out string? medal) && medal == WonMedal;

    /// <summary>The player's place, counting from 0; -1 when nobody knows it.</summary>
    public int GetPlayerRank() => Leaderboard?.PlayerRank ?? -1;

    public void EnableForceShow(SlotsOpenPlacement placement) => (ForceShowFinishPopUp, ForceShowPlacement) = (true, placement);

    /// <summary>The player looks at the leaderboard.</summary>
    public void OnLeaderboardVisited()
    {
        _progress.SeenPlayerRank = GetPlayerRank();
        Save();
    }

    /// <summary>Whether the player's place has changed since then.</summary>
    public bool LeaderboardProgressDiffers() => _progress.SeenPlayerRank >= 0 && _progress.SeenPlayerRank != GetPlayerRank();

    /// <summary>The player sees the banner in the menu.</summary>
    public void OnBannerShown()
    {
        if (IsBannerShown) return;
        SlotsAnalytics.BannerShown(Name);
        SetCustomValue(BannerShowed);
    }

    /// <summary>Whether the tournament has a mark of that name.</summary>
    public bool IsCustomValue(string key) => _progress.IsCustomValue(key);

    /// <summary>Gives the tournament a mark, which is forgotten with it.</summary>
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
        // A remembered leaderboard does not hold the pulls since then, and a fresh one none that are still on their way.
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

    /// <summary>Looks at the clock.</summary>
    internal void CalculateState()
    {
        UpdateState();
        OnUpdated?.Invoke();
        // Whoever heard of it may have ended the tournament.
        if (State == SlotEventState.Finished || _isDestroyed) _stateChange.Stop();
        else _stateChange.Start((State == SlotEventState.Pending ? StartDate : FinishDate) - Now + 1);
    }

    /// <summary>The tournament is over for the player, and nothing is remembered of it.</summary>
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
