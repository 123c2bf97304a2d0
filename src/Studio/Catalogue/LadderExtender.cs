using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>Adds levels to the end of the ladder. The existing levels never change, because players have already reached them.</summary>
/// <remarks>
/// As long as there are unused pictures, each level shows one as it was drawn, the easy ones first. After that, places return at their other hour or mirrored,
/// with differences at other positions. The difficulty rises a little with every stage, and an easier level follows each hard one.
/// </remarks>
internal sealed class LadderExtender
{
    // The number of decks whose levels are compared with each other, and how many of the best are tried before the next decks are generated.
    private const int Decks = 8, Attempts = 5;

    // The number of decks to try before another picture is used. If players have seen a picture often, few of its levels are new to them.
    private const int MaxDecks = 80;

    // The weight of a level's dullness, relative to things that already differed in recent levels.
    private const int DullnessWeight = 20;

    // In a steep level, the bonus for differences that players may miss.
    private const int MissBonus = 8;

    // Up to this index, two dark pictures never follow each other.
    private const int LastIndexWithoutDarkPairs = 100;

    // The bonus for a place's first hour, because the second hour continues its story.
    private const int FirstHourBonus = 250;

    private readonly LevelSummaries _summaries = new();
    private readonly Lazy<List<PictureCandidate>> _candidates;
    private readonly List<LevelSummary> _ladder = [];

    /// <param name="easeOf">Returns how easily players find the differences of a drawn level, in percent.</param>
    public LadderExtender(LevelCatalogue catalogue, string levelsFolder, LevelBuilder builder, Func<LevelSource, double> easeOf)
    {
        _candidates = new(() =>
        [
            .. LevelSource.All(levelsFolder).Where(static drawn => drawn.Event.Length == 0).AsParallel().AsOrdered().WithDegreeOfParallelism(4)
                .Select(drawn => PictureCandidate.Of(drawn, builder, new Lazy<double>(() => easeOf(drawn)))),
        ]);
        foreach (var level in catalogue.Ladder.Prepend(catalogue.Tutorial))
            _ladder.Add(_summaries.Create(LevelSource.Parse(level.Name, levelsFolder) ?? throw new InvalidDataException($"there is no level '{level.Name}'"), level.Differences));
    }

    /// <summary>Adds a level to the ladder and returns it.</summary>
    /// <param name="isGood">Called for each generated level; if it returns false, another choice of differences is tried.</param>
    public CatalogueLevel Next(Func<LevelSource, bool> isGood)
    {
        int index = _ladder.Count;
        float difficulty = LadderDifficulty.DifficultyOf(index);
        int differences = LadderDifficulty.DifferencesOf(difficulty);

        var recent = _ladder.TakeLast(CatalogueRules.MinDistance).Select(level => level.Place).ToHashSet();
        var candidates = _candidates.Value.Where(candidate => !recent.Contains(candidate.Place)).OrderByDescending(RatePicture).ToList();
        // Differences drawn by hand aren't meant to be hard to find, so a steep level generates its own.
        var next = (LadderDifficulty.IsSteep(index) ? null : Drawn())
            ?? candidates.SelectMany(candidate => FindCandidates(candidate.Drawn, difficulty, differences, _ => true))
                .FirstOrDefault(level => isGood(level.Source))
            ?? Drawn()
            ?? throw new InvalidDataException($"no picture gives a good level {index}");
        _ladder.Add(next);
        return new CatalogueLevel
        {
            Name = next.Source.Name,
            Difficulty = LadderDifficulty.GradeOf(difficulty),
            Differences = differences,
            Seconds = LadderDifficulty.SecondsFor(differences),
        };

        LevelSummary? Drawn() => candidates.Where(candidate => !_ladder.Exists(level => level.Source.Picture == candidate.Drawn.Picture))
            .Select(candidate => _summaries.Create(candidate.Drawn, differences)).FirstOrDefault(HasFreshProps);
    }

    /// <summary>Chooses new differences for a generated level if it breaks a rule, for example after its picture has changed. No other level changes.</summary>
    /// <param name="index">The level's index; 0 is the tutorial. If a place appears several times, start with its first level.</param>
    /// <param name="places">The places whose later generated levels will be checked after this one, so that this level doesn't have to fit them.</param>
    /// <param name="isGood">See <see cref="Next"/>.</param>
    /// <returns>The level to use at this index; null if none was found.</returns>
    public LevelSource? ReplaceLevel(int index, int differences, IReadOnlyCollection<string> places, Func<LevelSource, bool> isGood)
    {
        var old = _ladder[index];
        var later = _ladder[(index + 1)..];
        _ladder.RemoveRange(index, _ladder.Count - index);
        var fixedLater = later.ConvertAll(level => level.Source.Seed != 0 && places.Contains(level.Place) ? level with { Props = [] } : level);
        // The old level is the first candidate, so that it stays if it still keeps the rules.
        var chosen = (IsNew(old) && FitsBefore(fixedLater, old) ? new[] { old } : [])
            .Concat(FindCandidates(old.Source.HandDrawn, old.Source.Difficulty, differences, level => FitsBefore(fixedLater, level)))
            .DistinctBy(level => level.Source.Name).FirstOrDefault(level => isGood(level.Source));
        _ladder.AddRange([chosen ?? old, .. later]);
        return chosen?.Source;
    }

