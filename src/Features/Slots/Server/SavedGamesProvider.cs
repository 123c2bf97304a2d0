namespace Twinsight.Slots;

/// <summary>Saves the points of each spin until the server has received them.</summary>
internal sealed class SavedGamesProvider(IDataProvider dataProvider, TimeStampController clock)
{
    private const string DataKey = "SlotsSavedGameResults";

    // Both clocks are rounded to whole seconds, and a request takes some time.
    private const int ClockTolerance = 10;

    private readonly List<SavedGameResult> _results = dataProvider.GetValue(DataKey, new List<SavedGameResult>());
    private readonly HashSet<long> _pending = [], _delivered = [];

    /// <param name="token">The player's id; empty while nobody is logged in.</param>
    /// <param name="tournament">The tournament of the spin; null while none is known.</param>
    public void SavePassedLevel(int score, string token, EventInfoResponse? tournament)
    {
        if (score < 0) return;
        long id = App.Current.Clock.UtcNow.Ticks;
        // Two spins may happen in the same frame.
        while (_results.Exists(result => result.ResultId == id)) id++;
        // An old difference between the clocks may be wrong, so save the device's time. The new difference is subtracted later.
        long time = clock.HasServerTimeStamp ? clock.ServerTimeStamp : TimeStampController.DeviceTimeStamp;
        _results.Add(new SavedGameResult(id, token, new SavedGameInfo(
            new EventGameRequest(GetUnusedTime(time), score), clock.HasServerTimeStamp, tournament?.start_time ?? 0, tournament?.end_time ?? 0)));
        Save();
    }

    /// <summary>Assigns spins that were made without a login to the player who has logged in.</summary>
    public void OverrideEmptyTokensForSavedGameResults(string token) =>
        UpdateResults(result => string.IsNullOrEmpty(result.Token) ? result with { Token = token } : result);

    /// <summary>Converts spins to the server's time if it was unknown, or if the computer's clock was ahead.</summary>
    public void TryApplyServerTimestamp()
    {
        if (!clock.HasServerTimeStamp) return;
        UpdateResults(result =>
        {
            if (result.Result is not { GameInfo: { } game } saved || (saved.hasServerTimeStamp && !IsInFuture(saved))) return result;
            long time = saved.hasServerTimeStamp ? game.time : game.time - clock.LocalTimeStampOffsetFromServer;
            // The device's clock was wrong at the time of the spin, or is wrong now. Use a time within the tournament.
            if (saved.end > 0 && (time < saved.start || time >= saved.end)) time = saved.end - 1;
            game = game with { time = GetUnusedTime(Math.Min(time, clock.ServerTimeStamp)) };
            return result with { Result = saved with { GameInfo = game, hasServerTimeStamp = true } };
        });
    }

    /// <summary>Whether spins of a player can't be sent because the server's time is unknown.</summary>
    public bool NeedsServerTime(string token) => !clock.HasServerTimeStamp
        && _results.Exists(result => result.IsValid && result.Token == token && result.Result is { } saved && (!saved.hasServerTimeStamp || IsInFuture(saved)));

    /// <summary>Returns the spins that can be sent now, grouped by player, in the order in which they were made.</summary>
    public ILookup<string, SavedGameResult> GetGameResultsToSendPerUser()
    {
        TryApplyServerTimestamp();
        return _results.Where(
            result => result.IsValid && result.Result is { hasServerTimeStamp: true } saved && !IsInFuture(saved) && !_pending.Contains(result.ResultId))
            .ToLookup(result => result.Token);
    }

    /// <summary>Returns the points of a player's spins since a point in time that the server has not received yet.</summary>
    public int GetScoreSince(long time, string token) =>
        _results.Where(result => result.IsValid && result.Token == token && result.Result?.GameInfo?.time >= time)
            .Sum(result => result.Result?.GameInfo?.score ?? 0);

    /// <summary>Marks spins as being sent.</summary>
    public void AddToPending(IEnumerable<SavedGameResult> results) => _pending.UnionWith(results.Select(result => result.ResultId));

    /// <summary>Marks spins as no longer being sent.</summary>
    /// <param name="success">Whether the spins were delivered, so that they can be deleted.</param>
    public void RemoveFromPending(bool success, IReadOnlyCollection<SavedGameResult> results)
    {
        foreach (var result in results) _pending.Remove(result.ResultId);
        if (!success) return;
        _delivered.UnionWith(results.Select(static result => result.Result?.GameInfo?.time ?? 0));
        if (_results.RemoveAll(result => results.Any(sent => sent.ResultId == result.ResultId)) > 0) Save();
    }

    /// <summary>Whether a spin is in the future by the server's clock. The server would ignore it.</summary>
    private bool IsInFuture(SavedGameInfo saved) => saved.GameInfo?.time > clock.ServerTimeStamp + ClockTolerance;

    /// <summary>Returns a time that no other spin has, because the server identifies spins by their time.</summary>
    private long GetUnusedTime(long time)
    {
        while (_delivered.Contains(time) || _results.Exists(result => result.Result?.GameInfo?.time == time)) time--;
        return time;
    }

    private void UpdateResults(Func<SavedGameResult, SavedGameResult> change)
    {
        bool isChanged = false;
        for (int i = 0; i < _results.Count; i++)
        {
            var result = change(_results[i]);
            isChanged |= result != _results[i];
            _results[i] = result;
        }
        if (!isChanged) return;
        Save();
        // Save before the request is sent. After a power cut, the same spin would otherwise be sent with another time, and count twice.
        dataProvider.ForceSave();
    }

    private void Save() => dataProvider.SetValue(DataKey, _results);
}

/// <summary>A spin that the server has not received yet. The property names are part of the file format.</summary>
/// <param name="ResultId">The time at which the spin was saved, in ticks.</param>
public sealed record SavedGameResult(long ResultId, string Token, SavedGameInfo? Result)
{
    internal bool IsValid => !string.IsNullOrEmpty(Token) && ResultId > 0 && Result is { GameInfo.IsValid: true };
}

/// <summary>The points and the time of a spin.</summary>
/// <param name="hasServerTimeStamp">Whether the time is the server's; otherwise it is the device's.</param>
/// <param name="start">The start of the tournament, by the server's clock.</param>
/// <param name="end">The end of the tournament, by the server's clock; 0 if unknown.</param>
public sealed record SavedGameInfo(EventGameRequest? GameInfo, bool hasServerTimeStamp, long start = 0, long end = 0);
