using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Plays the game in a real window like a person: looks at the screen, moves the mouse, clicks, and waits for the reaction.</summary>
/// <param name="pictures">The folder for the screenshots.</param>
internal sealed class Player(string dataFolder, string pictures) : IDisposable
{
    private const double LongEnough = 60, AgainAfter = 5;

    private readonly Desk _desk = new();
    private readonly List<string> _complaints = [];
    private RunningGame? _game;
    private int _shots;

    /// <summary>Whether the mouse moves at a person's pace instead of jumping to its target.</summary>
    public bool IsCalm { get; init; }

    /// <inheritdoc cref="RunningGame(string, IReadOnlyList{string}, IReadOnlyList{string})" path="/param[@name='under']"/>
    public IReadOnlyList<string> LaunchCommand { get; init; } = [];

    private string EventsFile => Path.Combine(dataFolder, "logs", "events.log");

    private RunningGame Game => _game ?? throw new InvalidOperationException("The game does not run; start it.");

    /// <summary>Starts the program, and waits for its window.</summary>
    public void Start(params string[] options)
    {
        (_game, LastSight, IsPowerCut) = (new RunningGame(dataFolder, options, LaunchCommand), null, false);
        var patience = new Patience(_game, LongEnough);
        while (!_desk.FindWindow(_game.Id))
        {
            if (patience.IsOver(_game.Look())) throw new EveningException("There is no window.");
        }
    }

    public void Close() => End(game => game.Close());

    public void Kill() => End(game => game.Kill());

    /// <summary>
    /// Kills the game while the player is using it, as a power cut does. The player's current action then fails with an <see cref="EveningException"/>.
    /// </summary>
    public void CutPower()
    {
        IsPowerCut = true;
        _game?.Kill();
    }

    public bool IsPowerCut { get; private set; }

    /// <summary>The warnings and errors that the game has logged in all its runs.</summary>
    public IReadOnlyList<string> Complaints => [.. _complaints, .. _game?.Complaints ?? []];

    /// <summary>What the last look at the screen has returned; null before the first look after a start.</summary>
    public Sight? LastSight { get; private set; }

    public Sight Look() => LastSight = Game.Look();

    /// <summary>Waits until the screen meets a condition.</summary>
    /// <param name="what">What the player waits for, for the error message; by default the condition's source code.</param>
    public Sight WaitUntil(Func<Sight, bool> isSeen, double most = LongEnough, [CallerArgumentExpression(nameof(isSeen))] string what = "") =>
        TryWaitUntil(isSeen, most) ?? throw new EveningException($"After {most} s the player still waits for: {what}");

    /// <summary>Waits until a control is there and no longer moves, then clicks on it until the expected result is seen.</summary>
    /// <param name="name">The name of the control or of an icon on it.</param>
    public Sight Press(string name, Func<Sight, bool> isDone) => Press(name, control => control.Name == name || control.Icons.Contains(name), isDone);

    /// <summary>Clicks on the screen's main button until the expected result is seen.</summary>
    public Sight PressMainButton(Func<Sight, bool> isDone) => Press("what to do next", static control => control.IsMain, isDone);

    /// <summary>
    /// Waits until a control is there and no longer moves, then clicks on it once. Doesn't query the screen afterwards, because that would slow down the
    /// measured frames.
    /// </summary>
    public void ClickOnce(string what, Func<SeenControl, bool> isMeant)
    {
        SeenControl? found = null;
        WaitUntil(now => (found = now.Controls.FirstOrDefault(isMeant)) is { } control && IsStill(control), what: what);
        TakeFrames();
        Click(found!.X, found.Y);
    }

    /// <summary>Returns the costs of all frames since the last call.</summary>
    public FrameCost[] TakeFrames() => Game.TakeFrames();

    /// <summary>The processor time that the game has used so far in all its threads, in seconds.</summary>
    public double ProcessorTime => Game.ProcessorTime;

    /// <inheritdoc cref="RunningGame.Memory"/>
    public (double Now, double Most) Memory => Game.Memory;

    /// <summary>The highest memory use of all finished runs of the game, in megabytes.</summary>
    public double MostMemory { get; private set; }

    public Sight Press(string what, Func<SeenControl, bool> isMeant, Func<Sight, bool> isDone)
    {
        var patience = new Patience(Game, LongEnough);
        while (!patience.IsOver(LastSight))
        {
            var sight = Look();
            if (isDone(sight)) return sight;
            if (sight.Controls.FirstOrDefault(isMeant) is not { } control || !IsStill(control))
            {
                Pause(0.05);
                continue;
            }
            Click(control.X, control.Y);
            // A window that is still opening ignores clicks, so try again.
            if (TryWaitUntil(isDone, AgainAfter) is { } seen) return seen;
        }
        throw new EveningException($"Within {LongEnough} s, '{what}' has not appeared, or pressing it had no effect.");
    }

    /// <summary>Presses a key until the expected result is seen.</summary>
    /// <param name="key">The key's name, such as "Escape" or "Return".</param>
    public Sight Type(string key, Func<Sight, bool> isDone) => RepeatUntilDone($"press {key}", () => _desk.Type(key), isDone);

    /// <summary>Clicks on a difference and waits until it counts as found.</summary>
    /// <param name="picture">The index of the picture to click on: 0 or 1.</param>
    public Sight Find(SeenLevel level, SeenDifference difference, int picture) => RepeatUntilDone(
        $"find '{difference.Name}' in '{level.Id}'",
        () => ClickOn(level, difference, picture),
        sight => sight.Level is not { } now || now.Differences.Any(d => d.Name == difference.Name && d.IsFound));

