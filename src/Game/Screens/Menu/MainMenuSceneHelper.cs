namespace Twinsight.Game;

/// <summary>Shows the cross-promotion of other games over the first menu after a start, and again when a session begins in the menu.</summary>
public sealed class MainMenuSceneHelper(QuorvaneUtils utils, AdvertiseManager ads, Trash trash)
{
    private const string MusicMuteReason = "mainmenu.crosspromo";

    /// <summary>Raised when the player has closed the cross-promotion.</summary>
    public event Action? CrossPromoClosed;

    /// <summary>Whether the cross-promotion may be shown when a session begins: the menu is open, and nothing covers it.</summary>
    public bool NeedCrossPromo { get; set; }

    /// <summary>Whether the cross-promotion currently covers the menu.</summary>
    public bool IsWaitingForForCrossPromo { get; private set; }

    /// <summary>Prepares the cross-promotion. Every new menu calls this.</summary>
    public void Init()
    {
        utils.AppController.SessionStateChanged -= OnSessionStateChange;
        utils.AppController.SessionStateChanged += OnSessionStateChange;
        NeedCrossPromo = true;
        if (trash.IsFirstStart) TryShowCrossPromo();
        trash.IsFirstStart = false;
    }

    private bool TryShowCrossPromo()
    {
        if (IsWaitingForForCrossPromo || !ads.ShowCrossPromo()) return false;
        IsWaitingForForCrossPromo = true;
        ads.CrossPromoStateChanged += OnCrossPromoChangeState;
        PlaybackController.AddMusicMuteReason(MusicMuteReason);
        return true;
    }

    private void OnSessionStateChange(QuorSessionState state)
    {
        if (state != QuorSessionState.started || !NeedCrossPromo || !TryShowCrossPromo()) return;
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
