namespace Twinsight.LiveOps;

/// <summary>Gives the live events access to the game's own windows.</summary>
public interface ILiveOpsUiAdapter
{
    /// <summary>Raised when a level starts, so that the event's screen closes.</summary>
    event Action? HideLiveOpsUi;

    /// <summary>Opens the main menu.</summary>
    void OpenStartScreen();

    void CloseStartScreen();

    /// <summary>Shows that the event is being loaded. Its screen opens automatically when the event is ready, unless the player leaves first.</summary>
    void OpenLoadingScreen();

    /// <summary>Called when the current event can be shown.</summary>
    void ReadyToShowEvent();

    /// <summary>Shows an alert with the reason above all windows.</summary>
    void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType);
}

/// <summary>The reason why an event can't be shown.</summary>
public enum LiveOpsAlertPopupType { NoInternet = 0, NoDiskSpace = 1, SomethingWrong = 2 }
