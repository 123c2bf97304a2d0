using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>Decides which window of the tournament opens, and asks the server first where that is needed.</summary>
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
        events.ResultCame += ended => ProceedEventFinish(ended.ForceShowFinishPopUp, ended.ForceShowPlacement);
    }

    /// <summary>Where the tournament opens its windows now.</summary>
    public IWindowsManager WindowsManager => _services.SlotsAdapter.GetWindowsManager()
        ?? throw new InvalidOperationException("There is no scene in which the tournament could open a window.");

    private SlotEvent? Current => _events.HasEvent ? _events.CurrentEvent : null;

    /// <summary>Leads the player to the tournament, or to its result if it has ended.</summary>
    /// <param name="isModal">It comes over what the player was doing, and goes back there.</param>
    /// <param name="sendRequest">Whether the server is to say how things stand.</param>
    public void OpenSlots(SlotsOpenPlacement placement, bool isModal, bool sendRequest)
    {
        switch (Current)
        {
            case { State: SlotEventState.Finished, IsFinished: true }: ShowFinishPopUp(placement); break;
            case { State: SlotEventState.Finished }: RequestFinishInfo(placement, isModal); break;
            case { State: SlotEventState.Active }:
                var transition = isModal ? new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp) : null;
                if (!isModal) Afterimage.Leave();
                WindowsManager.Open<SlotsScreenVc, SlotsScreenVcSettings>(new SlotsScreenVcSettings(isModal, placement), transition, isModal);
                if (sendRequest) _backend.TrySendRequestToServer(RequestReason.click);
                break;
            default: ShowPopup(SlotsPopupType.NoEvent, placement); break;
        }
    }

    /// <summary>Shows a popup about the current tournament; without one, nothing.</summary>
    /// <param name="onClose">Called when the player has closed it.</param>
    public void ShowPopup(SlotsPopupType popupType, SlotsOpenPlacement placement, Action? onClose = null)
    {
        if (Current is not { } current) return;
        if (popupType == SlotsPopupType.EventEnded) EventFinishedPopUpHandler.ProceedPopUp(_events, WindowsManager, current, placement, onClose);
        else SlotsAlerts.Show(WindowsManager, _services.Zendesk, popupType, onClose);
    }

    /// <summary>The result of a tournament has come, and the player is to see it.</summary>
    /// <param name="isForceShow">Whether he waits for it, so that it comes at once.</param>
    public void ProceedEventFinish(bool isForceShow, SlotsOpenPlacement placement)
    {
        // The result may have come in the last run, and the game is only starting.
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

    /// <summary>The game lets the result be shown now, if there is one.</summary>
    public void TryShowFinishPopUp()
    {
        if (_isFinishPopUpRequested) ShowFinishPopUp(SlotsOpenPlacement.client);
    }

    /// <summary>A tab lacks what it is to show: the server is asked for it.</summary>
    /// <param name="onSuccess">Called when it is there.</param>
    public void OnFailedOpenTab(SlotsOpenPlacement placement, Action onSuccess)
    {
        if (_events.CurrentEvent == null) return;
        OpenLoadingScreen(placement, () =>
        {
            if (Current is { Leaderboard: not null }) onSuccess();
            else ShowPopup(SlotsPopupType.SmthWrong, placement);
        });
    }

    /// <summary>What the tutorial is opened with.</summary>
    public static SlotsTutorialVcSettings GetTutorialSettings(SlotsOpenPlacement placement) => new(SlotsTutorialPages.All, placement);

    /// <summary>Whether the screen may turn with the device, which it does not while rows travel. A desktop's window never turns.</summary>
    public static void EnableAutorotation(bool isEnabled) { }

    internal void ReportScreen(AnalyticsWindowType window, SlotEvent? about, SlotsOpenPlacement placement, int step = 0)
    {
        if (about != null) SlotsScreen(window, about.Name, about.TotalScore, about.GetPlayerRank(), _balance.ChipsCount, placement, step);
    }

    /// <param name="isLocalScore">Whether the points count that the server does not know yet.</param>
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

    /// <summary>The tournament is over, but nobody knows the result yet.</summary>
    private void RequestFinishInfo(SlotsOpenPlacement placement, bool isModal) => OpenLoadingScreen(placement, () =>
    {
        // Asking again at once would bring the same answer.
        if (Current is { State: SlotEventState.Finished, IsFinished: false }) ShowPopup(SlotsPopupType.SmthWrong, placement);
        else OpenSlots(placement, isModal, sendRequest: false);
    });

    /// <summary>Asks the server how things stand, behind a loading window. A result is shown at once.</summary>
    /// <param name="onAnswer">Called when the answer has been applied and there is no result in it.</param>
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
        // The answer comes to the tournament only through here.
        _events.SubscribeBackend(false);
        _backend.TrySendRequestToServer(RequestReason.click);

        // Also when the player does not want to wait any longer.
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

/// <summary>What the tournament may have to say.</summary>
public enum SlotsPopupType { EventEnded, NoEvent, NoInternet, LeaderboardUpdateFail, SmthWrong }
