namespace Twinsight.Studio;

/// <summary>Chooses the premium levels, which players buy with coins: the best levels of pictures that the ladder doesn't show nearby.</summary>
internal sealed class PremiumLevelChooser
{
    private const int Differences = 12, Decks = 4, Attempts = 5;

    // The desired number of levels between a premium level and any other level of the same place.
    private const int WantedDistance = 18;

    // The middle of the ladder's range, because players who pay want to look closely but also find everything.
    private const float Difficulty = 0.5f;

    private readonly LevelSummaries _summaries = new();
    private readonly List<(int Index, LevelSummary Level)> _met = [];
    private readonly List<LevelSource> _pictures;

    public PremiumLevelChooser(LevelCatalogue catalogue, string levelsFolder)
    {
        _pictures = LevelSource.All(levelsFolder).FindAll(static picture => picture.Event.Length == 0);
        foreach (var (i, level) in catalogue.Ladder.Prepend(catalogue.Tutorial).Index())
            _met.Add((i, _summaries.Create(LevelSource.Parse(level.Name, levelsFolder) ?? throw new InvalidDataException($"there is no level '{level.Name}'"), level.Differences)));
    }

    /// <summary>Returns the premium level that is offered before a level of the ladder.</summary>
    /// <param name="index">The index of the ladder's level; 0 is the tutorial.</param>
    /// <param name="isGood">Called for each candidate; if it returns false, another choice of differences is tried.</param>
    public CatalogueLevel ChooseLevelBefore(int index, Func<LevelSource, bool> isGood)
    {
        var chosen = _pictures.OrderByDescending(picture => Math.Min(WantedDistance, GetDistance(index, level => level.Place == picture.Place)))
            .ThenByDescending(picture => GetDistance(index, level => level.Source.Picture == picture.Picture))
            .SelectMany(FindBestLevels).FirstOrDefault(level => isGood(level.Source)) ?? throw new InvalidDataException($"no picture gives a good level for coins before level {index + 1}");
        _met.Add((index, chosen));
        return new CatalogueLevel
        {
            Name = chosen.Source.Name, Difficulty = LadderDifficulty.GradeOf(Difficulty), Differences = Differences,
            Seconds = LadderDifficulty.SecondsFor(Differences),
        };
    }

    // Returns the distance from an index of the ladder to the nearest matching level.
    private int GetDistance(int index, Predicate<LevelSummary> those) =>
        _met.Where(met => those(met.Level)).Select(met => Math.Abs(met.Index - index)).DefaultIfEmpty(int.MaxValue).Min();

    private IEnumerable<LevelSummary> FindBestLevels(LevelSource picture)
    {
        var met = _met.Where(met => met.Level.Place == picture.Place).Select(static met => met.Level).ToList();
        var drawn = picture with { Difficulty = Difficulty, IsMirrored = met.Count % 2 == 0 };
        return Enumerable.Range(1, Decks).SelectMany(deck => _summaries.CreateDeck(drawn, deck, Differences))
            .Where(level => !met.Exists(other => other.Source.Seed == level.Source.Seed && other.Source.Picture == level.Source.Picture))
            .OrderBy(level => level.GetDullness(met)).Take(Attempts);
    }
}
