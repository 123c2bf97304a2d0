namespace Twinsight.Slots;

/// <summary>The player's chips. A won level brings one, a pull costs one, and a new tournament begins with one.</summary>
public sealed class SlotsBalanceController(SlotsController slots)
{
    private const string ChipsCountKey = "SlotsChipsCount";
    private const int DefaultChipsCount = 1, SpinPrice = 1;

    /// <summary>Raised with the new count.</summary>
    public event Action<int>? ChipsCountChanged;

    public int ChipsCount { get; private set; } = Math.Max(0, slots.InitializeData.DataProvider.GetValue(ChipsCountKey, DefaultChipsCount));

    public bool CanSpin => ChipsCount >= SpinPrice;

    /// <summary>Pays for a pull; false when there is no chip for it.</summary>
    public bool Spin()
    {
        if (!CanSpin) return false;
        Set(ChipsCount - SpinPrice);
        return true;
    }

    /// <summary>Adds chips that were earned; only while a tournament is running.</summary>
    public void OnChipsReceived(int count)
    {
        if (count > 0 && slots.EventController.CurrentEvent is { Silent: false, State: SlotEventState.Active }) Set(ChipsCount + count);
    }

    public void ResetChips() => Set(DefaultChipsCount);

    internal void Initialize() => slots.InitializeData.AppStateSender.OnChipsReceived += OnChipsReceived;

    private void Set(int count)
    {
        ChipsCount = count;
        slots.InitializeData.DataProvider.SetValue(ChipsCountKey, count);
        ChipsCountChanged?.Invoke(count);
    }
}
