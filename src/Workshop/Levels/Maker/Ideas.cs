namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Thinks up every change that a picture's things allow by their nature. The judge sorts out what does not look good.</summary>
internal sealed class Ideas(Scene scene, Painter painter, Stage stage)
{
    // What is larger is scenery, or a hero: its colours and parts may change, but it stays where it is.
    private const int LargestThing = 230;

    // Materials keep their colour, unless the scene itself paints them differently elsewhere.
    private static readonly HashSet<string> Materials =
    [
        "bark", "beak", "bush", "edge", "face", "far", "floor", "fur", "grass", "ice", "iron", "kelp", "leaf", "line", "marble", "near", "out",
        "pane", "path", "rock", "sand", "sea", "seam", "shade", "skin", "snow", "stone", "wall", "water", "wood",
    ];

    private readonly List<Change> _changes = [];

    public List<Change> All()
    {
        for (int i = 0; i < scene.Puts.Count; i++)
        {
            var put = scene.Puts[i];
            if (stage[i].Area == 0 || put.IsGuest && stage[i].Size > LargestThing || Rights(put, "change") == false) continue;
            if (put.IsGuest && stage.Objection(i) is not null)
            {
                // Only to tell whoever invited it.
                Add(i, "missing");
                continue;
            }
            if (stage[i].Size <= LargestThing)
            {
                AddPlaces(i);
                AddStandIns(i);
            }
            AddColours(i);
            AddParts(i);
        }
        return _changes;
    }

    private static bool? Rights(Put put, string kind) => put.MayNot.Contains(kind) || put.MayNot.Contains("change") ? false : put.May.Contains(kind) ? true : null;

    private void Add(int thing, string kind, string how = "")
    {
        if (Rights(scene.Puts[thing], kind) != false) _changes.Add(Change.Of(scene, thing, kind, how));
    }

    private void AddPlaces(int i)
    {
        var put = scene.Puts[i];
        bool isFree = !stage.CarriesSomething(i);
        if (Rights(put, "missing") ?? isFree) Add(i, "missing");
        if (Rights(put, "mirrored") ?? isFree) Add(i, "mirrored");
        if (Rights(put, "bigger") ?? isFree)
        {
            Add(i, "bigger", "1.4");
            Add(i, "bigger", "0.7");
        }
        if (Rights(put, "moved") ?? isFree)
        {
            // By nearly its own size: the ring around both places still stands on the thing.
            int width = (int)(stage[i].Box.Width * Stage.Cell * 0.85f), height = (int)(stage[i].Box.Height * Stage.Cell * 0.85f);
            Add(i, "moved", $"{width},0");
            Add(i, "moved", $"{-width},0");
            Add(i, "moved", $"0,{height}");
            Add(i, "moved", $"0,{-height}");
        }
    }

    // A guest that was drawn for the same place. Two that belong to another hour may have been there together.
    private void AddStandIns(int i)
    {
        var put = scene.Puts[i];
        for (int n = 0; n < scene.Puts.Count; n++)
        {
            var other = scene.Puts[n];
            if (!other.IsGuest || put.IsGuest && !put.May.Contains("come") && !other.May.Contains("come") || other.File == put.File || other.Blend != SKBlendMode.SrcOver || other.Drawing is "shadow" or "hedgehog") continue;
            if (Math.Abs(other.Matrix.TransX - put.Matrix.TransX) > 40 || Math.Abs(other.Matrix.TransY - put.Matrix.TransY) > 16) continue;
            double ratio = stage.Cut(other).Area / (double)stage[i].Area;
            if (ratio is > 0.4 and < 2.5 && !stage.CarriesSomething(i)) Add(i, "shape", $"={n}");
        }
    }

    private void AddColours(int i)
    {
        var coloured = new List<(string Name, SKColor Colour)>();
        foreach (var (name, now) in Variables(scene.Puts[i]))
        {
            if (IsShadeOf(name) || !Colours.TryParse(now, out var colour)) continue;
            if (!Materials.Contains(name)) coloured.Add((name, colour));
            var tried = new List<SKColor> { colour };
            foreach (var (other, value) in Worn(Materials.Contains(name) ? name : null).OrderBy(w => Math.Abs(Light(w.Key) - Light(colour))))
            {
                // About equally light, no two that look alike, and none that only some eyes can tell from the old one.
                if (Math.Abs(Light(other) - Light(colour)) > 50 || tried.Any(t => Unlike(t, other) < 80) || ColourBlindEyes.All.Any(eyes => eyes.Contrast(colour, other) < 9)) continue;
                tried.Add(other);
                Add(i, "colour", $"{name}:{value}");
                if (tried.Count > 3) break;
            }
        }
        // The parts of a motley thing change their colours with each other.
        if (coloured.Count is > 1 and < 6 && coloured.DistinctBy(c => c.Colour).Count() > 1)
            Add(i, "colour", string.Join(';', coloured.Select((c, n) => $"{c.Name}:{Colours.Text(coloured[(n + 1) % coloured.Count].Colour)}")));
    }

    private static bool IsShadeOf(string name) => name.EndsWith("-l", StringComparison.Ordinal) || name.EndsWith("-d", StringComparison.Ordinal);

    private static float Light(SKColor c) => 0.3f * c.Red + 0.59f * c.Green + 0.11f * c.Blue;

    private static double Unlike(SKColor a, SKColor b) => Sprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red);

    // The colours that the scene gives to its things: to one variable, or to all that are no material.
    private Dictionary<SKColor, string> Worn(string? variable)
    {
        var worn = new Dictionary<SKColor, string>();
        foreach (var put in scene.Puts)
            foreach (var (name, value) in Colours.ParseList(put.Colours))
                if (!IsShadeOf(name) && (variable is null ? !Materials.Contains(name) : name == variable) && Colours.TryParse(scene.Palette.GetValueOrDefault(value, value), out var colour))
                    worn.TryAdd(colour, value);
        return worn;
    }

    // An optional part may go, or come, or make room for another in the same place.
    private void AddParts(int i)
    {
        var put = scene.Puts[i];
        var parts = Variables(put).Where(v => v.Value is "none" or "inline").ToList();
        // Without the others: they may cover it.
        string bare = put.Colours + string.Concat(parts.Select(p => $";{p.Key}:none"));
        List<(string Name, Silhouette Area)> there = [], away = [];
        foreach (var (name, now) in parts)
        {
            var part = stage.Compare(put with { Colours = bare }, put with { Colours = $"{bare};{name}:inline" });
            if (part.Area > 0) (now == "inline" ? there : away).Add((name, part));
        }
        foreach (var (name, area) in there)
        {
            var others = away.Where(a => a.Area.Overlaps(area)).ToList();
            if (others.Count == 0) Add(i, "detail", $"{name}:none");
            foreach (var other in others) Add(i, "shape", $"{name}:none;{other.Name}:inline");
        }
        foreach (var (name, area) in away)
            if (!there.Any(t => t.Area.Overlaps(area))) Add(i, "detail", $"{name}:inline");
    }

    // Every variable of a drawing, with what it is now.
    private Dictionary<string, string> Variables(Put put)
    {
        var own = Colours.ParseList(put.Colours);
        var variables = new Dictionary<string, string>();
        foreach (var (name, fallback) in Colours.Variables(painter.Source(put)))
        {
            string now = own.GetValueOrDefault(name) ?? scene.Palette.GetValueOrDefault(name) ?? fallback;
            variables.TryAdd(name, scene.Palette.GetValueOrDefault(now, now));
        }
        return variables;
    }
}
