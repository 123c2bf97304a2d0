using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>Continues the ladder after the levels that stand in the catalogue. Those are never touched: players are somewhere among them.</summary>
/// <remarks>
/// As long as there are pictures that players have not met, each level shows one, as it was drawn, and the easy ones come
/// first. Then the places return, each at its other hour or as in a mirror, with differences at other spots. Difficulty comes in waves:
/// a little more in every stage, and an easier level after a hard one.
/// </remarks>
internal sealed class LadderMaker
{
    // The levels of so many decks are compared with each other, and of these so many may be bad before others are thought up.
    private const int Decks = 8, Attempts = 5;

    // So many are tried before another picture gets its turn: where players have met much, only few are new.
    private const int MostDecks = 80;

    // What is dull in its place is as bad as so many things that differed in other levels.
    private const int Dull = 20;

    // In a steep level, a difference more that players may miss makes up for as much as this.
    private const int Riddle = 8;

    // Until here two dark pictures never follow each other.
    private const int Bright = 100;

    // A place's second hour takes its story further.
    private const int FirstHour = 250;

    private readonly Encounters _encounters = new();
    private readonly Lazy<List<Look>> _looks;
    private readonly List<Encounter> _ladder = [];

    /// <param name="easeOf">How easily players find the differences of a drawn level, in percent.</param>
    public LadderMaker(LevelCatalogue catalogue, string levelsFolder, LevelBuilder builder, Func<LevelSource, double> easeOf)
    {
        _looks = new(() =>
        [
            .. LevelSource.All(levelsFolder).Where(static drawn => drawn.Event.Length == 0).AsParallel().AsOrdered().WithDegreeOfParallelism(4)
                .Select(drawn => Look.Of(drawn, builder, new Lazy<double>(() => easeOf(drawn)))),
        ]);
        foreach (var level in catalogue.Ladder.Prepend(catalogue.Tutorial))
            _ladder.Add(_encounters.Of(LevelSource.Parse(level.Name, levelsFolder) ?? throw new InvalidDataException($"there is no level '{level.Name}'"), level.Differences));
    }

    /// <summary>Adds one level and returns it.</summary>
    /// <param name="isGood">Asked about every made level: another choice of differences may be better.</param>
    public CatalogueLevel Next(Func<LevelSource, bool> isGood)
    {
        int index = _ladder.Count;
        float difficulty = LadderShape.DifficultyOf(index);
        int differences = LadderShape.DifferencesOf(difficulty);

        var recent = _ladder.TakeLast(CatalogueRules.Others).Select(level => level.Place).ToHashSet();
        var looks = _looks.Value.Where(look => !recent.Contains(look.Place)).OrderByDescending(Fits).ToList();
        // Who drew a picture made no riddle of it, so a steep level chooses its differences itself.
        var next = (LadderShape.IsSteep(index) ? null : Drawn())
            ?? looks.SelectMany(look => Choices(look.Drawn, difficulty, differences, _ => true)).FirstOrDefault(level => isGood(level.Source))
            ?? Drawn()
            ?? throw new InvalidDataException($"no picture gives a good level {index}");
        _ladder.Add(next);
        return new CatalogueLevel
        {
            Name = next.Source.Name,
            Difficulty = LadderShape.GradeOf(difficulty),
            Differences = differences,
            Seconds = LadderShape.SecondsFor(differences),
        };

        Encounter? Drawn() => looks.Where(look => !_ladder.Exists(level => level.Source.Picture == look.Drawn.Picture))
            .Select(look => _encounters.Of(look.Drawn, differences)).FirstOrDefault(HasFreshProps);
    }

    /// <summary>Chooses the differences of a made level anew if it breaks a rule, as it may after a change of its picture. All other levels stay.</summary>
    /// <param name="index">Counted from 0, the tutorial. When a place comes several times, its first level goes first.</param>
    /// <param name="places">Whose later made levels will be looked at too, so that they need not fit yet.</param>
    /// <param name="isGood">As for <see cref="Next"/>.</param>
    /// <returns>The level that takes the place; null when there is none.</returns>
    public LevelSource? Again(int index, int differences, IReadOnlyCollection<string> places, Func<LevelSource, bool> isGood)
    {
        var old = _ladder[index];
        var later = _ladder[(index + 1)..];
        _ladder.RemoveRange(index, _ladder.Count - index);
        var fixedLater = later.ConvertAll(level => level.Source.Seed != 0 && places.Contains(level.Place) ? level with { Props = [] } : level);
        // One that still keeps the rules stays.
        var chosen = (IsNew(old) && FitsBefore(fixedLater, old) ? new[] { old } : [])
            .Concat(Choices(old.Source.Drawn, old.Source.Difficulty, differences, level => FitsBefore(fixedLater, level)))
            .DistinctBy(level => level.Source.Name).FirstOrDefault(level => isGood(level.Source));
        _ladder.AddRange([chosen ?? old, .. later]);
        return chosen?.Source;
    }