    private bool FitsBefore(List<LevelSummary> later, LevelSummary level)
    {
        if (later.Exists(other => other.Source.Name == level.Source.Name)) return false;
        List<LevelSummary> around = [.. _ladder.TakeLast(CatalogueRules.PropsWindow - 1), level, .. later.Take(CatalogueRules.PropsWindow - 1)];
        return Enumerable.Range(0, Math.Max(1, around.Count - CatalogueRules.PropsWindow + 1))
            .All(first => !CatalogueRules.FindOverusedProps(around.Skip(first).Take(CatalogueRules.PropsWindow).ToList()).Intersect(level.Props).Any());
    }

    // Returns the possible levels, starting with those that differ most from what players have seen in this place.
    private IEnumerable<LevelSummary> FindCandidates(LevelSource drawn, float difficulty, int differences, Func<LevelSummary, bool> fits)
    {
        var met = _ladder.FindAll(level => level.Place == drawn.Place);
        bool wasMirrored = met.FindLast(level => level.Source.Picture == drawn.Picture)?.Source.IsMirrored ?? true;
        var picture = drawn with { IsMirrored = !wasMirrored, Difficulty = difficulty };
        int missBonus = LadderDifficulty.IsSteep(_ladder.Count) ? MissBonus : 0;
        return Enumerable.Range(1, MaxDecks).Chunk(Decks)
            .SelectMany(decks => decks.AsParallel().AsOrdered().WithDegreeOfParallelism(Decks)
                .Select(deck => _summaries.CreateDeck(picture, deck, differences)).ToList().SelectMany(levels => levels)
                .Where(level => !met.Exists(other => other.Source.Seed == level.Source.Seed && other.Source.Picture == level.Source.Picture))
                .Where(level => IsNew(level) && fits(level))
                .OrderBy(level => DullnessWeight * level.GetDullness(met) + GetWear(level) - missBonus * level.ExpectedMisses).Take(Attempts));
    }

    // Whether the level repeats few enough differences of earlier levels.
    private bool IsNew(LevelSummary level) =>
        CatalogueRules.FindRepetitions(level, _ladder.FindAll(other => other.Place == level.Place)).Count == 0 && HasFreshProps(level);

    // Returns a penalty for things that differed in recent levels, because they soon reach the limit.
    private int GetWear(LevelSummary level) => _ladder.TakeLast(CatalogueRules.PropsWindow - 1)
        .SelectMany(other => other.Props).Where(level.Props.Contains).CountBy(prop => prop).Sum(prop => prop.Value * prop.Value);

    private bool HasFreshProps(LevelSummary level) =>
        !CatalogueRules.FindOverusedProps([.. _ladder.TakeLast(CatalogueRules.PropsWindow - 1), level]).Intersect(level.Props).Any();

    // Rates how well a picture fits as the next level. Unused pictures come first, the easiest of them first; then those not shown for longest. The picture
    // should also look different from the previous level and from the one above it in the menu.
    private float RatePicture(PictureCandidate candidate)
    {
        int index = _ladder.Count, last = _ladder.FindLastIndex(level => level.Source.Picture == candidate.Drawn.Picture);
        float fits = last < 0
            ? 5000 + 20 * (float)candidate.Ease.Value + (candidate.Drawn.Picture == candidate.Place ? FirstHourBonus : 0)
            : 10 * (index - _ladder.FindLastIndex(level => level.Place == candidate.Place)) + 5 * Math.Min(80, index - last);
        // Every place is shown once before any place returns at its second hour.
        if (!_ladder.Exists(level => level.Place == candidate.Place)) fits += 5000;
        fits += candidate.UnlikenessTo(CandidateOf(_ladder[^1])) / 3;
        if (index >= 5) fits += candidate.UnlikenessTo(CandidateOf(_ladder[^5])) / 6;
        return index < LastIndexWithoutDarkPairs && candidate.IsDark && CandidateOf(_ladder[^1]).IsDark ? fits - 1000 : fits;
    }

    private PictureCandidate CandidateOf(LevelSummary level) => _candidates.Value.Find(candidate => candidate.Drawn.Picture == level.Source.Picture)!;

    /// <summary>A picture at one of its hours, with the average colour of its preview.</summary>
    private sealed record PictureCandidate(LevelSource Drawn, string Place, SKColor Colour, Lazy<double> Ease)
    {
        public bool IsDark => Colour.Red + Colour.Green + Colour.Blue < 405;

        public static PictureCandidate Of(LevelSource drawn, LevelBuilder builder, Lazy<double> ease)
        {
            using var preview = SKBitmap.Decode(builder.Preview(drawn));
            using var one = preview.Resize(new SKImageInfo(1, 1), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return new PictureCandidate(drawn, drawn.Place, one.GetPixel(0, 0), ease);
        }

        public float UnlikenessTo(PictureCandidate other) =>
            Math.Abs(Colour.Red - other.Colour.Red) + Math.Abs(Colour.Green - other.Colour.Green) + Math.Abs(Colour.Blue - other.Colour.Blue);
    }
}
