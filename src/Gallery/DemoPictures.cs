using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Gallery;

/// <summary>Pictures for the gallery's pages: some come with the program, some are painted at runtime.</summary>
internal static class DemoPictures
{
    private const int Width = 800;

    private static readonly Lazy<LevelLists> Lists = new(static () => new LevelLists(Path.Combine(AppContext.BaseDirectory, "levels")));

    /// <summary>Whether simple painted pictures replace the levels' own, so that new level art doesn't change the results of screenshot tests.</summary>
    public static bool ArePlain { get; set; }

    /// <summary>Returns a level's picture as shown in a frame. The first two levels have a full picture; later ones only have their square preview.</summary>
    public static Texture Level(int number = 0)
    {
        if (ArePlain) return PaintPlain(number, new SKImageInfo(Width, Width * 2 / 3));
        var first = Lists.Value.Catalogue.First;
        if (number >= first.Count) return Preview(number);
        return LevelPictures.ReadPreview(File.ReadAllBytes(PathOf(CatalogueLevel.Folder + first[number].Name + ".zip")), Width);
    }

    /// <summary>Returns a level's square preview for menus, 400 × 400.</summary>
    public static Texture Preview(int number = 0) => ReadPreviews([Lists.Value.Packs[0][number]])[0];

    /// <summary>Returns the square previews of the first levels.</summary>
    /// <param name="colors">"color", or "gray" for locked levels.</param>
    public static IReadOnlyList<Texture> Previews(string colors = "color") => ReadPreviews(Lists.Value.Packs[0], colors);

    /// <summary>Draws an icon into a texture, like a picture received from a server.</summary>
    public static Texture DrawIcon(string name)
    {
        const int size = 400;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        using var paint = new SKPaint { IsAntialias = true };
        Picture? picture = name.StartsWith("cup-", StringComparison.Ordinal) ? Drawings.Get("cups/" + name) : Icons.Get(name);
        if (picture is { } icon) icon.Draw(surface.Canvas, new SKRect(0, 0, icon.Size.X, icon.Size.Y), new SKRect(0, 0, size, size), paint);
        return new Texture(surface.Snapshot());
    }

    /// <summary>Paints a wooden frame for nine-part drawing.</summary>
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

    /// <summary>Paints a sun over a hill, in colours that depend on the level.</summary>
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

    /// <summary>Returns the full path of a content file that comes with the program.</summary>
    public static string PathOf(string file) => Path.Combine(AppContext.BaseDirectory, "android", file);
}
