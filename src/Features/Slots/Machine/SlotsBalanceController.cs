namespace Twinsight.Slots;

/// <summary>The player's chips. A won level brings one, a pull costs one, and a new tournament begins with one.</summary>
public sealed class SlotsBalanceController(SlotsController slots)
{
    private const string ChipsCountKey = "SlotsChipsCount", LeftKey = "SlotsLeftTournaments";
    private const int DefaultChipsCount = 1, SpinPrice = 1;

    // Nobody sets a clock wrong more often before it is right again.
    private const int MostLeft = 10;

    // In the order in which they were left.
    private readonly List<LeftTournament> _left = [.. slots.InitializeData.DataProvider.GetValue<List<LeftTournament?>>(LeftKey, []).OfType<LeftTournament>()];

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
    /// <remarks>A computer's clock may be set to another week, to several one after the other, and back. None of this may cost the player any chips.</remarks>
    /// <param name="left">The id of the tournament that the player leaves.</param>
    /// <param name="next">The one that he comes to; null when there is none yet.</param>
    /// <param name="isOver">False for one that the server has given up: it is still to come, and the chips were earned.</param>
    internal void ChangeTournament(string left, string? next, bool isOver)
    {
        int known = _left.FindIndex(tournament => tournament.Id == next);
        if (known >= 0)
        {
            // Those that were left since then were only seen because the clock was wrong.
            int chips = ChipsCount + _left.Skip(known).Sum(static tournament => tournament.Chips);
            _left.RemoveRange(known, _left.Count - known);
            Set(Math.Max(0, chips));
        }
        else
        {
            int chips = isOver ? ChipsCount - DefaultChipsCount : 0;
            _left.Add(new LeftTournament(left, chips));
            if (_left.Count > MostLeft) _left.RemoveAt(0);
            Set(ChipsCount - chips);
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

/// <summary>A tournament that the player was in before. It is saved under these names.</summary>
/// <param name="Chips">How many he had to leave there.</param>
public sealed record LeftTournament(string Id, int Chips);
