using System.Text.Json.Nodes;
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;
using Twinsight.TodaysGoals;
using Twinsight.Workshop.Events;

namespace Twinsight.Bench.Soak.Month;

/// <summary>Counts what a player wins and spends, independently of the game, and compares the sums with the game's own.</summary>
/// <param name="coins">The number of coins that a new player starts with.</param>
internal sealed class Ledger(int coins)
{
    private const int LevelsOfDay = 3, LevelsForCoins = 8, HintsOfEvent = 2;

    private static readonly Lazy<EventCalendar> Events = new(static () => new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events"))));

    private readonly Dictionary<GameModeType, int> _wins = [];
    private readonly Dictionary<DateTime, HashSet<int>> _days = [];
    private readonly Dictionary<int, HashSet<string>> _events = [];
    private readonly HashSet<string> _tournaments = [], _paid = [];
    private readonly PiecesLedger _pieces = new();
    private App? _subscribedApp;
    private long _readUpTo;
    private readonly bool _hasChests = coins > 0;
    private int _coins = coins, _hints, _chests, _crowns, _celebrated, _cups, _prizes, _medals, _points, _paidHints, _boughtHints;
    private bool _isNew, _hasReports = true, _knowsTime = true, _hasGoals;
    private (long Week, int Count)? _chips;

    public int Wins => _wins.Values.Sum();

    /// <summary>The player's results in the cabinet, the calendar and the other features, by name.</summary>
    public IReadOnlyDictionary<string, int> Totals => new Dictionary<string, int>
    {
        ["whole days"] = _days.Values.Count(static levels => levels.Count == LevelsOfDay),
        ["cups"] = _cups,
        ["prizes of events"] = _prizes,
        ["medals of tournaments"] = _medals,
        ["chests"] = _chests,
        ["pulls at the machine"] = Pulls,
        ["pictures in pieces"] = Pictures,
        ["pictures that were missing"] = _pieces.Missing,
        ["crowned levels"] = WinsOf(GameModeType.Premium),
        ["levels played again"] = WinsOf(GameModeType.Replay),
        ["levels after the last one"] = WinsOf(GameModeType.Random),
    };

    /// <summary>The wins on the ladder, including those after its last level, when levels are repeated.</summary>
    public int LadderWins => WinsOf(GameModeType.Default) + WinsOf(GameModeType.Random);

    public int WinsOf(GameModeType mode) => _wins.GetValueOrDefault(mode);

    /// <summary>The number of pulls at the tournament's slot machine.</summary>
    public int Pulls { get; private set; }

    /// <summary>The number of finished pictures in pieces.</summary>
    public int Pictures => _pieces.Finished;

    /// <summary>The tournament that is active in the game, in which a win gives a chip. Null if there is none, for example because of a wrong clock.</summary>
    private static SlotEvent? Tournament =>
        SlotsController.IsEnabled && SlotsController.Instance.EventController.CurrentEvent is { State: SlotEventState.Active } current ? current : null;

    /// <summary>Notes what has changed on the screen. After a start, also subscribes to the events of the new game as soon as it is ready.</summary>
    public void Update()
    {
        if (_subscribedApp == App.Current)
        {
            _pieces.Update();
            // Without the player's consent there are no reports, so coins and hints can't be checked any more.
            _hasReports &= QuorAppControllerTws.Instance.IsConsentAccepted();
        }
        if (_subscribedApp == App.Current || ProjectContext.GetInstance<GameEventSystem>() is not { } gameEvents || !SlotsController.IsEnabled) return;
        _subscribedApp = App.Current;
        _pieces.SubscribeToWins();
        gameEvents.WinGameEvent += OnWin;
        SlotsController.Instance.SlotMachineController.OnSpin += points =>
        {
            Pulls++;
            _points += points;
            if (SlotsController.Instance.EventController.CurrentEvent is { } tournament) _tournaments.Add(tournament.Id);
            if (_chips is { } chips) _chips = chips with { Count = chips.Count - 1 };
        };
    }

    /// <summary>Starts the count of chips again after a clock change, because tournaments may have begun or ended unnoticed.</summary>
    public void RestartChipCount() => (_chips, _knowsTime) = (null, false);

    /// <summary>Counts the last win as celebrated, because the player has seen the window after it.</summary>
    public void CountCelebration()
    {
        if (_isNew) _celebrated++;
        _isNew = false;
    }

    /// <summary>Compares all counts with the game's own. Call this while the menu is open.</summary>
    /// <exception cref="FaultException">The game has lost something, or given too much.</exception>
    public void Check()
    {
        var eventsCounter = ProjectContext.Require<EventsCounter>();
        Compare("wins", Wins, eventsCounter.GetSingle(Counters.LevelCompleteCount));
        foreach (var (mode, key) in (ReadOnlySpan<(GameModeType, Counters)>)
                 [
                     (GameModeType.Default, Counters.DefaultLevelCompleteCount), (GameModeType.Daily, Counters.DcLevelCompleteCount),
                     (GameModeType.LiveOps, Counters.LiveopsLevelCompleteCount), (GameModeType.TodaysGoals, Counters.TodaysGoalsLevelCompleteCount),
                     (GameModeType.Premium, Counters.PremiumLevelCompleteCount), (GameModeType.Replay, Counters.ReplayedLevelCompleteCount),
                 ]) Compare($"wins of {mode}", WinsOf(mode), eventsCounter.GetSingle(key));
        if (_hasReports) CheckReports();
        CheckDays();
        CheckEvent();
        CheckStage();
        CheckCabinet();
        CheckChips();
        _pieces.Check();
    }

    /// <summary>
    /// Checks that the server has all points and the cabinet all medals. Call this when all tournaments are over in which the player has taken part.
    /// </summary>
    public void CheckTournaments(TestServers servers)
    {
        var medals = ProjectContext.Require<AwardsManager>().GetCollectedEventAwards().Select(static award => award.id).ToHashSet();
        int points = 0;
        foreach (string tournament in _tournaments)
        {
            var (won, trophy) = servers.ResultOf(tournament);
            points += won;
            if (trophy != null && !medals.Contains(trophy))
                throw new FaultException($"The player has won the trophy {trophy}, and it is not in the cabinet, which has {string.Join(", ", medals)}.");
        }
        if (_knowsTime || servers.KnowsTime) Compare("points in tournaments", _points, points);
    }

    /// <summary>Checks that today's goals don't disappear from the menu once they have appeared.</summary>
    public void CheckGoals()
    {
        // The next menu shows the goals.
        if (!ActivityButtons.HasGoalsBanner) return;
        bool hasGoals = ActivityButtons.PlaceOf(Activity.Goals) != null;
        if (_hasGoals && !hasGoals) throw new FaultException("Today's goals are gone from the menu.");
        _hasGoals = hasGoals;
    }

    /// <exception cref="FaultException">The numbers differ.</exception>
    public static void Compare(string what, int noted, int found)
    {
        if (noted != found) throw new FaultException($"There should be {noted} {what}, but the game has {found}.");
    }

    private void OnWin(Level level, GameModeType mode)
    {
        _wins[mode] = WinsOf(mode) + 1;
        // There is no reward for repeated levels, or for a tutorial that was started from the settings, even during the first one.
        _isNew = mode != GameModeType.Replay
            && (mode != GameModeType.Tutorial || (WinsOf(mode) == 1 && ProjectContext.Require<GameModeController>().Current.HasCoins));
        if (mode != GameModeType.Tutorial && Tournament != null && _chips is { } chips) _chips = chips with { Count = chips.Count + 1 };
        if (level is DailyLevel day) Add(_days, day.Date, day.Place);
        // The id looks like this: "/events/123-4_1"
        if (mode == GameModeType.LiveOps) Add(_events, int.Parse(level.Id.Split('/', '-')[2]), level.Id);

        static void Add<TKey, T>(Dictionary<TKey, HashSet<T>> all, TKey key, T value) where TKey : notnull
        {
            if (!all.TryGetValue(key, out var known)) all[key] = known = [];
            known.Add(value);
        }
    }

    private void CheckDays()
    {
        var data = ProjectContext.Require<DailyChallengeController>().Data;
        foreach (var (day, levels) in _days)
            if (data.GetProgressForDay(day) is var progress && progress < (float)levels.Count / LevelsOfDay - 0.01f)
                throw new FaultException($"The player has won {levels.Count} levels of {day:d MMMM}, and the calendar shows {progress:0.00} of it.");
    }

    private void CheckEvent()
    {
        foreach (var level in ProjectContext.Require<LiveOpsController>().GetAllLevels() ?? [])
            if (level.State != LiveOpsLevelState.Complete && _events.Values.Any(won => won.Contains(level.LevelId + "_1")))
                throw new FaultException($"The player has won the event's level {level.LevelId}, and it is {level.State}.");
    }

    /// <summary>Checks that the numbers in the header of a stage match the levels below it.</summary>
    private static void CheckStage()
    {
        if (App.Current.Find<MainMenuLibrary>()?.StageInView is not { State: LevelsStageState.Unlocked } stage) return;
        var levels = stage.Cells.FindAll(static cell => !cell.Level.IsPremium);
        Compare($"levels in stage {stage.Number}", levels.Count, stage.Total - stage.LevelsBefore);
        Compare($"won levels in stage {stage.Number}", levels.Count(static cell => cell.State == CellDataLevelPreview.CellState.Completed), stage.Done - stage.LevelsBefore);
    }

    private void CheckCabinet()
    {
        var awards = ProjectContext.Require<AwardsManager>();
        var cups = awards.GetChallengesAwardsDictionary().Values.SelectMany(static year => year).Where(static cup => cup.state == AwardState.Accepted)
            .Select(static cup => (cup.Year, cup.Month)).ToHashSet();
        _cups = cups.Count;
        foreach (var month in _days.Where(static day => day.Value.Count == LevelsOfDay).GroupBy(static day => (day.Key.Year, day.Key.Month)))
            if (month.Count() == DateTime.DaysInMonth(month.Key.Year, month.Key.Month) && !cups.Contains(month.Key))
                throw new FaultException($"The cup of {month.Key} is not in the cabinet.");
        var prizes = awards.GetCollectedEventAwards().Select(static award => award.id).ToHashSet();
        _medals = prizes.Count(static prize => prize.StartsWith("week-", StringComparison.Ordinal));
        _prizes = prizes.Count - _medals;
        foreach (var (week, levels) in _events)
        {
            var ev = Events.Value.EventOf(week);
            int stage = 0;
            foreach (int end in ev.StageEnds)
            {
                string id = $"{(week * 100 + ev.Number) * 10 + stage++}";
                if (levels.Count >= end && !prizes.Contains(id))
                    throw new FaultException($"The player has won {levels.Count} levels of '{ev.Name}' in week {week}, and the prize {id} is not in the cabinet, which has {string.Join(", ", prizes)}.");
            }
        }
    }

    /// <summary>Checks the number of chips. They only count for one tournament; the next one starts with a new chip.</summary>
    private void CheckChips()
    {
        if (Tournament is not { } current) return;
        int now = SlotsController.Instance.BalanceController.ChipsCount;
        if (_chips is { } noted && noted.Week == current.StartDate) Compare("chips", noted.Count, now);
        _chips = (current.StartDate, now);
    }

    /// <summary>Reads the new lines in the log of reports, which has every earned and spent coin, and compares the sums with the game's own.</summary>
    private void CheckReports()
    {
        string file = Path.Combine(App.Current.Files.LogFolder, "events.log"), old = file + ".old";
        if (new FileInfo(file).Length < _readUpTo)
        {
            Read(old, _readUpTo);
            _readUpTo = 0;
        }
        _readUpTo = Read(file, _readUpTo);
        // Every eighth win gives a chest, but a win may not count if the player hasn't seen the window after it.
        if (_hasChests && (_chests * LevelsForCoins > Wins || (_chests + 1) * LevelsForCoins <= _celebrated))
            throw new FaultException($"{_chests} chests came for {Wins} wins, of which {_celebrated} were celebrated.");
        var inventory = ProjectContext.Require<MerchantInventory>();
        Compare("coins", _coins, inventory.Count(ProductsHelper.Coins));
        Compare("hints", _hints, inventory.Count(ProductsHelper.Hint));
        Compare("hints for coins", _paidHints, _boughtHints);
        // Collect the ids over all starts, because the game has other premium levels until it has reached the servers for the first time.
        _paid.UnionWith(MenuLevels.FindPaid().Select(static level => level.Id));
        Compare("levels that were paid for", _crowns, _paid.Count);
        _pieces.CheckHints();
    }

    private long Read(string file, long from)
    {
        using var stream = File.OpenRead(file);
        stream.Position = from;
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
        {
            string[] parts = line.Split(' ', 3);
            if (parts[1] == "spent_game_currency" && parts[2].Contains("\"type\":\"hint\"", StringComparison.Ordinal)) _paidHints++;
            if (parts[1] == "g_hint_add" && parts[2].Contains("\"reason\":\"coins\"", StringComparison.Ordinal)) _boughtHints++;
            switch (parts[1])
            {
                case "got_game_currency":
                    _coins += Number(parts[2], "coins_get");
                    _chests++;
                    break;
                case "spent_game_currency":
                    _coins -= Number(parts[2], "volume");
                    if (parts[2].Contains("premium_level", StringComparison.Ordinal)) _crowns++;
                    break;
                case "rewarded_popup_status" when parts[2].Contains("rewarded_premium_level", StringComparison.Ordinal) && Number(parts[2], "state") == 1:
                    _crowns++;
                    break;
                // Pictures in pieces have their own hints.
                case "g_hint_use" or "g_hint_add" when Number(parts[2], "mode_id") == (int)GameModeType.Pictavo: _pieces.AddHints(
                    parts[1] == "g_hint_use" ? -1 : 1); break;
                case "g_hint_use": _hints--; break;
                case "g_hint_add": _hints += parts[2].Contains("\"reason\":\"events\"", StringComparison.Ordinal) ? HintsOfEvent : 1; break;
            }
        }
        return stream.Position;
    }

    // A second JSON object with common properties may follow the first one.
    private static int Number(string json, string name) =>
        JsonNode.Parse(json.Split("} {")[0].TrimEnd('}') + "}")?[name] is { } value && int.TryParse(value.ToString(), out int number)
            ? number
            : throw new FaultException($"A report has no number '{name}': {json}");
}
