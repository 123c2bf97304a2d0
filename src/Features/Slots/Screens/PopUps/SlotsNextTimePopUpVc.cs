/*
 * Shows a fixed text with one button, and passes the closing on to whoever opened the window. Open
 * keeps the data for the reports, the button or Escape leads to Close, and AfterHide finally
 * schedules OnClose.
 */
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>Shown to players who took part in a tournament but won no medal.</summary>
public sealed class SlotsNextTimePopUpVc(SimpleButton actionButton) : AbstractWindowViewController, IOpen<SlotsPopUpData>
{
    private SlotsPopUpData? _data;

    public override string ScreenId => "slots_next_time_pop_up";

    public static SlotsNextTimePopUpVc Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("ticket-color", Tone.RoseSoft), "um_slots_next_time_title", "um_slots_next_time_text").InSlotsColors();
        return new SlotsNextTimePopUpVc(Buttons.Primary(popup.Buttons, "um_slots_ok").InSlotsColors());
    }

    public void Open(SlotsPopUpData value)
    {
        _data = value;
        SlotsController.Instance.UiController.ReportScreen(AnalyticsWindowType.sl_next_time, value.CurrentEvent, value.Placement);
    }

    protected override void OnSubscribe()
    {
        actionButton.Subscribe(Close);
        _manager.OnEscape = actionButton.Button.Press;
    }

    protected override void AfterHide()
    {
        if (IsShown) return;
        // The callback is copied to a local variable, so it survives the clearing of the data on
        // the next line. That clearing also keeps a second hide from calling it again.
        if (_data?.OnClose is { } onClose) Tween.Call(0, onClose).InRealTime();
        _data = null;
    }

    private void Close()
    {
        SlotsController.Instance.UiController.ReportAction(AnalyticsWindowType.sl_next_time, _data?.CurrentEvent, AnalyticsAction.ok);
        _manager.Back();
    }
}
