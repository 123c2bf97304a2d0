namespace Twinsight.Slots;

/// <summary>What the tournament's own popups are opened with.</summary>
/// <param name="OnClose">Called a moment after it has closed.</param>
public record SlotsPopUpData(SlotsOpenPlacement Placement, SlotEvent? CurrentEvent, Action? OnClose = null);

/// <param name="MedalId">What the asset server knows the medal's picture by.</param>
public sealed record SlotsAwardPopUpData(SlotsOpenPlacement Placement, SlotEvent? CurrentEvent, TrophyType Medal, string MedalId, Action? OnClose = null)
    : SlotsPopUpData(Placement, CurrentEvent, OnClose);

/// <summary>Shows how a tournament has ended for the player, and then leads on to the next.</summary>
internal static class EventFinishedPopUpHandler
{
    // Whoever won nothing is not told of it later than that.
    private const int NextTimePopUpSkipInSeconds = 48 * 3600;

    public static void ProceedPopUp(SlotsEventController events, IWindowsManager windows, SlotEvent ended, SlotsOpenPlacement placement, Action? onClose)
    {
        if (ended.Achievement is { } medal)
        {
            if (medal.ResourceId is { Length: > 0 } picture)
            {
                windows.Open<SlotsAwardPopUpVc, SlotsAwardPopUpData>(new SlotsAwardPopUpData(placement, ended, medal.medal, picture, Close), isPopup: true);
                events.OnEventEndedPopUpShown();
                return;
            }
        }
        else if (NeedShowNextTimePopUp(ended, events.TimeNow))
        {
            windows.Open<SlotsNextTimePopUpVc, SlotsPopUpData>(new SlotsPopUpData(placement, ended, Close), isPopup: true);
            events.OnEventEndedPopUpShown();
            return;
        }
        onClose?.Invoke();
        events.FinishEvent();

        void Close()
        {
            onClose?.Invoke();
            events.OnFinishPopUpClosed(ended);
        }
    }

    private static bool NeedShowNextTimePopUp(SlotEvent ended, long now) => ended.ForceShowFinishPopUp
        || (ended.VisitedEventScreen || ended.HasPoints) && now - ended.FinishDate <= NextTimePopUpSkipInSeconds;
}
