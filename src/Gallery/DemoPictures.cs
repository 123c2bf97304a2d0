using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Gallery;

/// <summary>The game's own pictures for pages that need some, as they came with the program, and a few painted on the spot.</summary>
internal static class DemoPictures
{
    private const int Width = 800;

    private static readonly Lazy<LevelLists> Lists = new(static () => new LevelLists(Path.Combine(AppContext.BaseDirectory, "levels")));

    /// <summary>Whether something plain stands for the levels' own pictures: for who compares pages, which no new drawing shall change.</summary>
    public static bool ArePlain { get; set; }

    /// <summary>The picture of a level as it hangs in a frame. Two came with the program; of the next ones there are only squares.</summary>
    public static Texture Level(int number = 0)
    {
        if (ArePlain) return PaintPlain(number, new SKImageInfo(Width, Width * 2 / 3));
        var first = Lists.Value.Catalogue.First;
        if (number >= first.Count) return Preview(number);
        return LevelPictures.ReadPreview(File.ReadAllBytes(PathOf(CatalogueLevel.Folder + first[number].Name + ".zip")), Width);
    }

    /// <summary>The square picture that stands for a level in menus, 400 × 400.</summary>
    public static Texture Preview(int number = 0) => ReadPreviews([Lists.Value.Packs[0][number]])[0];

    /// <summary>Those of the first levels.</summary>
    /// <param name="colors">"color", or "gray" as for levels that can't be played yet.</param>
    public static IReadOnlyList<Texture> Previews(string colors = "color") => ReadPreviews(Lists.Value.Packs[0], colors);

    /// <summary>An icon as a picture that a server would send.</summary>
    public static Texture OfIcon(string name)
    {
        const int size = 400;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        using var paint = new SKPaint { IsAntialias = true };
        Picture? picture = name.StartsWith("cup-", StringComparison.Ordinal) ? Drawings.Get("cups/" + name) : Icons.Get(name);
        if (picture is { } icon) icon.Draw(surface.Canvas, new SKRect(0, 0, icon.Size.X, icon.Size.Y), new SKRect(0, 0, size, size), paint);
        return new Texture(surface.Snapshot());
    }

    /// <summary>A wooden frame to be drawn in nine parts.</summary>
    public static Texture Frame()
    {
        using var surface = SKSurface.Create(new SKImageInfo(96, 96));
        var canvas = surface.Canvas;
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (color, inset, radius) in new (uint, float, float)[] { (0xFFC08A58, 0, 24), (0xFFF0C9A0, 4, 20), (0xFFDDA877, 16, 12),
            (0xFFFFF7EE, 20, 8) })
        {
            paint.Color = new SKColor(color);
            canvas.DrawRoundRect(inset, inset, 96 - inset * 2, 96 - inset * 2, radius, radius, paint);
        }
        return new Texture(surface.Snapshot()) { Border = new(30) };
    }

    private static Texture[] ReadPreviews(CatalogueLevel[] levels, string colors = "color")
    {
        if (ArePlain) return [.. levels.Select((_, number) => PaintPlain(number, new SKImageInfo(400, 400), isGray: colors == "gray"))];
        using var package = new QVRPackageParser();
        string file = PathOf($"previews/{colors}/prints0.qvr");
        if (!package.Initialize(file)) throw new InvalidOperationException($"The levels' small pictures can't be read from '{file}'.");
        return [.. levels.Select(level => Texture.Decode(package.ResourceBytes(CatalogueLevel.Folder + level.Name)))];
    }

    /// <summary>The sun over a hill, for each level in other colours.</summary>
    private static Texture PaintPlain(int number, SKImageInfo size, bool isGray = false)
    {
        using var surface = SKSurface.Create(size);
        using var paint = new SKPaint { IsAntialias = true };
        float hue = number * 70 % 360, saturation = isGray ? 15 : 45;
        surface.Canvas.Clear(SKColor.FromHsv(hue, saturation, 90));
        paint.Color = SKColor.FromHsv(isGray ? hue : (hue + 120) % 360, saturation, 60);
        surface.Canvas.DrawCircle(size.Width * 0.4f, size.Height * 1.3f, size.Width * 0.6f, paint);
        paint.Color = SKColor.FromHsv(isGray ? hue : 50, saturation, 100);
        surface.Canvas.DrawCircle(size.Width * 0.75f, size.Height * 0.25f, size.Width * 0.1f, paint);
        return new Texture(surface.Snapshot());
    }

    /// <summary>Where a file lies that came with the program.</summary>
    public static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, "android", file);
}
