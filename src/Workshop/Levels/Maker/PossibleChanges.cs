namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Lists every change that is possible with a picture's things. <see cref="ChangeEvaluator"/> removes those that don't look good.</summary>
internal sealed class PossibleChanges(Scene scene, Painter painter, SceneStructure structure)
{
    // Larger things are scenery or main characters: their colours and parts may change, but they are never moved, resized, mirrored, replaced or removed.
    private const int LargestThing = 230;

    // Sizes change by about half, because players don't notice less.
    private static readonly string[] Sizes = ["1.5", "0.65"];

    // The minimum vertical distance by which a floating thing moves: 29 px in a small window.
    private const int ShortestWayUp = 80;

    // The gap between a moved thing and its old place.
    private const int GapToOldPlace = 6;

    // Materials keep their colour, unless the scene itself uses other colours for them elsewhere.
    private static readonly HashSet<string> Materials =
    [
        "apple", "bark", "beak", "beam", "bush", "edge", "face", "far", "floor", "fluff", "foam", "fruit", "fur", "grass", "ice", "iron", "kelp", "leaf",
        "line", "marble", "near", "needle", "out", "pane", "path", "ripe", "rock", "root", "sand", "sea", "seam", "shade", "skin", "snow", "stone", "wall",
        "water", "weed", "wood",
    ];

    private readonly List<Change> _changes = [];

    public List<Change> All()
    {
        for (int i = 0; i < scene.Puts.Count; i++)
        {
            var put = scene.Puts[i];
            if (structure[i].Area == 0 || structure[i].IsSparse || put.IsGuest && structure[i].Size > LargestThing || GetPermission(put, "change") == false) continue;
            if (put.IsGuest && structure.FindObjection(i) is not null)
            {
                // This change is never used, but reports the objection to the developer who added the guest.
                Add(i, "missing");
                continue;
            }
            if (structure[i].Size <= LargestThing)
            {
                AddPlaces(i);
                AddReplacements(i);
            }
            AddColours(i);
            AddParts(i);
        }
        return _changes;
    }

    private static bool? GetPermission(Put put, string kind) => put.ForbiddenChanges.Contains(kind) || put.ForbiddenChanges.Contains("change")
        ? false
        : put.AllowedChanges.Contains(kind) ? true : null;

    private void Add(int thing, string kind, string how = "")
    {
        if (GetPermission(scene.Puts[thing], kind) != false) _changes.Add(Change.Create(scene, thing, kind, how));
    }

    private void AddPlaces(int i)
    {
        var put = scene.Puts[i];
        bool isFree = !structure.CarriesSomething(i);
        if (GetPermission(put, "missing") ?? isFree) Add(i, "missing");
        if (GetPermission(put, "mirrored") ?? isFree && structure.HasVisibleDirection(i)) Add(i, "mirrored");
        if (GetPermission(put, "bigger") ?? isFree && scene.Puts.Count(other => !other.IsGuest && other != put && other.File == put.File) < LevelRules.Crowd)
        {
            foreach (string size in Sizes) Add(i, "bigger", size);
        }
        if (GetPermission(put, "moved") ?? isFree && !structure[i].IsAiry && !(structure.FindSupport(i) is >= 0 and var support && structure[support].IsSparse))
        {
            // Only the developer knows where a shelf or a roof begins, so a standing thing needs permission to move.
            if (structure.GetPosture(i) == Posture.Standing && put.AllowedChanges.Contains("moved"))
                foreach (var (right, down) in structure.FindLedges(i)) Add(i, "moved", $"{right},{down}");
            if (structure.GetPosture(i) != Posture.Afloat) return;
            // Things move by more than their own size, so that the new place is beside the old one. Players would have to measure to find a shorter move.
            int width = structure[i].Box.Width * SceneStructure.Cell + GapToOldPlace,
                height = Math.Max(ShortestWayUp, structure[i].Box.Height * SceneStructure.Cell + GapToOldPlace);
            foreach (int way in new[] { -1, 1 })
            {
                Add(i, "moved", $"0,{way * height}");
                foreach (int up in new[] { -1, 1 }) Add(i, "moved", $"{way * width},{up * ShortestWayUp}");
            }
        }
    }

    // Adds replacements: things drawn for the same place at another hour, and for a guest also other guests that stand, sit or fly in the same way.
    private void AddReplacements(int i)
    {
        var put = scene.Puts[i];
        bool isInvited = put.AllowedChanges.Contains("come");
        int guests = 0;
        for (int k = 1; k < scene.Puts.Count; k++)
        {
            int n = (i + k) % scene.Puts.Count;
            var other = scene.Puts[n];
            if (!other.IsGuest || other.File == put.File || other.Blend != SKBlendMode.SrcOver || other.Drawing is "shadow" or "hedgehog") continue;
            bool isSamePlace = Math.Abs(other.Matrix.TransX - put.Matrix.TransX) <= 20 && Math.Abs(other.Matrix.TransY - put.Matrix.TransY) <= 10;
            // A swimming guest can't replace a bird. On the ground, where things cast shadows, any standing guest can replace another, but a branch only
            // carries guests that were placed there.
            bool areGuests = isInvited && other.AllowedChanges.Contains("come") && structure.GetPosture(i) == structure.GetPosture(n)
                && structure.FindSupport(i) == structure.FindSupport(n)
                && (structure.GetPosture(i) != Posture.Standing || put.Look.Cast > 0 && other.Look.Cast > 0);
            // Two things of another hour may exist there together, so neither can replace the other.
            if (put.IsGuest && !isInvited && !other.AllowedChanges.Contains("come")) continue;
            if (!isSamePlace && (!areGuests || guests == 2)) continue;
            double ratio = structure.FindSolidPart(other).Area / (double)structure[i].Area;
            if (ratio is < 0.5 or > 2 || structure.CarriesSomething(i)) continue;
            Add(i, "shape", $"={n}");
            if (!isSamePlace) guests++;
        }
    }

