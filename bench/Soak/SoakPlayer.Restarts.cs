using Twinsight.Bench.Soak.Month;
using Twinsight.Game;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak;

internal abstract partial class SoakPlayer
{
    private const double LookSeconds = 0.5, SecondsAtRest = 1.5, MaxSecondsToRest = 20, MaxSecondsToCompare = 300, SlowFrame = 0.1;

    private const int MaxStepsToMenu = 100, MaxLooks = 4;

    // The screens that the menu leads to, with the tab to look at. The settings are not an activity.
    private static readonly (Activity? Activity, int Tab)[] Screens =
        [(Activity.Event, 0), (Activity.Tournament, 0), (Activity.Cabinet, 0), (Activity.Cabinet, 1), (Activity.Calendar, 0), (Activity.Pieces, 0), (null, 0)];

    private static readonly string[] WaysOut = ["Menu", "home", "back", "close", "Close", "Back", "Cancel"];

    // The last app that can't be compared with the next one.
    private App? _incomparable;

    private bool _hadWrongClock;

    /// <summary>Closes the game in the menu and opens it again a moment later. The menu and a screen behind it must then show the same as before.</summary>
    /// <returns>
    /// Whether the game was restarted. This is left out after problems, because a start may bring back what was missing, and before the end of an event or
    /// a tournament, because a start may begin the next one.
    /// </returns>
    /// <exception cref="FaultException">Something differs.</exception>
    protected bool Restart()
    {
        if (_incomparable == Game.App || _hadWrongClock || EndTimes.IsNear(MaxSecondsToCompare)) return false;
        double frame = Game.FrameSeconds;
        Game.FrameSeconds = SlowFrame;
        // A size or density that has changed since the start gives another layout.
        Game.App.Screen.Resize(Stage.Size ?? Game.App.Screen.Size, 1);
        var surroundings = GetSurroundings();
        var screen = Random.Any(Screens);
        var screenBefore = LookAt(screen);
        // The first looks at a screen may show its tutorial, or an animation that is due.
        for (int looks = 1; looks < MaxLooks && LookAt(screen) is { } again && !again.SequenceEqual(screenBefore ?? []); looks++) screenBefore = again;
        var menuBefore = LookAtMenu();
        if (Game.App.IsQuitting) return false;
        string[] changing = [.. FindChanging(menuBefore)];
        // Some players try another way to play, and return. The art menu exchanges coins, so it is left out.
        if (Stage.Menu != "art" && Random.Next(3) == 0)
        {
            string menu = Stage.Menu;
            Stage.Menu = menu == "classic" ? "library" : "classic";
            StartAgain($"starts the game again with another menu: {Stage.Menu}", isKilled: false);
            LookAtMenu();
            Stage.Menu = menu;
        }
        StartAgain("starts the game again a moment later", isKilled: Random.Next(2) == 0);
        var (menuAfter, screenAfter) = (LookAtMenu(), LookAt(screen));
        ReturnToMenu();
        Game.FrameSeconds = frame;
        if (GetSurroundings() != surroundings) return true;
        Compare("the menu", menuBefore, menuAfter, changing);
        Compare($"{screen}", screenBefore, screenAfter, changing);
        return true;
    }

    /// <summary>Prevents comparisons until the next start. Call this when something has happened that a start ends, such as a full disk.</summary>
    protected void SkipRestarts() => _incomparable = Game.App;

    /// <summary>Presses a button that leads back, or else any button or Escape.</summary>
    protected string LeaveScreen()
    {
        var targets = ClickTargets.Find();
        if (targets.Find(static target => WaysOut.Contains(target.Node.Name)) is { } target) return Actions.Input.Press(target);
        return targets.Count > 0 && Random.Next(2) == 0 ? Actions.Input.Press(Random.Any(targets)) : Actions.Escape();
    }

    /// <summary>Returns what changes much of the menu: a new day, new levels that a start brings, and goals that were loaded too late for a menu.</summary>
    private (DateTime Day, int Levels, bool HasGoals) GetSurroundings() =>
        (Game.App.Clock.LocalNow.Date, ProjectContext.GetInstance<LevelsContent>()?.LadderLength ?? 0, ActivityButtons.HasGoalsBanner);

