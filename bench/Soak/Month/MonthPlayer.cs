using System.Globalization;
using Twinsight.DailyChallenge;
using Twinsight.Game;
using Twinsight.Game.Pictavo;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak.Month;

/// <summary>Lives with the game for a month, as his kind of player does, and keeps books of his own about all that he has won.</summary>
internal sealed class MonthPlayer : SoakPlayer
{
    private const int Days = 30, MostSteps = 1500, MostStepsForLevels = 120, MostStepsOfErrand = 12, MostLooks = 4, MostLooksForLevel = 20, MostVainTaps = 40,
        StepsToNoticeClock = 400, StepsToHint = 60, LevelsToPieces = 2, MostWaits = 8, SecondsToGoals = 25, SecondsToShow = 3;

    private const string AlbumScreen = "FinishedPictures";

    // The lesson is none of the twenty after which it opens.
    private const int WinsToTournament = 21;

    // More frames would show no more.
    private const double FrameSeconds = 1.0 / 10;

    // Whoever looks at something in the evening may stay until it ends at midnight.
    private const double Patience = 8 * 3600;

    private static readonly string[] WaysOut = ["Menu", "home", "back", "close", "Close", "Back", "Cancel"];
    // All shapes, and no more pixels than are needed.
    private static readonly Vector2[] Sizes = [new(640, 480), new(480, 640), new(700, 480), new(860, 360)];

    private readonly Kind _kind;
    private readonly Life _life;
    private Ledger _ledger;
    private int _winsBefore, _stepsLeft, _differences, _vainTaps, _waits;
    private bool _isChecked, _isHalf, _isLeftOpen, _wasSlow, _canHaveCrown;
    private TimeSpan _ahead;
    private DateTime _left;
    private Weight? _half;

    public MonthPlayer(int seed, Album? album) : this(seed, Kind.Of(seed), album) { }

    private MonthPlayer(int seed, Kind kind, Album? album) : base(seed, album, new Habits(kind.Skill, kind.Pause, Restlessness: 1))
    {
        _kind = kind;
        if (kind.IsByKeys) Deeds.Hand = new KeyHand(Stage, Random);
        _ledger = OpenBooks();
        Stage.Menu = kind.Menu;
        // Makers give a player his groups for as long as a test runs.
        if (Random.Next(2) == 0) Rules.ChooseGroups(Stage, Random);
        // Or let coins buy help as well, and come in a popup.
        if (Random.Next(2) == 0) (Stage.Config["coins_choice"], Stage.Config["coins_mode"]) = (Random.Next(2), Random.Next(1, 4));
        Stage.OtherPanels = new PlayerPanels(bring: Errands.Run);
        if (kind.HasAds) Rules.WantAds(Stage, Random);
        (DrawnSteps, Deeds.Patience) = (10, Patience);
        _life = new Life(kind, Random, Stage, Watch);
    }

    public override IReadOnlyDictionary<string, int> Totals => _ledger.Totals;

