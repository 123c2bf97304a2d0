namespace Twinsight.Slots;

/// <summary>Keeps the points of every pull until the server has them.</summary>
internal sealed class SavedGamesProvider(IDataProvider dataProvider, TimeStampController clock)
{
    private const string DataKey = "SlotsSavedGameResults";

    // Both clocks count in whole seconds, and an answer takes a moment.
    private const int ClockTolerance = 10;

    private readonly List<SavedGameResult> _results = dataProvider.GetValue(DataKey, new List<SavedGameResult>());
    private readonly HashSet<long> _pending = [], _delivered = [];

    /// <param name="token">Who has pulled; empty while nobody is logged in.</param>
    /// <param name="tournament">For which; null while nobody knows any.</param>
    public void SavePassedLevel(int score, string token, EventInfoResponse? tournament)
    {
        if (score < 0) return;
        long id = App.Current.Clock.UtcNow.Ticks;
        // Two pulls may come within one frame.
        while (_results.Exists(result => result.ResultId == id)) id++;
        // An old difference between the clocks may be wrong by now, and the new one is taken off later.
        long time = clock.HasServerTimeStamp ? clock.ServerTimeStamp : TimeStampController.DeviceTimeStamp;
        _results.Add(new SavedGameResult(id, token, new SavedGameInfo(
            new EventGameRequest(Unused(time), score), clock.HasServerTimeStamp, tournament?.start_time ?? 0, tournament?.end_time ?? 0)));
        Save();
    }

    /// <summary>Gives the pulls that nobody has made to whoever logs in.</summary>
    public void OverrideEmptyTokensForSavedGameResults(string token) =>
        Change(result => string.IsNullOrEmpty(result.Token) ? result with { Token = token } : result);

    /// <summary>Puts the pulls on the server's clock that were made while nobody knew it, or while the computer's clock was ahead.</summary>
    public void TryApplyServerTimestamp()
    {
        if (!clock.HasServerTimeStamp) return;
        Change(result =>
        {
            if (result.Result is not { GameInfo: { } game } saved || (saved.hasServerTimeStamp && !IsAhead(saved))) return result;
            long time = saved.hasServerTimeStamp ? game.time : game.time - clock.LocalTimeStampOffsetFromServer;
            // The computer's clock was wrong then or is now, but not both times alike.
            if (saved.end > 0 && (time < saved.start || time >= saved.end)) time = saved.end - 1;
            game = game with { time = Unused(Math.Min(time, clock.ServerTimeStamp)) };
            return result with { Result = saved with { GameInfo = game, hasServerTimeStamp = true } };
        });
    }

    /// <summary>Whether pulls of a player wait for the server's time, without which they can't be sent.</summary>
    public bool NeedsTime(string token) => !clock.HasServerTimeStamp
        && _results.Exists(result => result.IsValid && result.Token == token && result.Result is { } saved && (!saved.hasServerTimeStamp || IsAhead(saved)));

    /// <summary>What can be sent now, by player, in the order in which it was made.</summary>
    public ILookup<string, SavedGameResult> GetGameResultsToSendPerUser()
    {
        TryApplyServerTimestamp();
        return _results.Where(
            result => result.IsValid && result.Result is { hasServerTimeStamp: true } saved && !IsAhead(saved) && !_pending.Contains(result.ResultId))
            .ToLookup(result => result.Token);
    }

    /// <summary>The points of a player's pulls since a time that the server does not have yet.</summary>
    public int GetScoreSince(long time, string token) =>
        _results.Where(result => result.IsValid && result.Token == token && result.Result?.GameInfo?.time >= time)
            .Sum(result => result.Result?.GameInfo?.score ?? 0);

    /// <summary>These are on their way.</summary>
    public void AddToPending(IEnumerable<SavedGameResult> results) => _pending.UnionWith(results.Select(result => result.ResultId));

    /// <summary>These were on their way.</summary>
    /// <param name="success">Whether they have arrived, and need not be kept any longer.</param>
    public void RemoveFromPending(bool success, IReadOnlyCollection<SavedGameResult> results)
    {
        foreach (var result in results) _pending.Remove(result.ResultId);
        if (!success) return;
        _delivered.UnionWith(results.Select(static result => result.Result?.GameInfo?.time ?? 0));
        if (_results.RemoveAll(result => results.Any(sent => sent.ResultId == result.ResultId)) > 0) Save();
    }

    /// <summary>Whether the server would take a pull for one that is still to come, and forget it.</summary>
    private bool IsAhead(SavedGameInfo saved) => saved.GameInfo?.time > clock.ServerTimeStamp + ClockTolerance;

    /// <summary>The server knows a pull by its time, so no two may have the same, nor that of one which it has already.</summary>
    private long Unused(long time)
    {
        while (_delivered.Contains(time) || _results.Exists(result => result.Result?.GameInfo?.time == time)) time--;
        return time;
    }

    private void Change(Func<SavedGameResult, SavedGameResult> change)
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
        // Before the server hears of it: told with another time after a power cut, the same pull would count twice.
        dataProvider.ForceSave();
    }

    private void Save() => dataProvider.SetValue(DataKey, _results);
}

/// <summary>A pull that the server does not know yet. It is saved under these names.</summary>
/// <param name="ResultId">When it was saved, in ticks.</param>
public sealed record SavedGameResult(long ResultId, string Token, SavedGameInfo? Result)
{
    internal bool IsValid => !string.IsNullOrEmpty(Token) && ResultId > 0 && Result is { GameInfo.IsValid: true };
}

/// <summary>What a pull has brought, and when.</summary>
/// <param name="hasServerTimeStamp">Whether its time is the server's, and not this computer's.</param>
/// <param name="start">When the tournament began for which it was, by the server's clock.</param>
/// <param name="end">When that ends; 0 when nobody knew it.</param>
public sealed record SavedGameInfo(EventGameRequest? GameInfo, bool hasServerTimeStamp, long start = 0, long end = 0);
