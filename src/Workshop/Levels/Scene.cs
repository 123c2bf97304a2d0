using Twinsight.Workshop.Levels.Maker;
using Twinsight.Workshop.Pieces;

namespace Twinsight.Workshop.Levels;

/// <summary>A picture at one hour: its light, and everything that stands in it, from back to front.</summary>
/// <param name="Palette">The hour's named colours.</param>
public sealed record Scene(
    string Name, SceneLight Light, IReadOnlyDictionary<string, string> Palette,
    IReadOnlyList<Put> Puts, IReadOnlyList<Difference> Differences)
{
    /// <summary>Whether the finished picture is turned as in a mirror. The puts stay as they were drawn.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>Whether its things are painted one by one, on no ground: then a shadow is a colour of its own.</summary>
    public bool IsCutOut { get; init; }

    /// <summary>The square that stands for the picture in menus, as it was drawn.</summary>
    public SKRectI Preview { get; init; }

    /// <summary>All that can be seen of the scene, in its units.</summary>
    public SKRectI Canvas { get; init; } = Painter.Full;

    /// <summary>Which picture of the picture-pieces game it is; 0 for a level.</summary>
    public int Number { get; init; }

    /// <summary>What a picture of that game consists of besides its background, from back to front.</summary>
    public IReadOnlyList<Part> Parts { get; init; } = [];

    /// <summary>The scene with the level's differences, drawn or made.</summary>
    public static Scene Read(LevelSource level) => level.Seed == 0 ? new SceneReader(level).Read() : new LevelMaker(level).Make(level.Seed, level.Difficulty);

    /// <summary>The scene without differences, but with the guests that a made level may have.</summary>
    public static Scene ReadAll(LevelSource level) => new SceneReader(level) { IsMade = true }.Read();
}

/// <summary>The light of a scene: every derived colour, shadow and haze comes from these.</summary>
/// <param name="Light">What the sun or lamp adds at the upper left of things.</param>
/// <param name="Shade">The cool colour of shadows.</param>
/// <param name="Haze">What far things fade into.</param>
/// <param name="Tint">What every colour is multiplied with, by <paramref name="TintAmount"/>.</param>
/// <param name="SunX">Where the shadow of a thing one pixel high ends, to the right.</param>
/// <param name="SunY">Where the shadow of a thing one pixel high ends, downwards.</param>
public sealed record SceneLight(SKColor Light, SKColor Shade, SKColor Haze, SKColor Tint, float TintAmount, float SunX, float SunY);

/// <summary>One drawing at its place in a scene.</summary>
/// <param name="Difference">Number of the difference that it belongs to, or -1 when both pictures always show it.</param>
/// <param name="New">Of a difference's drawings: true for what the changed picture shows, false for what the other one shows.</param>
public sealed record Put(
    string File, SKMatrix Matrix, string? Colours, PutLook Look, SKBlendMode Blend, int Difference, bool New)
{
    /// <summary>The kinds of changes that a made level may do with it, although it would not dare to by itself.</summary>
    public string May { get; init; } = "";

    /// <summary>The kinds of changes that no made level does with it.</summary>
    public string MayNot { get; init; } = "";

    /// <summary>The kinds of changes that a drawn level of another hour does with it.</summary>
    public string Drawn { get; init; } = "";

    /// <summary>Only made levels show it, and each only a few of its kind.</summary>
    public bool IsGuest { get; init; }

    /// <summary>Number of the part that it belongs to, or -1 for the background.</summary>
    public int Part { get; init; } = -1;

    /// <summary>Where it stands or hangs.</summary>
    public SKPoint At => new(Matrix.TransX, Matrix.TransY);

    public string Drawing => Path.GetFileNameWithoutExtension(File);
}

/// <summary>How the scene's light falls on a drawing; a group hands these values to its children.</summary>
/// <param name="Haze">0 near, 0.3 to 0.5 far away.</param>
/// <param name="Form">Strength of the common light and shade on its form; 0 for sky and ground.</param>
/// <param name="Cast">Strength of its shadow on the ground.</param>
/// <param name="Reflect">Strength of its mirror image in water.</param>
/// <param name="Lit">1 for what shines by itself and ignores the scene's tint.</param>
public sealed record PutLook(float Haze, float Form, float Cast, float Reflect, float Opacity, float Lit);

/// <summary>One difference of a level: the things that only picture <paramref name="Side"/> (A or B) shows.</summary>
public sealed record Difference(string Name, char Side, string Kind)
{
    /// <summary>How likely a player is to find it, in percent, as far as it was judged: only what made levels choose is.</summary>
    public int Ease { get; init; } = 100;

    /// <summary>From its name, such as "goose_1"; the lowest are shown first where not all are.</summary>
    public int Number => int.TryParse(Name.AsSpan(Name.LastIndexOf('_') + 1), out int number) ? number : 0;
}
