namespace Twinsight.Slots;

/// <summary>The player's chips. A completed level earns one, a spin costs one, and a new tournament starts with one.</summary>
public sealed class SlotsBalanceController(IDataProvider dataProvider)
{
    private const string ChipsCountKey = "SlotsChipsCount", SeenKey = "SlotsLeftTournaments";
    private const int DefaultChipsCount = 1, SpinPrice = 1;

    // Limits the size of the saved list. A player who corrects a wrong clock leaves and joins fewer tournaments than this.
    private const int MaxSavedTournaments = 10;

    // In the order in which the player first joined them. The current tournament may be missing.
    private readonly List<SeenTournament> _joinedTournaments = dataProvider.GetValue(SeenKey, new List<SeenTournament>());

    /// <summary>Raised with the new number of chips.</summary>
    public event Action<int>? ChipsCountChanged;

    public int ChipsCount { get; private set; } = Math.Max(0, dataProvider.GetValue(ChipsCountKey, DefaultChipsCount));

    public bool CanSpin => ChipsCount >= SpinPrice;

    /// <summary>Pays for a spin; returns false if the player has no chip.</summary>
    public bool Spin()
    {
        if (!CanSpin) return false;
        Set(ChipsCount - SpinPrice);
        return true;
    }

    /// <summary>Adds earned chips.</summary>
    internal void Add(int count)
    {
        if (count > 0) Set(ChipsCount + count);
    }

    /// <summary>Sets the chips for the next tournament. A new one starts with one chip; in a previous one, the player gets back the chips from there.</summary>
    /// <remarks>
    /// If the computer's clock is changed, a player can leave a tournament and come back to it, and the game can't know which date was correct.
    /// So each tournament keeps the chips that were earned in it. A player who comes back also gets those earned since the first visit.
    /// </remarks>
    /// <param name="left">The id of the tournament that the player leaves.</param>
    /// <param name="next">The id of the next tournament; null when there is none yet.</param>
    /// <param name="isOver">Whether the previous tournament is over. If the server has cancelled it instead, the player keeps the chips.</param>
    internal void ChangeTournament(string left, string? next, bool isOver)
    {
        int from = _joinedTournaments.FindIndex(tournament => tournament.Id == left), to = _joinedTournaments.FindIndex(tournament => tournament.Id == next);
        if (from < 0)
        {
            from = _joinedTournaments.Count;
            _joinedTournaments.Add(new SeenTournament(left, 0));
        }
        bool isKept = to < 0 && !isOver;
        if (isKept)
        {
            // The player also keeps chips that were earned in later tournaments, so they must not be added again.
            for (int i = from; i < _joinedTournaments.Count; i++) _joinedTournaments[i] = _joinedTournaments[i] with { Chips = 0 };
        }
        else
        {
            _joinedTournaments[from] = new SeenTournament(left, ChipsCount - DefaultChipsCount - GetChipsEarnedFrom(from + 1));
            Set(Math.Max(0, DefaultChipsCount + (to < 0 ? 0 : GetChipsEarnedFrom(to))));
        }
        if (_joinedTournaments.Count > MaxSavedTournaments) _joinedTournaments.RemoveAt(0);
        dataProvider.SetValue(SeenKey, _joinedTournaments);
    }

    private int GetChipsEarnedFrom(int place) => _joinedTournaments.Skip(place).Sum(static tournament => tournament.Chips);

    private void Set(int count)
    {
        ChipsCount = count;
        dataProvider.SetValue(ChipsCountKey, count);
        ChipsCountChanged?.Invoke(count);
    }
}

/// <summary>A tournament that the player has left. The property names are part of the file format.</summary>
/// <param name="Chips">The number of chips that the player has earned there and not spent.</param>
public sealed record SeenTournament(string Id, int Chips);
