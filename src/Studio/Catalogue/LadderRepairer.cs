namespace Twinsight.Studio;

/// <summary>Replaces generated levels of the ladder, as few as possible, until all of them keep the rules.</summary>
/// <remarks>
/// <see cref="LadderExtender.ReplaceLevel"/> replaces one level without changing its neighbours, which fails if many pictures offer only the same few things. This class
/// creates many candidates for each level, at either hour and with the same difficulty, and exchanges them in turn until they fit together.
/// </remarks>
internal sealed class LadderRepairer
{
    // The number of decks of candidates per level and hour, the number of rounds without progress after which more are added, and how often they are added.
    private const int Decks = 4, MaxRoundsWithoutProgress = 60, MaxExtensions = 10;

    // The cost of a new level, and of one at the picture's other hour, relative to one broken rule; and by how much a rule's weight grows whenever it is
    // broken.
    private const double NewLevelCost = 0.02, OtherHourCost = 0.04, WeightGrowth = 0.02;

    // The cost of a dull level, relative to one broken rule.
    private const double DullLevelCost = 0.04;

    private readonly LevelSummaries _summaries = new();
    private readonly List<LevelSummary> _ladder = [];
    private readonly List<LevelSummary> _old;
    private readonly int[] _differences;
    private readonly Dictionary<int, List<LevelSummary>> _choices = [];
    private readonly Dictionary<string, double> _weights = [];
    private int _extensions;

    /// <param name="first">The index of the first level that may change; 0 is the tutorial. Levels drawn by hand never change.</param>
    public LadderRepairer(LevelCatalogue catalogue, string levelsFolder, int first)
    {
        CatalogueLevel[] levels = [catalogue.Tutorial, .. catalogue.Ladder];
        _differences = [.. levels.Select(level => level.Differences)];
        foreach (var level in levels)
            _ladder.Add(_summaries.Create(LevelSource.Parse(level.Name, levelsFolder) ?? throw new InvalidDataException($"there is no level '{level.Name}'"), level.Differences));
        _old = [.. _ladder];
        for (int i = Math.Max(1, first); i < _ladder.Count; i++)
            if (_ladder[i].Source.Seed != 0) _choices[i] = [_ladder[i]];
    }

    /// <summary>Returns the new levels and their indices on the ladder; null if no combination was found that keeps all rules.</summary>
    /// <param name="isGood">Called for each new level; if it returns false, another one is used.</param>
    public List<(int Index, LevelSource Level)>? Repair(Func<LevelSource, bool> isGood)
    {
        if (FindBroken().Count == 0) return [];
        AddCandidates([.. _choices.Keys]);
        var good = new HashSet<string>();
        while (true)
        {
            if (ImproveChoice() is { Count: > 0 } broken)
            {
                if (_extensions == MaxExtensions) return null;
                // The other levels of these places get new candidates too, because they may have to change.
                var places = broken.Select(i => _ladder[i].Place).ToHashSet();
                AddCandidates([.. _choices.Keys.Where(i => places.Contains(_ladder[i].Place))]);
                continue;
            }
            var anew = _choices.Keys.Order().Where(i => _ladder[i] != _old[i]).Select(i => (Index: i, Level: AlternateMirroring(i))).ToList();
            var bad = anew.FindAll(level => !good.Contains(level.Level.Name) && !isGood(level.Level));
            if (bad.Count == 0) return anew;
            good.UnionWith(anew.Except(bad).Select(level => level.Level.Name));
            foreach (var (i, _) in bad)
            {
                _choices[i].Remove(_ladder[i]);
                _ladder[i] = _old[i];
            }
        }
    }

    private void AddCandidates(List<int> levels)
    {
        int first = 1 + Decks * _extensions++;
        var candidates = levels.AsParallel().WithDegreeOfParallelism(4).Select(i => (i, CreateCandidates(i, first))).ToList();
        foreach (var (i, dealt) in candidates) _choices[i].AddRange(dealt);
    }

    private List<LevelSummary> CreateCandidates(int i, int first) =>
    [
        .. LevelSource.ReadScene(_old[i].Source.File).SelectMany(hour => Enumerable.Range(first, Decks)
            .SelectMany(deck => _summaries.CreateDeck(hour with { Difficulty = _old[i].Source.Difficulty }, deck + Decks * MaxExtensions * i,
                _differences[i]))),
    ];

