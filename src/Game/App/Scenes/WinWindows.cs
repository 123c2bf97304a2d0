namespace Twinsight.Game;

/// <summary>Opens the win window of a game mode.</summary>
internal sealed class WinWindows(WindowsManager windows, GameEventSystem gameEvents, RateUsProjectController rateUs, DailyChallengeHelper reminder)
{
    private const double DelayBeforeQuestion = 0.5;

    public void Open(BaseGameModeStartegy mode)
    {
        var settings = mode.CanAskAfterWin ? GetWinWindowSettings() : new WinWindowSettings();
        switch (mode.WinWindow)
        {
            case WinWindowKind.Classic: windows.Open<WinWindowController, WinWindowSettings>(settings); break;
            case WinWindowKind.Library: windows.Open<WinWindowLibraryModeController, WinWindowSettings>(settings); break;
            case WinWindowKind.Art: windows.Open<WinWindowDefaultPaintpairController, WinWindowSettings>(settings); break;
            case WinWindowKind.Replay: windows.Open<WinWindowReplayController>(); break;
            case WinWindowKind.RepeatedTutorial: windows.Open<WinWindowWhenRepeatTutorialController>(); break;
            case WinWindowKind.Daily: gameEvents.OpenDailyChallengeWinWindow(windows); break;
            case WinWindowKind.LiveOps: windows.Open<WinLiveOpsWindowController>(); break;
            case WinWindowKind.TodaysGoals: windows.Open<WinTodaysGoalsWindowController>(); break;
            default: throw new ArgumentOutOfRangeException(nameof(mode), mode.WinWindow, $"The window that the mode {mode.Mode} opens after a win doesn't exist.");
        }
    }

    /// <summary>
    /// Returns the settings of the win window. After the window's animations, and before its buttons appear, the player may be asked
    /// for a rating or reminded of the daily challenge.
    /// </summary>
    private WinWindowSettings GetWinWindowSettings()
    {
        var settings = new WinWindowSettings();
        settings.WidgetsAnimationCompleteAction = () =>
        {
            // The player may have left the window already. A chest with coins may still be on top of it.
            if (windows.IsDestroyed || windows.Node.GetBelow<WinWindowViewBase>() is not { } window) settings.CanFinishAnimations();
            else if (rateUs.NeedShowRateUs(GameModeType.Default)) CallWhenStill(window, () =>
            {
                rateUs.ShowRateDialog(RateUsAnalytics.Placement.core);
                // Keep the buttons hidden until the popup is open, because a click would start the next level underneath.
                // The delay doesn't run on the win window, where a click would skip it.
                Tween.Call(DelayBeforeQuestion, settings.CanFinishAnimations, windows);
            });
            else if (reminder.IsNeedDailyReminder()) CallWhenStill(window, () => reminder.OpenDailyReminderPopup(windows, settings.CanFinishAnimations));
            else settings.CanFinishAnimations();
        };
        return settings;
    }

    private static void CallWhenStill(WinWindowViewBase window, Action action) =>
        window.CallWhenStill(() => Tween.Call(DelayBeforeQuestion, action, window));
}
