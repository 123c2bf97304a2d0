using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>What players see in a level: which things differ and where, in the coordinates of the picture before it is mirrored.</summary>
/// <param name="Place">The name of the picture's folder, which is the same at all hours.</param>
/// <param name="Props">The kinds of things that differ, each listed once.</param>
/// <param name="Strays">The number of differences whose things weren't drawn for this place.</param>
/// <param name="Differences">The thing and the position of each difference.</param>
/// <param name="Square">The part of the picture that menus show as the level's preview.</param>
internal sealed record LevelSummary(
    string Place, LevelSource Source, IReadOnlyCollection<string> Props, int Strays, IReadOnlyList<(string Thing, SKPoint At)> Differences, SKRectI Square)
{
    /// <summary>The number of differences that only change a thing's colour or size.</summary>
    public int PlainDifferences { get; init; }

    /// <summary>The expected number of differences that players miss, in percent of one difference.</summary>
    public int ExpectedMisses { get; init; }

    /// <summary>Returns the number of differences with the same thing or the same position as a difference of an earlier level.</summary>
    public int CountKnown(IEnumerable<LevelSummary> earlier)
    {
        var known = earlier.SelectMany(level => level.Differences).ToList();
        return Differences.Count(it => known.Exists(other =>
            it.Thing == other.Thing || SKPoint.Distance(it.At, other.At) < SpotTurns.SameSpot));
    }

    /// <summary>
    /// Returns the number of differences with the same thing at the same position as in an earlier level, where returning players look first.
    /// </summary>
    public int CountRepeated(IEnumerable<LevelSummary> earlier)
    {
        var known = earlier.SelectMany(level => level.Differences).ToList();
        return Differences.Count(it => known.Exists(other => it.Thing == other.Thing && SKPoint.Distance(it.At, other.At) < SpotTurns.SameSpot));
    }

    /// <summary>Returns a penalty for differences that returning players know, that don't belong to the place, or that only change colour or size.</summary>
    /// <param name="visits">All earlier levels of the place.</param>
    public int GetDullness(IReadOnlyList<LevelSummary> visits) =>
        4 * CountRepeated(visits) + CountKnown(visits.TakeLast(CatalogueRules.RememberedLevels)) + 2 * Math.Max(0, Strays - ChangeSelection.MaxStrays)
        + 2 * Math.Max(0, PlainDifferences - Differences.Count / 4);

    /// <summary>Returns the largest overlap of the preview with that of an earlier level of the same picture, in percent.</summary>
    public int GetPreviewOverlap(IEnumerable<LevelSummary> earlier) =>
        earlier.Where(level => level.Source.Picture == Source.Picture).Select(level => PreviewSquare.GetOverlap(Square, level.Square)).DefaultIfEmpty().Max();
}

/// <summary>Creates <see cref="LevelSummary"/> records, and reads each picture only once for all its generated levels.</summary>
internal sealed class LevelSummaries
{
    private readonly Dictionary<string, LevelMaker> _makers = [];

    /// <param name="differences">The number of differences that the level uses; those with the lowest numbers are used.</param>
    public LevelSummary Create(LevelSource source, int differences) => Create(source, SceneOf(source), differences);

    public Scene SceneOf(LevelSource source) => source.Seed == 0 ? Scene.Read(source) : MakerOf(source).Generate(source.Seed, source.Difficulty);

    /// <summary>Returns the levels of a deck (see <see cref="LevelMaker"/>); fewer if the picture has too few possible changes.</summary>
    public List<LevelSummary> CreateDeck(LevelSource drawn, int deck, int differences)
    {
        var levels = new List<LevelSummary>();
        try
        {
            foreach (var (seed, scene) in MakerOf(drawn).GenerateDeck(deck, drawn.Difficulty)) levels.Add(
                Create(drawn with { Seed = seed }, scene, differences));
        }
        catch (InvalidDataException)
        {
            // The picture has too few possible changes for the remaining levels of the deck.
        }
        return levels;
    }

    private static LevelSummary Create(LevelSource source, Scene scene, int differences)
    {
        var shown = scene.Puts.Where(put => put.Difference >= 0 && scene.Differences[put.Difference].Number <= differences && put.Drawing != "shadow").ToList();
        var all = shown.GroupBy(put => put.Difference).ToList();
        return new LevelSummary(source.Place, source, [.. shown.Select(DrawingFamilies.GetFamily).Distinct()],
            all.Count(puts => puts.Any(put => DrawingFamilies.IsStray(put, source.Place))),
            [.. all.Select(puts => puts.Last())
                .Select(put => (put.Drawing, put.Position))], scene.Preview)
        {
            ExpectedMisses = all.Sum(puts => 100 - scene.Differences[puts.Key].Ease),
            PlainDifferences = all.Count(puts => Change.IsPlainKind(scene.Differences[puts.Key].Kind)),
        };
    }

    private LevelMaker MakerOf(LevelSource source)
    {
        lock (_makers) return _makers.TryGetValue(source.Picture, out var maker) ? maker : _makers[source.Picture] = new LevelMaker(source);
    }
}
