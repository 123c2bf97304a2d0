namespace Twinsight.Slots;

/// <summary>The root of the tournament: a slot machine whose points count on a leaderboard for some days.</summary>
/// <remarks>It exists only while the tournament is switched on; whoever is not part of it asks <see cref="IsEnabled"/> first.</remarks>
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

    /// <summary>Begins the tournament, unless the remote parameters switch it off for this run of the program.</summary>
    /// <returns>Whether it is on.</returns>
    public static bool Initialize(SlotsInitializeData data)
    {
        if (data.ConfigController.GetConfigValue(Constants.ConfigKey, Constants.ConfigDefaultValue) != Constants.ConfigEnabledValue) return false;
        var slots = new SlotsController(data);
        Current.Value = slots;
        App.Current.Routines.Run(slots.Begin());
        return true;
    }

    private IEnumerator<Wait> Begin()
    {
        SlotMachineController.Initialize();
        EventController.Initialize();
        yield return Wait.Room;
        // It logs in at once, and the others hear of it.
        BackendController.Initialize();
    }
}
