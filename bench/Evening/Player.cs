using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Somebody who sits before the game: looks, moves the mouse there, clicks, and waits for what follows.</summary>
/// <param name="pictures">The folder for the pictures of what was seen.</param>
internal sealed class Player(string dataFolder, string pictures) : IDisposable
{
    private const double LongEnough = 60, AgainAfter = 5;

    private readonly Desk _desk = new();
    private readonly List<string> _complaints = [];
    private RunningGame? _game;
    private int _shots;

    /// <summary>Whether the mouse moves at a person's pace; else it is there at once.</summary>
    public bool IsCalm { get; init; }

    /// <inheritdoc cref="RunningGame(string, IReadOnlyList{string}, IReadOnlyList{string})" path="/param[@name='under']"/>
    public IReadOnlyList<string> Under { get; init; } = [];

    private string EventsFile => Path.Combine(dataFolder, "logs", "events.log");

    private RunningGame Game => _game ?? throw new InvalidOperationException("The game does not run; start it.");

    /// <summary>Starts the program, and waits for its window.</summary>
    public void Start(params string[] options)
    {
        (_game, Seen, IsPowerCut) = (new RunningGame(dataFolder, options, Under), null, false);
        var patience = new Patience(_game, LongEnough);
        while (!_desk.FindWindow(_game.Id))
        {
            if (patience.IsOver(_game.Look())) throw new EveningException("There is no window.");
        }
    }

    public void Close() => End(game => game.Close());

    public void Kill() => End(game => game.Kill());

    /// <summary>Ends the program while the player is doing something, who will notice it.</summary>
    public void CutPower()
    {
        IsPowerCut = true;
        _game?.Kill();
    }

    public bool IsPowerCut { get; private set; }

    /// <summary>What the program warned of in all its runs.</summary>
    public IReadOnlyList<string> Complaints => [.. _complaints, .. _game?.Complaints ?? []];

    /// <summary>What was seen last; null before the first look at a run of the program.</summary>
    public Sight? Seen { get; private set; }

    public Sight Look() => Seen = Game.Look();

    /// <summary>Waits for something to be seen.</summary>
    /// <param name="what">Is said when it never comes; the condition itself unless given.</param>
    public Sight Until(Func<Sight, bool> isSeen, double most = LongEnough, [CallerArgumentExpression(nameof(isSeen))] string what = "") =>
        Await(isSeen, most) ?? throw new EveningException($"After {most} s the player still waits for: {what}");

    /// <summary>Clicks on a control, as soon as it is there and rests, until what is expected of it is seen.</summary>
    /// <param name="name">Its name, or that of an icon on it.</param>
    public Sight Press(string name, Func<Sight, bool> isDone) => Press(name, control => control.Name == name || control.Icons.Contains(name), isDone);

    /// <summary>Clicks on what the screen proposes to do next.</summary>
    public Sight GoOn(Func<Sight, bool> isDone) => Press("what to do next", static control => control.IsMain, isDone);

    /// <summary>Clicks once on a control, as soon as it is there and rests, and looks at nothing any more: what follows is as a player has it.</summary>
    public void ClickOnce(string what, Func<SeenControl, bool> isMeant)
    {
        SeenControl? found = null;
        Until(now => (found = now.Controls.FirstOrDefault(isMeant)) is { } control && Rests(control), what: what);
        TakeFrames();
        Click(found!.X, found.Y);
    }

    /// <summary>Takes what each frame took since the last time.</summary>
    public FrameCost[] TakeFrames() => Game.TakeFrames();

    /// <summary>The seconds that the program has worked until now, in all its threads.</summary>
    public double ProcessorTime => Game.ProcessorTime;

    /// <inheritdoc cref="RunningGame.Memory"/>
    public (double Now, double Most) Memory => Game.Memory;

    /// <summary>The most memory that any run of the program has taken until its end, in megabytes.</summary>
    public double MostMemory { get; private set; }

    public Sight Press(string what, Func<SeenControl, bool> isMeant, Func<Sight, bool> isDone)
    {
        var patience = new Patience(Game, LongEnough);
        while (!patience.IsOver(Seen))
        {
            var sight = Look();
            if (isDone(sight)) return sight;
            if (sight.Controls.FirstOrDefault(isMeant) is not { } control || !Rests(control))
            {
                Pause(0.05);
                continue;
            }
            Click(control.X, control.Y);
            // A window that is still opening takes no click; a person tries again.
            if (Await(isDone, AgainAfter) is { } seen) return seen;
        }
        throw new EveningException($"After {LongEnough} s the player still looks for '{what}', or for what follows it.");
    }

