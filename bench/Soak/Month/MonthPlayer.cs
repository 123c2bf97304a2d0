using System.Globalization;
using Twinsight.Game;

namespace Twinsight.Bench.Soak.Month;

/// <summary>Plays the game for a month in the way of a <see cref="PlayerKind"/>, and checks all rewards against its own counts.</summary>
/// <remarks><c>MonthPlayer.Activities.cs</c> has the activities in the game. This file has the start and end of each visit, and the checks.</remarks>
internal sealed partial class MonthPlayer : SoakPlayer
{
    private const int Days = 30, MaxSteps = 1500, StepsToNoticeClock = 400, LevelsToPieces = 2, SecondsToGoals = 25;

    // Events appear after three levels of the ladder, and the tutorial is one of them.
    private const int WinsToEvent = 2;

    // Today's goals appear after so many levels, and the tutorial doesn't count.
    private const int WinsToGoals = 6;

    // The probability that the player closes the game in the menu and opens it again a moment later.
    private const double Restarts = 0.3;

    // More frames would only make the test slower.
    private const double FrameSeconds = 1.0 / 10;

    // Windows of all shapes, but small, to keep the test fast.
    private static readonly Vector2[] Sizes = [new(640, 480), new(480, 640), new(700, 480), new(860, 360)];

    private readonly PlayerKind _kind;
    private readonly PlayerSurroundings _surroundings;
    private Ledger _ledger;
    private bool _isChecked, _isHalf, _isLeftOpen, _wasSlow;

    // Whether this is the last visit, in which the menu must have every feature, and every feature must work.
    private bool _isLast;

    private TimeSpan _ahead;
    private DateTime _left;
    private ResourceUse? _half;

    public MonthPlayer(int seed, StepPictures? pictures) : base(seed, pictures, PlayerKind.Of(seed).Habits)
    {
        var kind = _kind = PlayerKind.Of(seed);
        if (kind.IsByKeys) Actions.Input = new KeyboardInput(Stage, Random);
        _ledger = CreateLedger();
        Stage.Menu = kind.Menu;
        // The groups of A/B tests stay the same for the whole month.
        if (Random.Next(2) == 0) RandomRemoteValues.ChooseGroups(Stage, Random);
        // Coins come with a chest in mode 2 and without one in mode 1.
        if (Random.Next(2) == 0) Stage.Config["coins_mode"] = Random.Next(1, 3);
        if (kind.HasAds) RandomRemoteValues.TurnOnAds(Stage, Random);
        DrawnSteps = 10;
        _surroundings = new PlayerSurroundings(kind, Random, Stage, Clock, GameCheck);
    }

    public override IReadOnlyDictionary<string, int> Totals => _ledger.Totals;

    /// <summary>Whether the player uses the art menu, which has pictures in pieces but no goals.</summary>
    private bool IsArtist => _kind.Menu == "art";

    public override void Play()
    {
        var day = new DateTime(2026, 5, 15, 0, 0, 0, DateTimeKind.Utc).AddDays(Random.Next(365));
        int holidays = 0;
        for (int i = 0; i < Days; i++, day = day.AddDays(1))
        {
            _surroundings.BeginDay(day);
            _isHalf |= i >= Days / 2;
            if (i > 0 && Random.Happens(_kind.Holidays)) holidays = Random.Next(7, 16);
            if (--holidays >= 0) continue;
            int visits = (int)_kind.Visits + (Random.Happens(_kind.Visits % 1) ? 1 : 0);
            // A new player plays on the first day.
            if (i == 0) visits = Math.Max(1, visits);
            for (int visit = 0; visit < visits; visit++) Visit(day.AddHours(7 + (visit + Random.NextDouble()) * 16 / visits));
        }
        // By now all events and tournaments have ended. The player sees their results on the first of these two visits.
        _surroundings.EndProblems();
        Visit(day.AddDays(8).AddHours(12));
        _isLast = true;
        Visit(day.AddDays(9).AddHours(12));
    }

    protected override void AfterStep() => _ledger.Update();

