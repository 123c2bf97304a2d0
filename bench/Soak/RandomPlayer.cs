/*
 * Simulates one player's day, in which every chance comes from the player's Random. Play runs each
 * visit in three phases: Begin chooses the settings and starts the game, Step performs one action
 * at a time, and End closes or kills the game and starts it again to check what was kept. _time
 * carries the clock from one start to the next, so each start adds to it. Inserting or reordering
 * a random draw changes what a seed plays.
 */
using System.Globalization;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Plays for a day with random actions.</summary>
/// <inheritdoc/>
internal sealed class RandomPlayer : SoakPlayer
{
    /// <summary>
    /// A rare thing has 1 chance in 150 at each step, and a restart 1 in 8 at a step in the menu.
    /// </summary>
    private const int Visits = 4, MaxSteps = 80, PlayersForHoles = 4, PlayersForKeys = 4, MaxHoursWrong = 200, StepsToRareThings = 150, StepsToRestart = 8;

    private readonly HashSet<string> _screens = [];
    /// <summary>
    /// Null for about three in four players. Step and End take null to mean that nothing was
    /// damaged.
    /// </summary>
    private readonly DataDamage? _holes;
    private readonly RandomDeveloper _developer;
    private readonly SecondDevice _otherDevice;
    private readonly bool _hasAds;
    private DateTime _time = Headless.Start;

    public RandomPlayer(int seed, StepPictures? pictures) : base(seed, pictures)
    {
        _ = new TestServers(Stage, Clock, Random, differences: 12) { Other = Random.Next(3) == 0 ? new RandomEvents(Random, isForAll: false) : null };
        (Stage.Menu, Stage.PrivacyNotice) = (Random.Any("library", "library", "classic", "art", "art"), (EPrivacyState)Random.Next(3));
        _hasAds = Random.Next(3) == 0;
        (_developer, _otherDevice) = (new RandomDeveloper(Random), new SecondDevice(Random));
        // MouseShare becomes either 0 or 0.5.
        if (Random.Next(PlayersForKeys) == 0) Actions.Input = new KeyboardInput(Stage, Random) { MouseShare = Random.Next(2) * 0.5 };
        if (Random.Next(PlayersForHoles) > 0) return;
        _holes = new DataDamage(Stage, GameCheck, Random);
        _holes.DamageAnswers();
    }

    /// <summary>The screens that the player has seen; their sums show whether each screen is still tested by many players.</summary>
    public override IReadOnlyDictionary<string, int> Totals => _screens.ToDictionary(static screen => screen, static _ => 1);

    /// <summary>Plays several visits with hours between them. After some, checks that the player can get back to the menu and into a level.</summary>
    public override void Play()
    {
        for (int visit = 0; visit < Visits; visit++)
        {
            Begin(TimeSpan.FromHours(visit == 0 ? 0 : Random.NextDouble() * 10));
            bool isTornAway = false;
            // Starting at 0 to 69 gives a visit of 11 to 80 steps. ShouldEndNow is asked before
            // each step, and its answer is kept for the code after the loop.
            for (int step = Random.Next(MaxSteps - 10); step < MaxSteps && !Game.App.IsQuitting && !(isTornAway = ShouldEndNow()); step++) Step();
            if (!Game.App.IsQuitting && !isTornAway && Random.Next(2) == 0) new NavigationCheck(this, Random).Check();
            End(isKilled: isTornAway || Random.Next(2) == 0);
        }
    }

    private string ChangeSomething()
    {
        // The changed values last until the next start.
        SkipRestarts();
        return _developer.ChangeSomething();
    }

    private void Step()
    {
        if (!Game.App.HasFocus) Perform(Actions.ReturnToWindow, Actions.Habits.Pause);
        // A start would also react to damaged answers of the servers.
        if (ClickTargets.IsInMenu && _holes == null && Random.Next(StepsToRestart) == 0) Restart();
        // The lines above may have left the app quitting, and then no further action is chosen.
        if (Game.App.IsQuitting) return;
        bool isBusy = CheckBusy();
        Perform(Random.Next(StepsToRareThings) switch
        {
            0 => ChangeSomething,
            1 => _otherDevice.CopyAndPlay,
            2 => _otherDevice.MergeAndCheck,
            _ => Actions.Choose(isBusy),
        }, Actions.Habits.Pause * (0.5 + Random.NextDouble()));
        // The screen of an event goes before the stage's own. The set keeps each name once, so
        // Totals counts players and not visits.
        if ((ClickTargets.EventScreen ?? Stage.Screen) is { Length: > 0 } screen) _screens.Add(screen);
    }

    private void Begin(TimeSpan later)
    {
        RandomComputer.Choose(Stage, Random);
        Stage.Link = Random.Next(4) == 0 ? PlayerActions.ChooseLink(Random) : "";
        string rules = RandomRemoteValues.Choose(Stage, Random, _hasAds);
        // In about a quarter of the visits the clock is wrong by -200 to 199 hours, otherwise it
        // is right.
        Clock.Error = TimeSpan.FromHours(Random.Next(4) == 0 ? Random.Next(-MaxHoursWrong, MaxHoursWrong) : 0);
        // Set the size before the start, because a window that shrinks to a phone's size later keeps the tablet's screens.
        Stage.Size = RandomComputer.ChooseSize(Stage, Random);
        Clock.Start(_time += later);
        Note($"plays with these settings: {rules}");
        NoteStart(string.Create(CultureInfo.InvariantCulture, $"starts the game after {later.TotalHours:0.0} hours"));
    }

    private void End(bool isKilled)
    {
        Actions.Disk.Free();
        // What the player owns is recorded before the game ends, and the returned function
        // compares it after the next start.
        var checkOwned = GameCheck.RememberOwned();
        bool isWiped = Game.App.Files.IsWipeRequested;
        (_time, Played) = (Clock.RightNow, Played + Game.App.Clock.RealNow);
        // Keeps the highest count seen, because the counter can be missing or start again after a
        // wipe.
        Wins = Math.Max(Wins, ProjectContext.GetInstance<EventsCounter>()?.GetSingle(Counters.LevelCompleteCount) ?? 0);
        if (isWiped) GameCheck.ForgetProgress();
        string damaged = "";
        if (isKilled)
        {
            Note("the computer goes off");
            Stage.Kill();
            // Damages the records between the kill and the next start, so that the game meets them
            // while loading.
            damaged = _holes?.DamageRecords() ?? "";
        }
        else Note("closes the game");
        RandomComputer.Choose(Stage, Random);
        Clock.Start(_time += TimeSpan.FromMinutes(Random.Next(1, 60)));
        if (damaged.Length > 0) Note($"finds damaged data: {damaged}");
        Game.StepSeconds(3);
        GameCheck.Check();
        // After a wipe or damage, a loss is expected and is not checked.
        if (!isWiped && damaged.Length == 0) checkOwned();
    }
}
