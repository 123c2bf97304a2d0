namespace Twinsight.Slots;

/// <summary>The player's chips. A won level brings one, a pull costs one, and a new tournament begins with one.</summary>
public sealed class SlotsBalanceController(IDataProvider dataProvider)
{
    private const string ChipsCountKey = "SlotsChipsCount", SeenKey = "SlotsLeftTournaments";
    private const int DefaultChipsCount = 1, SpinPrice = 1;

    // Nobody sets a clock wrong more often before it is right again.
    private const int MostSeen = 10;

    // In the order in which the player first came to them. The current one may be missing.
    private readonly List<SeenTournament> _seen = dataProvider.GetValue(SeenKey, new List<SeenTournament>());

    /// <summary>Raised with the new count.</summary>
    public event Action<int>? ChipsCountChanged;

    public int ChipsCount { get; private set; } = Math.Max(0, dataProvider.GetValue(ChipsCountKey, DefaultChipsCount));

    public bool CanSpin => ChipsCount >= SpinPrice;

    /// <summary>Pays for a pull; false when there is no chip for it.</summary>
    public bool Spin()
    {
        if (!CanSpin) return false;
        Set(ChipsCount - SpinPrice);
        return true;
    }

    /// <summary>Adds chips that were earned.</summary>
    internal void Add(int count)
    {
        if (count > 0) Set(ChipsCount + count);
    }

    /// <summary>A new tournament begins with one chip. Whoever comes back to one that seemed to be over has the chips again that he had there.</summary>
    /// <remarks>
    /// A computer's clock may be set to other weeks, and nobody knows which of them was the right one. So each tournament keeps the chips that were
    /// earned in it, and whoever comes to it again also has those that were earned since he was there first.
    /// </remarks>
    /// <param name="left">The id of the tournament that the player leaves.</param>
    /// <param name="next">The one that he comes to; null when there is none yet.</param>
    /// <param name="isOver">False for one that the server has given up: it is still to come, and the chips were earned.</param>
    internal void ChangeTournament(string left, string? next, bool isOver)
    {
        int from = _seen.FindIndex(tournament => tournament.Id == left), to = _seen.FindIndex(tournament => tournament.Id == next);
        if (from < 0)
        {
            from = _seen.Count;
            _seen.Add(new SeenTournament(left, 0));
        }
        bool isKept = to < 0 && !isOver;
        if (isKept)
        {
            // Those that were earned elsewhere since then go along too, and must not be there twice later.
            for (int i = from; i < _seen.Count; i++) _seen[i] = _seen[i] with { Chips = 0 };
        }
        else
        {
            _seen[from] = new SeenTournament(left, ChipsCount - DefaultChipsCount - EarnedFrom(from + 1));
            Set(Math.Max(0, DefaultChipsCount + (to < 0 ? 0 : EarnedFrom(to))));
        }
        if (_seen.Count > MostSeen) _seen.RemoveAt(0);
        dataProvider.SetValue(SeenKey, _seen);
    }

    private int EarnedFrom(int place) => _seen.Skip(place).Sum(static tournament => tournament.Chips);

    private void Set(int count)
    {
        ChipsCount = count;
        dataProvider.SetValue(ChipsCountKey, count);
        ChipsCountChanged?.Invoke(count);
    }
}

/// <summary>A tournament that the player has left. It is saved under these names.</summary>
/// <param name="Chips">How many he has earned there and not spent.</param>
public sealed record SeenTournament(string Id, int Chips);
