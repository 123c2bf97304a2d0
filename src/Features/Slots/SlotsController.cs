namespace Twinsight.Slots;

/// <summary>The entry point of the tournament: a slot machine whose points count on a leaderboard for several days.</summary>
/// <remarks>There is an instance only while the tournament is enabled, so check <see cref="IsEnabled"/> first.</remarks>
public sealed class SlotsController
{
    private static readonly PerApp<SlotsController> Current = new();

    private SlotsController(SlotsInitializeData data)
    {
        InitializeData = data;
        BalanceController = new SlotsBalanceController(data.DataProvider);
        SlotMachineController = new SlotsSlotMachineController(data.Settings, BalanceController);
        BackendController = new SlotsBackendController(data, BalanceController, SlotMachineController);
        EventController = new SlotsEventController(data, BalanceController, SlotMachineController, BackendController);
        UiController = new SlotsUiController(data, BalanceController, BackendController, EventController);
    }

    public static bool IsEnabled => Current.Value != null;

    public static SlotsController Instance => Current.Value ?? throw new InvalidOperationException("The tournament is switched off.");

    public SlotsInitializeData InitializeData { get; }

    public SlotsBalanceController BalanceController { get; }

    public SlotsSlotMachineController SlotMachineController { get; }

    public SlotsBackendController BackendController { get; }

    public SlotsUiController UiController { get; }

    public SlotsEventController EventController { get; }

    /// <summary>Starts the tournament, unless the remote settings disable it.</summary>
    /// <returns>Whether the tournament is enabled.</returns>
    public static bool Initialize(SlotsInitializeData data)
    {
        if (SlotsRemoteValues.Enabled.Get(data.ConfigController) != 1) return false;
        var slots = new SlotsController(data);
        Current.Value = slots;
        App.Current.Routines.Run(slots.InitializeParts());
        return true;
    }

    private IEnumerator<Wait> InitializeParts()
    {
        SlotMachineController.Initialize();
        EventController.Initialize();
        yield return Wait.IfFrameIsFull;
        // Initialized last, because it logs in immediately and the other parts must receive that event.
        BackendController.Initialize();
    }
}
