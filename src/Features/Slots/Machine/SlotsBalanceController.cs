namespace Twinsight.Slots;

/// <summary>The player's chips. A won level brings one, a pull costs one, and a new tournament begins with one.</summary>
public sealed class SlotsBalanceController(SlotsController slots)
{
    private const string ChipsCountKey = "SlotsChipsCount", LeftKey = "SlotsLeftTournament";
    private const int DefaultChipsCount = 1, SpinPrice = 1;

    private LeftTournament? _left = slots.InitializeData.DataProvider.GetValue<LeftTournament?>(LeftKey, null);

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

    /// <summary>A new tournament begins with one chip. Whoever comes back to one that seemed to be over has the chips again that he had there.</summary>
    /// <remarks>A computer's clock may be set to another week and back. Neither may cost the player any chips.</remarks>
    /// <param name="left">The id of the tournament that the player leaves.</param>
    /// <param name="next">The one that he comes to; null when there is none yet.</param>
    /// <param name="isOver">False for one that the server has given up: it is still to come, and the chips were earned.</param>
    internal void ChangeTournament(string left, string? next, bool isOver)
    {
        if (next != null && next == _left?.Id)
        {
            Set(Math.Max(0, ChipsCount + _left.Chips));
            _left = null;
        }
        else
        {
            _left = new LeftTournament(left, isOver ? ChipsCount - DefaultChipsCount : 0);
            Set(ChipsCount - _left.Chips);
        }
        slots.InitializeData.DataProvider.SetValue(LeftKey, _left);
    }

    internal void Initialize() => slots.InitializeData.AppStateSender.OnChipsReceived += OnChipsReceived;

    private void Set(int count)
    {
        ChipsCount = count;
        slots.InitializeData.DataProvider.SetValue(ChipsCountKey, count);
        ChipsCountChanged?.Invoke(count);
    }
}

/// <summary>The tournament that the player was in before. It is saved under these names.</summary>
/// <param name="Chips">How many he had to leave there.</param>
public sealed record LeftTournament(string Id, int Chips);
