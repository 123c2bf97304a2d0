using System.Globalization;
using System.IO.Compression;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>A simulated player with random habits and actions. The same seed always plays in the same way.</summary>
internal abstract partial class SoakPlayer : IDisposable
{
    // The seconds without anything to press after which the game counts as hanging. All ads and loading times are shorter.
    private const double MaxPatience = 20;

    // The number of last steps to print for a failure.
    private const int KeptSteps = 12;

    // A visit ends in one of TornAway steps during a purchase or reward. StepsAfterPaying: the steps after a payment in which the level may still be on its
    // way.
    private const int TornAway = 6, StepsAfterPaying = 4;

    private readonly Queue<string> _steps = [];
    private readonly StepPictures? _pictures;
    private readonly TapCheck _tapCheck;
    private double _lastPressableTime;
    private int _count, _paid, _paidAt = -StepsAfterPaying;

    /// <param name="habits">The player's habits; null for random ones.</param>
    protected SoakPlayer(int seed, StepPictures? pictures, Habits? habits = null)
    {
        (Random, _pictures, Clock) = (new Random(seed), pictures, new PlayerClock(Stage));
        Actions = new PlayerActions(Stage, Random, habits ?? Habits.Choose(Random));
        _tapCheck = new TapCheck(Stage, new Random(seed));
        // The stage must not fail on any error, because Watch checks the log and knows the errors that are caused on purpose.
        Stage.Expect("");
    }

    /// <summary>The player's last steps, oldest first.</summary>
    public IReadOnlyCollection<string> Steps => _steps;

    /// <summary>The seconds of the game's clock during all visits.</summary>
    public double Played { get; protected set; }

    public int Wins { get; protected set; }

    /// <summary>Other results of the player, by name.</summary>
    public virtual IReadOnlyDictionary<string, int> Totals => new Dictionary<string, int>();

    /// <summary>The growth of memory and disk use; null for short runs.</summary>
    public Growth? Growth { get; protected set; }

    public Standstill LongestWait { get; private set; } = Standstill.None;

    protected Random Random { get; }

    protected GameStage Stage { get; } = new() { OtherPanels = new PlayerPanels(bring: Errands.Run) };

    protected PlayerClock Clock { get; }

    public PlayerActions Actions { get; }

    protected GameCheck GameCheck { get; } = new();

    /// <summary>The number of steps after which the screen is drawn again.</summary>
    protected int DrawnSteps { get; init; } = 1;

    public Headless Game => Stage.Game;

    /// <summary>Plays all visits of this player.</summary>
    /// <exception cref="FaultException">The game has failed a check.</exception>
    public abstract void Play();

    /// <summary>Performs an action, runs the game for a pause, and checks the game.</summary>
    public void Perform(Func<string> action, double pause)
    {
        string screen = Stage.Screen;
        double begun = Game.App.Clock.RealNow;
        string done = action();
        if (Stage.Server.IsSlow || Stage.Server.Failure != null || Actions.Disk.IsFull) SkipRestarts();
        _hadWrongClock |= Clock.Ahead != TimeSpan.Zero;
        // Playing with keys takes time, which doesn't count as waiting.
        if (Actions.Input is KeyboardInput) _lastPressableTime += Game.App.Clock.RealNow - begun;
        Note($"{screen}: {done}");
        _tapCheck.StepSeconds(pause);
        if (_count % DrawnSteps == 0 || _pictures?.First < _count) Draw();
        GameCheck.Check();
        AfterStep();
    }

    /// <summary>Ends the simulated problems with the network and the disk.</summary>
    public void Reconnect()
    {
        Actions.Disk.Free();
        if (Stage.Server.Failure != null) Perform(Actions.ToggleNetwork, 1);
        if (Stage.Server.IsSlow) Perform(Actions.ToggleSlowNetwork, 1);
    }

    public void Dispose()
    {
        _pictures?.End(Game);
        Stage.Dispose();
        GameCheck.Dispose();
    }

