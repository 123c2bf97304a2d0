namespace Twinsight.Slots;

/// <summary>The arguments for opening a popup of the tournament.</summary>
/// <param name="OnClose">Called one frame after the popup has closed.</param>
public record SlotsPopUpData(SlotsOpenPlacement Placement, SlotEvent? CurrentEvent, Action? OnClose = null);

/// <param name="MedalId">The id of the medal's picture on the asset server.</param>
public sealed record SlotsAwardPopUpData(SlotsOpenPlacement Placement, SlotEvent? CurrentEvent, TrophyType Medal, string MedalId, Action? OnClose = null)
    : SlotsPopUpData(Placement, CurrentEvent, OnClose);

/// <summary>Shows the player's result in a tournament, then continues with the next one.</summary>
internal static class EventFinishedPopUpHandler
{
    // After this time, players without a medal no longer see the result.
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
