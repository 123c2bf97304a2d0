using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Plays the game in a real window like a person: looks at the screen, moves the mouse, clicks, and waits for the reaction.</summary>
/// <param name="pictures">The folder for the screenshots.</param>
internal sealed class Player(string dataFolder, string pictures) : IDisposable
{
    private const double TimeoutSeconds = 60, RetrySeconds = 5;

    private readonly DesktopInput _input = new();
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
        (_game, LastScreen, IsPowerCut) = (new RunningGame(dataFolder, options, LaunchCommand), null, false);
        var timeout = new LoadAwareTimeout(_game, TimeoutSeconds);
        while (!_input.FindWindow(_game.Id))
        {
            if (timeout.IsOver(_game.Look())) throw new UnexpectedScreenException("There is no window.");
        }
    }

    public void Close() => End(game => game.Close());

    public void Kill() => End(game => game.Kill());

    /// <summary>
    /// Kills the game while the player is using it, as a power cut does. The player's current action then fails with an <see cref="UnexpectedScreenException"/>.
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
    public ScreenState? LastScreen { get; private set; }

    public ScreenState Look() => LastScreen = Game.Look();

    /// <summary>Waits until the screen meets a condition.</summary>
    /// <param name="what">What the player waits for, for the error message; by default the condition's source code.</param>
    public ScreenState WaitUntil(Func<ScreenState, bool> isSeen, double most = TimeoutSeconds, [CallerArgumentExpression(nameof(isSeen))] string what = "") =>
        TryWaitUntil(isSeen, most) ?? throw new UnexpectedScreenException($"After {most} s the player still waits for: {what}");

    /// <summary>Waits until a control is there and no longer moves, then clicks on it until the expected result is seen.</summary>
    /// <param name="name">The name of the control or of an icon on it.</param>
    public ScreenState Press(string name, Func<ScreenState, bool> isDone) =>
        Press(name, control => control.Name == name || control.Icons.Contains(name), isDone);

    /// <summary>Clicks on the screen's main button until the expected result is seen.</summary>
    public ScreenState PressMainButton(Func<ScreenState, bool> isDone) => Press("what to do next", static control => control.IsMain, isDone);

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
    public double PeakMemory { get; private set; }

    public ScreenState Press(string what, Func<SeenControl, bool> isMeant, Func<ScreenState, bool> isDone)
    {
        var timeout = new LoadAwareTimeout(Game, TimeoutSeconds);
        while (!timeout.IsOver(LastScreen))
        {
            var screen = Look();
            if (isDone(screen)) return screen;
            if (screen.Controls.FirstOrDefault(isMeant) is not { } control || !IsStill(control))
            {
                Pause(0.05);
                continue;
            }
            Click(control.X, control.Y);
            // A window that is still opening ignores clicks, so try again.
            if (TryWaitUntil(isDone, RetrySeconds) is { } seen) return seen;
        }
        throw new UnexpectedScreenException($"Within {TimeoutSeconds} s, '{what}' has not appeared, or pressing it had no effect.");
    }

    /// <summary>Presses a key until the expected result is seen.</summary>
    /// <param name="key">The key's name, such as "Escape" or "Return".</param>
    public ScreenState Type(string key, Func<ScreenState, bool> isDone) => RepeatUntilDone($"press {key}", () => _input.Type(key), isDone);

    /// <summary>Clicks on a difference and waits until it counts as found.</summary>
    /// <param name="picture">The index of the picture to click on: 0 or 1.</param>
    public ScreenState Find(SeenLevel level, SeenDifference difference, int picture) => RepeatUntilDone(
        $"find '{difference.Name}' in '{level.Id}'",
        () => ClickOn(level, difference, picture),
        screen => screen.Level is not { } now || now.Differences.Any(d => d.Name == difference.Name && d.IsFound));

    public void ClickOn(SeenLevel level, SeenDifference difference, int picture = 0) => ClickOn(level.Pictures[picture], difference.X, difference.Y);

    /// <summary>Clicks on a place without a difference and waits until a life is lost.</summary>
    public ScreenState ClickWrongPlace(SeenLevel level)
    {
        var spots = from x in Enumerable.Range(1, 19) from y in Enumerable.Range(1, 11) select (X: x / 20f, Y: y / 12f);
        var (left, top) = spots.MaxBy(spot => level.Differences.Min(d => Math.Abs(d.X - spot.X) * 1.6 + Math.Abs(d.Y - spot.Y)));
        return RepeatUntilDone($"lose a life in '{level.Id}'", () => ClickOn(level.Pictures[0], left, top), screen => screen.Level is not { } now || now.Lives < level.Lives);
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
            if (coins != (int?)noted["coins_volume"]) throw new UnexpectedScreenException($"There should be {coins} coins after this: {line}");
        }
        if (Look().Coins != coins) throw new UnexpectedScreenException($"There should be {coins} coins, not {Look().Coins}.");
    }

    /// <summary>Prints the logged warnings and the controls on the screen, to help find the cause of a failure.</summary>
    public void PrintScreen()
    {
        foreach (string line in Complaints) Console.WriteLine("  " + line);
        if (_game is not { IsRunning: true }) return;
        SaveScreenshot("failed");
        var screen = Look();
        Console.WriteLine($"  on the screen: {screen.Window}, {screen.Coins} coins, {screen.Level?.Id} {screen.Level?.Found}/{screen.Level?.Wanted}");
        foreach (var control in screen.Controls) Console.WriteLine($"  {control.Path} '{control.Words.ReplaceLineEndings(" ")}' at {control.X}, {control.Y}");
    }

    /// <summary>Saves a screenshot.</summary>
    public void SaveScreenshot(string name) => _input.SaveScreenshot(Path.Combine(pictures, $"{++_shots:00} {name}.jpg"));

    public static void Pause(double seconds) => Thread.Sleep(TimeSpan.FromSeconds(seconds));

    /// <summary>Clicks at the edge of the window until the screen meets a condition, like an impatient player.</summary>
    public void ClickUntil(Func<ScreenState, bool> isSeen)
    {
        for (var timeout = new LoadAwareTimeout(Game, TimeoutSeconds); !isSeen(Look()) && !timeout.IsOver(LastScreen); Pause(0.2)) Click(20, 300);
    }

    public void Dispose()
    {
        _game?.Dispose();
        _input.Dispose();
    }

    private void ClickOn(SeenPicture picture, float x, float y) => Click((int)(picture.X + x * picture.Width), (int)(picture.Y + y * picture.Height));

    private void Click(int x, int y)
    {
        if (IsCalm) _input.Glide(x, y);
        else _input.Move(x, y);
        _input.Click();
    }

    /// <summary>Repeats an action until the expected result is seen, because a window that is still opening ignores input.</summary>
    private ScreenState RepeatUntilDone(string what, Action act, Func<ScreenState, bool> isDone)
    {
        var timeout = new LoadAwareTimeout(Game, TimeoutSeconds);
        // Act again even after the time limit, because the wait after an ignored click may have taken all of it.
        for (bool isLast = false; !isLast;)
        {
            isLast = timeout.IsOver(LastScreen);
            act();
            if (TryWaitUntil(isDone, RetrySeconds) is { } seen) return seen;
        }
        throw new UnexpectedScreenException($"The player could not {what} within {TimeoutSeconds} s.");
    }

    private bool IsStill(SeenControl control)
    {
        Pause(0.05);
        return Look().Controls.Any(now => now.Path == control.Path && now.X == control.X && now.Y == control.Y);
    }

    private ScreenState? TryWaitUntil(Func<ScreenState, bool> isSeen, double most)
    {
        var timeout = new LoadAwareTimeout(Game, most);
        do
        {
            if (Look() is var screen && isSeen(screen)) return screen;
            Pause(0.03);
        }
        while (!timeout.IsOver(LastScreen));
        return null;
    }

    private void End(Action<RunningGame> end)
    {
        PeakMemory = Math.Max(PeakMemory, Game.Memory.Most);
        end(Game);
        _complaints.AddRange(Game.Complaints);
        Game.Dispose();
        _game = null;
    }
}
