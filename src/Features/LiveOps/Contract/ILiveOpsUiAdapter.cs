namespace Twinsight.LiveOps;

/// <summary>The game's own windows around those of an event.</summary>
public interface ILiveOpsUiAdapter
{
    /// <summary>Raised when a level begins, for which the event's screen makes way.</summary>
    event Action? HideLiveOpsUi;

    /// <summary>Opens the main menu.</summary>
    void OpenStartScreen();

    void CloseStartScreen();

    /// <summary>Shows that the event is on its way. Its screen opens by itself when it is there, unless the player leaves before.</summary>
    void OpenLoadingScreen();

    /// <summary>The current event can be shown from now on.</summary>
    void ReadyToShowEvent();

    /// <summary>Says why, over whatever the player sees.</summary>
    void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType);
}

/// <summary>Why an event can't be shown.</summary>
public enum LiveOpsAlertPopupType { NoInternet = 0, NoDiskSpace = 1, SomethingWrong = 2 }
