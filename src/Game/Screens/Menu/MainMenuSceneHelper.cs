namespace Twinsight.Game;

/// <summary>Shows the maker's other games over the first menu of a run, and again when a session begins there.</summary>
public sealed class MainMenuSceneHelper(QuorvaneUtils utils, AdvertiseManager ads, Trash trash)
{
    private const string MusicMuteReason = "mainmenu.crosspromo";

    /// <summary>Raised when the player has closed them.</summary>
    public event Action? CrossPromoClosed;

    /// <summary>Whether they may come when a session begins: the menu is open, and nothing lies over it.</summary>
    public bool NeedCrossPromo { get; set; }

    /// <summary>Whether they cover the menu now.</summary>
    public bool IsWaitingForForCrossPromo { get; private set; }

    /// <summary>To be called by every menu that is made.</summary>
    public void Init()
    {
        utils.AppController.SessionStateChanged -= OnSessionStateChange;
        utils.AppController.SessionStateChanged += OnSessionStateChange;
        NeedCrossPromo = true;
        if (trash.IsFirstStart) TryToShow();
        trash.IsFirstStart = false;
    }

    private bool TryToShow()
    {
        if (IsWaitingForForCrossPromo || !ads.ShowCrossPromo()) return false;
        IsWaitingForForCrossPromo = true;
        ads.CrossPromoStateChanged += OnCrossPromoChangeState;
        PlaybackController.AddMusicMuteReason(MusicMuteReason);
        return true;
    }

    private void OnSessionStateChange(QuorSessionState state)
    {
        if (state != QuorSessionState.started || !NeedCrossPromo || !TryToShow()) return;
        SoundsManager.StopAll();
    }

    private void OnCrossPromoChangeState(CrossPromoState state)
    {
        if (state != CrossPromoState.closed) return;
        ads.CrossPromoStateChanged -= OnCrossPromoChangeState;
        IsWaitingForForCrossPromo = false;
        PlaybackController.RemoveMusicMuteReason(MusicMuteReason);
        CrossPromoClosed?.Invoke();
    }
}
