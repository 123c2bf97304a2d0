namespace Twinsight.Workshop.Levels.Maker;

/// <summary>The changes that are selected for one level, and their total cost, which rises with repetition and with missing variety.</summary>
/// <param name="compared">All possible changes of the picture.</param>
/// <param name="costs">The cost of each change by itself.</param>
/// <param name="isMet">Whether the levels before and after may contain each change.</param>
/// <param name="difficulty">See <see cref="LevelSource.Difficulty"/>.</param>
internal sealed class ChangeSelection(ComparedChanges compared, int[] costs, bool[] isMet, float difficulty)
{
    private const int Count = 12, WantedKinds = 5, MaxAlike = 2;

    /// <summary>The usual maximum of things in a level that weren't drawn for its place. More are possible, but expensive.</summary>
    public const int MaxStrays = 2;

    // The usual maximum of changes that are reserved for the levels before and after. Those levels may use as many of this one's, so usually at most four of
    // twelve differences repeat.
    private const int MaxReserved = 2;

    private const float Easy = 0.42f, Hard = 0.6f;

    /// <summary>From this difficulty on, a level prefers changes that have to be compared, even if they are less interesting.</summary>
    public const float Steep = 0.76f;

    // The usual maximum of each kind among twelve differences. More of a kind cost extra, and a kind with 1 is never used twice. Except in steep levels,
    // changes of colour and size are rare, because players don't remember them.
    private static readonly Dictionary<string, int> Usual = new()
    {
        ["missing"] = 3, ["colour"] = 2, ["mirrored"] = 1, ["shape"] = 4, ["bigger"] = 1, ["moved"] = 2, ["detail"] = 4,
    };
    private static readonly Dictionary<string, int> UsualWhenSteep = new()
    {
        ["missing"] = 2, ["colour"] = 4, ["mirrored"] = 2, ["shape"] = 3, ["bigger"] = 1, ["moved"] = 3, ["detail"] = 3,
    };

    // The costs: first for less variety, then for what players may call unfair, and finally for what makes a level invalid.
    private const int ExtraInFieldCost = 200, ExtraAlikeCost = 250, ExtraOfKindCost = 500, FewKindsCost = 3000, ReservedCost = 5000, ExtraStrayCost = 20_000,
        ExtraGapCost = 300_000, ExtraReservedCost = 500_000, ConfusingCost = 2_000_000, MissingKindCost = 30_000_000, EmptyFieldCost = 40_000_000,
        EmptyPlaceCost = 100_000_000;

    private readonly List<int> _chosen = new(Count);
    private readonly Dictionary<ColourSwap, int> _ofSwap = [];
    private readonly int[] _ofKind = new int[ComparedChanges.Kinds.Length], _inField = new int[ComparedChanges.Fields];
    private int _strays, _reserved, _obviousGaps, _kinds;

    // For each change: the number of selected changes of a similar thing, the number of those that players would confuse with it, and whether it can't be used
    // any more.
    private readonly int[] _alike = new int[costs.Length], _confusing = new int[costs.Length];
    private readonly bool[] _isExcluded = new bool[costs.Length];

    // Hard levels have fewer missing things and more changed ones, which have to be compared.
    private readonly int[] _usual = [.. ComparedChanges.Kinds.Select(kind =>
        difficulty >= Steep ? UsualWhenSteep[kind] : Usual[kind] - (kind == "missing" && difficulty >= Hard ? 1 : 0))];

    // Only easy levels normally have a missing thing that players notice at first glance, and no more than one.
    private readonly int _maxObviousGaps = difficulty < Easy ? 1 : 0;

    public IReadOnlyList<int> Chosen => _chosen;

    public int Cost { get; private set; } = int.MaxValue;

    public bool IsValidLevel => _chosen.Count == Count && _kinds >= LevelRules.FewestKinds && !_inField.Contains(0);

    /// <summary>Copies another selection without some of its changes, and fills the gaps with the cheapest changes that fit.</summary>
    /// <param name="goes">Returns whether a change of the other selection is removed, and must not be selected again.</param>
    public void Fill(ChangeSelection other, Predicate<int> goes)
    {
        _chosen.Clear();
        _ofSwap.Clear();
        Array.Clear(_ofKind);
        Array.Clear(_inField);
        Array.Clear(_alike);
        Array.Clear(_confusing);
        Array.Clear(_isExcluded);
        _strays = _reserved = _obviousGaps = _kinds = 0;
        Cost = Count * EmptyPlaceCost + ComparedChanges.Fields * EmptyFieldCost + LevelRules.FewestKinds * MissingKindCost;
        foreach (int c in other._chosen)
        {
            if (goes(c)) _isExcluded[c] = true;
            else Add(c, CostOf(c));
        }
        while (_chosen.Count < Count)
        {
            int best = -1, lowest = int.MaxValue;
            for (int c = 0; c < costs.Length; c++)
                if (!_isExcluded[c] && CostOf(c) is var cost && cost < lowest && Fits(c))
                    (best, lowest) = (c, cost);
            if (best < 0) return;
            Add(best, lowest);
        }
    }

    private bool Fits(int c)
    {
        if (_ofKind[compared.Kind[c]] > 0 && _usual[compared.Kind[c]] == 1) return false;
        foreach (var swap in compared.Swaps[c])
            if (_ofSwap.GetValueOrDefault(swap) == ColourSwap.MaxAlike) return false;
        return true;
    }

    private int CostOf(int c)
    {
        int kind = compared.Kind[c], inField = _inField[compared.Field[c]], tooMany = Math.Max(0, _ofKind[kind] + 1 - _usual[kind]);
        return costs[c] - EmptyPlaceCost + ExtraOfKindCost * tooMany * tooMany + ExtraAlikeCost * _alike[c]
            + ConfusingCost * (_confusing[c] + Math.Max(0, _alike[c] + 1 - MaxAlike))
            + (inField == 0 ? -EmptyFieldCost : ExtraInFieldCost * (inField - 1))
            - (_ofKind[kind] > 0 ? 0 : _kinds < LevelRules.FewestKinds ? MissingKindCost : _kinds < WantedKinds ? FewKindsCost : 0)
            + (compared.IsStray[c] ? ExtraStrayCost * Math.Max(0, _strays + 1 - MaxStrays) : 0)
            + (compared.IsObviousGap[c] ? ExtraGapCost * Math.Max(0, _obviousGaps + 1 - _maxObviousGaps) : 0)
            + (isMet[c] ? ReservedCost + ExtraReservedCost * Math.Max(0, _reserved + 1 - MaxReserved) : 0);
    }

    private void Add(int c, int cost)
    {
        Cost += cost;
        _chosen.Add(c);
        if (_ofKind[compared.Kind[c]]++ == 0) _kinds++;
        _inField[compared.Field[c]]++;
        if (compared.IsStray[c]) _strays++;
        if (compared.IsObviousGap[c]) _obviousGaps++;
        if (isMet[c]) _reserved++;
        foreach (var swap in compared.Swaps[c]) _ofSwap[swap] = _ofSwap.GetValueOrDefault(swap) + 1;
        for (int other = 0; other < costs.Length; other++)
        {
            var pair = compared.GetCompatibility(c, other);
            if (pair == Compatibility.Good) continue;
            if (pair.HasFlag(Compatibility.Impossible)) _isExcluded[other] = true;
            if (pair.HasFlag(Compatibility.LooksLikeOne)) _confusing[other]++;
            if (pair.HasFlag(Compatibility.Alike)) _alike[other]++;
        }
    }
}