    public void ClickOn(SeenLevel level, SeenDifference difference, int picture = 0) => ClickOn(level.Pictures[picture], difference.X, difference.Y);

    /// <summary>Clicks on a place without a difference and waits until a life is lost.</summary>
    public Sight ClickWrongPlace(SeenLevel level)
    {
        var spots = from x in Enumerable.Range(1, 19) from y in Enumerable.Range(1, 11) select (X: x / 20f, Y: y / 12f);
        var (left, top) = spots.MaxBy(spot => level.Differences.Min(d => Math.Abs(d.X - spot.X) * 1.6 + Math.Abs(d.Y - spot.Y)));
        return RepeatUntilDone($"lose a life in '{level.Id}'", () => ClickOn(level.Pictures[0], left, top), sight => sight.Level is not { } now || now.Lives < level.Lives);
    }

    /// <summary>Returns the points of the last won level and the points needed for gold, such as "120/150", from the game's event log.</summary>
    public string FindScore()
    {
        string? line = File.ReadLines(EventsFile).LastOrDefault(static line => line.Contains(" g_game_finish ", StringComparison.Ordinal));
        return line?.Split(' ', 3) is [_, _, var json] && JsonNode.Parse(json) is { } noted ? $"{noted["score"]}/{noted["target_score"]}" : "";
    }

    /// <summary>Checks that the player's coins match all earnings and expenses in the game's event log.</summary>
    /// <param name="coins">The number of coins that a new player starts with.</param>
    public void CheckCoins(int coins)
    {
        foreach (string line in File.ReadLines(EventsFile))
        {
            if (line.Split(' ', 3) is not [_, "got_game_currency" or "spent_game_currency", var json] || JsonNode.Parse(json) is not { } noted) continue;
            coins += (int?)noted["coins_get"] ?? -(int?)noted["volume"] ?? 0;
            if (coins != (int?)noted["coins_volume"]) throw new EveningException($"There should be {coins} coins after this: {line}");
        }
        if (Look().Coins != coins) throw new EveningException($"There should be {coins} coins, not {Look().Coins}.");
    }

    /// <summary>Prints the logged warnings and the controls on the screen, to help find the cause of a failure.</summary>
    public void PrintScreen()
    {
        foreach (string line in Complaints) Console.WriteLine("  " + line);
        if (_game is not { IsRunning: true }) return;
        SaveScreenshot("failed");
        var sight = Look();
        Console.WriteLine($"  on the screen: {sight.Window}, {sight.Coins} coins, {sight.Level?.Id} {sight.Level?.Found}/{sight.Level?.Wanted}");
        foreach (var control in sight.Controls) Console.WriteLine($"  {control.Path} '{control.Words.ReplaceLineEndings(" ")}' at {control.X}, {control.Y}");
    }

    /// <summary>Saves a screenshot.</summary>
    public void SaveScreenshot(string name) => _desk.SaveScreenshot(Path.Combine(pictures, $"{++_shots:00} {name}.jpg"));

    public static void Pause(double seconds) => Thread.Sleep(TimeSpan.FromSeconds(seconds));

    /// <summary>Clicks at the edge of the window until the screen meets a condition, like an impatient player.</summary>
    public void ClickUntil(Func<Sight, bool> isSeen)
    {
        for (var patience = new Patience(Game, LongEnough); !isSeen(Look()) && !patience.IsOver(LastSight); Pause(0.2)) Click(20, 300);
    }

    public void Dispose()
    {
        _game?.Dispose();
        _desk.Dispose();
    }

    private void ClickOn(SeenPicture picture, float x, float y) => Click((int)(picture.X + x * picture.Width), (int)(picture.Y + y * picture.Height));

    private void Click(int x, int y)
    {
        if (IsCalm) _desk.Glide(x, y);
        else _desk.Move(x, y);
        _desk.Click();
    }

    /// <summary>Repeats an action until the expected result is seen, because a window that is still opening ignores input.</summary>
    private Sight RepeatUntilDone(string what, Action act, Func<Sight, bool> isDone)
    {
        var patience = new Patience(Game, LongEnough);
        // Act again even after the time limit, because the wait after an ignored click may have taken all of it.
        for (bool isLast = false; !isLast;)
        {
            isLast = patience.IsOver(LastSight);
            act();
            if (TryWaitUntil(isDone, AgainAfter) is { } seen) return seen;
        }
        throw new EveningException($"The player could not {what} within {LongEnough} s.");
    }

    private bool IsStill(SeenControl control)
    {
        Pause(0.05);
        return Look().Controls.Any(now => now.Path == control.Path && now.X == control.X && now.Y == control.Y);
    }

    private Sight? TryWaitUntil(Func<Sight, bool> isSeen, double most)
    {
        var patience = new Patience(Game, most);
        do
        {
            if (Look() is var sight && isSeen(sight)) return sight;
            Pause(0.03);
        }
        while (!patience.IsOver(LastSight));
        return null;
    }

    private void End(Action<RunningGame> end)
    {
        MostMemory = Math.Max(MostMemory, Game.Memory.Most);
        end(Game);
        _complaints.AddRange(Game.Complaints);
        Game.Dispose();
        _game = null;
    }
}
