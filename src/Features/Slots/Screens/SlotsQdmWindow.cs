/*
 * Fills a column with small buttons that open the tournament's windows or add 5 chips, without the
 * usual way through the menus.
 */
namespace Twinsight.Slots;

/// <summary>Buttons for the makers, which open the tournament's windows by hand.</summary>
public static class SlotsQdmWindow
{
    private const SlotsOpenPlacement Placement = SlotsOpenPlacement.debug_window;

    /// <summary>Puts the buttons into a column.</summary>
    public static void Put(Node column)
    {
        Put("Tutorial", slots =>
            slots.UiController.WindowsManager.Open<SlotsTutorialVc, SlotsTutorialVcSettings>(SlotsUiController.GetTutorialSettings(Placement), isPopup: true));
        // Opens the screen only while a tournament is active; a finished one leads to its result
        // instead.
        Put("Slots", slots => slots.UiController.OpenSlots(Placement, isModal: false, sendRequest: true));
        Put("Slots as popup", slots => slots.UiController.OpenSlots(Placement, isModal: true, sendRequest: true));
        Put("Pays", slots => slots.UiController.WindowsManager.Open<SlotsPaysVc, SlotsPopUpData?>(null, isPopup: true));
        Put("5 chips", slots => slots.BalanceController.OnChipsReceived(5));

        // The controller is looked up at each press, not when the column is built.
        void Put(string name, Action<SlotsController> act) =>
            Buttons.Secondary(column, Words.Plain(name), size: ButtonSize.Small).Subscribe(() => act(SlotsController.Instance));
    }
}
