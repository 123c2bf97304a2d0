using Twinsight.DailyChallenge;
using Twinsight.Game;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak.Month;

internal sealed partial class MonthPlayer
{
    private const int MaxStepsForLevels = 120, MaxStepsOfActivity = 12, MaxLooks = 4, MaxLooksForLevel = 20, MaxVainTaps = 40, StepsToHint = 60,
        MaxWaits = 8, SecondsToRest = 1;

    private int _winsBefore, _stepsLeft, _differences, _vainTaps, _waits;
    private bool _canHaveCrown;

    /// <summary>Looks for the button of an activity in the menu, and presses it.</summary>
    private void StartActivity(Activity activity)
    {
        (_winsBefore, _stepsLeft) = (_ledger.Wins, activity is Activity.Tournament or Activity.Cabinet ? MaxStepsOfActivity : MaxStepsForLevels);
        if (activity is Activity.Crown or Activity.Again)
        {
            var wanted = activity == Activity.Crown ? MenuLevels.FindUnlockedPremium() : MenuLevels.FindWon();
            if (activity == Activity.Crown) _canHaveCrown = wanted.Count > 0 && MenuLevels.CanPay && Game.App.Find<MainMenuLibrary>() != null;
            Perform(() => MenuLevels.Take(wanted, Game, Random, Actions.Input) ?? $"finds nothing for {activity}", _kind.Pause);
            return;
        }
        if (Actions.Input is KeyboardInput keys && ActivityButtons.Find(activity, ClickTargets.Find()) == null)
            Perform(() => keys.SearchMenu(targets => ActivityButtons.Find(activity, targets)), 0.5);
        int tries = 0;
        for (; tries < (activity == Activity.Ladder ? MaxLooksForLevel : MaxLooks) && ActivityButtons.Find(activity, ClickTargets.Find()) == null
            && (activity == Activity.Ladder || ActivityButtons.PlaceOf(activity) != null); tries++)
        {
            bool isAside = tries % 2 > 0;
            Perform(() => ScrollTowards(activity, isAside), 0.5);
        }
        // Wait until the art menu has scrolled back to the next level after an animation, because a moving button is hard to hit.
        if (activity == Activity.Ladder && tries > 0) Perform(Wait, SecondsToRest);
        if (ActivityButtons.Find(activity, ClickTargets.Find()) is { } door) Perform(() => Actions.Input.Press(door), _kind.Pause);
        else if (_isLast && (activity is Activity.Day or Activity.Tournament || (activity == Activity.Event && _ledger.LadderWins >= WinsToEvent)))
            throw new FaultException($"After a month, the menu has no button for {activity}.");
        else Perform(() => $"finds no button for {activity}", 0.1);
    }

    /// <summary>
    /// Scrolls the menu towards an activity: up to the banners and sideways along them, or down to the next level, which is in the middle of the art menu.
    /// </summary>
    private string ScrollTowards(Activity activity, bool isAside)
    {
        Vector2 size = Game.App.Screen.Size, place = size / 2, notches = new(0, activity != Activity.Ladder ? 5 : IsArtist ? 0 : -6);
        if (isAside && ActivityButtons.PlaceOf(activity) is { } banner)
        {
            var middle = banner.ToScreen(banner.Rect.Middle);
            (place.Y, notches) = (middle.Y, new Vector2(middle.X > place.X ? 3 : -3, 0));
        }
        Actions.Input.Scroll(place, notches);
        return $"looks for {activity}";
    }

    /// <summary>Continues with the current activity, or returns to the menu when it is done.</summary>
    private void ContinueActivity()
    {
        bool isDone = _ledger.Wins - _winsBefore >= _kind.Levels || --_stepsLeft < 0;
        if (Stage.Screen.StartsWith("WinScreen", StringComparison.Ordinal) || Stage.Screen == "dc_win_screen") _ledger.CountCelebration();
        // Without a chip there is nothing to do at the tournament's slot machine.
        isDone |= Stage.Screen == "slots" && !SlotsController.Instance.BalanceController.CanSpin;
        int differences = ClickTargets.CountDifferences();
        _vainTaps = differences > 0 && differences == _differences ? _vainTaps + 1 : 0;
        _differences = differences;
        if (_vainTaps > MaxVainTaps)
            throw new FaultException($"The player taps on the pictures again and again, and nothing happens; the window on top is '{Stage.Screen}'.");
        if (_vainTaps % 10 == 9)
        {
            Perform(ZoomOut, _kind.Pause);
            return;
        }
        bool isPlaying = differences > 0 || ClickTargets.FindPiece() != null;
        // A picture in pieces takes some time to appear, and so does what follows it.
        if (!isPlaying && !isDone && Stage.Screen == "game_screen_pictavo" && !ClickTargets.IsGameCovered) Perform(static () => "watches the picture", 1);
        else if (_isLast && !isPlaying && !isDone && FindMain() is { } main) Perform(() => Actions.Input.Press(main), 1);
        // A level is loading, and the only button leads back. Most players wait.
        else if (!isPlaying && QuorUi.WindowsManager?.GetTop() is MainMenuControllerBase { IsGameOpening: true } && Random.Next(10) > 0) Perform(Wait, 0.5);
        // The main button may appear a little later than the one that leads back.
        else if (_isLast && !isPlaying && !isDone && ++_waits % MaxWaits > 0) Perform(Wait, 0.5);
        else if (!isPlaying && !isDone && _kind.CollectsDays && FindMissedDay() is { } day) Perform(() => Actions.Input.Press(day), 1);
        else if (isPlaying && !_isLast && Random.Next(StepsToHint) == 0) Perform(Actions.AskForHint, _kind.Pause);
        else if (isPlaying || !isDone) Perform(Actions.Play, _kind.Pause);
        else Perform(LeaveScreen, _kind.Pause);
    }

    /// <summary>Returns the main button. The choice of a difficulty has none, so returns the button for "easy" there.</summary>
    private ClickTarget? FindMain()
    {
        var easy = Game.App.Find<DifficultySelectorView>()?.Easy.Node;
        return ClickTargets.FindMain() ?? ClickTargets.Find().Find(target => target.Node == easy);
    }

    /// <summary>Zooms out, because the remaining differences may lie beside the enlarged part.</summary>
    private string ZoomOut()
    {
        Actions.Input.Scroll(Game.App.Screen.Size / 2 + new Vector2(20), new Vector2(0, -20));
        return "looks at the whole picture";
    }

    /// <summary>
    /// Finds the next button to play a missed day in the calendar: the last missed day, the arrow to an earlier month, or the play button of the selected day.
    /// </summary>
    private ClickTarget? FindMissedDay()
    {
        if (Game.App.Find<CalendarView>() is not { Month: { } month } calendar) return null;
        var missed = month.Node.AllBelow<DailyChallengeCalendarDayBehaviour>()
            .FindLast(static day => day.Data is { State: DailyChallengeDayState.Day, IsComplete: false, IsLocked: false });
        var wanted = missed == null ? null : missed.Data == month.SelectedDay ? calendar.Play.Node : missed.Node;
        return wanted == null ? ClickTargets.Find("chevron-left") : ClickTargets.Find().Find(target => target.Node.IsWithin(wanted));
    }
}
