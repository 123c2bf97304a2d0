namespace Twinsight.Studio;

/// <summary>Paints the backgrounds and the moving things of the errands, the short scenes in which animals bring something.</summary>
public static class ErrandsCommand
{
    public const string Help = """
        errands [name]...                      paint the scenes of the animals' errands again, or only the places and drawings with these names
        """;

    // The size of a scene in its own units, and the pixels per unit. Backgrounds are as sharp as levels on the screen. Things need more pixels, because the
    // game also shows them enlarged.
    private const int Width = 580, Height = 370;
    private const float PlaceFineness = 2.1f, ThingFineness = 3;

    // The first drawing whose name begins with this starts the foreground, which hides things that come out of the ground.
    private const string Front = "front";

    private static readonly string[] Hours = ["day", "evening"];

    private static readonly SceneLight Day = new(new SKColor(0xfff0c8), new SKColor(0x4a3c80), SKColors.White, SKColors.White, 0, 0, 0);

    /// <summary>Paints the scenes with the given names, or all of them, and returns the exit code.</summary>
    public static int Run(string[] names)
    {
        try
        {
            string art = Path.Combine(ArtFolder.Root, "art"), sources = Path.Combine(art, "errands"), folder = Path.Combine(art, "drawings", "errands");
            Directory.CreateDirectory(folder);
            foreach (string file in Chosen(Path.Combine(sources, "places"), "*.xml"))
                foreach (string hour in Hours) PaintPlace(file, hour, Path.Combine(folder, $"{Path.GetFileNameWithoutExtension(file)}-{hour}"));
            // Things that animals bring glow by themselves, so they get less shading.
            foreach (var (kind, form) in new[] { ("things", 0.6f), ("brought", 0.25f) })
                foreach (string file in Chosen(Path.Combine(sources, kind), "*.svg"))
                    PaintThing(file, form, Path.Combine(folder, Path.GetFileNameWithoutExtension(file)));
            return 0;
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }

        IEnumerable<string> Chosen(string from, string kind) => Directory.EnumerateFiles(from, kind)
            .Where(file => names.Length == 0 || names.Contains(Path.GetFileNameWithoutExtension(file)));
    }

    private static void PaintPlace(string file, string hour, string to)
    {
        var scene = Scene.Read(new LevelSource(Path.GetFileNameWithoutExtension(file), file, hour)) with { Canvas = new SKRectI(0, 0, Width, Height) };
        using var painter = new Painter(scene, fineness: PlaceFineness);
        var behind = scene.Puts.TakeWhile(static put => !put.Drawing.StartsWith(Front, StringComparison.Ordinal)).ToList();
        var front = scene.Puts.Skip(behind.Count).ToList();
        Save(painter.Paint(painter.Frame, behind), to + ".jpg", SKEncodedImageFormat.Jpeg, 86);
        if (front.Count == 0) return;
        float top = front.Min(put => painter.Bounds(put).Top);
        var area = painter.Frame with { Top = (int)(top * PlaceFineness) };
        Save(painter.Paint(area, front, SKColors.Transparent), $"{to}-{Front}.webp", SKEncodedImageFormat.Webp, 86);
    }

    private static void PaintThing(string file, float form, string to)
    {
        var put = new Put(file, SKMatrix.Identity, null, new DrawingLight(0, form, 0, 0, 1, 0), SKBlendMode.SrcOver, -1, false);
        var box = SKRectI.Ceiling(Drawing.FindBox(File.ReadAllText(file)));
        using var painter = new Painter(new Scene("", Day, new Dictionary<string, string>(), [put], []) { Canvas = box }, fineness: ThingFineness);
        Save(painter.Paint(painter.Frame, [put], SKColors.Transparent), to + ".webp", SKEncodedImageFormat.Webp, 88);
    }

    private static void Save(SKBitmap picture, string file, SKEncodedImageFormat format, int quality)
    {
        using (picture)
        using (var data = picture.Encode(format, quality))
            File.WriteAllBytes(file, data.ToArray());
    }
}
