using System.Globalization;
using System.IO.Compression;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>A player made by chance: habits and every choice come from the seed, so the same seed plays the same again.</summary>
internal abstract class SoakPlayer : IDisposable
{
    // Whoever sees nothing to press for so long thinks that the game hangs. No ad and no loading takes longer.
    private const double MostPatience = 20;

    // As many as anybody reads.
    private const int KeptSteps = 12;

    // Of so many steps, one. What was just paid for is brought within some.
    private const int TornAway = 6, StepsAfterPaying = 4;

    private readonly Queue<string> _steps = [];
    private readonly Album? _album;
    private readonly Aim _aim;
    private double _lastWay;
    private int _count, _paid, _paidAt = -StepsAfterPaying;

    /// <param name="habits">By chance unless it is said.</param>
    protected SoakPlayer(int seed, Album? album, Habits? habits = null)
    {
        (Random, _album, Clock) = (new Random(seed), album, new PlayerClock(Stage));
        Deeds = new Deeds(Stage, Random, habits ?? Habits.Choose(Random));
        _aim = new Aim(Stage, new Random(seed));
    }

    /// <summary>What he did last, in order.</summary>
    public IReadOnlyCollection<string> Steps => _steps;

    /// <summary>Seconds of the stepped clock, without those between two starts.</summary>
    public double Played { get; protected set; }

    public int Wins { get; protected set; }

    /// <summary>What else he has reached, by its name.</summary>
    public virtual IReadOnlyDictionary<string, int> Totals => new Dictionary<string, int>();

    /// <summary>Only for who plays for long.</summary>
    public Growth? Growth { get; protected set; }

    public Standstill LongestWait { get; private set; } = Standstill.None;

    protected Random Random { get; }

    protected GameStage Stage { get; } = new() { OtherPanels = new PlayerPanels(bring: Errands.Run) };

    protected PlayerClock Clock { get; }

    public Deeds Deeds { get; }

    protected Watch Watch { get; } = new();

    /// <summary>After how many steps he looks at what is drawn.</summary>
    protected int DrawnSteps { get; init; } = 1;

    public Headless Game => Stage.Game;

    /// <summary>Plays as long as this kind of player does.</summary>
    /// <exception cref="FaultException">Something happened that must not happen.</exception>
    public abstract void Play();

    /// <summary>Does one thing, lets the time pass that he takes for it, and looks whether all is well.</summary>
    public void Do(Func<string> action, double pause)
    {
        string screen = Stage.Screen;
        double begun = Game.App.Clock.RealNow;
        string done = action();
        // Who was busy himself has not waited.
        if (Deeds.Hand is KeyHand) _lastWay += Game.App.Clock.RealNow - begun;
        Note($"{screen}: {done}");
        _aim.StepSeconds(pause);
        if (_count % DrawnSteps == 0 || _album?.First < _count) Draw();
        Watch.Check();
    }

    /// <summary>Brings the network and the disk back, if something is wrong with them.</summary>
    public void Reconnect()
    {
        Deeds.Disk.Free();
        if (Stage.Server.Failure != null) Do(Deeds.CutNetwork, 1);
        if (Stage.Server.IsSlow) Do(Deeds.SlowNetwork, 1);
    }

    public void Dispose()
    {
        _album?.End(Game);
        Stage.Dispose();
        Watch.Dispose();
    }

    /// <summary>Whether the game is busy with itself, so that there is nothing to press. It must not be so for long.</summary>
    protected bool CheckBusy()
    {
        bool isBusy = Ways.CountDifferences() == 0 && Ways.FindPiece() == null && Ways.Find().Count == 0;
        if (!isBusy) _lastWay = Game.App.Clock.RealNow;
        double waited = Game.App.Clock.RealNow - _lastWay;
        if (waited > LongestWait.Seconds) LongestWait = new Standstill(waited, Stage.Screen, _count);
        // On a small screen the buttons of a page may lie below the edge.
        if (waited > MostPatience / 2) Deeds.Hand.Scroll(Game.App.Screen.Size / 2, new Vector2(0, -5));
        return waited <= MostPatience ? isBusy : throw new FaultException($"On '{Stage.Screen}' there has been nothing to press for {waited:0} s.");
    }

    /// <summary>Whether he is torn away just while something is offered, paid for or brought. Such moments are short, and seldom the last ones.</summary>
    protected bool IsTornAway()
    {
        if (Shelf.FindPaid().Count is var paid && paid > _paid) (_paid, _paidAt) = (paid, _count);
        bool isMoment = Gifts.IsUnderWay || _count < _paidAt + StepsAfterPaying;
        if (Game.App.IsQuitting || !isMoment || Random.Next(TornAway) > 0) return false;
        Do(CheckBusy() ? Deeds.Choose(true) : Deeds.Press, Random.NextDouble() * 0.4);
        return true;
    }

    /// <summary>The player has just come.</summary>
    protected void Arrive(string how)
    {
        Note(how);
        _lastWay = Game.App.Clock.RealNow;
        Watch.Check();
    }

    protected void Note(string step)
    {
        string line = string.Create(CultureInfo.InvariantCulture, $"{_count,4} {Game.App.Clock.RealNow,7:0.0} s  {step}");
        _steps.Enqueue(line);
        if (_steps.Count > KeptSteps) _steps.Dequeue();
        _album?.Add(line);
        _count++;
    }

    /// <summary>Some faults show only when something is drawn. Notes about what would be drawn are enough for them.</summary>
    private void Draw()
    {
        using var recorder = new SKPictureRecorder();
        var size = Game.App.Screen.Size;
        Game.App.Draw(recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)));
        using var drawn = recorder.EndRecording();
        _album?.Add(drawn, _count - 1);
    }
}

/// <summary>A time in which there was nothing to press.</summary>
/// <param name="Step">At which it ended.</param>
internal sealed record Standstill(double Seconds, string Screen, int Step)
{
    public static readonly Standstill None = new(0, "", 0);
}

/// <summary>A folder for all that a player does, with a picture of each step.</summary>
/// <param name="First">The first step that is worth a picture.</param>
internal sealed record Album(string Folder, int First = 0)
{
    public void Add(string line) => File.AppendAllText(Path.Combine(Folder, "steps.txt"), line + "\n");

    /// <summary>Paints what was drawn anyway: whoever draws once more changes what the game has time for.</summary>
    public void Add(SKPicture drawn, int step)
    {
        if (step < First) return;
        using var image = SKImage.FromPicture(drawn, drawn.CullRect.Size.ToSizeI());
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(Path.Combine(Folder, $"{step:0000}.png"));
        encoded.SaveTo(file);
    }

    /// <summary>Keeps what is seen last, and all files that the game has written.</summary>
    public void End(Headless game)
    {
        game.SavePicture(Path.Combine(Folder, "end.png"));
        game.App.Preferences.Save();
        ZipFile.CreateFromDirectory(game.App.Files.Folder, Path.Combine(Folder, "files.zip"));
    }
}
