using System.Globalization;
using Twinsight.Game;
using Twinsight.Game.Pictavo;
using Twinsight.Game.Tests;

namespace Twinsight.Bench.Soak;

/// <summary>A player made by chance: habits and every choice come from the seed, so the same seed plays the same day again.</summary>
internal sealed class RandomPlayer : IDisposable
{
    // Whoever sees nothing to press for so long thinks that the game hangs. No ad and no loading takes longer.
    private const double MostPatience = 20;

    private static readonly Key[] Keys = Enum.GetValues<Key>();

    private readonly Random _random;
    private readonly Habits _habits;
    private readonly Watch _watch = new();
    private readonly GameStage _stage = new();
    private readonly (int Weight, Func<string> Do)[] _actions, _disturbances;
    private readonly List<string> _steps = [];
    private readonly string? _pictures;
    private double _lastWay;

    /// <param name="pictures">A folder for a picture of each step; null for none.</param>
    public RandomPlayer(int seed, string? pictures = null)
    {
        (_random, _pictures) = (new Random(seed), pictures);
        _habits = Habits.Choose(_random);
        Habits.Configure(_stage, _random);
        int restless = _habits.Restlessness;
        _actions =
        [
            (20, Press), (80, Play), (4, Wait), (4, PressTwo), (4, Hold), (4, Drag), (3, TapAnywhere), (2, Pinch), (3, Turn), (6, Escape), (2 * restless, Type),
            (restless, Resize), (restless, LookAway), (restless, CutNetwork), (restless, SlowNetwork), (restless, LoseVideos), (1, FollowLink), (1, SetClock),
        ];
        // While the game is busy with itself.
        _disturbances =
        [
            (20, WaitABit), (restless, TapAnywhere), (restless, Escape), (restless, Type), (1, Drag), (1, Resize), (1, LookAway), (1, CutNetwork), (1, SlowNetwork),
        ];
    }

    /// <summary>What he did, in order.</summary>
    public IReadOnlyList<string> Steps => _steps;

    /// <summary>Seconds of the stepped clock, without those between two starts.</summary>
    public double Played { get; private set; }

    public int Wins { get; private set; }

    /// <summary>The longest time in which there was nothing to press, and the screen on which it ended.</summary>
    public (double Seconds, string Screen) LongestWait { get; private set; }

    private Headless Game => _stage.Game;

    /// <summary>Some visits to the game, with hours between them, and from each a way back to the menu and into a level.</summary>
    /// <exception cref="FaultException">Something happened that must not happen.</exception>
    public void PlayDay(int visits = 4, int steps = 80)
    {
        for (int visit = 0; visit < visits; visit++)
        {
            Begin(TimeSpan.FromHours(visit == 0 ? 0 : _random.NextDouble() * 10));
            for (int step = _random.Next(steps - 10); step < steps && !Game.App.IsQuitting; step++) Step();
            if (!Game.App.IsQuitting && _random.Next(2) == 0) new WayHome(this, Game, _random).Check();
            End();
        }
    }

    /// <summary>Does one thing, lets the time pass that he takes for it, and looks whether all is well.</summary>
    public void Do(Func<string> action, double pause)
    {
        string screen = _stage.Screen;
        string done = action();
        Game.StepSeconds(pause);
        Note($"{screen}: {done}");
        Draw();
        _watch.Check();
    }

    /// <summary>Brings the network back, if something is wrong with it.</summary>
    public void Reconnect()
    {
        if (_stage.Server.Failure != null) Do(CutNetwork, 1);
        if (_stage.Server.IsSlow) Do(SlowNetwork, 1);
    }

    public void Dispose()
    {
        _stage.Dispose();
        _watch.Dispose();
    }

    private void Step()
    {
        if (!Game.App.HasFocus) Do(Return, _habits.Pause);
        var actions = _actions;
        if (Ways.Find(Game.App).Count > 0 || Ways.CountDifferences() > 0 || Ways.FindPiece() != null) _lastWay = Game.App.Clock.RealNow;
        else
        {
            double waited = Game.App.Clock.RealNow - _lastWay;
            if (waited > LongestWait.Seconds) LongestWait = (waited, _stage.Screen);
            if (waited > MostPatience) throw new FaultException($"On '{_stage.Screen}' there has been nothing to press for {waited:0} s.");
            actions = _disturbances;
        }
        int choice = _random.Next(actions.Sum(static action => action.Weight));
        Do(actions.First(action => (choice -= action.Weight) < 0).Do, _habits.Pause * (0.5 + _random.NextDouble()));
    }

    private void Begin(TimeSpan later)
    {
        Habits.ChooseDevice(_stage, _random);
        _stage.Open(later);
        Game.App.Screen.Resize(Habits.ChooseSize(_stage, _random), 1);
        Note(string.Create(CultureInfo.InvariantCulture, $"starts the game after {later.TotalHours:0.0} hours"));
        _lastWay = 0;
        _watch.Check();
    }

