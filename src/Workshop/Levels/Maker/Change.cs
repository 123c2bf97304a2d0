using System.Globalization;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Something that one picture of a made level may show differently.</summary>
/// <param name="Thing">The thing's number in the scene's painting order.</param>
/// <param name="Kind">As in the guide for hand-made differences: missing, mirrored, moved, bigger, colour, shape or detail.</param>
/// <param name="How">How far it moves, how many times as big it gets, its new colours and parts, or "=" and the number of what comes instead.</param>
/// <param name="Before">What changes or goes: the thing at the end, and before it what belongs to it,
/// when that is a drawing of its own: its shadow, its mirror image in water.</param>
/// <param name="After">What is there instead.</param>
public sealed record Change(int Thing, string Kind, string How, IReadOnlyList<Put> Before, IReadOnlyList<Put> After)
{
    /// <summary>Every pixel that changes, on the canvas as it was drawn.</summary>
    public SKRectI Box { get; init; }

    /// <summary>How strongly it calls, see <see cref="Maker.Loudness"/>.</summary>
    public int Loudness { get; init; }

    /// <summary>How likely a player is to find it, see <see cref="Maker.Ease"/>.</summary>
    public int Ease { get; init; }

    /// <summary>Whether it tells nothing: the same thing in another colour or size.</summary>
    public bool IsPlain => IsPlainKind(Kind);

    /// <inheritdoc cref="IsPlain"/>
    public static bool IsPlainKind(string kind) => kind is "colour" or "bigger";

    public static Change Of(Scene scene, int thing, string kind, string how)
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
            _ when how.StartsWith('=') => new(thing, kind, how, images, [InPlaceOf(put, scene.Puts[int.Parse(how[1..], CultureInfo.InvariantCulture)])]),
            _ => new(thing, kind, how, images, [.. images.Select(p => p with { Colours = $"{p.Colours};{how}" })]),
        };
    }

    private static Put InPlaceOf(Put put, Put other) => other with
    {
        Matrix = SKMatrix.CreateTranslation(put.Matrix.TransX - other.Matrix.TransX, put.Matrix.TransY - other.Matrix.TransY).PreConcat(other.Matrix),
        Look = put.Look,
    };

    private static bool IsShadowOf(Put shadow, Put thing) => shadow.Drawing == "shadow" && IsBelow(shadow, thing);

    // The same drawing upside down, as wet sand shows it.
    private static bool IsImageOf(Put image, Put thing) => image.File == thing.File && image.Matrix.ScaleY * thing.Matrix.ScaleY < 0 && IsBelow(image, thing);

    // What another hour shows there is not its own.
    private static bool IsBelow(Put one, Put thing) => (thing.IsGuest || !one.IsGuest)
        && Math.Abs(one.Matrix.TransX - thing.Matrix.TransX) <= 24 && Math.Abs(one.Matrix.TransY - thing.Matrix.TransY) <= 16;

    /// <summary>The scene as both pictures show it.</summary>
    public IEnumerable<Put> Without(Scene scene) => scene.Puts.Where(p => !p.IsGuest || Before.Contains(p));

    /// <summary>The scene with this change.</summary>
    public IEnumerable<Put> With(Scene scene) => scene.Puts.SelectMany((p, i) => i == Thing ? After : p.IsGuest || Before.Contains(p) ? [] : new[] { p });

    /// <summary>The scene with neither.</summary>
    public IEnumerable<Put> Emptied(Scene scene) => scene.Puts.Where(p => !p.IsGuest && !Before.Contains(p));

    public override string ToString() => $"{Thing} {Kind} {How}".TrimEnd();
}
