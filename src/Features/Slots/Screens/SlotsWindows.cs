namespace Twinsight.Slots;

/// <summary>The tournament's windows, for the manager that is to open them.</summary>
public static class SlotsWindows
{
    /// <summary>Makes them known, with the alert and the loading screen that they use.</summary>
    public static UiSceneSettings AddSlots(this UiSceneSettings settings) => settings
        .Add(SlotsScreenVc.Build).Add(SlotsTutorialVc.Build).Add(SlotsPaysVc.Build).Add(SlotsAwardPopUpVc.Build).Add(SlotsNextTimePopUpVc.Build)
        .Add(QuorPopupLayout.Build).Add(LoadingLayout.Build);
}