    private void End()
    {
        var (balance, begun) = (Watch.Balance(), Watch.BegunLevels());
        bool isWiped = Game.App.Files.IsWipeAsked;
        Played += Game.App.Clock.RealNow;
        Wins = Math.Max(Wins, ProjectContext.GetInstance<EventsCounter>()?.GetSingle(Counters.LevelCompleteCount) ?? 0);
        if (isWiped) _watch.Forget();
        if (_random.Next(2) == 0)
        {
            Note("the computer goes off");
            _stage.Kill();
        }
        else Note("closes the game");
        Habits.ChooseDevice(_stage, _random);
        _stage.Open(TimeSpan.FromMinutes(_random.Next(1, 60)));
        Game.StepSeconds(3);
        _watch.Check();
        if (isWiped) return;
        // A game that is not allowed to begin yet knows nothing.
        if (ProjectContext.GetInstance<MerchantInventory>() == null) return;
        var now = Watch.Balance();
        if (now.Coins < balance.Coins || now.Hints < balance.Hints)
            throw new FaultException($"Before the end the player had {balance.Coins} coins and {balance.Hints} hints, afterwards {now.Coins} and {now.Hints}.");
        foreach (var (level, found) in begun)
            if (Watch.CountFound(level) is var left && left < found) throw new FaultException($"Before the end {found} differences of '{level.Id}' were found, afterwards {left}.");
    }

    private void Note(string step)
    {
        _steps.Add(string.Create(CultureInfo.InvariantCulture, $"{_steps.Count,4} {_stage.Game.App.Clock.RealNow,7:0.0} s  {step}"));
        if (_pictures != null) Game.SavePicture(Path.Combine(_pictures, $"{_steps.Count - 1:0000}.png"));
    }

