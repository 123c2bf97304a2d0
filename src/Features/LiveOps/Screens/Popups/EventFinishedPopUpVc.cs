namespace Twinsight.LiveOps;

/// <summary>Shows the result of an event, either its awards or that the time is over, and then marks the event as finished.</summary>
public sealed class EventFinishedPopUpVc(PopupBody popup, SimpleButton close) : AbstractWindowViewController, IOpen<EventFinishedPopUpSettings>
{
    private EventFinishedPopUpSettings? _settings;
    private LiveOpsEvent? _event;

    public override string ScreenId => $"{(_settings?.FinishStatus ?? EventFinishStatus.All).ToString().ToLowerInvariant()}_finished_event_popup";

    private LiveOpsAnalytics.PopupType Type =>
        _settings?.FinishStatus == EventFinishStatus.All ? LiveOpsAnalytics.PopupType.g_event_win : LiveOpsAnalytics.PopupType.g_event_time_over;

    public static EventFinishedPopUpVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, title: nameof(LiveOpsLKeys.liveops_postcard_completed_title),
            text: nameof(LiveOpsLKeys.liveops_postcard_completed_text)).WithHeadline(ButtonColors.Coral).InEventLook().WithBackdrop(BackdropColors.Celebration);
        var close = Buttons.Primary(popup.Buttons, nameof(LiveOpsLKeys.liveops_postcard_completed_button_ok), size: ButtonSize.Large).InEventLook();
        return new EventFinishedPopUpVc(popup, close) { IsOneOff = true };
    }

    public void Open(EventFinishedPopUpSettings value)
    {
        (_settings, _event) = (value, LiveOpsContext.Require<LiveOpsController>().CurrentEvent);
        if (_event != null) LiveOpsAnalytics.LiveopsPopupOpen(_event, Type, LiveOpsAnalytics.OpenPlacement.g_startscreen);
    }

    /// <summary>Shows that the player has completed the whole event.</summary>
    /// <param name="awards">The awards, from the lowest quality.</param>
    /// <param name="arePostcards">Whether the awards are postcards; otherwise they are medals.</param>
    public void ShowWon(IReadOnlyList<QualityAward> awards, bool arePostcards)
    {
        if (arePostcards && awards.All(static award => award.Frame == null))
        {
            float side = Measures.Of(160, phone: 106), width = awards.Count * side;
            EventAwards.PutPanorama(popup.PutOnTop(new Vector2(width, side + 36), side * 0.75f), awards.Select(static award => award.Sprite), side);
        }
        else if (arePostcards)
        {
            float size = Measures.Of(150, phone: 120);
            var top = popup.PutOnTop(new Vector2(size * 2, size + 24), size * 0.7f);
            var best = awards.TakeLast(3).ToArray();
            for (int i = 0; i < best.Length; i++)
            {
                float side = i - (best.Length - 1) / 2f;
                EventAwards.PutPostcard(top, best[i].Sprite, best[i].Frame, size, -8 * side).Offset = new Vector2(side * size * 0.62f, -8 * Math.Abs(side));
            }
        }
        else
        {
            float scale = Measures.Of(1, phone: 0.82f);
            var top = popup.PutOnTop(new Vector2(212) * scale);
            for (int i = 1; i < Math.Min(3, awards.Count); i++)
                EventAwards.PutMedallion(top, awards[^(i + 1)].Sprite, 136 * scale, 8, 98 * scale,
                    i == 1 ? Tone.VioletSoft : Tone.RoseSoft).Offset = new Vector2(i == 1 ? -128 : 128, -20) * scale;
            if (awards.Count > 0) EventAwards.PutMedallion(top, awards[^1].Sprite, 212 * scale, 10, 160 * scale, Tone.HoneySoft);
        }
        EventAwards.Celebrate(popup, 400);
    }

    /// <summary>Shows that the event's time is over.</summary>
    /// <param name="ground">The event's colours behind the icon; null uses the default.</param>
    public void ShowTimeOver(Picture? icon, Gradient? ground)
    {
        popup.Title?.SetText(nameof(LiveOpsLKeys.liveops_postcard_end_nexttime_title));
        popup.Text?.SetText(nameof(LiveOpsLKeys.liveops_postcard_end_nexttime_text2));
        close.SetText(nameof(LiveOpsLKeys.liveops_postcard_end_nexttime_button));
        var top = popup.PutOnTop(new Vector2(176));
        EventAwards.PutMedallion(top, icon, 176, 9, 124, Tone.VioletSoft, ground);
        // Placed on the head of the figure in the event's icon.
        Pictures.Icon(top, "nightcap", 124).Node.Offset = new Vector2(8, 43);
        SleepLetters.Put(top, Tone.White);
        if (popup.Title?.Node.Parent is { } texts)
        {
            var line = new Node("Over", texts) { Index = 1 };
            line.Add(new LayoutItem { MinHeight = 36, PreferredHeight = 36 });
            Chip.Put(line, nameof(LiveOpsLKeys.liveops_postcard_end_nexttime_text1), "clock", Tone.VioletSoft, Tone.VioletText);
        }
    }

    protected override void Fill()
    {
        if (_settings is not { } settings) return;
        var liveOps = LiveOpsContext.Require<LiveOpsController>();
        if (settings.FinishStatus == EventFinishStatus.All) ShowWon(FindAwards(liveOps), _event?.EventType == LiveOpsEventType.postcard);
        else
        {
            var (top, bottom) = liveOps.GetMainColors();
            ShowTimeOver(liveOps.GetIcon(withBack: true) ?? liveOps.GetIcon(withBack: false),
                liveOps.CurrentEventBundleData is { UseCustomBack: true } ? new Gradient(top, bottom) : null);
        }
    }

    protected override void OnSubscribe()
    {
        close.Subscribe(Close);
        _manager.OnEscape = close.Button.Press;
    }

    // Also finish the event if the popup was closed in another way.
    protected override void OnUnload() => FinishEvent();

    private void Close()
    {
        if (_event != null) LiveOpsAnalytics.LiveopsPopupClose(_event, Type, LiveOpsAnalytics.CloseAction.ok);
        _manager.Close<EventFinishedPopUpVc>(withOpenPrevious: false);
        FinishEvent();
        _settings?.Callback?.Invoke();
    }

    private void FinishEvent()
    {
        if (_event is not { } ev) return;
        _event = null;
        LiveOpsContext.GetInstance<LiveOpsController>()?.SetEventFinished(ev.Id);
    }

    /// <summary>Returns the event's awards from the lowest quality, or its icon if only hints can be won.</summary>
    private static IReadOnlyList<QualityAward> FindAwards(LiveOpsController liveOps) =>
        [.. (liveOps.CurrentEventBundleData?.GetCustomAwards() ?? []).OrderBy(static award => award.Quality)
            .DefaultIfEmpty(new QualityAward { Sprite = liveOps.GetIcon(withBack: false) })];
}

/// <summary>The result of an event: won, started but not won, or not started.</summary>
public enum EventFinishStatus { All = 0, Partially = 1, Nothing = 2 }

/// <param name="Callback">Called when the player has closed the popup.</param>
public sealed record EventFinishedPopUpSettings(EventFinishStatus FinishStatus, Action? Callback);