    private bool FitsBefore(List<Encounter> later, Encounter level)
    {
        if (later.Exists(other => other.Source.Name == level.Source.Name)) return false;
        List<Encounter> around = [.. _ladder.TakeLast(CatalogueRules.PropsWindow - 1), level, .. later.Take(CatalogueRules.PropsWindow - 1)];
        return Enumerable.Range(0, Math.Max(1, around.Count - CatalogueRules.PropsWindow + 1))
            .All(first => !CatalogueRules.WornProps(around.Skip(first).Take(CatalogueRules.PropsWindow).ToList()).Intersect(level.Props).Any());
    }

    // Those first whose differences are farthest from what players have met in this place.
    private IEnumerable<Encounter> Choices(LevelSource drawn, float difficulty, int differences, Func<Encounter, bool> fits)
    {
        var met = _ladder.FindAll(level => level.Place == drawn.Place);
        bool wasMirrored = met.FindLast(level => level.Source.Picture == drawn.Picture)?.Source.IsMirrored ?? true;
        var picture = drawn with { IsMirrored = !wasMirrored, Difficulty = difficulty };
        int riddle = LadderShape.IsSteep(_ladder.Count) ? Riddle : 0;
        return Enumerable.Range(1, MostDecks).Chunk(Decks)
            .SelectMany(decks => decks.AsParallel().AsOrdered().WithDegreeOfParallelism(Decks)
                .Select(deck => _encounters.OfDeck(picture, deck, differences)).ToList().SelectMany(levels => levels)
                .Where(level => !met.Exists(other => other.Source.Seed == level.Source.Seed && other.Source.Picture == level.Source.Picture))
                .Where(level => IsNew(level) && fits(level))
                .OrderBy(level => Dull * level.Dullness(met) + Wear(level) - riddle * level.Riddle).Take(Attempts));
    }

    // Whether players have not met all this lately.
    private bool IsNew(Encounter level) => CatalogueRules.Again(level, _ladder.FindAll(other => other.Place == level.Place)).Count == 0 && HasFreshProps(level);

    // What was met lately is soon met too often.
    private int Wear(Encounter level) => _ladder.TakeLast(CatalogueRules.PropsWindow - 1)
        .SelectMany(other => other.Props).Where(level.Props.Contains).CountBy(prop => prop).Sum(prop => prop.Value * prop.Value);

    private bool HasFreshProps(Encounter level) =>
        !CatalogueRules.WornProps([.. _ladder.TakeLast(CatalogueRules.PropsWindow - 1), level]).Intersect(level.Props).Any();

    // What players have not met comes first, beginning with the easiest; then the place that was away for longest, at the hour
    // that was. And each is unlike the levels beside it and above it in the menu.
    private float Fits(Look look)
    {
        int index = _ladder.Count, last = _ladder.FindLastIndex(level => level.Source.Picture == look.Drawn.Picture);
        float fits = last < 0
            ? 5000 + 20 * (float)look.Ease.Value + (look.Drawn.Picture == look.Place ? FirstHour : 0)
            : 10 * (index - _ladder.FindLastIndex(level => level.Place == look.Place)) + 5 * Math.Min(80, index - last);
        // Each place shows one hour before any shows its second.
        if (!_ladder.Exists(level => level.Place == look.Place)) fits += 5000;
        fits += look.UnlikenessTo(LookOf(_ladder[^1])) / 3;
        if (index >= 5) fits += look.UnlikenessTo(LookOf(_ladder[^5])) / 6;
        return index < Bright && look.IsDark && LookOf(_ladder[^1]).IsDark ? fits - 1000 : fits;
    }

    private Look LookOf(Encounter level) => _looks.Value.Find(look => look.Drawn.Picture == level.Source.Picture)!;

    /// <summary>A picture at one of its hours, with the average colour of what menus show of it.</summary>
    private sealed record Look(LevelSource Drawn, string Place, SKColor Colour, Lazy<double> Ease)
    {
        public bool IsDark => Colour.Red + Colour.Green + Colour.Blue < 405;

        public static Look Of(LevelSource drawn, LevelBuilder builder, Lazy<double> ease)
        {
            using var preview = SKBitmap.Decode(builder.Preview(drawn));
            using var one = preview.Resize(new SKImageInfo(1, 1), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return new Look(drawn, drawn.Place, one.GetPixel(0, 0), ease);
        }

        public float UnlikenessTo(Look other) =>
            Math.Abs(Colour.Red - other.Colour.Red) + Math.Abs(Colour.Green - other.Colour.Green) + Math.Abs(Colour.Blue - other.Colour.Blue);
    }
}
