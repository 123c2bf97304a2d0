namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Changes that go together in one level, and all that speaks against them: what there is too much of, and what is missing.</summary>
/// <param name="cards">All that the picture offers.</param>
/// <param name="costs">What each change costs by itself.</param>
/// <param name="isMet">Whether players may have met it in the level before.</param>
/// <param name="difficulty">See <see cref="LevelSource.Difficulty"/>.</param>
internal sealed class Hand(Cards cards, int[] costs, bool[] isMet, float difficulty)
{
    private const int Count = 12, WantedKinds = 5, MostAlike = 2;

    /// <summary>So many things of a level may lie about in every place.</summary>
    public const int MostStrays = 2;

    // Together with those of the level before, these are the third of a level that players may know.
    private const int MostMet = 2;

    private const float Easy = 0.42f, Hard = 0.6f;

    /// <summary>From here on a level is a riddle: what is still there in another way counts more than what it tells.</summary>
    public const float Steep = 0.76f;

    // How many of twelve there may be; more are dear, and where one is usual, there is no other. What tells something comes before another
    // colour or size, which nobody remembers.
    private static readonly Dictionary<string, int> Usual = new()
    {
        ["missing"] = 3, ["colour"] = 2, ["mirrored"] = 1, ["shape"] = 4, ["bigger"] = 1, ["moved"] = 2, ["detail"] = 4,
    };
    private static readonly Dictionary<string, int> UsualWhenSteep = new()
    {
        ["missing"] = 2, ["colour"] = 4, ["mirrored"] = 2, ["shape"] = 3, ["bigger"] = 1, ["moved"] = 3, ["detail"] = 3,
    };

    // First what is less nice, then what players may call unfair, and at last what makes it no level at all.
    private const int OneMoreInField = 200, OneMoreAlike = 250, OneMoreOfKind = 500, NewKind = 3000, Met = 5000, OneMoreStray = 20_000,
        OneMoreGap = 300_000, OneMoreMet = 500_000, Muddle = 2_000_000, MissingKind = 30_000_000, EmptyField = 40_000_000, EmptyPlace = 100_000_000;

    private readonly List<int> _chosen = new(Count);
    private readonly Dictionary<Swap, int> _ofSwap = [];
    private readonly int[] _ofKind = new int[Cards.Kinds.Length], _inField = new int[Cards.Fields];
    private int _strays, _met, _gaping, _kinds;

    // Of each change: how many of the chosen show the same thing, how many seem to be one with it, and whether it can't come any more.
    private readonly int[] _alike = new int[costs.Length], _muddles = new int[costs.Length];
    private readonly bool[] _isOut = new bool[costs.Length];

    // In a hard level little is gone, and much is there in another way: that has to be compared.
    private readonly int[] _usual = [.. Cards.Kinds.Select(kind =>
        difficulty >= Steep ? UsualWhenSteep[kind] : Usual[kind] - (kind == "missing" && difficulty >= Hard ? 1 : 0))];

    // An easy level may have one that is missed at the first glance.
    private readonly int _mostGaping = difficulty < Easy ? 1 : 0;

    public IReadOnlyList<int> Chosen => _chosen;

    public int Cost { get; private set; } = int.MaxValue;

    public bool IsLevel => _chosen.Count == Count && _kinds >= LevelRules.FewestKinds && !_inField.Contains(0);

    /// <summary>Takes over what another hand has, but for some of its changes, and the cheapest that fits to them.</summary>
    /// <param name="goes">Whether a change of the other must not come back.</param>
    public void Fill(Hand other, Predicate<int> goes)
    {
        _chosen.Clear();
        _ofSwap.Clear();
        Array.Clear(_ofKind);
        Array.Clear(_inField);
        Array.Clear(_alike);
        Array.Clear(_muddles);
        Array.Clear(_isOut);
        _strays = _met = _gaping = _kinds = 0;
        Cost = Count * EmptyPlace + Cards.Fields * EmptyField + LevelRules.FewestKinds * MissingKind;
        foreach (int c in other._chosen)
        {
            if (goes(c)) _isOut[c] = true;
            else Add(c, CostOf(c));
        }
        while (_chosen.Count < Count)
        {
            int best = -1, lowest = int.MaxValue;
            for (int c = 0; c < costs.Length; c++)
                if (!_isOut[c] && CostOf(c) is var cost && cost < lowest && Fits(c))
                    (best, lowest) = (c, cost);
            if (best < 0) return;
            Add(best, lowest);
        }
    }

    private bool Fits(int c)
    {
        if (_ofKind[cards.Kind[c]] > 0 && _usual[cards.Kind[c]] == 1) return false;
        foreach (var swap in cards.Swaps[c])
            if (_ofSwap.GetValueOrDefault(swap) == Swap.MostAlike) return false;
        return true;
    }

    private int CostOf(int c)
    {
        int kind = cards.Kind[c], inField = _inField[cards.Field[c]], tooMany = Math.Max(0, _ofKind[kind] + 1 - _usual[kind]);
        return costs[c] - EmptyPlace + OneMoreOfKind * tooMany * tooMany + OneMoreAlike * _alike[c]
            + Muddle * (_muddles[c] + Math.Max(0, _alike[c] + 1 - MostAlike))
            + (inField == 0 ? -EmptyField : OneMoreInField * (inField - 1))
            - (_ofKind[kind] > 0 ? 0 : _kinds < LevelRules.FewestKinds ? MissingKind : _kinds < WantedKinds ? NewKind : 0)
            + (cards.IsStray[c] ? OneMoreStray * Math.Max(0, _strays + 1 - MostStrays) : 0)
            + (cards.IsGaping[c] ? OneMoreGap * Math.Max(0, _gaping + 1 - _mostGaping) : 0)
            + (isMet[c] ? Met + OneMoreMet * Math.Max(0, _met + 1 - MostMet) : 0);
    }

    private void Add(int c, int cost)
    {
        Cost += cost;
        _chosen.Add(c);
        if (_ofKind[cards.Kind[c]]++ == 0) _kinds++;
        _inField[cards.Field[c]]++;
        if (cards.IsStray[c]) _strays++;
        if (cards.IsGaping[c]) _gaping++;
        if (isMet[c]) _met++;
        foreach (var swap in cards.Swaps[c]) _ofSwap[swap] = _ofSwap.GetValueOrDefault(swap) + 1;
        for (int other = 0; other < costs.Length; other++)
        {
            var pair = cards.Both(c, other);
            if (pair == Pair.Good) continue;
            if (pair.HasFlag(Pair.Impossible)) _isOut[other] = true;
            if (pair.HasFlag(Pair.Muddle)) _muddles[other]++;
            if (pair.HasFlag(Pair.Alike)) _alike[other]++;
        }
    }
}