    private void AddColours(int i)
    {
        var coloured = new List<(string Name, SKColor Colour)>();
        foreach (var (name, now) in painter.Variables(scene.Puts[i]))
        {
            if (IsShadeOf(name) || !Colours.TryParse(now, out var colour)) continue;
            if (!Materials.Contains(name)) coloured.Add((name, colour));
            var tried = new List<SKColor> { colour };
            foreach (var (other, value) in GetUsedColours(Materials.Contains(name) ? name : null).OrderBy(w => Math.Abs(Light(w.Key) - Light(colour))))
            {
                // A new colour must have a similar lightness but another hue, differ from those already added, and look different to colour-blind players too.
                if (Math.Abs(Light(other) - Light(colour)) > 50 || tried.Any(t => GetContrast(t, other) < 80) || GetHueDistance(colour, other) < 45
                    || ColourBlindness.All.Any(blindness => blindness.Contrast(colour, other) < 9)) continue;
                tried.Add(other);
                Add(i, "colour", $"{name}:{value}");
                if (tried.Count > 3) break;
            }
        }
        // A thing with several colours can also exchange them among its parts.
        if (coloured.Count is > 1 and < 6 && coloured.DistinctBy(c => c.Colour).Count() > 1)
            Add(i, "colour", string.Join(';', coloured.Select((c, n) => $"{c.Name}:{Colours.Text(coloured[(n + 1) % coloured.Count].Colour)}")));
    }

    private static bool IsShadeOf(string name) => name.EndsWith("-l", StringComparison.Ordinal) || name.EndsWith("-d", StringComparison.Ordinal);

    private static float Light(SKColor c) => 0.3f * c.Red + 0.59f * c.Green + 0.11f * c.Blue;

    private static double GetContrast(SKColor a, SKColor b) => DifferenceSprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red);

    // Returns the distance of two colours at equal lightness, because red and pale red are the same colour to players.
    private static double GetHueDistance(SKColor a, SKColor b)
    {
        float lighter = Light(a) - Light(b);
        return DifferenceSprite.ContrastOf((int)(a.Blue - b.Blue - lighter), (int)(a.Green - b.Green - lighter), (int)(a.Red - b.Red - lighter));
    }

    // Returns the colours that the scene uses for one variable, or for all variables that aren't materials.
    private Dictionary<SKColor, string> GetUsedColours(string? variable)
    {
        var worn = new Dictionary<SKColor, string>();
        foreach (var put in scene.Puts)
            foreach (var (name, value) in Colours.ParseList(put.Colours))
                if (!IsShadeOf(name) && (variable is null ? !Materials.Contains(name) : name == variable)
                    && Colours.TryParse(scene.Palette.GetValueOrDefault(value, value), out var colour))
                    worn.TryAdd(colour, value);
        return worn;
    }

    // An optional part can disappear, appear, or be replaced by another one in the same place.
    private void AddParts(int i)
    {
        var put = scene.Puts[i];
        var parts = painter.Variables(put).Where(v => v.Value is "none" or "inline" && !Materials.Contains(v.Key)).ToDictionary();
        var linked = AddPartGroups(i, parts);
        var areas = OptionalParts.AreasOf(painter, put, parts.Keys, parts.Keys.Except(linked));
        foreach (var (name, area) in areas)
        {
            if (area.Area == 0) continue;
            var rivals = areas.Where(a => parts[a.Key] != parts[name] && OptionalParts.OccupySamePlace(a.Value, area)).Select(a => a.Key).ToList();
            if (rivals.Count == 0) Add(i, "detail", $"{name}:{(parts[name] == "none" ? "inline" : "none")}");
            else if (parts[name] == "inline")
                foreach (string rival in rivals) Add(i, "shape", $"{name}:none;{rival}:inline");
        }
    }

    // Parts that the scene switches together anywhere, such as open and closed eyes, only change as a group.
    private HashSet<string> AddPartGroups(int i, Dictionary<string, string> parts)
    {
        var looks = _partGroups.Select(look => look.Where(part => parts.ContainsKey(part.Key)).ToDictionary()).Where(look => look.Count > 1).ToList();
        var linked = looks.SelectMany(look => look.Keys).ToHashSet();
        var usual = painter.Variables(scene.Puts[i] with { Colours = null });
        foreach (var look in looks.Append([]))
        {
            string how = string.Join(';', linked.Select(name => (name, value: look.GetValueOrDefault(name) ?? usual[name])).Where(p => p.value != parts[p.name])
                .Select(p => $"{p.name}:{p.value}"));
            if (how.Length > 0 && !_changes.Any(c => c.Thing == i && c.How == how)) Add(i, "shape", how);
        }
        return linked;
    }

    // The groups of parts that the scene switches together, and the opposite of what the hour's palette switches.
    private readonly List<Dictionary<string, string>> _partGroups =
    [
        .. scene.Puts.Select(p => Colours.ParseList(p.Colours))
            .Append(scene.Palette.ToDictionary(v => v.Key, v => v.Value switch { "none" => "inline", "inline" => "none", _ => v.Value }))
            .Select(list => list.Where(v => v.Value is "none" or "inline").ToDictionary()).Where(look => look.Count > 1),
    ];
}