    /// <summary>Presses a key until what is expected of it is seen.</summary>
    /// <param name="key">Such as "Escape" or "Return".</param>
    public Sight Type(string key, Func<Sight, bool> isDone) => Try($"press {key}", () => _desk.Type(key), isDone);

    /// <summary>Clicks on a difference, and waits until it counts.</summary>
    /// <param name="picture">On which of the two.</param>
    public Sight Find(SeenLevel level, SeenDifference difference, int picture) => Try(
        $"find '{difference.Name}' in '{level.Id}'",
        () => ClickOn(level, difference, picture),
        sight => sight.Level is not { } now || now.Differences.Any(d => d.Name == difference.Name && d.IsFound));

    public void ClickOn(SeenLevel level, SeenDifference difference, int picture = 0) => ClickOn(level.Pictures[picture], difference.X, difference.Y);

    /// <summary>Clicks where the pictures are the same, and waits for the lost life.</summary>
    public Sight Miss(SeenLevel level)
    {
        var spots = from x in Enumerable.Range(1, 19) from y in Enumerable.Range(1, 11) select (X: x / 20f, Y: y / 12f);
        var (left, top) = spots.MaxBy(spot => level.Differences.Min(d => Math.Abs(d.X - spot.X) * 1.6 + Math.Abs(d.Y - spot.Y)));
        return Try($"lose a life in '{level.Id}'", () => ClickOn(level.Pictures[0], left, top), sight => sight.Level is not { } now || now.Lives < level.Lives);
    }

    /// <summary>The points of the last level that was won, and those that gold costs there, as the game noted them.</summary>
    public string FindScore()
    {
        string? line = File.ReadLines(EventsFile).LastOrDefault(static line => line.Contains(" g_game_finish ", StringComparison.Ordinal));
        return line?.Split(' ', 3) is [_, _, var json] && JsonNode.Parse(json) is { } noted ? $"{noted["score"]}/{noted["target_score"]}" : "";
    }

    /// <summary>Adds up what was earned and spent since the first start, as the game noted it, and compares that with the purse.</summary>
    /// <param name="coins">What a new player gets.</param>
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

    /// <summary>Says for whoever looks for a fault what the program warned of, and what it shows.</summary>
    public void TellWhatIsSeen()
    {
        foreach (string line in Complaints) Console.WriteLine("  " + line);
        if (_game is not { IsRunning: true }) return;
        Shoot("failed");
        var sight = Look();
        Console.WriteLine($"  on the screen: {sight.Window}, {sight.Coins} coins, {sight.Level?.Id} {sight.Level?.Found}/{sight.Level?.Wanted}");
        foreach (var control in sight.Controls) Console.WriteLine($"  {control.Path} '{control.Words.ReplaceLineEndings(" ")}' at {control.X}, {control.Y}");
    }

    /// <summary>Keeps a picture of what is to be seen now.</summary>
    public void Shoot(string name) => _desk.Shoot(Path.Combine(pictures, $"{++_shots:00} {name}.jpg"));

    public static void Pause(double seconds) => Thread.Sleep(TimeSpan.FromSeconds(seconds));

    /// <summary>Clicks at the window's edge until something is seen, as the impatient do.</summary>
    public void ClickUntil(Func<Sight, bool> isSeen)
    {
        for (var patience = new Patience(Game, LongEnough); !isSeen(Look()) && !patience.IsOver(Seen); Pause(0.2)) Click(20, 300);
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

    /// <summary>Does something, and again when nothing follows: a window that is still opening hears nothing.</summary>
    private Sight Try(string what, Action act, Func<Sight, bool> isDone)
    {
        var patience = new Patience(Game, LongEnough);
        while (!patience.IsOver(Seen))
        {
            act();
            if (Await(isDone, AgainAfter) is { } seen) return seen;
        }
        throw new EveningException($"For {LongEnough} s the player tried in vain to {what}.");
    }

    private bool Rests(SeenControl control)
    {
        Pause(0.05);
        return Look().Controls.Any(now => now.Path == control.Path && now.X == control.X && now.Y == control.Y);
    }

    private Sight? Await(Func<Sight, bool> isSeen, double most)
    {
        var patience = new Patience(Game, most);
        do
        {
            if (Look() is var sight && isSeen(sight)) return sight;
            Pause(0.03);
        }
        while (!patience.IsOver(Seen));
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
