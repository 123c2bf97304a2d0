namespace Twinsight.Slots;

/// <summary>Registers the tournament's windows.</summary>
public static class SlotsWindows
{
    /// <summary>Adds the windows of the tournament, and the alert and the loading window that they use.</summary>
    public static UiSceneSettings AddSlots(this UiSceneSettings settings) => settings
        .Add(SlotsScreenVc.Build).Add(SlotsTutorialVc.Build).Add(SlotsPaysVc.Build).Add(SlotsAwardPopUpVc.Build).Add(SlotsNextTimePopUpVc.Build)
        .Add(QuorPopupLayout.Build).Add(LoadingLayout.Build);
}
