using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>What players meet in a level: which things differ, and where, in the picture as it was drawn.</summary>
/// <param name="Place">The folder of the picture, which its hours share.</param>
/// <param name="Props">What differs, each kind of thing once.</param>
/// <param name="Strays">How many differences are things that were not drawn for the place.</param>
/// <param name="Differences">Where each is, and its thing.</param>
/// <param name="Square">What menus show of it.</param>
internal sealed record Encounter(
    string Place, LevelSource Source, IReadOnlyCollection<string> Props, int Strays, IReadOnlyList<(string Thing, SKPoint At)> Differences, SKRectI Square)
{
    /// <summary>How many differences are only another colour or size.</summary>
    public int Plain { get; init; }

    /// <summary>How many of its differences players are likely to miss, in percent of one.</summary>
    public int Riddle { get; init; }

    /// <summary>How many differences players have met in earlier levels: the same thing, or another at the same spot.</summary>
    public int MetIn(IEnumerable<Encounter> earlier)
    {
        var known = earlier.SelectMany(level => level.Differences).ToList();
        return Differences.Count(it => known.Exists(other =>
            it.Thing == other.Thing || SKPoint.Distance(it.At, other.At) < SpotTurns.SameSpot));
    }

    /// <summary>How many differences are the same thing at the same spot as in an earlier level: who comes back looks there first.</summary>
    public int RepeatedFrom(IEnumerable<Encounter> earlier)
    {
        var known = earlier.SelectMany(level => level.Differences).ToList();
        return Differences.Count(it => known.Exists(other => it.Thing == other.Thing && SKPoint.Distance(it.At, other.At) < SpotTurns.SameSpot));
    }

    /// <summary>How little of it is new to players who come back, belongs to the place and tells something.</summary>
    /// <param name="visits">All earlier levels of the place.</param>
    public int Dullness(IReadOnlyList<Encounter> visits) =>
        4 * RepeatedFrom(visits) + MetIn(visits.TakeLast(CatalogueRules.Remembered)) + 2 * Math.Max(0, Strays - Hand.MostStrays)
        + 2 * Math.Max(0, Plain - Differences.Count / 4);

    /// <summary>How much of its square an earlier level of the same picture shows too, in percent.</summary>
    public int SquareOf(IEnumerable<Encounter> earlier) =>
        earlier.Where(level => level.Source.Picture == Source.Picture).Select(level => Heart.Common(Square, level.Square)).DefaultIfEmpty().Max();
}

/// <summary>Tells what players meet, and reads each picture only once for all its made levels.</summary>
internal sealed class Encounters
{
    private readonly Dictionary<string, LevelMaker> _makers = [];

    /// <param name="differences">How many are to be found; those with the lowest numbers are.</param>
    public Encounter Of(LevelSource source, int differences) => Of(source, SceneOf(source), differences);

    public Scene SceneOf(LevelSource source) => source.Seed == 0 ? Scene.Read(source) : MakerOf(source).Make(source.Seed, source.Difficulty);

    /// <summary>All levels of a deck, see <see cref="LevelMaker"/>, as far as the picture has enough for them.</summary>
    public List<Encounter> OfDeck(LevelSource drawn, int deck, int differences)
    {
        var levels = new List<Encounter>();
        try
        {
            foreach (var (seed, scene) in MakerOf(drawn).MakeAll(deck, drawn.Difficulty)) levels.Add(Of(drawn with { Seed = seed }, scene, differences));
        }
        catch (InvalidDataException)
        {
            // The picture has too few changes for the hands that remain.
        }
        return levels;
    }

    private static Encounter Of(LevelSource source, Scene scene, int differences)
    {
        var shown = scene.Puts.Where(put => put.Difference >= 0 && scene.Differences[put.Difference].Number <= differences && put.Drawing != "shadow").ToList();
        var all = shown.GroupBy(put => put.Difference).ToList();
        return new Encounter(source.Place, source, [.. shown.Select(Kin.Of).Distinct()],
            all.Count(puts => puts.Any(put => Kin.IsStray(put, source.Place))),
            [.. all.Select(puts => puts.Last())
                .Select(put => (put.Drawing, put.At))], scene.Preview)
        {
            Riddle = all.Sum(puts => 100 - scene.Differences[puts.Key].Ease),
            Plain = all.Count(puts => Change.IsPlainKind(scene.Differences[puts.Key].Kind)),
        };
    }

    private LevelMaker MakerOf(LevelSource source)
    {
        lock (_makers) return _makers.TryGetValue(source.Picture, out var maker) ? maker : _makers[source.Picture] = new LevelMaker(source);
    }
}
