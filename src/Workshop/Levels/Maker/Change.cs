using System.Globalization;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>A possible difference between the two pictures of a generated level.</summary>
/// <param name="Thing">The index of the thing in the scene's painting order.</param>
/// <param name="Kind">The kind of difference, as for drawn levels: missing, mirrored, moved, bigger, colour, shape or detail.</param>
/// <param name="How">The details: the distance that the thing moves, its new size as a factor, its new colours and parts, or "=" with the index of its
/// replacement.</param>
/// <param name="Before">The drawings that change or disappear: the thing at the end, and before it its shadow and its reflection in water, if these are
/// separate drawings.</param>
/// <param name="After">The drawings that replace them.</param>
public sealed record Change(int Thing, string Kind, string How, IReadOnlyList<Put> Before, IReadOnlyList<Put> After)
{
    /// <summary>The area of all changed pixels, on the canvas before it is mirrored.</summary>
    public SKRectI Box { get; init; }

    /// <summary>How noticeable the change is, see <see cref="Maker.Noticeability"/>.</summary>
    public int Noticeability { get; init; }

    /// <summary>How likely players are to find the change, see <see cref="Maker.EaseEstimator"/>.</summary>
    public int Ease { get; init; }

    /// <summary>Whether only the thing's colour or size changes, which is less interesting than other changes.</summary>
    public bool IsPlain => IsPlainKind(Kind);

    /// <inheritdoc cref="IsPlain"/>
    public static bool IsPlainKind(string kind) => kind is "colour" or "bigger";

    public static Change Create(Scene scene, int thing, string kind, string how)
    {
        var put = scene.Puts[thing];
        Put[] images = [.. scene.Puts.Take(thing).Where(p => IsImageOf(p, put)), put],
            all = [.. scene.Puts.Take(thing).Where(p => IsShadowOf(p, put)), .. images];
        float Number(int i = 0) => float.Parse(how.Split(',')[i], CultureInfo.InvariantCulture);
        return kind switch
        {
            "missing" => new(thing, kind, how, [.. scene.Puts.Where(p => IsShadowOf(p, put) || IsImageOf(p, put)), put], []),
            "mirrored" => new(thing, kind, how, images, [.. images.Select(p => p with { Matrix = p.Matrix.PreConcat(SKMatrix.CreateScale(-1, 1)) })]),
            "moved" => new(thing, kind, how, all,
                [.. all.Select(p => p with { Matrix = SKMatrix.CreateTranslation(Number(), Number(1)).PreConcat(p.Matrix) })]),
            "bigger" => new(thing, kind, how, images,
                [.. images.Select(p => p with { Matrix = p.Matrix.PreConcat(SKMatrix.CreateScale(Number(), Number())) })]),
            _ when how.StartsWith('=') => new(thing, kind, how, images, [MoveToPlaceOf(put, scene.Puts[int.Parse(how[1..], CultureInfo.InvariantCulture)])]),
            _ => new(thing, kind, how, images, [.. images.Select(p => p with { Colours = $"{p.Colours};{how}" })]),
        };
    }

    private static Put MoveToPlaceOf(Put put, Put other) => other with
    {
        Matrix = SKMatrix.CreateTranslation(put.Matrix.TransX - other.Matrix.TransX, put.Matrix.TransY - other.Matrix.TransY).PreConcat(other.Matrix),
        Look = put.Look,
    };

    private static bool IsShadowOf(Put shadow, Put thing) => shadow.Drawing == "shadow" && IsBelow(shadow, thing);

    // Whether a drawing is the thing's reflection: the same drawing upside down, as on wet sand.
    private static bool IsImageOf(Put image, Put thing) => image.File == thing.File && image.Matrix.ScaleY * thing.Matrix.ScaleY < 0 && IsBelow(image, thing);

    // Shadows and reflections that only exist at another hour don't belong to a thing of this hour.
    private static bool IsBelow(Put one, Put thing) => (thing.IsGuest || !one.IsGuest)
        && Math.Abs(one.Matrix.TransX - thing.Matrix.TransX) <= 24 && Math.Abs(one.Matrix.TransY - thing.Matrix.TransY) <= 16;

    /// <summary>Returns the scene's things before the change.</summary>
    public IEnumerable<Put> GetThingsBefore(Scene scene) => scene.Puts.Where(p => !p.IsGuest || Before.Contains(p));

    /// <summary>Returns the scene's things after the change.</summary>
    public IEnumerable<Put> GetThingsAfter(Scene scene) =>
        scene.Puts.SelectMany((p, i) => i == Thing ? After : p.IsGuest || Before.Contains(p) ? [] : new[] { p });

    /// <summary>Returns the scene's things without those that the change affects, and without their replacements.</summary>
    public IEnumerable<Put> GetOtherThings(Scene scene) => scene.Puts.Where(p => !p.IsGuest && !Before.Contains(p));

    public override string ToString() => $"{Thing} {Kind} {How}".TrimEnd();
}
