using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>What players meet in a level: which things differ, and where, in the picture as it was drawn.</summary>
/// <param name="Place">The folder of the picture, which its hours share.</param>
/// <param name="Square">What menus show of it.</param>
internal sealed record Encounter(string Place, LevelSource Source, IReadOnlyCollection<string> Props, IReadOnlyList<SKPoint> Spots, SKRectI Square)
{
    /// <summary>How many differences lie where one lay in earlier levels.</summary>
    public int SpotsOf(IEnumerable<Encounter> earlier)
    {
        var known = earlier.SelectMany(level => level.Spots).ToList();
        return Spots.Count(spot => known.Exists(other => SKPoint.Distance(spot, other) < SpotTurns.SameSpot));
    }

    /// <summary>How much of its square an earlier level of the same picture shows too, in percent.</summary>
    public int SquareOf(IEnumerable<Encounter> earlier) =>
        earlier.Where(level => level.Source.Picture == Source.Picture).Select(level => Heart.Common(Square, level.Square)).DefaultIfEmpty().Max();
}

/// <summary>Tells what players meet, and reads each picture only once for all its made levels.</summary>
internal sealed class Encounters
{
    private readonly Dictionary<string, LevelMaker> _makers = [];

    /// <param name="differences">How many are to be found; those with the lowest numbers are.</param>
    public Encounter Of(LevelSource source, int differences) =>
        Of(source, source.Seed == 0 ? Scene.Read(source) : MakerOf(source).Make(source.Seed, source.Difficulty), differences);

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
        var spots = shown.GroupBy(put => put.Difference, (_, puts) => puts.Last().Matrix).Select(at => new SKPoint(at.TransX, at.TransY));
        return new Encounter(PlaceOf(source), source, [.. shown.Select(put => put.Drawing).Distinct()], [.. spots], scene.Preview);
    }

    public static string PlaceOf(LevelSource source) => Path.GetFileName(Path.GetDirectoryName(source.File)) ?? "";

    private LevelMaker MakerOf(LevelSource source)
    {
        lock (_makers) return _makers.TryGetValue(source.Picture, out var maker) ? maker : _makers[source.Picture] = new LevelMaker(source);
    }
}
