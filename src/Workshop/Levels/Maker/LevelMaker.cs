namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Generates levels: selects twelve of a picture's possible changes for a seed and a difficulty.</summary>
/// <remarks>
/// <see cref="ChangeDistributor"/> distributes the changes among the seeds, so that consecutive levels differ in other things and at other spots. All calculations use
/// whole numbers, so that every machine generates the same level.
/// </remarks>
public sealed class LevelMaker
{
    // The maximum number of things that differ from the drawn level in both pictures, and how many of these may be added guests.
    private const int Common = 9, MaxCommonGuests = 3;

    private readonly LevelSource _picture;
    private readonly Scene _scene;
    private readonly IReadOnlyList<Change> _changes;
    private readonly IReadOnlyList<SKPointI> _faces;
    private readonly ComparedChanges _compared;
    private readonly ChangeDistributor _distributor;

    /// <param name="picture">The picture; its own seed and difficulty are ignored.</param>
    public LevelMaker(LevelSource picture)
    {
        _picture = picture;
        _scene = Scene.ReadWithGuests(picture);
        _changes = ChangeList.Load(picture, _scene);
        _faces = PreviewSquare.FacesOf(_scene);
        _compared = new ComparedChanges(_changes, _scene, picture.Place);
        _distributor = new ChangeDistributor(picture.Picture, _scene, _compared, new SpotTurns([.. LevelSource.ReadScene(picture.File).Select(SpotsAt)]));
    }

    private List<(SKPoint At, int Field)> SpotsAt(LevelSource hour)
    {
        bool isOther = hour.Hour != _picture.Hour;
        var scene = isOther ? Scene.ReadWithGuests(hour) : _scene;
        return [.. (isOther ? ChangeList.Load(hour, scene) : _changes).Select(change => (scene.Puts[change.Thing].Position, LevelRules.FieldOf(change.Box)))];
    }

    /// <summary>Returns the scene with the differences for a seed.</summary>
    /// <param name="difficulty">See <see cref="LevelSource.Difficulty"/>.</param>
    public Scene Generate(int seed, float difficulty) =>
        Build(_distributor.CreateDeck((uint)seed / ChangeDistributor.LevelsPerDeck, difficulty)
            .ElementAt((int)((uint)seed % ChangeDistributor.LevelsPerDeck)), seed);

    /// <summary>Returns all levels of a deck with their seeds, which is much faster than creating them one by one.</summary>
    public IEnumerable<(int Seed, Scene Scene)> GenerateDeck(int deck, float difficulty) =>
        _distributor.CreateDeck((uint)deck, difficulty)
            .Select((selection, i) => (deck * ChangeDistributor.LevelsPerDeck + i, Build(selection, deck * ChangeDistributor.LevelsPerDeck + i)));

    /// <summary>Returns only the changes of each level in a deck.</summary>
    public IEnumerable<IReadOnlyList<Change>> ChangesOf(int deck, float difficulty) =>
        _distributor.CreateDeck((uint)deck, difficulty).Select(selection => selection.Select(c => _changes[c]).ToList());

    // Starts with the difference that is easiest to find, then always takes the one farthest from all earlier ones, so that levels with fewer differences are
    // spread out too. Changes that the previous level may contain come last.
    private static List<Change> Number(List<Change> chosen, HashSet<Change> met)
    {
        var numbered = new List<Change> { chosen.MaxBy(c => met.Contains(c) ? -1 : c.Ease) ?? throw new InvalidOperationException("no changes were chosen") };
        while (numbered.Count < chosen.Count)
            numbered.Add(chosen.Except(numbered).OrderBy(met.Contains)
                .ThenByDescending(c => numbered.Min(n => Square(n.Box.MidX - c.Box.MidX) + Square(n.Box.MidY - c.Box.MidY))).First());
        return numbered;
    }

    private static int Square(int v) => v * v;

    private Scene Build(IReadOnlyList<int> selection, int seed)
    {
        int turn = SpotTurns.GetTurn(seed);
        var chosen = Number([.. selection.Select(c => _changes[c])],
            [.. selection.Where(c => _distributor.IsUsedByNeighbours(c, turn)).Select(c => _changes[c])]);
        uint lot = _distributor.GetDeckSeed((uint)seed / ChangeDistributor.LevelsPerDeck) ^ StableHash.Number((uint)seed);
        var common = ChooseCommonChanges(selection, lot).ConvertAll(c => _changes[c]);
        var puts = new List<Put>();
        for (int i = 0; i < _scene.Puts.Count; i++)
        {
            var put = _scene.Puts[i];
            int d = chosen.FindIndex(c => c.Before.Contains(put));
            if (d >= 0) puts.Add(put with { Difference = d, New = chosen[d].After.Count == 0 });
            else if (common.Exists(c => c.Before.Contains(put)) == put.IsGuest) puts.Add(put);
            d = chosen.FindIndex(c => c.Thing == i);
            if (d >= 0) puts.AddRange(chosen[d].After.Select(p => p with { Difference = d, New = true }));
            else if (common.Find(c => c.Thing == i) is { } other) puts.AddRange(other.After);
        }
        return _scene with
        {
            Puts = puts,
            Preview = PreviewSquare.Choose(_scene.Preview, _faces, [.. chosen.Select((c, i) => (c, ChooseSide(i, lot) == 'A'))]),
            Differences = [.. chosen.Select((c, i) => new Difference($"{_scene.Puts[c.Thing].Drawing}_{i + 1}", ChooseSide(i, lot), c.Kind) { Ease = c.Ease })],
        };
    }

    // Selects changes that both pictures show, such as other guests and clothes, so that a place looks different when it returns.
    private List<int> ChooseCommonChanges(IReadOnlyList<int> selection, uint lot)
    {
        var common = new List<int>();
        int guests = 0;
        foreach (int c in Enumerable.Range(0, _changes.Count).Where(c => !_compared.IsStray[c])
            .OrderBy(c => StableHash.Number(lot ^ StableHash.Number((uint)c))))
        {
            var change = _changes[c];
            bool isGuest = _scene.Puts[change.Thing].IsGuest;
            // Guests are only added unchanged and one of each kind, and things that belong to the picture never disappear.
            if (isGuest != (change.After.Count == 0) || isGuest && guests == MaxCommonGuests) continue;
            if (selection.Concat(common).Any(other => _changes[other].Thing == change.Thing || _compared.AreTooClose(other, c)
                || isGuest && _compared.GetCompatibility(other, c).HasFlag(Compatibility.Alike))) continue;
            common.Add(c);
            if (isGuest) guests++;
            if (common.Count == Common) break;
        }
        return common;
    }

    // Each pair of differences is split between the pictures, so that levels with fewer differences are balanced too.
    private static char ChooseSide(int number, uint lot) => (number + StableHash.Number(lot ^ (uint)number / 2)) % 2 == 0 ? 'A' : 'B';
}
