using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>Levels without end: some by lot, and whether a picture offers enough for them.</summary>
internal static class MadeLevels
{
    private const int Decks = 2;

    // No difference belongs in more of all levels. Each field has two, so some six things should take turns there.
    private const double MostShare = 0.25;
    private const int FewThings = 6;

    /// <summary>Levels that no player meets, of all pictures in turn, as easy and as hard as any that they do.</summary>
    /// <param name="lot">The same number draws the same ones.</param>
    public static List<LevelSource> ByLot(int count, int lot)
    {
        const int easiest = 15, hardest = 80;
        var chance = new Random(lot);
        var pictures = LevelSource.All(ArtFolder.LevelsFolder).ToArray();
        chance.Shuffle(pictures);
        return [.. Enumerable.Range(0, count).Select(i => pictures[i % pictures.Length] with
        {
            IsMirrored = chance.Next(2) == 0,
            Seed = (int)(uint)chance.NextInt64(LevelRow.FirstFree, uint.MaxValue),
            Difficulty = chance.Next(easiest, hardest + 1) / 100f,
        })];
    }

    /// <summary>What returns most often in made levels, with the share of those that have it, from 0 to 1.</summary>
    public static List<(Change Change, double Share)> MostRepeated(LevelSource drawn)
    {
        var maker = new LevelMaker(drawn);
        var levels = Enumerable.Range(0, Decks).SelectMany(deck => maker.ChangesOf(deck, 0.5f)).ToList();
        return [.. levels.SelectMany(static changes => changes).CountBy(static change => change).OrderByDescending(static change => change.Value)
            .Select(change => (change.Key, change.Value / (double)levels.Count))];
    }

    /// <summary>The fields of a picture in which the same returns too often because there is little else; those with least come first.</summary>
    /// <param name="repeated">From <see cref="MostRepeated"/>.</param>
    public static List<(string Field, int Things)> Lacks(LevelSource drawn, IEnumerable<(Change Change, double Share)> repeated)
    {
        var scene = Scene.ReadAll(drawn);
        var things = ChangeList.Of(drawn, scene).Where(change => !Kin.IsStray(scene.Puts[change.Thing], drawn.Place))
            .DistinctBy(static change => change.Thing).CountBy(static change => LevelRules.FieldOf(change.Box)).ToDictionary();
        return [.. repeated.Where(static it => it.Share > MostShare).Select(static it => LevelRules.FieldOf(it.Change.Box)).Distinct()
            .Select(field => (LevelRules.FieldNames[field], Things: things.GetValueOrDefault(field)))
            .Where(static lack => lack.Things < FewThings).OrderBy(static lack => lack.Things)];
    }
}