    /// <summary>Returns parts of the paths of everything that a start may change.</summary>
    private IEnumerable<string> FindChanging(List<string> menu)
    {
        // The ads change all the time.
        yield return "Lasting/Banners/";
        // In a narrow card, the clock icon is hidden while the time beside it is too long.
        yield return "/Todays goals/Root/Plate/Head/Chip/clock";
        // The library stays scrolled to the control with the keyboard's focus. The top bar then shows the stage instead of the heading and the coins.
        if (Actions.Input is KeyboardInput)
            foreach (string scrolled in (string[])["/Library/Rows/", "/Library/Head/", "/Bar/Right/Panel/"]) yield return scrolled;
        // After today's secret level is won, a start may begin another pack of them, and its first level can be played on the same day.
        if (menu.Exists(static line => line.Contains("/Todays goals/") && line.Contains("star-on"))) yield return "/Todays goals/";
        // An event may begin with the player's next session.
        if (menu.Exists(static line => line.Contains("/Coming soon/")))
            foreach (string banner in (string[])["/Coming soon/", "/Place/Event/"]) yield return banner;
        // The start requests the places in the tournament, which the other players change. Badges tell the player about that.
        foreach (string place in (string[])["/Cards/Leader/", "/Slots/Badge/", "/Bar/Segments/Inside/Items/Segment 1/Badge/"]) yield return place;
        // The start requests the result of a tournament that is over, and then begins the next one.
        if (SlotsController.IsEnabled && SlotsController.Instance.EventController.CurrentEvent is not { State: SlotEventState.Active }) yield return "/Slots";
    }

    private static void Compare(string place, List<string>? before, List<string>? after, string[] changing)
    {
        if (before == null || after == null) return;
        foreach (var lines in (List<string>[])[before, after]) lines.RemoveAll(line => changing.Any(line.Contains));
        if (Appearance.Compare(before, after) is { Length: > 0 } differences) throw new FaultException($"After a restart, {place} differs:\n{differences}");
    }

    private void StartAgain(string how, bool isKilled)
    {
        var app = Game.App;
        Played += app.Clock.RealNow;
        Note(isKilled ? "the computer goes off" : "closes the game");
        Stage.Device = new Device { LanguageOverride = app.Device.LanguageOverride, DarkOverride = app.Device.DarkOverride };
        var time = Clock.RightNow.AddSeconds(Random.Next(1, 30));
        if (isKilled) Stage.Kill();
        Clock.Start(time);
        Game.FrameSeconds = SlowFrame;
        NoteStart(how);
    }

    private void ReturnToMenu()
    {
        // Look twice, because the last screen may still be closing, or a popup about to open.
        for (int step = 0, seen = 0; seen < 2 && !Game.App.IsQuitting; step++)
        {
            if (step > MaxStepsToMenu) throw new FaultException($"There is no way to the menu from '{Stage.Screen}'.");
            bool isBusy = CheckBusy() || Stage.Screen == "SplashScreen";
            seen = ClickTargets.IsInMenu && !isBusy ? seen + 1 : 0;
            Perform(isBusy || seen > 0 ? static () => "waits" : LeaveScreen, LookSeconds);
        }
    }

    private List<string> LookAtMenu()
    {
        while (true)
        {
            ReturnToMenu();
            // The tab of the menu scrolls back to the next level.
            if (ClickTargets.Find(nameof(TabBarButtonType.Main)) is { } home) Game.TapAt(home.Point);
            var seen = DescribeAtRest("looks at the menu");
            // A popup may have opened meanwhile.
            if (ClickTargets.IsInMenu || Game.App.IsQuitting) return seen;
        }
    }

    /// <summary>Opens a screen from the menu and describes it; returns null if the player doesn't find its button.</summary>
    private List<string>? LookAt((Activity? Activity, int Tab) screen)
    {
        ReturnToMenu();
        if ((screen.Activity is { } activity ? ActivityButtons.Find(activity, ClickTargets.Find()) : ClickTargets.Find("gear")) is not { } target) return null;
        Perform(() => Actions.Input.Press(target), 1);
        // A player who uses the keyboard sometimes searches in the wrong direction.
        if (Actions.Input is KeyboardInput && ClickTargets.IsInMenu) return null;
        // Until the game is closed, the calendar opens at the month and the cabinet at the tab that the player has looked at last.
        while (screen.Activity == Activity.Calendar && ClickTargets.Find("chevron-right") is { } next) Perform(() => Actions.Input.Press(next), 1);
        if (ClickTargets.Find($"Segment {screen.Tab}") is { } tab) Perform(() => Actions.Input.Press(tab), 1);
        var seen = DescribeAtRest($"looks at {screen}");
        // The menu is still visible behind some screens.
        seen.RemoveAll(static line => line.Contains("/MainMenu"));
        Actions.Escape();
        return seen;
    }

    /// <summary>Returns what the player sees as soon as it has stopped changing.</summary>
    private List<string> DescribeAtRest(string note)
    {
        var lines = Appearance.Describe();
        double rested = 0;
        for (double waited = 0; rested < SecondsAtRest && waited < MaxSecondsToRest; waited += LookSeconds)
        {
            Game.StepSeconds(LookSeconds);
            var now = Appearance.Describe();
            rested = now.SequenceEqual(lines) ? rested + LookSeconds : 0;
            lines = now;
        }
        Perform(() => note, 0);
        return lines;
    }
}