    // A popup of the events lies over the menu without being one of its windows, and so does what is seen while a picture is loaded.
    private static bool IsInMenu => QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsGameOpening: false } && !PlayerPanels.IsAnyOpen
        && ProjectContext.GetInstance<IMenuEvents>()?.IsShowingPopup != true;

    /// <summary>Whether he plays in the art mode, which has pictures in pieces and no goals.</summary>
    private bool IsArtist => _kind.Menu == "art";

    public override void Play()
    {
        var day = new DateTime(2026, 5, 15, 0, 0, 0, DateTimeKind.Utc).AddDays(Random.Next(365));
        int holidays = 0;
        for (int i = 0; i < Days; i++, day = day.AddDays(1))
        {
            _life.BeginDay(day);
            _isHalf |= i >= Days / 2;
            if (i > 0 && Random.NextDouble() < _kind.Holidays) holidays = Random.Next(7, 16);
            if (--holidays >= 0) continue;
            int visits = (int)_kind.Visits + (Random.NextDouble() < _kind.Visits % 1 ? 1 : 0);
            // Who has just got the game plays it.
            if (i == 0) visits = Math.Max(1, visits);
            for (int visit = 0; visit < visits; visit++) Visit(day.AddHours(7 + (visit + Random.NextDouble()) * 16 / visits));
        }
        // By then whatever was running has ended, and the player has heard of it on the first of these days.
        _life.CalmDown();
        Visit(day.AddDays(8).AddHours(12));
        Visit(day.AddDays(9).AddHours(12), isLast: true);
    }

    // The art mode is played without coins.
    private Ledger OpenBooks() => new(coins: IsArtist ? 0 : 15);

    /// <param name="isLast">Now everything that there is has to be in the menu, and has to work.</param>
    private void Visit(DateTime time, bool isLast = false)
    {
        Come(time > _left ? time : _left.AddMinutes(1), isLast);
        // The pieces bring the keys without which the ladder may be closed, and all of it the wins after which the tournament opens.
        Errand[] all = [Errand.Day, Errand.Event, Errand.Pieces, Errand.Goals, Errand.Ladder, Errand.Crown, Errand.Again, Errand.Album, Errand.Cabinet,
            Errand.Tournament];
        // Nobody has time for everything each day.
        if (!isLast) Random.Shuffle(all);
        var errands = new Queue<Errand>(isLast ? all : _kind.CollectsDays ? [Errand.Calendar, .. all[..3]] : all[..Random.Next(3, 7)]);
        _isChecked = _wasSlow = false;
        // What comes before the menu, such as the consent, he doesn't want to leave at once.
        (_winsBefore, _stepsLeft) = (_ledger.Wins, MostStepsForLevels);
        // Whoever closes the program at any moment does not wait until he is done.
        int steps = !isLast && Random.NextDouble() < _kind.Crashes ? Random.Next(MostSteps / 5) : MostSteps;
        int paid = Shelf.CountPaid();
        double begun = Game.App.Clock.RealNow;
        var before = (_ledger.WinsOf(GameModeType.Daily), _ledger.WinsOf(GameModeType.LiveOps), _ledger.LadderWins, _ledger.Pulls, _ledger.Pictures,
            _ledger.WinsOf(GameModeType.Premium));
        bool isTornAway = false;
        for (int step = 0; (step < steps || isLast) && !Game.App.IsQuitting && !isTornAway; step++)
        {
            _ledger.Listen();
            _wasSlow |= Stage.Server.IsSlow;
            FollowClock();
            if (!Game.App.HasFocus) Do(Deeds.Return, _kind.Pause);
            if (CheckBusy()) Do(Wait, 0.3);
            else if (!isLast && Random.NextDouble() < _kind.Whims) Do(Deeds.Choose(false), _kind.Pause);
            else if (_life.Ahead != TimeSpan.Zero && Random.Next(StepsToNoticeClock) == 0) Do(_life.SetClockRight, _kind.Pause);
            else if (!IsInMenu) GoOn(isLast);
            else
            {
                CheckBooks(isLast);
                if (!errands.TryDequeue(out var errand)) break;
                Begin(errand, isLast);
            }
            isTornAway = !isLast && IsTornAway();
            // Whoever has just paid has the most to lose.
            if (Shelf.CountPaid() is var now && now > paid && !isLast && Random.NextDouble() < _kind.Crashes) steps = Math.Min(steps, step + Random.Next(1, 6));
            paid = now;
        }
        _ledger.Listen();
        if (isLast) CheckLast(before);
        (Played, Wins) = (Played + Game.App.Clock.RealNow - begun, _ledger.Wins);
        Reconnect();
        _left = _life.RightNow;
        Go(isKilled: isTornAway || steps < MostSteps);
    }

    /// <summary>The player starts the game, or comes back to it.</summary>
    private void Come(DateTime time, bool isLast)
    {
        Stage.Server.Failure = _life.IsOffline ? new HttpRequestException("There is no network.") : null;
        Reachability? network = _life.IsOffline ? Reachability.None : null;
        bool comesBack = _isLeftOpen && !isLast;
        Vector2 size = isLast ? new(640, 480) : Sizes[Random.Next(Sizes.Length)];
        if (comesBack)
        {
            Game.App.Screen.Resize(size, 1);
            Game.App.Http.Pretended = network;
            _life.GoOn(time);
            // What he has asked for before he went comes now.
            if (Stage.Server.IsSlow) Do(Deeds.SlowNetwork, 1);
        }
        else
        {
            if (Stage.Server.IsSlow) Deeds.SlowNetwork();
            Habits.ChooseDevice(Stage, Random);
            if (!_kind.IsPolyglot) Stage.Device = new Device { OnlyLanguage = "en" };
            // Then nothing is left to chance.
            if (isLast) (Stage.DotsPerInch, Deeds.Skill) = (0, 1);
            // A window that is a phone's from the start on has a phone's screens.
            Stage.Size = size;
            _life.Start(time);
            OwnServers.Announce();
            Game.App.Http.Pretended = network;
            Game.FrameSeconds = FrameSeconds;
        }
        FollowClock();
        Arrive(string.Create(CultureInfo.InvariantCulture,
            $"{(comesBack ? "comes back to" : "starts")} the game on {Game.App.Clock.LocalNow:yyyy-MM-dd HH:mm}{(_life.IsOffline ? " without a network" : "")}"));
    }

    private static string Wait() => "waits";

    private void FollowClock()
    {
        if (_life.Ahead != _ahead) _ledger.LoseTrackOfTime();
        _ahead = _life.Ahead;
    }

    /// <summary>The player goes, and the game may go on without him.</summary>
    private void Go(bool isKilled)
    {
        _isLeftOpen = false;
        if (Game.App.Files.IsWipeAsked)
        {
            // He wants to begin anew.
            Watch.Forget();
            _ledger = OpenBooks();
        }
        if (isKilled)
        {
            Note("the computer goes off");
            Stage.Kill();
        }
        else if (!Game.App.IsQuitting && Random.NextDouble() < _kind.LeavesOpen)
        {
            _isLeftOpen = true;
            // Something may still be on its way to him.
            if (Random.Next(2) == 0) Do(Deeds.SlowNetwork, 0);
            for (int i = Random.Next(5); i > 0 && !Game.App.IsQuitting; i--) Do(CheckBusy() ? Wait : Deeds.Play, _kind.Pause);
            Note("leaves the game open");
        }
        else Note("closes the game");
    }

    /// <summary>Whatever has happened in this month, each part of the game can still be played.</summary>
    private void CheckLast((int Days, int Events, int Ladder, int Pulls, int Pictures, int Crowns) before)
    {
        Check("the daily challenge", _ledger.WinsOf(GameModeType.Daily) > before.Days);
        Check("the event", _ledger.WinsOf(GameModeType.LiveOps) > before.Events);
        Check("the tournament", _ledger.Pulls > before.Pulls || _ledger.Wins < WinsToTournament);
        // In the art menu all its pictures are there to be played again then.
        Check("the ladder", _ledger.LadderWins > before.Ladder || IsArtist && Shelf.IsLadderOver);
        Check("the crowned pictures", _ledger.WinsOf(GameModeType.Premium) > before.Crowns || !_canHaveCrown);
        if (IsArtist) Check("the pictures in pieces", _ledger.Pictures > before.Pictures || before.Ladder < LevelsToPieces);
        else Check("today's goals", Doors.PlaceOf(Errand.Goals) != null);

        static void Check(string what, bool isPlayed)
        {
            if (!isPlayed) throw new FaultException($"After a month nothing could be done in {what}.");
        }
    }

    private void CheckBooks(bool isLast)
    {
        // At the start they wait until the events are known, which may take long without an answer.
        if (!_wasSlow && Game.App.Clock.RealNow > SecondsToGoals) _ledger.CheckGoals();
        // What was just won may still be on its way.
        if (_isChecked) return;
        _isChecked = true;
        _ledger.Check();
        if (isLast) _ledger.CheckTournaments(_life);
        // Both times in the menu, just after the start.
        if (isLast && _half is { } half) Weights = (half, Weight.Of(Stage));
        if (_isHalf && _half == null) _half = Weight.Of(Stage);
    }

    private void Begin(Errand errand, bool isLast)
    {
        (_winsBefore, _stepsLeft) = (_ledger.Wins, errand is Errand.Tournament or Errand.Cabinet or Errand.Album ? MostStepsOfErrand : MostStepsForLevels);
        if (errand is Errand.Crown or Errand.Again)
        {
            var wanted = errand == Errand.Crown ? Shelf.FindCrowns() : Shelf.FindWon();
            if (errand == Errand.Crown) _canHaveCrown = wanted.Count > 0 && Shelf.CanPay && Game.App.Find<MainMenuLibrary>() != null;
            Do(() => Shelf.Take(wanted, Game, Random, Deeds.Hand) ?? $"finds nothing for {errand}", _kind.Pause);
            return;
        }
        if (Deeds.Hand is KeyHand keys && Doors.Find(errand, Ways.Find(Game.App)) == null)
            Do(() => keys.LookFor(ways => Doors.Find(errand, ways)), 0.5);
        for (int tries = 0; tries < (errand == Errand.Ladder ? MostLooksForLevel : MostLooks) && Doors.Find(errand, Ways.Find(Game.App)) == null
            && (errand == Errand.Ladder || Doors.PlaceOf(errand) != null); tries++)
        {
            bool isAside = tries % 2 > 0;
            Do(() => Look(errand, isAside), 0.5);
        }
        if (Doors.Find(errand, Ways.Find(Game.App)) is { } door) Do(() => Deeds.Hand.Press(door), _kind.Pause);
        else if (isLast && (errand is Errand.Day or Errand.Event || (errand == Errand.Tournament && _ledger.Wins >= WinsToTournament)))
            throw new FaultException($"After a month the menu has nothing of {errand}.");
        else Do(() => $"finds no way to {errand}", 0.1);
    }

    /// <summary>
    /// The banners go up when the library is scrolled, and some may stand beside those in view;
    /// the next level is below them, and in the art menu in the middle.
    /// </summary>
    private string Look(Errand errand, bool isAside)
    {
        Vector2 size = Game.App.Screen.Size, place = size / 2, notches = new(0, errand != Errand.Ladder ? 5 : IsArtist ? 0 : -6);
        if (isAside && Doors.PlaceOf(errand) is { } banner)
        {
            var middle = banner.ToScreen(banner.Rect.Middle);
            (place.Y, notches) = (middle.Y, new Vector2(middle.X > place.X ? 3 : -3, 0));
        }
        Deeds.Hand.Scroll(place, notches);
        return $"looks for {errand}";
    }

    /// <summary>Goes on with what he came for, and back to the menu when he has had enough of it.</summary>
    private void GoOn(bool isLast)
    {
        bool isDone = _ledger.Wins - _winsBefore >= _kind.Levels || --_stepsLeft < 0;
        if (Stage.Screen.StartsWith("WinScreen", StringComparison.Ordinal) || Stage.Screen == "dc_win_screen") _ledger.Celebrate();
        // At the tournament's machine there is nothing to do without a chip.
        isDone |= Stage.Screen == "slots" && !SlotsController.Instance.BalanceController.CanSpin;
        int differences = Ways.CountDifferences();
        _vainTaps = differences > 0 && differences == _differences ? _vainTaps + 1 : 0;
        _differences = differences;
        if (_vainTaps > MostVainTaps)
            throw new FaultException($"The player taps on the pictures again and again, and nothing happens; the window on top is '{Stage.Screen}'.");
        if (_vainTaps % 10 == 9)
        {
            Do(LookFromAfar, _kind.Pause);
            return;
        }
        if (Stage.Screen == AlbumScreen && !Ways.IsGameCovered && !isDone)
        {
            Do(Leaf, SecondsToShow);
            bool isReachable = Stage.Server is { Failure: null, IsSlow: false };
            if (isReachable && Stage.Screen == AlbumScreen && Game.App.Find<LevelPlay>() == null) throw new FaultException("A finished picture is not shown.");
            return;
        }
        bool isPlaying = differences > 0 || Ways.FindPiece() != null;
        // A picture in pieces, and what comes of it, takes its time to appear.
        if (!isPlaying && !isDone && Stage.Screen == "game_screen_pictavo" && !Ways.IsGameCovered) Do(static () => "watches the picture", 1);
        else if (isLast && !isPlaying && !isDone && FindMain() is { } main) Do(() => Deeds.Hand.Press(main), 1);
        // Most wait for what is loaded. Then there is only the way back.
        else if (!isPlaying && QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsGameOpening: true } && Random.Next(10) > 0) Do(Wait, 0.5);
        // What leads on may come a little later than the way back.
        else if (isLast && !isPlaying && !isDone && ++_waits % MostWaits > 0) Do(Wait, 0.5);
        else if (!isPlaying && !isDone && _kind.CollectsDays && FindMissedDay() is { } day) Do(() => Deeds.Hand.Press(day), 1);
        else if (isPlaying && !isLast && Random.Next(StepsToHint) == 0) Do(Deeds.AskForHint, _kind.Pause);
        else if (isPlaying || !isDone) Do(Deeds.Play, _kind.Pause);
        else Do(Leave, _kind.Pause);
    }

    /// <summary>What leads on. Among the difficulties none does more than the others.</summary>
    private Way? FindMain()
    {
        var easy = Game.App.Find<DifficultySelectorView>()?.Easy.Node;
        return Ways.Find(Game.App).Find(way => way.Node == easy || way.Node.Get<Control>() is { IsMain: true }) is { Node: not null } main ? main : null;
    }

    /// <summary>Looks at the next of the finished pictures, if there is more than one.</summary>
    private string Leaf() => Ways.Find(Game.App).Find(static way => way.Node.Name == "chevron-right") is { Node: not null } next ? Deeds.Hand.Press(next) : Wait();

    /// <summary>What is still to be found may lie beside what is enlarged.</summary>
    private string LookFromAfar()
    {
        Deeds.Hand.Scroll(Game.App.Screen.Size / 2 + new Vector2(20), new Vector2(0, -20));
        return "looks at the whole picture";
    }

    /// <summary>In the calendar: the last day that was missed, or the arrow to an earlier month, and then the button that plays it.</summary>
    private Way? FindMissedDay()
    {
        if (Game.App.Find<CalendarView>() is not { Month: { } month } calendar) return null;
        var ways = Ways.Find(Game.App);
        var missed = month.Node.AllBelow<DailyChallengeCalendarDayBehaviour>()
            .FindLast(static day => day.Data is { State: DailyChallengeDayState.Day, IsComplete: false, IsLocked: false });
        var wanted = missed == null ? null : missed.Data == month.SelectedDay ? calendar.Play.Node : missed.Node;
        var way = ways.Find(way => wanted == null ? way.Node.Name == "chevron-left" : way.Node.IsWithin(wanted));
        return way.Node == null ? null : way;
    }

    private string Leave()
    {
        var ways = Ways.Find(Game.App);
        var way = ways.Find(static way => WaysOut.Contains(way.Node.Name));
        if (way.Node != null) return Deeds.Hand.Press(way);
        if (ways.Count > 0 && Random.Next(2) == 0) return Deeds.Hand.Press(ways[Random.Next(ways.Count)]);
        Game.Type(Key.Escape);
        return "wants to go back";
    }
}
