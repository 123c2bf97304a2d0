/*
 * Adds analytics to the general window for sliding pages. The current page number is kept in
 * _step, which Open resets to 1 and SendOnBoardingStep moves along, so that every report names the
 * page the player is on.
 */
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The arguments for opening the tutorial.</summary>
public sealed record SlotsTutorialVcSettings(SlidedPages Pages, SlotsOpenPlacement Placement) : PagesSettings(Pages);

/// <summary>The tutorial of the tournament, with several pages.</summary>
public sealed class SlotsTutorialVc(SlidedPopUpParts parts) : SlidedPopUpVc<SlotsTutorialVcSettings>(parts)
{
    private SlotsOpenPlacement _placement;
    private int _step = 1;

    public override string ScreenId => "slots_tutorial";

    protected override float MinDragDistance => 5;

    private static SlotsController Slots => SlotsController.Instance;

    public static SlotsTutorialVc Build(Node window)
    {
        var parts = SlidedPopUpParts.Put(window, PicturePage.Size, "common_next", "tutorial_start", Constants.Title,
            (SlotsThemeKeyColor.slots_paginator_active, SlotsThemeKeyColor.slots_paginator_inactive));
        parts.Popup.InSlotsColors();
        parts.ActiveButton.InSlotsColors();
        return new SlotsTutorialVc(parts);
    }

    public override void Open(SlotsTutorialVcSettings value)
    {
        (_placement, _step) = (value.Placement, 1);
        base.Open(value);
        ReportPage();
    }

    protected override void ClosePopUp()
    {
        // Reported with the page on which the player closes the tutorial, before the base class
        // closes it.
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_onboarding, Slots.EventController.CurrentEvent, AnalyticsAction.ok, step: _step);
        base.ClosePopUp();
    }

    protected override void SendOnBoardingStep(int stepNumber, int fromPage)
    {
        // The page hasn't changed, so there is neither an action nor a new page to report.
        if (stepNumber == fromPage) return;
        var action = stepNumber > fromPage ? AnalyticsAction.@continue : AnalyticsAction.back;
        // The action belongs to the page being left, and the screen report to the new one. Going
        // from page 2 to 3 reports "continue" with step 2, then the screen with step 3, so _step
        // may only change in between.
        Slots.UiController.ReportAction(AnalyticsWindowType.sl_onboarding, Slots.EventController.CurrentEvent, action, step: fromPage);
        _step = stepNumber;
        ReportPage();
    }

    private void ReportPage() => Slots.UiController.ReportScreen(AnalyticsWindowType.sl_onboarding, Slots.EventController.CurrentEvent, _placement, _step);
}
