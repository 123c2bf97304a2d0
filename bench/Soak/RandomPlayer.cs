using System.Globalization;
using Twinsight.Game;
using Twinsight.Game.Tests;

namespace Twinsight.Bench.Soak;

/// <summary>A player made by chance: habits and every choice come from the seed, so the same seed plays the same day again.</summary>
internal sealed class RandomPlayer : IDisposable
{
    // Whoever sees nothing to press for so long thinks that the game hangs. No ad and no loading takes longer.
    private const double MostPatience = 20;

    private readonly Random _random;
    private readonly Habits _habits;
    private readonly Watch _watch = new();
    private readonly GameStage _stage = new();
    private readonly Deeds _deeds;
    private readonly List<string> _steps = [];
    private readonly string? _pictures;
    private double _lastWay;

    /// <param name="pictures">A folder for a picture of each step; null for none.</param>
    public RandomPlayer(int seed, string? pictures = null)
    {
        (_random, _pictures) = (new Random(seed), pictures);
        _habits = Habits.Choose(_random);
        Habits.Configure(_stage, _random);
        _deeds = new Deeds(_stage, _random, _habits);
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
        if (_stage.Server.Failure != null) Do(_deeds.CutNetwork, 1);
        if (_stage.Server.IsSlow) Do(_deeds.SlowNetwork, 1);
    }

    public void Dispose()
    {
        _stage.Dispose();
        _watch.Dispose();
    }

    private void Step()
    {
        if (!Game.App.HasFocus) Do(_deeds.Return, _habits.Pause);
        bool isBusy = Ways.Find(Game.App).Count == 0 && Ways.CountDifferences() == 0 && Ways.FindPiece() == null;
        if (!isBusy) _lastWay = Game.App.Clock.RealNow;
        double waited = Game.App.Clock.RealNow - _lastWay;
        if (waited > LongestWait.Seconds) LongestWait = (waited, _stage.Screen);
        if (waited > MostPatience) throw new FaultException($"On '{_stage.Screen}' there has been nothing to press for {waited:0} s.");
        Do(_deeds.Choose(isBusy), _habits.Pause * (0.5 + _random.NextDouble()));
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
}
