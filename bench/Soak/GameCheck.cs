using System.Collections.Concurrent;
using System.Text.Json;
using Twinsight.Awards;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Thrown when the game has failed a check.</summary>
internal sealed class FaultException(string message) : Exception(message);

/// <summary>Checks after every step that the game has logged no errors, and that the player has not lost anything.</summary>
internal sealed class GameCheck : IDisposable
{
    // The longest time in seconds that a level's clock may stand still while the player can search. A hint stops it for some seconds.
    private const double LongestPause = 15;

    private static readonly string[] Objections = [nameof(JsonException), nameof(InvalidDataException)];

    private readonly List<string> _lines = [];

    // Parts of messages that the game may log. These two appear while the disk is full.
    private readonly ConcurrentBag<string> _expected = ["The player's progress can't be saved now", "can't be written; the game continues without it"];
    private readonly Dictionary<string, int> _reached = [];
    private readonly RewardCheck _rewards = new();
    private GameController? _level;
    private App? _subscribedApp;
    private string _won = "", _again = "";
    private int _found;
    private double _still, _checked;
    private bool _wasInMenu;
    private volatile bool _isDamaged;

    public GameCheck() => Log.Written += OnWritten;

    public void Dispose() => Log.Written -= OnWritten;

    /// <summary>Accepts that everything reached so far may be gone, because the player has deleted it or it was damaged.</summary>
    public void ForgetProgress()
    {
        _reached.Clear();
        _rewards.ForgetHint();
        _won = "";
    }

    /// <summary>Accepts that damaged data may be gone, and that the log may report it.</summary>
    public void AllowDamage()
    {
        ForgetProgress();
        _isDamaged = true;
    }

    /// <summary>Accepts messages in the log that contain the given words.</summary>
    public void Expect(string words) => _expected.Add(words);

    /// <exception cref="FaultException">The game has failed a check.</exception>
    public void Check()
    {
        CheckLog();
        if (App.Running is not { } app) return;
        if (app.Failure is { } failure) throw new FaultException($"The program has failed: {failure}");
        // The game is closing, for example to delete all data, or is not ready yet.
        if (app.IsQuitting || ProjectContext.GetInstance<MerchantInventory>() is not { } inventory
            || ProjectContext.GetInstance<EventsCounter>() is not { } eventsCounter) return;
        foreach (var product in (ReadOnlySpan<Product>)[ProductsHelper.Coins, ProductsHelper.Hint])
            if (inventory.Count(product) < 0) throw new FaultException($"The player has {inventory.Count(product)} {product.Uid}.");
        foreach (var count in (ReadOnlySpan<Counters>)[Counters.MainProgress, Counters.LevelCompleteCount, Counters.PaintpairKey])
            CheckNotLess(count.ToString(), eventsCounter.GetSingle(count));
        CheckMenuLevels();
        CheckFound();
        CheckLadder();
        CheckClock();
        CheckCabinet();
        _rewards.Check(inventory);
        if (ClickTargets.CountDifferences() > 0 && ClickTargets.EventScreen is { } screen) throw new FaultException($"'{screen}' covers a level.");
    }

    /// <summary>Remembers the player's coins and hints, and the differences found in each level.</summary>
    /// <returns>A function that checks later, for example after a restart, that all of it is still there.</returns>
    public static Action RememberOwned()
    {
        var (coins, hints) = Balance();
        var found = (ProjectContext.GetInstance<LevelsContent>()?.TwsLevels?.levels ?? []).ConvertAll(static level => (Level: level, Count: CountFound(level)));
        return () =>
        {
            // Without the player's consent, the game has not loaded its data yet.
            if (ProjectContext.GetInstance<MerchantInventory>() == null) return;
            if (Balance() is var now && (now.Coins < coins || now.Hints < hints))
                throw new FaultException($"Before, the player had {coins} coins and {hints} hints, afterwards {now.Coins} and {now.Hints}.");
            foreach (var (level, count) in found)
                if (CountFound(level) is var left && left < count)
                    throw new FaultException($"Before, {count} differences of '{level.Id}' were found, afterwards {left}.");
        };

        // The art menu has no coins and exchanges them for hints, so the exchanged ones count too.
        static (int Coins, int Hints) Balance() => ProjectContext.GetInstance<MerchantInventory>() is { } inventory
            ? (inventory.Count(ProductsHelper.Coins) + ProjectContext.Require<PaintpairHelper>().PaintpairMigrationTakenCoinsCount,
                inventory.Count(ProductsHelper.Hint))
            : default;

        static int CountFound(Level level) =>
            ProjectContext.GetInstance<LevelProgressProvider>()?.Service.AllObjects(level).Count(static difference => difference.Value) ?? 0;
    }

