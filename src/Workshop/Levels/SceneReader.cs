/*
 * Turns a scene file into a Scene for the hour that the level asks for. Read collects the names of
 * the hours and the light, then walks the elements recursively in document order. On the way down,
 * a Surroundings record carries position, look and current difference to the children, while
 * finished drawings, differences and parts gather in fields. Those lists go into the returned
 * scene, so a reader serves a single call of Read. For a generated level, the walk also keeps
 * guests and things of other hours, which the finished drawings mark as guests.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Twinsight.Workshop.Pieces;

namespace Twinsight.Workshop.Levels;

/// <summary>Reads a scene file for one hour.</summary>
/// <remarks>
/// An element with <c>at</c> only exists at that hour. A difference belongs to the hour in its own <c>at</c> or in that of a group around it, or else to the
/// first hour. At any other hour it isn't a difference: both pictures show the content of <c>was</c>, or the thing itself.
/// </remarks>
internal sealed partial class SceneReader(LevelSource level)
{
    private static readonly string[] LightAttributes = ["light", "shade", "haze", "tint", "sun", "form", "palette", "preview", "season"];
    private static readonly string[] PlaceAttributes =
        ["at", "x", "y", "s", "sx", "sy", "rot", "flip", "haze", "form", "cast", "reflect", "opacity", "lit", "may", "maynot"];
    // The last folders are for the picture-pieces game, whose pictures can also use drawings of a single level: "museum/knight".
    private static readonly string[] DrawingFolders = ["", "../shared", "../../levels/shared", "../../levels"];
    private static readonly string[] ChangeWords = ["change", "come", "missing", "mirrored", "moved", "bigger", "colour", "shape", "detail"];
    private static readonly string[] PutAttributes = [.. PlaceAttributes, "o", "c", "blend"];
    /// <summary>
    /// Without "o", because a difference isn't a drawing itself: what it shows comes from the
    /// elements inside it.
    /// </summary>
    private static readonly string[] DifferenceAttributes = [.. PlaceAttributes, "name", "side", "kind"];
    /// <summary>
    /// A part may have "o" and be its own drawing, or leave it out and contain drawings.
    /// </summary>
    private static readonly string[] PartAttributes = [.. PutAttributes, .. PartReader.Attributes];

    /// <summary>Whether generated differences will replace the drawn ones.</summary>
    public bool IsForGeneratedLevel { get; init; }

    /// <summary>
    /// Filled in document order, which is the order of painting: a later element covers an earlier
    /// one.
    /// </summary>
    private readonly List<Put> _puts = [];
    private string[] _heroes = [];
    /// <summary>
    /// A drawing refers to its difference by the position in this list, so entries must not be
    /// sorted or removed while reading.
    /// </summary>
    private readonly List<Difference> _differences = [];
    /// <summary>
    /// Must be complete before the walk starts, because an "at" is checked against it. It includes
    /// the first hour, which is named on the root element and not in an element of its own.
    /// </summary>
    private readonly HashSet<string> _hours = [];
    private readonly List<PicturePart> _parts = [];
    private int _number;

    /// <summary>The values that an element inherits from the elements around it.</summary>
    private sealed record Surroundings(SKMatrix Matrix, DrawingLight Look, string Hour, int Difference, bool New)
    {
        public string AllowedChanges { get; init; } = "";

        public string ForbiddenChanges { get; init; } = "";

        public string DrawnChanges { get; init; } = "";

        /// <summary>
        /// The index in the list of parts, or -1 outside of parts. AddPart also uses it to notice a
        /// part within a part.
        /// </summary>
        public int Part { get; init; } = -1;

        /// <summary>Whether the element exists here; false if it only exists at another hour, or in the changed picture of another hour.</summary>
        public bool IsThere { get; init; } = true;
    }

    public Scene Read()
    {
        // Line information has to be requested here, or the error messages couldn't tell the line
        // of an element.
        var root = XDocument.Load(level.File, LoadOptions.SetLineInfo).Root
            ?? throw new InvalidDataException($"{level.Name}: the scene file is empty");
        CheckAttributes(root, [.. LightAttributes, "event", "hour", "heroes", "number"]);
        // A number above 0 makes this a picture of the picture-pieces game: only then are parts
        // allowed, and the canvas is another one and no preview is read.
        _number = (int)Number(root, "number", 0);
        _heroes = ((string?)root.Attribute("heroes") ?? "").Split(' ');
        string firstHour = (string?)root.Attribute("hour") ?? "";
        _hours.Add(firstHour);
        // Stays null if the level's hour is the first one, whose values are on the root element
        // itself.
        XElement? hour = null;
        foreach (var e in root.Elements("hour"))
        {
            CheckAttributes(e, [.. LightAttributes, "name"]);
            string name = Required(e, "name");
            if (!_hours.Add(name)) throw CreateError(e, $"is the second hour named '{name}'");
            if (name == level.Hour) hour = e;
        }
        if (!_hours.Contains(level.Hour)) throw CreateError(root, $"has no hour '{level.Hour}'");

        // Values that aren't given for this hour are those of the first one.
        string Light(string name, string otherwise) => (string?)hour?.Attribute(name) ?? (string?)root.Attribute(name) ?? otherwise;
        // An attribute counts as a whole: an hour that gives its own tint must repeat both the
        // colour and the amount. Two spaces in a row would yield a third, empty value and thus an
        // error.
        string[] tint = Light("tint", "#ffffff 0").Split(' '), sun = Light("sun", "0.5 0.15").Split(' ');
        if (tint.Length != 2 || sun.Length != 2) throw CreateError(hour ?? root, "needs a colour and a number in tint, and two numbers in sun");
        var light = new SceneLight(
            Colour(root, Light("light", "#fff3d6")), Colour(root, Light("shade", "#4a4474")), Colour(root, Light("haze", "#e9e2d8")),
            Colour(root, tint[0]), Number(root, tint[1]), Number(root, sun[0]), Number(root, sun[1]));
        var palette = Colours.ParseList((string?)root.Attribute("palette"));
        // Unlike the other attributes, the palette is merged by name: an hour lists only the
        // colours that change, and the rest stay as in the first hour.
        foreach (var (name, value) in Colours.ParseList((string?)hour?.Attribute("palette"))) palette[name] = value;

        var look = new DrawingLight(Haze: 0, Form: Number(root, Light("form", "0.5")), Cast: 0, Reflect: 0, Opacity: 1, Lit: 0);
        // Starting with the first hour is what assigns a difference without any "at" to that hour,
        // even while another hour is read.
        AddChildren(root, new Surroundings(SKMatrix.Identity, look, firstHour, -1, false));
        return new Scene(level.Name, light, palette, _puts, _differences)
        {
            IsMirrored = level.IsMirrored,
            Number = _number,
            Parts = _parts,
            Canvas = _number > 0 ? PiecePicture.Canvas : Painter.FullArea,
            Preview = _number > 0 ? default : ReadSquare(hour ?? root, Light("preview", "350 0 900")),
        };
    }

    private void AddChildren(XElement parent, Surroundings around)
    {
        foreach (var e in parent.Elements())
        {
            string kind = e.Name.LocalName;
            // Hours have been read already. They are skipped only directly below the root; deeper
            // in the tree, they count as unknown elements.
            if (kind == "hour" && parent.Parent is null) continue;
            // Checked before elements of other hours are skipped, so a misspelt attribute is
            // reported no matter which hour is read.
            CheckAttributes(e, kind switch
            {
                "put" or "guest" => PutAttributes,
                "diff" => DifferenceAttributes,
                "group" or "was" => PlaceAttributes,
                "piece" or "fx" or "reward" when _number > 0 => PartAttributes,
                _ => throw CreateError(e, "is not allowed here"),
            });
            string? at = (string?)e.Attribute("at");
            if (at is not null && !_hours.Contains(at)) throw CreateError(e, $"has at=\"{at}\", but the scene has only the hours {string.Join(", ", _hours)}");

            // Differences come first, because one of another hour must not be skipped: its content
            // still appears in both pictures. In "was", New becomes false, so its drawings show in
            // the picture without the change.
            if (kind == "diff") AddDifference(e, around, at ?? around.Hour);
            else if (at is not null && at != level.Hour && !IsForGeneratedLevel) continue;
            else if (kind is "piece" or "fx" or "reward") AddPart(e, around);
            else if (kind is "put" or "guest") AddPut(e, Inherit(e, around), kind == "guest");
            else if (kind == "was" && parent.Name.LocalName != "diff") throw CreateError(e, "must be inside a difference");
            else AddChildren(e, Inherit(e, around) with { Hour = at ?? around.Hour, New = around.New && kind != "was" });
        }
    }

    private void AddDifference(XElement e, Surroundings around, string hour)
    {
        // A difference's hour says when it is a difference, not when it exists.
        var here = Inherit(e, around) with { IsThere = around.IsThere };
        if (hour != level.Hour || IsForGeneratedLevel)
        {
            // A difference's own light and shadow keep its box small, so they only apply at the hour to which the difference belongs.
            here = here with { Look = around.Look };
            // The generator gets to know what was drawn by hand: a kind used at this hour becomes
            // forbidden, one used at another hour is only noted as drawn. If the first hour is
            // "day", a "moved" difference without "at" is forbidden for "day" and noted for
            // "night".
            string kind = Required(e, "kind");
            here = hour == level.Hour ? here with { ForbiddenChanges = $"{here.ForbiddenChanges} {kind}" } : here with { DrawnChanges = $"{here.DrawnChanges} {kind}" };
            if (e.Element("was") is { } was)
            {
                // The index of a surrounding difference stays in place, so content nested in a
                // difference of this hour still belongs to that one.
                AddChildren(was, Inherit(was, here));
                // The changed things of the other hour don't exist here, but are kept as possible
                // guests.
                if (IsForGeneratedLevel && hour != level.Hour)
                    foreach (var put in e.Elements("put")) AddPut(put, Inherit(put, here) with { IsThere = false }, false);
            }
            else AddChildren(e, here);
            return;
        }
        // Nesting is refused only here, since a drawing can hold just one index. Differences of
        // other hours have returned above.
        if (around.Difference >= 0) throw CreateError(e, "is inside another difference of the same hour");
        string name = Required(e, "name"), side = Required(e, "side");
        if (!DifferenceName().IsMatch(name)) throw CreateError(e, $"is named '{name}'; a name must be small letters and a number, like owl_1");
        if (side is not ("A" or "B")) throw CreateError(e, "needs side=\"A\" or side=\"B\"");
        _differences.Add(new Difference(name, side[0], Required(e, "kind")));
        // The index is that of the entry just added, so this has to follow the Add.
        AddChildren(e, here with { Difference = _differences.Count - 1, New = true });
    }

    private void AddPart(XElement e, Surroundings around)
    {
        if (around.Part >= 0) throw CreateError(e, "is inside another part of the picture");
        // The reader of parts gets the earlier parts only, as the new one is added after it
        // returns. The two functions let its errors point to this element.
        _parts.Add(PartReader.Read(e, _parts, (name, otherwise) => Number(e, name, otherwise), what => CreateError(e, what)));
        var here = Inherit(e, around) with { Part = _parts.Count - 1 };
        if (e.Attribute("o") is not null) AddPut(e, here, false);
        else AddChildren(e, here);
    }

    private void AddPut(XElement e, Surroundings here, bool isGuest)
    {
        if (isGuest && !(IsForGeneratedLevel && here.IsThere)) return;
        if (!Enum.TryParse((string?)e.Attribute("blend") ?? "SrcOver", true, out SKBlendMode blend)) throw CreateError(e, "has an unknown blend");
        string drawing = Required(e, "o"), folder = Path.GetDirectoryName(Path.GetFullPath(level.File)) ?? "";
        // The first folder that has the file wins, so a drawing next to the scene takes precedence
        // over a shared one of the same name. Full paths matter because loaded drawings are cached
        // by path.
        string? file = DrawingFolders.Select(f => Path.GetFullPath(Path.Combine(folder, f, drawing + ".svg"))).FirstOrDefault(File.Exists);
        if (file is null) throw CreateError(e, $"uses '{drawing}', but neither the scene's folder nor shared/ has {drawing}.svg");
        // A guest was placed for this hour, while things of another hour have to be checked for room.
        if (isGuest) here = here with { AllowedChanges = here.AllowedChanges + " come" };
        if (drawing == "hedgehog" || _heroes.Contains(drawing)) here = here with { ForbiddenChanges = "change" };
        _puts.Add(new Put(file, here.Matrix, (string?)e.Attribute("c"), here.Look, blend, here.Difference, here.New)
        {
            AllowedChanges = here.AllowedChanges, ForbiddenChanges = here.ForbiddenChanges, DrawnChanges = here.DrawnChanges, Part = here.Part,
            IsGuest = isGuest || !here.IsThere,
        });
    }

    /// <summary>
    /// Position and words add up on the way down, while a look value replaces the inherited one:
    /// opacity 0.5 in a group with opacity 0.5 remains 0.5. Once IsThere is false, it stays false
    /// for the whole content. Hour, difference and part pass through unchanged, and callers replace
    /// them where needed.
    /// </summary>
    private Surroundings Inherit(XElement e, Surroundings around) => around with
    {
        Matrix = around.Matrix.PreConcat(ReadMatrix(e)),
        Look = ReadLook(e, around.Look),
        AllowedChanges = $"{around.AllowedChanges} {ReadChanges(e, "may")}",
        ForbiddenChanges = $"{around.ForbiddenChanges} {ReadChanges(e, "maynot")}",
        IsThere = around.IsThere && ((string?)e.Attribute("at") ?? level.Hour) == level.Hour,
    };

    private string ReadChanges(XElement e, string name)
    {
        string text = (string?)e.Attribute(name) ?? "";
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (!ChangeWords.Contains(word)) throw CreateError(e, $"has {name}=\"{word}\"; the allowed words are {string.Join(", ", ChangeWords)}");
        // The text is returned as written, and Inherit joins such texts with spaces, so the lists
        // of words can contain several spaces in a row.
        return text;
    }

    private SKMatrix ReadMatrix(XElement e)
    {
        // Applied to a drawing in the order scale, rotation, shift, so it turns and flips around
        // its own origin, which lands on x and y. With s=2, sx=0.5, flip=1, rot=90, x=100 and
        // y=50, the point (10, 0) becomes (-10, 0), then (0, -10), then (100, 40).
        float s = Number(e, "s", 1), sx = s * Number(e, "sx", 1), sy = s * Number(e, "sy", 1);
        if ((string?)e.Attribute("flip") == "1") sx = -sx;
        return SKMatrix.CreateTranslation(Number(e, "x", 0), Number(e, "y", 0))
            .PreConcat(SKMatrix.CreateRotationDegrees(Number(e, "rot", 0))).PreConcat(SKMatrix.CreateScale(sx, sy));
    }

    private DrawingLight ReadLook(XElement e, DrawingLight above) => new(
        Number(e, "haze", above.Haze), Number(e, "form", above.Form), Number(e, "cast", above.Cast),
        Number(e, "reflect", above.Reflect), Number(e, "opacity", above.Opacity), Number(e, "lit", above.Lit));

    private SKRectI ReadSquare(XElement e, string text)
    {
        string[] parts = text.Split(' ');
        if (parts.Length != 3) throw CreateError(e, $"has preview=\"{text}\"; it must be the left, top and size of a square");
        int size = (int)Number(e, parts[2]);
        var square = SKRectI.Create((int)Number(e, parts[0]), (int)Number(e, parts[1]), size, size);
        // The full area reaches from -50 to 950, so a square of 900 may have its top between -50
        // and 50. Fractions have been cut off before this check.
        if (size < LevelPreview.Size || !Painter.FullArea.Contains(square))
            throw CreateError(e, $"has preview=\"{text}\"; the square must be inside the picture and at least {LevelPreview.Size} px large");
        return square;
    }

    private float Number(XElement e, string name, float otherwise) => (string?)e.Attribute(name) is { } text ? Number(e, text) : otherwise;

    /// <summary>
    /// The invariant culture makes "0.5" mean the same on computers of any language; "0,5" is an
    /// error.
    /// </summary>
    private float Number(XElement e, string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float v) ? v : throw CreateError(e, $"has '{text}' instead of a number");

    private SKColor Colour(XElement e, string text) => Colours.TryParse(text, out var colour)
        ? colour
        : throw CreateError(e, $"has '{text}' instead of a colour like #b5483a");

    private string Required(XElement e, string name) => (string?)e.Attribute(name) ?? throw CreateError(e, $"needs {name}=\"…\"");

    private void CheckAttributes(XElement e, string[] names)
    {
        // Without this check, a misspelt attribute would silently leave its default value in
        // effect.
        foreach (var a in e.Attributes())
            if (!names.Contains(a.Name.LocalName)) throw CreateError(e, $"has the unknown attribute '{a.Name.LocalName}'");
    }

    // The name is also a file name in the level's archive.
    [GeneratedRegex("^[a-z][a-z0-9-]*_[0-9]+$")]
    private static partial Regex DifferenceName();

    private InvalidDataException CreateError(XElement e, string what) =>
        new($"{level.Name}: {Path.GetFileName(level.File)}, line {((IXmlLineInfo)e).LineNumber}: <{e.Name.LocalName}> {what}");
}
