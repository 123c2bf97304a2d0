using Twinsight.Workshop.Levels.Maker;
using Twinsight.Workshop.Pieces;

namespace Twinsight.Workshop.Levels;

/// <summary>A picture at one hour: its light, and everything in it, from back to front.</summary>
/// <param name="Palette">The named colours of the hour.</param>
public sealed record Scene(
    string Name, SceneLight Light, IReadOnlyDictionary<string, string> Palette,
    IReadOnlyList<Put> Puts, IReadOnlyList<Difference> Differences)
{
    /// <summary>Whether the finished picture is mirrored. The drawings keep their original positions.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>Whether the scene's things are painted one by one on a transparent background, where shadows need a colour of their own.</summary>
    public bool IsCutOut { get; init; }

    /// <summary>The square that menus show as the picture's preview, before the picture is mirrored.</summary>
    public SKRectI Preview { get; init; }

    /// <summary>The visible part of the scene, in its units.</summary>
    public SKRectI Canvas { get; init; } = Painter.FullArea;

    /// <summary>The picture's number in the picture-pieces game; 0 for a level.</summary>
    public int Number { get; init; }

    /// <summary>The parts of a picture in the picture-pieces game, without its background, from back to front.</summary>
    public IReadOnlyList<PicturePart> Parts { get; init; } = [];

    /// <summary>Reads the scene with the level's differences, drawn or generated.</summary>
    public static Scene Read(LevelSource level) =>
        level.Seed == 0 ? new SceneReader(level).Read() : new LevelMaker(level).Generate(level.Seed, level.Difficulty);

    /// <summary>Reads the scene without differences, but with the guests that a generated level may show.</summary>
    public static Scene ReadWithGuests(LevelSource level) => new SceneReader(level) { IsForGeneratedLevel = true }.Read();
}

/// <summary>The light of a scene, from which all derived colours, shadows and haze are calculated.</summary>
/// <param name="Light">The colour that the sun or a lamp adds at the upper left of things.</param>
/// <param name="Shade">The cool colour of shadows.</param>
/// <param name="Haze">The colour into which distant things fade.</param>
/// <param name="Tint">The colour with which all others are multiplied, as strongly as <paramref name="TintAmount"/> says.</param>
/// <param name="SunX">How far the shadow of a thing one pixel high reaches to the right.</param>
/// <param name="SunY">How far the shadow of a thing one pixel high reaches downwards.</param>
public sealed record SceneLight(SKColor Light, SKColor Shade, SKColor Haze, SKColor Tint, float TintAmount, float SunX, float SunY);

/// <summary>A drawing at its place in a scene.</summary>
/// <param name="Difference">The index of the difference to which the drawing belongs; -1 if both pictures always show it.</param>
/// <param name="New">For a difference: true if the changed picture shows the drawing, false if the other one does.</param>
public sealed record Put(
    string File, SKMatrix Matrix, string? Colours, DrawingLight Look, SKBlendMode Blend, int Difference, bool New)
{
    /// <summary>The kinds of changes that generated levels may make to the drawing although they usually wouldn't.</summary>
    public string AllowedChanges { get; init; } = "";

    /// <summary>The kinds of changes that generated levels must not make to the drawing.</summary>
    public string ForbiddenChanges { get; init; } = "";

    /// <summary>The kinds of changes that the drawn level of another hour makes to the drawing.</summary>
    public string DrawnChanges { get; init; } = "";

    /// <summary>Whether the drawing is a guest: only generated levels can show it, and each shows only a few guests.</summary>
    public bool IsGuest { get; init; }

    /// <summary>The index of the part to which the drawing belongs; -1 for the background.</summary>
    public int Part { get; init; } = -1;

    /// <summary>The position at which the drawing stands or hangs.</summary>
    public SKPoint Position => new(Matrix.TransX, Matrix.TransY);

    public string Drawing => Path.GetFileNameWithoutExtension(File);
}

/// <summary>How the scene's light affects a drawing. Groups pass these values on to their children.</summary>
/// <param name="Haze">How far the drawing fades into the haze: 0 for near things, 0.3 to 0.5 for distant ones.</param>
/// <param name="Form">The strength of the common light and shade on the drawing's form; 0 for sky and ground.</param>
/// <param name="Cast">The strength of the drawing's shadow on the ground.</param>
/// <param name="Reflect">The strength of the drawing's reflection in water.</param>
/// <param name="Lit">1 for things that glow by themselves and ignore the scene's tint.</param>
public sealed record DrawingLight(float Haze, float Form, float Cast, float Reflect, float Opacity, float Lit);

/// <summary>A difference of a level: things that only picture <paramref name="Side"/> (A or B) shows.</summary>
public sealed record Difference(string Name, char Side, string Kind)
{
    /// <summary>How likely players are to find the difference, in percent. Only known for generated levels; 100 in drawn ones.</summary>
    public int Ease { get; init; } = 100;

    /// <summary>The number in the name, such as 1 in "goose_1". Levels that show fewer differences use the lowest numbers.</summary>
    public int Number => int.TryParse(Name.AsSpan(Name.LastIndexOf('_') + 1), out int number) ? number : 0;
}