    private void CheckLog()
    {
        string[] lines;
        lock (_lines)
        {
            if (_lines.Count == 0) return;
            lines = [.. _lines];
            _lines.Clear();
        }
        throw new FaultException(string.Join(Environment.NewLine, lines));
    }

    private void CheckNotLess(string what, int count)
    {
        if (count < _reached.GetValueOrDefault(what)) throw new FaultException($"{what} was {_reached[what]} and is {count} now.");
        _reached[what] = count;
    }

    /// <summary>Checks all levels when the player enters the menu. That is often enough, since there are many levels.</summary>
    private void CheckMenuLevels()
    {
        if (ClickTargets.IsMenuOnTop && !_wasInMenu)
            foreach (var (what, worth) in MenuLevels.GetProgress()) CheckNotLess(what, worth);
        _wasInMenu = ClickTargets.IsMenuOnTop;
    }

    private void CheckFound()
    {
        var level = ProjectContext.GetInstance<GameController>();
        int found = level?.ImageStatuses.Count(static status => status.Value) ?? 0;
        if (level != null && level == _level && found < _found) throw new FaultException($"In the level {_found} differences were found, and {found} are now.");
        (_level, _found) = (level, found);
    }

    /// <summary>Checks that the ladder doesn't offer the level again that was just won, unless data was damaged.</summary>
    private void CheckLadder()
    {
        if (_again.Length > 0 && !_isDamaged) throw new FaultException($"The player has won '{_again}', but the ladder offers it again as the next level.");
        if (_subscribedApp == App.Current || ProjectContext.GetInstance<GameEventSystem>() is not { } gameEvents) return;
        _subscribedApp = App.Current;
        gameEvents.WinGameEvent += (level, mode) => _won = mode == GameModeType.Default ? PlaceOf(level) : _won;
        gameEvents.StartLevelEvent += level =>
            _again = PlaceOf(level) == _won && ProjectContext.Require<GameModeController>().Mode == GameModeType.Default ? level.Id : "";

        // Include the length of the ladder, because new levels change the place of the repeated ones.
        static string PlaceOf(Level level) => $"{level.Id} of {ProjectContext.Require<LevelsContent>().LadderLength}";
    }

    /// <summary>Checks that a level's clock goes on after an interruption, such as an ad.</summary>
    private void CheckClock()
    {
        double now = App.Current.Clock.RealNow;
        bool isStill = QuorUi.TopControllerScreenId == "GameScreen" && ClickTargets.CountDifferences() > 0
            && ProjectContext.Require<TimerManager>().Get(GameController.SecondsTimer) is { IsPause: true };
        // Count at most 3 seconds a step, because the player may have been away.
        _still = isStill ? _still + Math.Clamp(now - _checked, 0, 3) : 0;
        _checked = now;
        if (_still > LongestPause) throw new FaultException($"The level's clock has stood still for {_still:0} s, although the player can search.");
    }

    /// <summary>Checks that the cabinet has each prize only once.</summary>
    private static void CheckCabinet()
    {
        var prizes = ProjectContext.GetInstance<AwardsManager>()?.GetCollectedEventAwards() ?? [];
        if (prizes.CountBy(static prize => prize.id).FirstOrDefault(static prize => prize.Value > 1) is { Value: > 1 } twice)
            throw new FaultException($"The cabinet has the prize {twice.Key} {twice.Value} times.");
    }

    private void OnWritten(LogLevel level, string text)
    {
        if (level == LogLevel.Info || _expected.Any(text.Contains)) return;
        // After data was damaged or deleted, the game may report that. Any exception other than for invalid data means that the data was not checked.
        bool mayObject = _isDamaged || App.Running is { Files.IsWipeRequested: true };
        if (mayObject && (!text.Contains("Exception: ") || Objections.Any(text.Contains))) return;
        lock (_lines) _lines.Add($"{level} in the log: {text}");
    }
}
