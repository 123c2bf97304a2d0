/*
 * Opens the tournament's windows, adds chips and fixes the positions at which the reels stop. The
 * page's own rows come first, then SlotsMachineDebugView adds the reel rows. The chosen positions
 * are kept in the slot machine controller's DebugWheelValue and not on the page, so they outlast a
 * change of page; null there means that no positions are set.
 */
using Twinsight.Slots;

namespace Twinsight.Gallery;

/// <summary>The page "Tournament" of the developer panel (F12): opens the tournament's windows, adds chips, and sets where the reels stop.</summary>
internal static class SlotsQdmWindow
{
    private const SlotsOpenPlacement Placement = SlotsOpenPlacement.debug_window;

    private static SlotsController Slots => SlotsController.Instance;

    public static void Build(DeveloperRows rows)
    {
        rows.Title("Windows");
        Open("Slot machine", static () => Slots.UiController.OpenSlots(Placement, isModal: false, sendRequest: true));
        Open("Slot machine as a popup", static () => Slots.UiController.OpenSlots(Placement, isModal: true, sendRequest: true));
        Open("Tutorial", static () =>
            Slots.UiController.WindowsManager.Open<SlotsTutorialVc, SlotsTutorialVcSettings>(SlotsUiController.GetTutorialSettings(Placement), isPopup: true));
        Open("Points of each combination", static () => Slots.UiController.WindowsManager.Open<SlotsPaysVc, SlotsPopUpData?>(null, isPopup: true));

        rows.Title("Chips");
        rows.AddButtonRow("Only during a tournament", "+ 5", static () =>
        {
            // The balance is read after the chips are received, so the message shows the new
            // total.
            Slots.EventController.OnChipsReceived(5);
            return $"The player has {Slots.BalanceController.ChipsCount} chips.";
        });
        SlotsMachineDebugView.Build(rows);

        // Wraps an action that returns nothing into the callback that a button row needs, which
        // has to return a message. An exception from the action skips the message and is reported
        // by the row.
        void Open(string name, Action open) => rows.AddButtonRow(name, "Open", () =>
        {
            open();
            return $"Opening: {name}.";
        });
    }
}

/// <summary>Adds the rows that set where the slot machine's three reels stop.</summary>
internal static class SlotsMachineDebugView
{
    // The positions are far enough along the reels for a spin of the usual length.
    private static readonly int[] Chests = [51, 47, 44];

    /// <summary>
    /// Null while slots are disabled, which lets the status row fall back to its text without
    /// touching the controller.
    /// </summary>
    private static SlotsSlotMachineController? Machine => SlotsController.IsEnabled ? SlotsController.Instance.SlotMachineController : null;

    public static void Build(DeveloperRows rows)
    {
        rows.Title("Reels");
        // Symbols and points are shown only when the machine is ready and positions are set;
        // otherwise the status reads as random.
        rows.AddStatus(static () => Machine is { IsReady: true, DebugWheelValue: { } places } machine
            ? $"{string.Join(", ", places.Select(machine.GetSymbol))}: {machine.GetSpinResult(places)} points"
            : "The reels stop at random positions.");
        var row = rows.AddRow("Positions");
        // One field for each entry of Chests, in the same order, so a field's index is also its
        // reel's index. The fields start with 51, 47 and 44, which take effect only after "Apply".
        TextField[] wheels = [.. Chests.Select(place => DeveloperRows.AddNumber(row, place, 60))];
        var buttons = rows.AddRow("Stop at these positions");
        rows.AddButton(buttons, "Reset", static () => Set(null));
        rows.AddButton(buttons, "Apply", () =>
        {
            // Gives -1 when all fields hold a number, and otherwise the first bad one: an empty
            // second field gives 1. The "?? 0" below therefore never supplies a value and only
            // satisfies the type.
            int wrong = Array.FindIndex(wheels, static wheel => wheel.Number == null);
            if (wrong < 0) return Set([.. wheels.Select(static wheel => wheel.Number ?? 0)]);
            // Clears the positions before reporting the error, so that a failed "Apply" doesn't
            // leave earlier ones in force.
            Set(null);
            throw new FormatException($"Error on parsing wheel text field with index {wrong}.");
        });
    }

    /// <summary>
    /// Returns the text for the result line, for example "Current value is 51,47,44", or "null"
    /// after a reset.
    /// </summary>
    private static string Set(int[]? places)
    {
        SlotsController.Instance.SlotMachineController.DebugWheelValue = places;
        return $"Current value is {(places == null ? "null" : string.Join(',', places))}";
    }
}
