namespace Twinsight.Studio;

/// <summary>Continues the ladder after the levels that stand in the catalogue. Those are never touched: players are somewhere among them.</summary>
/// <remarks>
/// Difficulty comes in waves: a little more in every stage, an easier level after a hard one, and at the end a drawn one, as
/// long as there are any. In between come made levels, each as unlike its neighbours as the pictures allow.
/// </remarks>
internal sealed class LadderMaker
{
    // So many choices of differences may be bad before another picture gets its turn.
    private const int Attempts = 5;

    // So many are compared with what players have met before.
    private const int Choice = 12;

    // What differed in a picture's last level is still remembered, what did in the one before a little.
    private const int LastRepeats = 8, EarlierRepeats = 3;

    // Where the ladder stops getting harder, and until where two dark pictures never follow each other.
    private const int Hardest = 240, Bright = 100;

    private readonly List<Look> _looks;
    private readonly HashSet<string> _used;
    private readonly List<(Look Look, bool IsMirrored)> _ladder = [];
    private readonly Dictionary<string, List<HashSet<(string, float, float)>>> _met = [];

    public LadderMaker(LevelCatalogue catalogue, string levelsFolder, LevelBuilder builder)
    {
        _looks = [.. LevelSource.All(levelsFolder).Select(drawn => Look.Of(drawn, builder))];
        _used = [.. catalogue.All.Select(level => level.Name)];
        foreach (var level in new[] { catalogue.Tutorial }.Concat(catalogue.Ladder))
        {
            var source = LevelSource.Parse(level.Name, levelsFolder) ?? throw new InvalidDataException($"there is no level '{level.Name}'");
            _ladder.Add((_looks.Find(look => look.Drawn.Picture == source.Picture)!, source.IsMirrored));
            Meet(_ladder[^1].Look, source);
        }
        // Nobody shall buy what comes along anyway.
        _looks.RemoveAll(look => catalogue.Premium.Any(level => level.Name == look.Drawn.Name));
    }

    /// <summary>Adds one level and returns it.</summary>
    /// <param name="isGood">Asked about every made level: another choice of differences may be better.</param>
    public CatalogueLevel Next(Func<LevelSource, bool> isGood)
    {
        int index = _ladder.Count;
        var place = StagePlace.Of(index);
        // From 0 to 1. The end of a stage is a treat.
        float wave = place.IsLast ? -0.02f : 0.16f * place.Place / place.Length - 0.08f + (place.Place % 2 == 0 ? -0.05f : 0.05f);
        float difficulty = Math.Clamp(0.05f + 0.8f * MathF.Pow(Math.Min(1, index / (float)Hardest), 0.7f) + wave, 0.05f, 1);

        var recent = _ladder.TakeLast(CatalogueRules.Others).Select(level => level.Look.Picture).ToHashSet();
        var looks = _looks.Where(look => !recent.Contains(look.Picture)).OrderByDescending(Fits).ToList();
        var source = place.IsLast ? looks.Select(look => look.Drawn).FirstOrDefault(level => !_used.Contains(level.Name)) : null;
        source ??= looks.SelectMany(look => Choices(look, difficulty)).FirstOrDefault(isGood)
            ?? throw new InvalidDataException($"no picture gives a good level {index}");

        _used.Add(source.Name);
        _ladder.Add((looks.Find(look => look.Drawn.Picture == source.Picture)!, source.IsMirrored));
        Meet(_ladder[^1].Look, source);
        int differences = Math.Clamp((int)MathF.Round(6 + 8 * difficulty), 5, 12);
        return new CatalogueLevel
        {
            Name = source.Name,
            Difficulty = difficulty < 0.42f ? Difficulty.Easy : difficulty < 0.65f ? Difficulty.Medium : Difficulty.Hard,
            Differences = differences,
            Seconds = 30 + 10 * (int)MathF.Round(1.2f * differences),
        };
    }

    // Those first that have least in common with what players have met in this picture.
    private IEnumerable<LevelSource> Choices(Look look, float difficulty)
    {
        int last = _ladder.FindLastIndex(level => level.Look == look), first = 1 + _ladder.Count(level => level.Look == look);
        var met = _met.GetValueOrDefault(look.Picture, []);
        return Enumerable.Range(0, Choice)
            .Select(i => look.Drawn with { IsMirrored = last >= 0 && !_ladder[last].IsMirrored, Seed = first + 1000 * i, Difficulty = difficulty })
            .AsParallel().AsOrdered().WithDegreeOfParallelism(4)
            .Select(source => (Source: source, Repeats: Differing(source) is { } things ? Repeats(things, met) : int.MaxValue)).ToList()
            .OrderBy(choice => choice.Repeats).Select(choice => choice.Source).Take(Attempts);
    }

    private static int Repeats(HashSet<(string, float, float)> things, List<HashSet<(string, float, float)>> met)
    {
        int repeats = 0;
        for (int i = 0; i < met.Count; i++)
            repeats += things.Count(met[i].Contains) * (i == met.Count - 1 ? LastRepeats : i == met.Count - 2 ? EarlierRepeats : 1);
        return repeats;
    }

    // The things that differ, told by their places: a picture keeps them at all its hours. Null
    // where there are too few, which whoever is asked about the level finds too.
    private static HashSet<(string, float, float)>? Differing(LevelSource source)
    {
        try
        {
            var scene = Scene.Read(source);
            return [.. scene.Puts.Where(p => p.Difference >= 0 && p.New == (scene.Differences[p.Difference].Kind == "missing"))
                .Select(p => (p.Drawing, p.Matrix.TransX, p.Matrix.TransY))];
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    private void Meet(Look look, LevelSource source)
    {
        if (source.Seed == 0) return;
        if (!_met.TryGetValue(look.Picture, out var met)) _met[look.Picture] = met = [];
        met.Add(Differing(source) ?? []);
    }

    // The picture that was away for longest, at the hour that was, and unlike the levels beside it and above it in the menu.
    private float Fits(Look look)
    {
        int index = _ladder.Count;
        float fits = 10 * (index - _ladder.FindLastIndex(level => level.Look.Picture == look.Picture));
        fits += 5 * Math.Min(60, index - _ladder.FindLastIndex(level => level.Look == look));
        fits += look.UnlikenessTo(_ladder[^1].Look);
        if (index >= 5) fits += look.UnlikenessTo(_ladder[^5].Look) / 2;
        return index < Bright && look.IsDark && _ladder[^1].Look.IsDark ? fits - 1000 : fits;
    }

    /// <summary>A picture at one of its hours, with the average colour of what menus show of it.</summary>
    private sealed record Look(LevelSource Drawn, string Picture, SKColor Colour)
    {
        public bool IsDark => Colour.Red + Colour.Green + Colour.Blue < 405;

        public static Look Of(LevelSource drawn, LevelBuilder builder)
        {
            using var preview = SKBitmap.Decode(builder.Preview(drawn));
            using var one = preview.Resize(new SKImageInfo(1, 1), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            return new Look(drawn, Path.GetFileName(Path.GetDirectoryName(drawn.File)) ?? "", one.GetPixel(0, 0));
        }

        public float UnlikenessTo(Look other) =>
            Math.Abs(Colour.Red - other.Colour.Red) + Math.Abs(Colour.Green - other.Colour.Green) + Math.Abs(Colour.Blue - other.Colour.Blue);
    }
}
