using System.Text.Json.Nodes;
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Game;
using Twinsight.LiveOps;
using Twinsight.Slots;
using Twinsight.TodaysGoals;
using Twinsight.Workshop.Events;

namespace Twinsight.Bench.Soak.Month;

/// <summary>A player's own books: he notes what he wins and pays, as he sees it, and compares that with what the game says he has.</summary>
/// <param name="coins">Those that a new player is given.</param>
internal sealed class Ledger(int coins)
{
    private const int LevelsOfDay = 3, LevelsForCoins = 8, HintsOfEvent = 2;

    private static readonly Lazy<EventCalendar> Events = new(static () => new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events"))));

    private readonly Dictionary<GameModeType, int> _wins = [];
    private readonly Dictionary<DateTime, HashSet<int>> _days = [];
    private readonly Dictionary<int, HashSet<string>> _events = [];
    private readonly HashSet<string> _tournaments = [], _paid = [];
    private readonly PictureBook _pictures = new();
    private App? _heard;
    private long _readUpTo;
    private readonly bool _hasChests = coins > 0;
    private int _coins = coins, _hints, _chests, _crowns, _celebrated, _cups, _prizes, _medals, _points, _paidHints, _boughtHints;
    private bool _isNew, _hasReports = true, _knowsTime = true, _hasGoals;
    private (long Week, int Count)? _chips;

    public int Wins => _wins.Values.Sum();

    /// <summary>What he has reached, as far as it hangs in the cabinet or stands in the calendar.</summary>
    public IReadOnlyDictionary<string, int> Totals => new Dictionary<string, int>
    {
        ["whole days"] = _days.Values.Count(static levels => levels.Count == LevelsOfDay),
        ["cups"] = _cups,
        ["prizes of events"] = _prizes,
        ["medals of tournaments"] = _medals,
        ["chests"] = _chests,
        ["pulls at the machine"] = Pulls,
        ["pictures in pieces"] = Pictures,
        ["pictures that were missing"] = _pictures.Missing,
        ["crowned levels"] = WinsOf(GameModeType.Premium),
        ["levels played again"] = WinsOf(GameModeType.Replay),
        ["levels after the last one"] = WinsOf(GameModeType.Random),
    };

    /// <summary>Also those after its last level, where any of them comes again.</summary>
    public int LadderWins => WinsOf(GameModeType.Default) + WinsOf(GameModeType.Random);

    public int WinsOf(GameModeType mode) => _wins.GetValueOrDefault(mode);

    /// <summary>The pulls at the tournament's machine.</summary>
    public int Pulls { get; private set; }

    /// <summary>The pictures that were put together from pieces.</summary>
    public int Pictures => _pictures.Finished;

    /// <summary>The tournament that runs, as far as the game knows: only then a win brings a chip. By a wrong clock it may still be to come.</summary>
    private static SlotEvent? Tournament =>
        SlotsController.IsEnabled && SlotsController.Instance.EventController.CurrentEvent is { State: SlotEventState.Active } current ? current : null;

    /// <summary>Looks at what the player sees, and begins to note what happens in the program that runs now, once it has begun.</summary>
    public void Listen()
    {
        if (_heard == App.Current)
        {
            _pictures.Look();
            // Whoever has forbidden the statistics once believes what the game says he has.
            _hasReports &= QuorAppControllerTws.Instance.IsConsentAccepted();
        }
        if (_heard == App.Current || ProjectContext.GetInstance<GameEventSystem>() is not { } bus || !SlotsController.IsEnabled) return;
        _heard = App.Current;
        _pictures.Listen();
        bus.WinGameEvent += OnWin;
        SlotsController.Instance.SlotMachineController.OnSpin += points =>
        {
            Pulls++;
            _points += points;
            if (SlotsController.Instance.EventController.CurrentEvent is { } tournament) _tournaments.Add(tournament.Id);
            if (_chips is { } chips) _chips = chips with { Count = chips.Count - 1 };
        };
    }

    /// <summary>The clock was set: nobody knows which tournaments came and went meanwhile.</summary>
    public void LoseTrackOfTime() => (_chips, _knowsTime) = (null, false);

    /// <summary>The player has seen what the last win has brought.</summary>
    public void Celebrate()
    {
        if (_isNew) _celebrated++;
        _isNew = false;
    }

    /// <summary>Compares the books, while the player looks at the menu.</summary>
    /// <exception cref="FaultException">The game has lost something, or given too much.</exception>
    public void Check()
    {
        var counter = ProjectContext.Require<EventsCounter>();
        Compare("wins", Wins, counter.GetSingle(Counters.LevelCompleteCount));
        foreach (var (mode, key) in (ReadOnlySpan<(GameModeType, Counters)>)
                 [
                     (GameModeType.Default, Counters.DefaultLevelCompleteCount), (GameModeType.Daily, Counters.DcLevelCompleteCount),
                     (GameModeType.LiveOps, Counters.LiveopsLevelCompleteCount), (GameModeType.TodaysGoals, Counters.TodaysGoalsLevelCompleteCount),
                     (GameModeType.Premium, Counters.PremiumLevelCompleteCount), (GameModeType.Replay, Counters.ReplayedLevelCompleteCount),
                 ]) Compare($"wins of {mode}", WinsOf(mode), counter.GetSingle(key));
        if (_hasReports) CheckReports();
        CheckDays();
        CheckEvent();
        CheckStage();
        CheckCabinet();
        CheckChips();
        _pictures.Check();
    }

    /// <summary>Looks whether the server has all points and the cabinet all medals, once no tournament runs any more in which he has pulled.</summary>
    public void CheckTournaments(OwnServers servers)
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

    /// <summary>Looks whether the menu has today's goals: whoever has met them has some each day.</summary>
    public void CheckGoals()
    {
        // A menu that came before they were known does without them, and the next one has them.
        if (App.Current.Root.AllBelow<TodaysGoalsWidgetView>(inactive: true).Count == 0) return;
        bool hasGoals = Doors.PlaceOf(Errand.Goals) != null;
        if (_hasGoals && !hasGoals) throw new FaultException("Today's goals are gone from the menu.");
        _hasGoals = hasGoals;
    }

    /// <exception cref="FaultException">They are not the same.</exception>
    public static void Compare(string what, int noted, int found)
    {
        if (noted != found) throw new FaultException($"The player has noted {noted} {what}, and the game says {found}.");
    }

    private void OnWin(Level level, GameModeType mode)
    {
        _wins[mode] = WinsOf(mode) + 1;
        // Whoever plays something again gets nothing for it, nor who asks for the lesson in the settings, be it during the first one.
        _isNew = mode != GameModeType.Replay
            && (mode != GameModeType.Tutorial || (WinsOf(mode) == 1 && ProjectContext.Require<GameModeController>().Current.HasCoins));
        if (mode != GameModeType.Tutorial && Tournament != null && _chips is { } chips) _chips = chips with { Count = chips.Count + 1 };
        if (level is DailyLevel day) Add(_days, day.Date, day.Place);
        // "/events/123-4_1"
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

    /// <summary>Looks whether the library's header of a stage speaks of the levels below it.</summary>
    private static void CheckStage()
    {
        if (App.Current.Find<MainMenuLibrary>()?.StageInView is not { State: LevelsStageState.Unlocked } stage) return;
        var levels = stage.Cells.FindAll(static cell => !cell.Level.IsPremium);
        Compare($"levels in stage {stage.Number}", levels.Count, stage.Total - stage.Before);
        Compare($"won levels in stage {stage.Number}", levels.Count(static cell => cell.State == CellDataLevelPreview.CellState.Completed), stage.Done - stage.Before);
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

    /// <summary>Chips are for one tournament; the next one begins with one.</summary>
    private void CheckChips()
    {
        if (Tournament is not { } current) return;
        int now = SlotsController.Instance.BalanceController.ChipsCount;
        if (_chips is { } noted && noted.Week == current.StartDate) Compare("chips", noted.Count, now);
        _chips = (current.StartDate, now);
    }

    /// <summary>Reads what was noted for the statistics since the last time: there each coin has a reason.</summary>
    private void CheckReports()
    {
        string file = Path.Combine(App.Current.Files.LogFolder, "events.log"), old = file + ".old";
        if (new FileInfo(file).Length < _readUpTo)
        {
            Read(old, _readUpTo);
            _readUpTo = 0;
        }
        _readUpTo = Read(file, _readUpTo);
        // Every eighth win brings a chest. Only those count whose window the player has seen to its end.
        if (_hasChests && (_chests * LevelsForCoins > Wins || (_chests + 1) * LevelsForCoins <= _celebrated))
            throw new FaultException($"{_chests} chests came for {Wins} wins, of which {_celebrated} were celebrated.");
        var inventory = ProjectContext.Require<MerchantInventory>();
        Compare("coins", _coins, inventory.Count(ProductsHelper.Coins));
        Compare("hints", _hints, inventory.Count(ProductsHelper.Hint));
        Compare("hints for coins", _paidHints, _boughtHints);
        // The servers have others than a game that has never reached them.
        _paid.UnionWith(Shelf.FindPaid().Select(static level => level.Id));
        Compare("levels that were paid for", _crowns, _paid.Count);
        _pictures.CheckHints();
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
                // There the hints are others.
                case "g_hint_use" or "g_hint_add" when Number(parts[2], "mode_id") == (int)GameModeType.Pictavo: _pictures.AddHints(
                    parts[1] == "g_hint_use" ? -1 : 1); break;
                case "g_hint_use": _hints--; break;
                case "g_hint_add": _hints += parts[2].Contains("\"reason\":\"events\"", StringComparison.Ordinal) ? HintsOfEvent : 1; break;
            }
        }
        return stream.Position;
    }

    // There may be common properties behind it.
    private static int Number(string json, string name) =>
        JsonNode.Parse(json.Split("} {")[0].TrimEnd('}') + "}")?[name] is { } value && int.TryParse(value.ToString(), out int number)
            ? number
            : throw new FaultException($"A report has no number '{name}': {json}");
}
