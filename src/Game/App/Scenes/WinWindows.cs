namespace Twinsight.Game;

/// <summary>Opens the window with which a mode celebrates a win.</summary>
internal sealed class WinWindows(WindowsManager windows, GameEventSystem bus, RateUsProjectController rateUs, DailyChallengeHelper reminder)
{
    private const double DelayBeforeQuestion = 0.5;

    public void Open(BaseGameModeStartegy mode)
    {
        var settings = mode.AsksAfterWin ? GetWinWindowSettings() : new WinWindowSettings();
        switch (mode.WinWindow)
        {
            case WinWindowKind.Classic: windows.Open<WinWindowController, WinWindowSettings>(settings); break;
            case WinWindowKind.Library: windows.Open<WinWindowLibraryModeController, WinWindowSettings>(settings); break;
            case WinWindowKind.Art: windows.Open<WinWindowDefaultPaintpairController, WinWindowSettings>(settings); break;
            case WinWindowKind.Replay: windows.Open<WinWindowReplayController>(); break;
            case WinWindowKind.RepeatedLesson: windows.Open<WinWindowWhenRepeatTutorialController>(); break;
            case WinWindowKind.Daily: bus.OpenDailyChallengeWinWindow(windows); break;
            case WinWindowKind.LiveOps: windows.Open<WinLiveOpsWindowController>(); break;
            case WinWindowKind.TodaysGoals: windows.Open<WinTodaysGoalsWindowController>(); break;
            default: throw new ArgumentOutOfRangeException(nameof(mode), mode.WinWindow, $"The mode {mode.Mode} wants a window that there is not.");
        }
    }

    /// <summary>
    /// When the window has come to rest, and before its buttons come, the player may
    /// be asked for a rating, or reminded of today's challenge.
    /// </summary>
    private WinWindowSettings GetWinWindowSettings()
    {
        var settings = new WinWindowSettings();
        settings.WidgetsAnimationCompleteAction = () =>
        {
            // Whoever leaves the window before is not asked. A chest may still lie over it.
            if (windows.IsDead || windows.Node.GetBelow<WinWindowViewBase>() is not { } window) settings.CanFinishAnimations();
            else if (rateUs.NeedShowRateUs(GameModeType.Default)) AtRest(window, () =>
            {
                rateUs.ShowRateDialog(RateUsAnalytics.Placement.core);
                // A click before the question stands there would begin the next level under it. On the window itself a click would end this pause too.
                Tween.Call(DelayBeforeQuestion, settings.CanFinishAnimations, windows);
            });
            else if (reminder.IsNeedDailyReminder()) AtRest(window, () => reminder.OpenDailyReminderPopup(windows, settings.CanFinishAnimations));
            else settings.CanFinishAnimations();
        };
        return settings;
    }

    private static void AtRest(WinWindowViewBase window, Action action) =>
        window.WhenStill(() => Tween.Call(DelayBeforeQuestion, action, window));
}