    /// <summary>Some faults show only when something is drawn. Notes about what would be drawn are enough for them.</summary>
    private void Draw()
    {
        using var recorder = new SKPictureRecorder();
        var size = Game.App.Screen.Size;
        Game.App.Draw(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)));
        recorder.EndRecording().Dispose();
    }

    private string Press()
    {
        if (Ways.Find(Game.App) is not { Count: > 0 } ways) return Play();
        var way = ways[_random.Next(ways.Count)];
        string path = way.Node.Path;
        Game.TapAt(way.Point);
        return $"presses {path}";
    }

    /// <summary>The impatient press two things before anything has answered, or one thing twice.</summary>
    private string PressTwo()
    {
        if (Ways.Find(Game.App) is not { Count: > 0 } ways) return Play();
        Way one = ways[_random.Next(ways.Count)], other = ways[_random.Next(ways.Count)];
        string paths = $"{one.Node.Path} and {other.Node.Path}";
        foreach (var way in (ReadOnlySpan<Way>)[one, other])
        {
            Game.App.Input.Push(new InputEvent(InputKind.Down, Position: way.Point));
            Game.App.Input.Push(new InputEvent(InputKind.Up, Position: way.Point));
        }
        Game.Step();
        return $"presses {paths} at once";
    }

    /// <summary>Looks for a difference in a level, and for the next level everywhere else.</summary>
    private string Play()
    {
        if (Ways.FindPiece() is { } piece && _random.NextDouble() < _habits.Skill) return Place(piece);
        int left = Ways.CountDifferences();
        if (left == 0) return GoOn();
        if (_random.NextDouble() > _habits.Skill)
        {
            _stage.TapNothing();
            return "takes something for a difference";
        }
        _stage.TapDifference(_random.Next(left));
        return $"finds one of {left} differences";
    }

    /// <summary>Mostly presses what the screen puts forward, for which a library has to be scrolled now and then.</summary>
    private string GoOn()
    {
        if (_random.Next(3) == 0) return Press();
        foreach (var way in Ways.Find(Game.App))
            if (way.Node.Get<Control>() is { IsMain: true })
            {
                Game.TapAt(way.Point);
                return $"goes on with {way.Node.Path}";
            }
        if (!_stage.Screen.StartsWith("MainScreen", StringComparison.Ordinal)) return Press();
        Game.Wheel(Game.App.Screen.Size / 2, new Vector2(0, _random.Next(-3, 9)));
        return "looks for the next level";
    }

    /// <summary>Takes a piece out of the deck and brings it to its place in the picture.</summary>
    private string Place(DraggablePiece piece)
    {
        if (Game.App.Find<GameView>() is not { } table || Game.App.Find<ScrollView>() is not { } deck) return GoOn();
        deck.ScrollTo(piece);
        Game.StepSeconds(0.4);
        // A finger must not cover the piece that it holds.
        Vector2 from = piece.Node.ToScreen(Vector2.Zero), up = table.ToScreen(new Vector2(0, 100)) - table.ToScreen(Vector2.Zero);
        var to = table.ToScreen(piece.OriginalPiece.Node.Position - new Vector2(0, 0.3f * table.Size));
        Game.Push(InputKind.Down, from);
        for (int i = 1; i <= 5; i++) Game.Push(InputKind.Move, from + up * i / 5);
        for (int i = 1; i <= 8; i++) Game.Push(InputKind.Move, Vector2.Lerp(from + up, to, i / 8f));
        Game.Push(InputKind.Up, to);
        return $"brings piece {piece.Id} to its place";
    }

    private string WaitABit()
    {
        Game.StepSeconds(0.3);
        return "waits, since there is nothing to press";
    }

    /// <summary>Holds something down for a while, whatever becomes of the screen meanwhile.</summary>
    private string Hold()
    {
        if (Ways.Find(Game.App) is not { Count: > 0 } ways) return Play();
        Way one = ways[_random.Next(ways.Count)], other = ways[_random.Next(ways.Count)];
        string paths = $"{one.Node.Path} and meanwhile presses {other.Node.Path}";
        int finger = _random.Next(2);
        Game.Push(InputKind.Down, one.Point, finger);
        Game.TapAt(other.Point);
        Game.StepSeconds(_random.NextDouble() * 2);
        Game.Push(InputKind.Up, one.Point, finger);
        return $"holds {paths}";
    }

    private string Wait()
    {
        double seconds = _random.Next(1, 15);
        Game.StepSeconds(seconds);
        return $"waits for {seconds} s";
    }

    private string TapAnywhere()
    {
        var point = AnyPoint();
        Game.TapAt(point);
        return $"taps at {point:0}";
    }

    private string Drag()
    {
        Vector2 from = AnyPoint(), to = AnyPoint();
        Game.Drag(from, to, _random.Next(1, 12));
        return $"drags from {from:0} to {to:0}";
    }

    private string Pinch()
    {
        Vector2 one = AnyPoint(), other = AnyPoint();
        Game.Push(InputKind.Down, one);
        Game.Push(InputKind.Down, other, 1);
        for (int i = 0; i < 5; i++) Game.Push(InputKind.Move, one = Vector2.Lerp(one, AnyPoint(), 0.2f), i % 2);
        Game.Push(_random.Next(4) == 0 ? InputKind.Cancel : InputKind.Up, one, 1);
        Game.Push(InputKind.Up, other);
        return "uses two fingers";
    }

    private string Turn()
    {
        var (point, notches) = (AnyPoint(), new Vector2(_random.Next(-1, 2), _random.Next(-8, 9)));
        Game.Wheel(point, notches);
        return $"turns the wheel by {notches} at {point:0}";
    }

    private string Escape()
    {
        Game.Type(Key.Escape);
        return "presses Escape";
    }

    private string Type()
    {
        var keys = Enumerable.Range(0, _random.Next(1, 5)).Select(_ => Keys[_random.Next(Keys.Length)]).ToArray();
        foreach (var key in keys) Game.Type(key, shift: _random.Next(5) == 0);
        return $"presses {string.Join(", ", keys)}";
    }

    private string Resize()
    {
        var size = Habits.ChooseSize(_stage, _random);
        Game.App.Screen.Resize(size, _random.Next(1, 3));
        return $"makes the window {size.X:0} x {size.Y:0}";
    }

    private string LookAway()
    {
        double seconds = Math.Pow(10, _random.NextDouble() * 4);
        Game.StayAway(seconds);
        return $"looks away for {seconds:0} s";
    }

    private string Return()
    {
        Game.App.SetFocus(true);
        return "comes back to the window";
    }

    private string CutNetwork()
    {
        bool isCut = _stage.Server.Failure == null;
        _stage.Server.Failure = isCut ? new HttpRequestException("There is no network.") : null;
        Game.App.Http.Pretended = isCut ? Reachability.None : null;
        return isCut ? "loses the network" : "has the network again";
    }

    private string SlowNetwork()
    {
        bool isSlow = _stage.Server.IsSlow = !_stage.Server.IsSlow;
        if (!isSlow)
            while (_stage.Server.Waiting > 0) _stage.Server.Answer();
        return isSlow ? "gets no answers any more" : "gets all answers";
    }

    private string LoseVideos()
    {
        if (ProjectContext.GetInstance<AdvertiseManager>() is not { } ads) return Press();
        ads.IsRewardedEnable = !ads.IsRewardedEnable;
        return ads.IsRewardedEnable ? "can watch videos again" : "can watch no videos";
    }

    private string FollowLink()
    {
        string link = Habits.Any(_random, "twinsight://liveops", "twinsight://dailychallenge", "twinsight://?", "other://x/y");
        Game.App.Device.OpenLink(link);
        return $"follows {link}";
    }

    private string SetClock()
    {
        var by = TimeSpan.FromMinutes(_random.Next(-3000, 3000));
        Game.Shift += by;
        return $"sets the clock by {by}";
    }

    private Vector2 AnyPoint() => new Vector2(_random.NextSingle(), _random.NextSingle()) * Game.App.Screen.Size;
}