    // The art menu has no coins.
    private Ledger CreateLedger() => new(coins: IsArtist ? 0 : 15);

    private void Visit(DateTime time)
    {
        StartVisit(time > _left ? time : _left.AddMinutes(1));
        // The pictures in pieces come before the ladder, because they give keys that the next level may need.
        Activity[] all = [Activity.Day, Activity.Event, Activity.Pieces, Activity.Goals, Activity.Ladder, Activity.Crown, Activity.Again, Activity.Cabinet,
            Activity.Tournament];
        // Choose only some activities, in random order.
        if (!_isLast) Random.Shuffle(all);
        var activities = new Queue<Activity>(_isLast ? all : _kind.CollectsDays ? [Activity.Calendar, .. all[..3]] : all[..Random.Next(3, 7)]);
        _isChecked = _wasSlow = false;
        // Set the counters as for an activity, so that the player doesn't leave the screens before the menu at once, such as the consent.
        (_winsBefore, _stepsLeft) = (_ledger.Wins, MaxStepsForLevels);
        // If the computer goes off during this visit, it does so after a random number of steps.
        int steps = !_isLast && Random.Happens(_kind.Crashes) ? Random.Next(MaxSteps / 5) : MaxSteps;
        double begun = Game.App.Clock.RealNow;
        var before = (_ledger.WinsOf(GameModeType.Daily), _ledger.WinsOf(GameModeType.LiveOps), _ledger.LadderWins, _ledger.Pulls, _ledger.Pictures,
            _ledger.WinsOf(GameModeType.Premium));
        bool isTornAway = false;
        for (int step = 0; (step < steps || _isLast) && !Game.App.IsQuitting && !isTornAway; step++)
        {
            _ledger.Update();
            _wasSlow |= Stage.Server.IsSlow;
            NoteClockChange();
            if (!Game.App.HasFocus) Perform(Actions.ReturnToWindow, _kind.Pause);
            if (CheckBusy()) Perform(Wait, 0.3);
            else if (!_isLast && Random.Happens(_kind.RandomActions)) Perform(Actions.Choose(false), _kind.Pause);
            else if (Clock.Ahead != TimeSpan.Zero && Random.Next(StepsToNoticeClock) == 0) Perform(Clock.CorrectClock, _kind.Pause);
            else if (!ClickTargets.IsInMenu) ContinueActivity();
            else
            {
                CheckLedger();
                if (!_isLast && _surroundings.Servers.AllAnswer && Random.Happens(Restarts) && Restart())
                {
                    _isChecked = false;
                    CheckLedger();
                }
                if (Game.App.IsQuitting) break;
                if (!activities.TryDequeue(out var activity)) break;
                StartActivity(activity);
            }
            isTornAway = !_isLast && ShouldEndNow();
        }
        _ledger.Update();
        if (_isLast) CheckLast(before);
        (Played, Wins) = (Played + Game.App.Clock.RealNow - begun, _ledger.Wins);
        Reconnect();
        _left = Clock.RightNow;
        EndVisit(isKilled: isTornAway || steps < MaxSteps);
    }

    /// <summary>Starts the game, or returns to it.</summary>
    private void StartVisit(DateTime time)
    {
        Stage.Server.Failure = _surroundings.IsOffline ? new HttpRequestException("There is no network.") : null;
        Reachability? network = _surroundings.IsOffline ? Reachability.None : null;
        bool comesBack = _isLeftOpen && !_isLast;
        Vector2 size = _isLast ? new(640, 480) : Random.Any(Sizes);
        if (comesBack)
        {
            Game.App.Screen.Resize(size, 1);
            Game.App.Http.ReachabilityOverride = network;
            Clock.Resume(time);
            // Deliver the responses that were delayed when the player left.
            if (Stage.Server.IsSlow) Perform(Actions.ToggleSlowNetwork, 1);
        }
        else
        {
            if (Stage.Server.IsSlow) Actions.ToggleSlowNetwork();
            RandomComputer.Choose(Stage, Random);
            if (!_kind.IsPolyglot) Stage.Device = new Device { LanguageOverride = "en" };
            // On the last visit the player makes no mistakes, so that a failure is the game's fault.
            if (_isLast) (Stage.DotsPerInch, Actions.Habits) = (0, Actions.Habits with { Skill = 1 });
            // Set the size before the start, because it decides whether the game shows the screens for phones or tablets.
            Stage.Size = size;
            Clock.Start(time);
            Game.App.Http.ReachabilityOverride = network;
            Game.FrameSeconds = FrameSeconds;
        }
        NoteClockChange();
        NoteStart(string.Create(CultureInfo.InvariantCulture,
            $"{(comesBack ? "comes back to" : "starts")} the game on {Game.App.Clock.LocalNow:yyyy-MM-dd HH:mm}{(_surroundings.IsOffline ? " without a network" : "")}"));
    }

