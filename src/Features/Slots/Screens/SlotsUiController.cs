using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>Opens the windows of the tournament, and requests missing data from the server first.</summary>
public sealed class SlotsUiController
{
    private readonly SlotsInitializeData _services;
    private readonly SlotsBalanceController _balance;
    private readonly SlotsBackendController _backend;
    private readonly SlotsEventController _events;
    private bool _isFinishPopUpRequested;

    internal SlotsUiController(SlotsInitializeData services, SlotsBalanceController balance, SlotsBackendController backend, SlotsEventController events)
    {
        (_services, _balance, _backend, _events) = (services, balance, backend, events);
        events.ResultReceived += ended => ProceedEventFinish(ended.ForceShowFinishPopUp, ended.ForceShowPlacement);
    }

    /// <summary>The manager that opens the tournament's windows.</summary>
    public IWindowsManager WindowsManager => _services.SlotsAdapter.GetWindowsManager()
        ?? throw new InvalidOperationException("The tournament can't open a window, because there is no scene for it.");

    private SlotEvent? Current => _events.HasEvent ? _events.CurrentEvent : null;

    /// <summary>Opens the tournament's screen, or its result if it has ended.</summary>
    /// <param name="isModal">Whether the screen opens above the current window and returns to it.</param>
    /// <param name="sendRequest">Whether to request the current state from the server.</param>
    public void OpenSlots(SlotsOpenPlacement placement, bool isModal, bool sendRequest)
    {
        switch (Current)
        {
            case { State: SlotEventState.Finished, IsFinished: true }: ShowFinishPopUp(placement); break;
            case { State: SlotEventState.Finished }: RequestFinishInfo(placement, isModal); break;
            case { State: SlotEventState.Active }:
                var transition = isModal ? new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp) : null;
                if (!isModal) Afterimage.Show();
                WindowsManager.Open<SlotsScreenVc, SlotsScreenVcSettings>(new SlotsScreenVcSettings(isModal, placement), transition, isModal);
                if (sendRequest) _backend.TrySendRequestToServer(RequestReason.click);
                break;
            default: ShowPopup(SlotsPopupType.NoEvent, placement); break;
        }
    }

    /// <summary>Opens a popup about the current tournament; does nothing if there is none.</summary>
    /// <param name="onClose">Called when the player has closed it.</param>
    public void ShowPopup(SlotsPopupType popupType, SlotsOpenPlacement placement, Action? onClose = null)
    {
        if (Current is not { } current) return;
        if (popupType == SlotsPopupType.EventEnded) EventFinishedPopUpHandler.ProceedPopUp(_events, WindowsManager, current, placement, onClose);
        else SlotsAlerts.Show(WindowsManager, _services.Zendesk, popupType, onClose);
    }

    /// <summary>Shows the result of a tournament, or asks the game to show it later.</summary>
    /// <param name="isForceShow">Whether the player is waiting for the result, so that it is shown immediately.</param>
    public void ProceedEventFinish(bool isForceShow, SlotsOpenPlacement placement)
    {
        // A result from the last run may be reported while the game is starting and has no window manager yet.
        if (_services.SlotsAdapter.GetWindowsManager() is { } windows && windows.IsOpened<SlotsScreenVc>())
        {
            var screen = windows.GetTop() as SlotsScreenVc ?? windows.BackToSelectWindow<SlotsScreenVc>();
            screen?.ProceedEventFinished(ShowFinishPopUp);
        }
        else if (isForceShow) ShowFinishPopUp(placement);
        else
        {
            _isFinishPopUpRequested = true;
            _services.SlotsAdapter.RequestShowFinishPopUp();
        }
    }

    /// <summary>Called when the game allows the result to be shown. Does nothing if there is none.</summary>
    public void TryShowFinishPopUp()
    {
        if (_isFinishPopUpRequested) ShowFinishPopUp(SlotsOpenPlacement.client);
    }

    /// <summary>Requests the missing content of a tab from the server.</summary>
    /// <param name="onSuccess">Called when the content is available.</param>
    public void OnFailedOpenTab(SlotsOpenPlacement placement, Action onSuccess)
    {
        if (_events.CurrentEvent == null) return;
        OpenLoadingScreen(placement, () =>
        {
            if (Current is { Leaderboard: not null }) onSuccess();
            else ShowPopup(SlotsPopupType.SmthWrong, placement);
        });
    }

    /// <summary>Returns the arguments for opening the tutorial.</summary>
    public static SlotsTutorialVcSettings GetTutorialSettings(SlotsOpenPlacement placement) => new(SlotsTutorialPages.All, placement);

    /// <summary>Sets whether the screen may rotate with the device; turned off during animations of the leaderboard. Does nothing on a desktop.</summary>
    public static void EnableAutorotation(bool isEnabled) { }

    internal void ReportScreen(AnalyticsWindowType window, SlotEvent? about, SlotsOpenPlacement placement, int step = 0)
    {
        if (about != null) SlotsScreen(window, about.Name, about.TotalScore, about.GetPlayerRank(), _balance.ChipsCount, placement, step);
    }

    /// <param name="isLocalScore">Whether to include points that the server doesn't know yet.</param>
    internal void ReportAction(AnalyticsWindowType window, SlotEvent? about, AnalyticsAction action, bool isLocalScore = true, int step = 0)
    {
        if (about != null)
            SlotsScreenAction(window, about.Name, isLocalScore ? about.LocalTotalScore : about.TotalScore, about.GetPlayerRank(),
                _balance.ChipsCount, action, step);
    }

    private void ShowFinishPopUp(SlotsOpenPlacement placement)
    {
        _isFinishPopUpRequested = false;
        _services.SlotsAdapter.CancelRequestShowFinishPopup();
        ShowPopup(SlotsPopupType.EventEnded, placement);
    }

    /// <summary>Requests the result of a tournament that has ended, then opens it.</summary>
    private void RequestFinishInfo(SlotsOpenPlacement placement, bool isModal) => OpenLoadingScreen(placement, () =>
    {
        // Another request would return the same answer.
        if (Current is { State: SlotEventState.Finished, IsFinished: false }) ShowPopup(SlotsPopupType.SmthWrong, placement);
        else OpenSlots(placement, isModal, sendRequest: false);
    });

    /// <summary>Shows a loading window and requests the current state from the server. If the answer contains a result, it is shown immediately.</summary>
    /// <param name="onAnswer">Called when an answer without a result has been applied.</param>
    private void OpenLoadingScreen(SlotsOpenPlacement placement, Action onAnswer)
    {
        if (!ApplicationUtils.IsInternetConnection)
        {
            ShowPopup(SlotsPopupType.NoInternet, placement);
            return;
        }
        var windows = WindowsManager;
        windows.Open<LoadingScreen, Action>(StopListening, isPopup: true);
        _backend.OnRequestFailed += OnFailed;
        _backend.OnResponseUpdated += OnSuccess;
        // Until the loading window closes, answers are applied only here.
        _events.SubscribeBackend(false);
        _backend.TrySendRequestToServer(RequestReason.click);

        // Also called when the player closes the loading window.
        void StopListening()
        {
            _backend.OnRequestFailed -= OnFailed;
            _backend.OnResponseUpdated -= OnSuccess;
            _events.SubscribeBackend(true);
        }

        void OnFailed()
        {
            windows.Close<LoadingScreen>();
            ShowPopup(SlotsPopupType.SmthWrong, placement);
        }

        void OnSuccess(BackendSingleResponse response)
        {
            windows.Close<LoadingScreen>();
            if (response.IsFinished) _events.CurrentEvent?.EnableForceShow(placement);
            _events.OnResponseUpdated(response);
            if (!response.IsFinished) onAnswer();
        }
    }
}

/// <summary>The popups of the tournament.</summary>
public enum SlotsPopupType { EventEnded, NoEvent, NoInternet, LeaderboardUpdateFail, SmthWrong }
