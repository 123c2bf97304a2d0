namespace Twinsight.Studio;

/// <summary>Chooses the levels that players buy with coins: the best that a picture can give, of pictures that the ladder does not show just then.</summary>
internal sealed class CrownMaker
{
    private const int Differences = 12, Decks = 4, Attempts = 5;

    // A place that the ladder or another of these levels shows within so many levels is met too often.
    private const int Far = 18;

    // The middle of the ladder: who pays wants to look closely, and to find all.
    private const float Difficulty = 0.5f;

    private readonly Encounters _encounters = new();
    private readonly List<(int Index, Encounter Level)> _met = [];
    private readonly List<LevelSource> _pictures;

    public CrownMaker(LevelCatalogue catalogue, string levelsFolder)
    {
        _pictures = LevelSource.All(levelsFolder).FindAll(static picture => picture.Event.Length == 0);
        foreach (var (i, level) in catalogue.Ladder.Prepend(catalogue.Tutorial).Index())
            _met.Add((i, _encounters.Of(LevelSource.Parse(level.Name, levelsFolder) ?? throw new InvalidDataException($"there is no level '{level.Name}'"), level.Differences)));
    }

    /// <summary>The level that is offered before one of the ladder.</summary>
    /// <param name="index">Of the ladder's level, counted from 0, the tutorial.</param>
    /// <param name="isGood">Asked about every level: another choice of differences may be better.</param>
    public CatalogueLevel Before(int index, Func<LevelSource, bool> isGood)
    {
        var chosen = _pictures.OrderByDescending(picture => Math.Min(Far, AwayFrom(index, level => level.Place == picture.Place)))
            .ThenByDescending(picture => AwayFrom(index, level => level.Source.Picture == picture.Picture))
            .SelectMany(Best).FirstOrDefault(level => isGood(level.Source)) ?? throw new InvalidDataException($"no picture gives a good level for coins before level {index + 1}");
        _met.Add((index, chosen));
        return new CatalogueLevel
        {
            Name = chosen.Source.Name, Difficulty = LadderShape.GradeOf(Difficulty), Differences = Differences, Seconds = LadderShape.SecondsFor(Differences),
        };
    }

    // How many levels lie between a place of the ladder and the nearest of these.
    private int AwayFrom(int index, Predicate<Encounter> those) =>
        _met.Where(met => those(met.Level)).Select(met => Math.Abs(met.Index - index)).DefaultIfEmpty(int.MaxValue).Min();

    private IEnumerable<Encounter> Best(LevelSource picture)
    {
        var met = _met.Where(met => met.Level.Place == picture.Place).Select(static met => met.Level).ToList();
        var drawn = picture with { Difficulty = Difficulty, IsMirrored = met.Count % 2 == 0 };
        return Enumerable.Range(1, Decks).SelectMany(deck => _encounters.OfDeck(drawn, deck, Differences))
            .Where(level => !met.Exists(other => other.Source.Seed == level.Source.Seed && other.Source.Picture == level.Source.Picture))
            .OrderBy(level => level.Dullness(met)).Take(Attempts);
    }
}