    /// <summary>Returns whether there is nothing to press now. Throws if that takes too long.</summary>
    protected bool CheckBusy()
    {
        bool isBusy = ClickTargets.CountDifferences() == 0 && ClickTargets.FindPiece() == null && ClickTargets.Find().Count == 0;
        if (!isBusy) _lastPressableTime = Game.App.Clock.RealNow;
        double waited = Game.App.Clock.RealNow - _lastPressableTime;
        if (waited > LongestWait.Seconds) LongestWait = new Standstill(waited, Stage.Screen, _count);
        // On a small screen, a page's buttons may be below the visible part, so scroll down.
        if (waited > MaxPatience / 2) Actions.Input.Scroll(Game.App.Screen.Size / 2, new Vector2(0, -5));
        return waited <= MaxPatience ? isBusy : throw new FaultException($"On '{Stage.Screen}' there has been nothing to press for {waited:0} s.");
    }

    /// <summary>
    /// Returns whether the visit ends now, in the middle of an offer, a purchase or a reward. Visits would rarely end in such a short moment otherwise.
    /// </summary>
    protected bool ShouldEndNow()
    {
        if (MenuLevels.FindPaid().Count is var paid && paid > _paid) (_paid, _paidAt) = (paid, _count);
        bool isMoment = RewardCheck.IsUnderWay || _count < _paidAt + StepsAfterPaying;
        if (Game.App.IsQuitting || !isMoment || Random.Next(TornAway) > 0) return false;
        Perform(CheckBusy() ? Actions.Choose(true) : Actions.Press, Random.NextDouble() * 0.4);
        return true;
    }

    /// <summary>Called after each step, also while the player closes and opens the game.</summary>
    protected virtual void AfterStep() { }

    /// <summary>Notes the start of a visit, and checks the game.</summary>
    protected void NoteStart(string how)
    {
        Note(how);
        _lastPressableTime = Game.App.Clock.RealNow;
        GameCheck.Check();
    }

    protected void Note(string step)
    {
        string line = string.Create(CultureInfo.InvariantCulture, $"{_count,4} {Game.App.Clock.RealNow,7:0.0} s  {step}");
        _steps.Enqueue(line);
        if (_steps.Count > KeptSteps) _steps.Dequeue();
        _pictures?.Add(line);
        _count++;
    }

    /// <summary>Draws the screen, because some errors only occur then. Recording the drawing commands is enough to find them.</summary>
    private void Draw()
    {
        using var recorder = new SKPictureRecorder();
        var size = Game.App.Screen.Size;
        Game.App.Draw(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)));
        using var drawn = recorder.EndRecording();
        _pictures?.Add(drawn, _count - 1);
    }
}

/// <summary>A time without anything to press.</summary>
/// <param name="Step">The step at which the time ended.</param>
internal sealed record Standstill(double Seconds, string Screen, int Step)
{
    public static readonly Standstill None = new(0, "", 0);
}

/// <summary>Saves all steps of a player, with a picture of each one, to a folder.</summary>
/// <param name="First">The first step to save a picture of.</param>
internal sealed record StepPictures(string Folder, int First = 0)
{
    public void Add(string line) => File.AppendAllText(Path.Combine(Folder, "steps.txt"), line + "\n");

    /// <summary>Saves a picture of what was recorded anyway. Drawing again would change the game's timing, and with it the rest of the run.</summary>
    public void Add(SKPicture drawn, int step)
    {
        if (step < First) return;
        using var image = SKImage.FromPicture(drawn, drawn.CullRect.Size.ToSizeI());
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(Path.Combine(Folder, $"{step:0000}.png"));
        encoded.SaveTo(file);
    }

    /// <summary>Saves a last picture, and all files that the game has written.</summary>
    public void End(Headless game)
    {
        game.SavePicture(Path.Combine(Folder, "end.png"));
        game.App.Preferences.Save();
        ZipFile.CreateFromDirectory(game.App.Files.Folder, Path.Combine(Folder, "files.zip"));
    }
}