    private static string Wait() => "waits";

    private void NoteClockChange()
    {
        if (Clock.Ahead != _ahead) _ledger.RestartChipCount();
        _ahead = Clock.Ahead;
    }

    /// <summary>Ends a visit. The game may stay open.</summary>
    private void EndVisit(bool isKilled)
    {
        _isLeftOpen = false;
        if (Game.App.Files.IsWipeRequested)
        {
            // The player has deleted all progress, so the counts start again.
            GameCheck.ForgetProgress();
            _ledger = CreateLedger();
        }
        if (isKilled)
        {
            Note("the computer goes off");
            Stage.Kill();
        }
        else if (!Game.App.IsQuitting && Random.Happens(_kind.LeavesOpen))
        {
            _isLeftOpen = true;
            // Delay some responses until the next visit.
            if (Random.Next(2) == 0) Perform(Actions.ToggleSlowNetwork, 0);
            for (int i = Random.Next(5); i > 0 && !Game.App.IsQuitting; i--) Perform(CheckBusy() ? Wait : Actions.Play, _kind.Pause);
            if (!Game.App.IsQuitting) _ledger.Update();
            Note("leaves the game open");
        }
        else Note("closes the game");
    }

    /// <summary>Checks that each part of the game could still be played on the last visit.</summary>
    private void CheckLast((int Days, int Events, int Ladder, int Pulls, int Pictures, int Crowns) before)
    {
        Check("the daily challenge", _ledger.WinsOf(GameModeType.Daily) > before.Days);
        Check("the event", _ledger.WinsOf(GameModeType.LiveOps) > before.Events || before.Ladder < WinsToEvent);
        Check("the tournament", _ledger.Pulls > before.Pulls);
        // After the last level, the ladder only repeats levels.
        Check("the ladder", _ledger.LadderWins > before.Ladder || MenuLevels.IsLadderOver);
        Check("the crowned pictures", _ledger.WinsOf(GameModeType.Premium) > before.Crowns || !_canHaveCrown);
        if (IsArtist) Check("the pictures in pieces", _ledger.Pictures > before.Pictures || before.Ladder < LevelsToPieces);
        else Check("today's goals", ActivityButtons.PlaceOf(Activity.Goals) != null
            || ProjectContext.Require<EventsCounter>().GetCompletedLevelsCountWithoutTutorial() < WinsToGoals);

        static void Check(string what, bool isPlayed)
        {
            if (!isPlayed) throw new FaultException($"After a month nothing could be done in {what}.");
        }
    }

    private void CheckLedger()
    {
        // After a start, the goals only appear when the events are known, which takes long if the servers don't answer.
        if (!_wasSlow && Game.App.Clock.RealNow > SecondsToGoals) _ledger.CheckGoals();
        // Check only at the beginning of a visit, because later on a reward may still be on its way.
        if (_isChecked) return;
        _isChecked = true;
        _ledger.Check();
        if (_isLast) _ledger.CheckTournaments(_surroundings.Servers);
        // Measure both values in the menu right after a start, so that they can be compared.
        if (_isLast && _half is { } half) Growth = new Growth(half, ResourceUse.Of(Stage));
        if (_isHalf && _half == null) _half = ResourceUse.Of(Stage);
    }
}