    // Mirrors the level if the picture wasn't mirrored the last time.
    private LevelSource AlternateMirroring(int i)
    {
        var level = _ladder[i].Source;
        return level with { IsMirrored = !(_ladder[..i].FindLast(other => other.Source.Picture == level.Picture)?.Source.IsMirrored ?? true) };
    }

    // Exchanges levels until nothing improves. Returns the indices of the levels that still break a rule.
    private List<int> ImproveChoice()
    {
        var lot = new Random(1);
        int[] order = [.. _choices.Keys];
        var (best, broken) = (_ladder.ToArray(), FindBroken());
        for (int round = 0; round < MaxRoundsWithoutProgress && broken.Count > 0; round++)
        {
            lot.Shuffle(order);
            foreach (int i in order)
            {
                var (near, earlier, later) = (CountNearbyProps(i), FindVisits(i, 0, i), FindVisits(i, i + 1, _ladder.Count));
                _ladder[i] = _choices[i].MinBy(choice =>
                    Cost(choice, i, near) + CountBrokenRules(choice, earlier, later) + DullLevelCost * choice.GetDullness(earlier))!;
            }
            var now = FindBroken();
            if (now.Count >= broken.Count) continue;
            (best, broken, round) = ([.. _ladder], now, 0);
        }
        _ladder.Clear();
        _ladder.AddRange(best);
        return broken;
    }

    private List<int> FindBroken()
    {
        var broken = new List<int>();
        foreach (int i in _choices.Keys)
        {
            var near = CountNearbyProps(i);
            var worn = _ladder[i].Props.Where(prop => near.GetValueOrDefault(prop) >= CatalogueRules.MaxUsesOfProp).ToList();
            foreach (string prop in worn) _weights[prop] = _weights.GetValueOrDefault(prop, 1) + WeightGrowth;
            if (worn.Count > 0 || CountBrokenRules(_ladder[i], FindVisits(i, 0, i), []) > 0) broken.Add(i);
        }
        return broken;
    }

    private double Cost(LevelSummary choice, int i, Dictionary<string, int> near) =>
        (choice == _old[i] ? 0 : choice.Source.Picture == _old[i].Source.Picture ? NewLevelCost : OtherHourCost)
        + choice.Props.Sum(prop => Math.Max(0, near.GetValueOrDefault(prop) + 1 - CatalogueRules.MaxUsesOfProp) * _weights.GetValueOrDefault(prop, 1));

    private List<LevelSummary> FindVisits(int i, int from, int to) => _ladder[from..to].FindAll(level => level.Place == _old[i].Place);

    // Counts the rules that a candidate breaks, and those that later levels of the same place break because of it.
    private static int CountBrokenRules(LevelSummary choice, List<LevelSummary> earlier, List<LevelSummary> later)
    {
        List<LevelSummary> visits = [.. earlier, choice, .. later];
        int broken = 0;
        for (int i = earlier.Count; i < visits.Count; i++)
        {
            var (level, before) = (visits[i], visits[..i]);
            if (level.Source.Seed == 0) continue;
            broken += CatalogueRules.FindRepetitions(level, before).Count
                + Math.Max(0, level.CountRepeated(before.TakeLast(CatalogueRules.RememberedLevels)) - CatalogueRules.MaxRepeatedDifferences);
            if (before.Exists(other => other.Source.Picture == level.Source.Picture && other.Source.Seed == level.Source.Seed)) broken++;
        }
        return broken;
    }

    // Counts how often each thing differs in the neighbouring levels, in the worst window that contains the given level.
    private Dictionary<string, int> CountNearbyProps(int i)
    {
        const int window = CatalogueRules.PropsWindow;
        var (now, most) = (new Dictionary<string, int>(), new Dictionary<string, int>());
        int first = Math.Max(0, i - window + 1);
        for (int k = first; k < Math.Min(_ladder.Count, i + window); k++)
        {
            if (k != i)
                foreach (string prop in _ladder[k].Props) now[prop] = now.GetValueOrDefault(prop) + 1;
            if (k - window >= first)
                foreach (string prop in _ladder[k - window].Props) now[prop]--;
            if (k < i) continue;
            foreach (var (prop, times) in now) most[prop] = Math.Max(most.GetValueOrDefault(prop), times);
        }
        return most;
    }
}
