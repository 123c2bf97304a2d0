using System.Globalization;
using System.Text.RegularExpressions;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Thinks up all changes that a picture's things allow by their nature; the judge sorts out what does not look good.</summary>
internal sealed partial class Ideas(Scene scene, Painter painter, Stage stage)
{
    private const int LargestThing = 230;

    private readonly List<Change> _changes = [];

    public List<Change> All()
    {
        for (int i = 0; i < scene.Puts.Count; i++)
        {
            var put = scene.Puts[i];
            if (May(put, "change") is false || put.Drawing is "hedgehog" or "shadow" || put.Blend != SKBlendMode.SrcOver) continue;
            var shape = stage[i];
            if (shape.Area == 0) continue;
            bool isSmall = Math.Max(shape.Box.Width, shape.Box.Height) * Stage.Cell <= LargestThing;
            if (isSmall) AddPlaces(i);
            AddColours(i);
            AddParts(i);
            if (isSmall) AddElsewhen(i);
        }
        return _changes;
    }

    private static bool? May(Put put, string what) =>
        put.MayNot.Contains(what) || put.MayNot.Contains("change") ? false : put.May.Contains(what) ? true : null;

    private void AddPlaces(int i)
    {
        var put = scene.Puts[i];
        bool carries = Carries(i);
        Put[] all = [.. OwnShadow(i), put];
        if (May(put, "missing") ?? !carries) Add(i, "missing", "", all, []);
        if (put.IsGuest || (May(put, "mirrored") ?? !carries)) Add(i, "mirrored", "", [put], [put with { Matrix = put.Matrix.PreConcat(SKMatrix.CreateScale(-1, 1)) }]);
        if (May(put, "bigger") ?? !carries)
            foreach (float size in new[] { 1.4f, 0.7f })
                Add(i, "bigger", Text(size), [put], [put with { Matrix = put.Matrix.PreConcat(SKMatrix.CreateScale(size, size)) }]);
        if (May(put, "moved") ?? !carries)
        {
            int width = stage[i].Box.Width * Stage.Cell;
            if (width <= 90)
                foreach (int way in new[] { -1, 1 })
                {
                    float x = way * MathF.Max(width * 0.95f, 40);
                    Add(i, "moved", Text(x), all, [.. all.Select(p => p with { Matrix = SKMatrix.CreateTranslation(x, 0).PreConcat(p.Matrix) })]);
                }
        }
    }

    private bool Carries(int i)
    {
        for (int j = 0; j < scene.Puts.Count; j++)
        {
            if (j == i || stage[j].Area == 0 || scene.Puts[j].IsGuest) continue;
            if (Math.Max(stage[j].Box.Width, stage[j].Box.Height) * Stage.Cell > 400) continue;
            if (j > i && Support(j) == i) return true;
        }
        return false;
    }

    /// <summary>What a thing stands on or hangs from.</summary>
    private int Support(int j)
    {
        var at = scene.Puts[j].Matrix;
        int x = (int)at.TransX / Stage.Cell, y = (int)at.TransY / Stage.Cell;
        return stage.At(x, y, j);
    }

    private IEnumerable<Put> OwnShadow(int i)
    {
        var put = scene.Puts[i];
        float width = stage[i].Box.Width * Stage.Cell;
        for (int j = 0; j < i; j++)
        {
            var other = scene.Puts[j];
            if (other.Drawing != "shadow") continue;
            if (Math.Abs(other.Matrix.TransX - put.Matrix.TransX) < width * 0.35f && Math.Abs(other.Matrix.TransY - put.Matrix.TransY) < 16) yield return other;
        }
    }

    private static readonly string[] Natural =
        ["fur", "skin", "wood", "bark", "stone", "leaf", "snow", "ice", "sand", "grass", "sea", "water", "face", "beak", "wall", "floor", "rock", "bush", "kelp", "pane", "far", "near", "path", "seam", "shade", "edge", "line"];

    private void AddColours(int i)
    {
        var put = scene.Puts[i];
        if (May(put, "colour") is false) return;
        var own = Colours.ParseList(put.Colours);
        foreach (var (name, fallback) in Variables(put))
        {
            if (name.EndsWith("-l") || name.EndsWith("-d") || !Colours.TryParse(fallback, out _)) continue;
            string now = own.GetValueOrDefault(name) ?? scene.Palette.GetValueOrDefault(name) ?? fallback;
            if (!Colours.TryParse(scene.Palette.GetValueOrDefault(now, now), out var colour)) continue;
            var wardrobe = Natural.Contains(name) ? Worn(name) : Worn(null);
            var fitting = wardrobe.Where(w => Math.Abs(Lightness(w.Colour) - Lightness(colour)) < 45 && Distance(w.Colour, colour) > 90)
                .OrderBy(w => Math.Abs(Lightness(w.Colour) - Lightness(colour))).Take(2);
            foreach (var (value, _) in fitting)
                Add(i, "colour", $"{name}:{value}", [put], [put with { Colours = $"{put.Colours};{name}:{value}" }]);
        }
    }

