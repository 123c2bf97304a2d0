using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>Selects random generated levels, and checks whether a picture has enough possible changes for them.</summary>
internal static class GeneratedLevels
{
    private const int Decks = 2;

    // The largest share of levels in which one change may appear. Each field of a picture has two differences, so it needs about six things that take turns.
    private const double MaxShare = 0.25;
    private const int FewThings = 6;

    /// <summary>Returns random generated levels that players never get, from all pictures in turn and in the usual range of difficulty.</summary>
    /// <param name="lot">The random seed; equal seeds give the same levels.</param>
    public static List<LevelSource> ChooseRandom(int count, int lot)
    {
        const int easiest = 15, hardest = 80;
        var chance = new Random(lot);
        var pictures = LevelSource.All(ArtFolder.LevelsFolder).ToArray();
        chance.Shuffle(pictures);
        return [.. Enumerable.Range(0, count).Select(i => pictures[i % pictures.Length] with
        {
            IsMirrored = chance.Next(2) == 0,
            Seed = (int)(uint)chance.NextInt64(LevelSeries.FirstFree, uint.MaxValue),
            Difficulty = chance.Next(easiest, hardest + 1) / 100f,
        })];
    }

    /// <summary>Returns the changes that repeat most often in generated levels, with the share of levels that contain them, from 0 to 1.</summary>
    public static List<(Change Change, double Share)> FindMostRepeated(LevelSource drawn)
    {
        var maker = new LevelMaker(drawn);
        var levels = Enumerable.Range(0, Decks).SelectMany(deck => maker.ChangesOf(deck, 0.5f)).ToList();
        return [.. levels.SelectMany(static changes => changes).CountBy(static change => change).OrderByDescending(static change => change.Value)
            .Select(change => (change.Key, change.Value / (double)levels.Count))];
    }

    /// <summary>Returns the fields of a picture in which changes repeat too often because there are too few things, the emptiest field first.</summary>
    /// <param name="repeated">The result of <see cref="FindMostRepeated"/>.</param>
    public static List<(string Field, int Things)> FindEmptyFields(LevelSource drawn, IEnumerable<(Change Change, double Share)> repeated)
    {
        var scene = Scene.ReadWithGuests(drawn);
        var things = ChangeList.Load(drawn, scene).Where(change => !DrawingFamilies.IsStray(scene.Puts[change.Thing], drawn.Place))
            .DistinctBy(static change => change.Thing).CountBy(static change => LevelRules.FieldOf(change.Box)).ToDictionary();
        return [.. repeated.Where(static it => it.Share > MaxShare).Select(static it => LevelRules.FieldOf(it.Change.Box)).Distinct()
            .Select(field => (LevelRules.FieldNames[field], Things: things.GetValueOrDefault(field)))
            .Where(static lack => lack.Things < FewThings).OrderBy(static lack => lack.Things)];
    }
}