    private static float Lightness(SKColor c) => 0.3f * c.Red + 0.59f * c.Green + 0.11f * c.Blue;

    private static double Distance(SKColor a, SKColor b) => Sprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red);

    private List<(string Value, SKColor Colour)> Worn(string? variable)
    {
        var worn = new Dictionary<SKColor, string>();
        foreach (var put in scene.Puts.Concat(scene.Elsewhen))
            foreach (var (name, value) in Colours.ParseList(put.Colours))
            {
                if (name.EndsWith("-l") || name.EndsWith("-d")) continue;
                if (variable is null ? Natural.Contains(name) : name != variable) continue;
                if (Colours.TryParse(scene.Palette.GetValueOrDefault(value, value), out var colour)) worn.TryAdd(colour, value);
            }
        return [.. worn.Select(w => (w.Value, w.Key))];
    }

    // An optional part that is there may go or be exchanged for one in the same place; one that is not there may come.
    private void AddParts(int i)
    {
        var put = scene.Puts[i];
        if (May(put, "detail") is false) return;
        var own = Colours.ParseList(put.Colours);
        List<(string Name, Silhouette Area)> there = [], absent = [];
        foreach (var (name, fallback) in Variables(put))
        {
            string now = own.GetValueOrDefault(name) ?? scene.Palette.GetValueOrDefault(name) ?? fallback;
            if (now is not ("none" or "inline")) continue;
            var alone = Part(put, name);
            if (alone.Area > 0) (now == "inline" ? there : absent).Add((name, alone));
        }
        foreach (var (name, area) in there)
        {
            var others = absent.Where(a => Overlap(a.Area, area) > 0.25).ToList();
            if (others.Count == 0) Add(i, "detail", $"{name}:none", [put], [put with { Colours = $"{put.Colours};{name}:none" }]);
            foreach (var other in others)
            {
                string how = $"{name}:none;{other.Name}:inline";
                Add(i, "shape", how, [put], [put with { Colours = $"{put.Colours};{how}" }]);
            }
        }
        foreach (var (name, area) in absent)
            if (!there.Any(t => Overlap(t.Area, area) > 0.25))
                Add(i, "detail", $"{name}:inline", [put], [put with { Colours = $"{put.Colours};{name}:inline" }]);
    }

    private static double Overlap(Silhouette a, Silhouette b)
    {
        int both = 0;
        for (int y = a.Box.Top; y < a.Box.Bottom; y++)
            for (int x = a.Box.Left; x < a.Box.Right; x++)
                if (a.Has(x, y) && b.Has(x, y)) both++;
        return both / (double)Math.Max(1, Math.Min(a.Area, b.Area));
    }

    // What a variable switches on and off.
    private Silhouette Part(Put put, string name) =>
        stage.Compare(put with { Colours = $"{put.Colours};{name}:none" }, put with { Colours = $"{put.Colours};{name}:inline" });

    private void AddElsewhen(int i)
    {
        var put = scene.Puts[i];
        int n = 0;
        foreach (var other in scene.Elsewhen)
        {
            n++;
            if (other.Blend != SKBlendMode.SrcOver || other.Drawing is "shadow" or "hedgehog") continue;
            if (Math.Abs(other.Matrix.TransX - put.Matrix.TransX) > 40 || Math.Abs(other.Matrix.TransY - put.Matrix.TransY) > 16) continue;
            var shape = stage.Cut(other);
            float ratio = shape.Area / (float)stage[i].Area;
            if (ratio is < 0.4f or > 2.5f) continue;
            if (other.File != put.File && !Carries(i)) Add(i, "shape", $"={n}", [put], [other]);
            else if (other.File == put.File && other.Colours != put.Colours && other.Matrix == put.Matrix) Add(i, "colour", $"={n}", [put], [put with { Colours = other.Colours }]);
        }
    }

    private void Add(int i, string kind, string how, IReadOnlyList<Put> before, IReadOnlyList<Put> after) => _changes.Add(new Change(i, kind, how, before, after));

    private static string Text(float v) => v.ToString("0.##", CultureInfo.InvariantCulture);

    private Dictionary<string, string> Variables(Put put)
    {
        var found = new Dictionary<string, string>();
        foreach (Match match in Variable().Matches(painter.Source(put))) found.TryAdd(match.Groups[1].Value, match.Groups[2].Value);
        return found;
    }

    [GeneratedRegex(@"var\(--([a-z0-9-]+)\s*(?:,\s*([^()\s]+))?\s*\)")]
    private static partial Regex Variable();
}
