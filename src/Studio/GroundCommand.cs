namespace Twinsight.Studio;

/// <summary>Paints the landscape behind all pages, in separate parts that the game combines to fit each window.</summary>
public static class GroundCommand
{
    public const string Help = """
        ground                                 paint the landscape behind all pages again
        """;

    private const int Height = 200;

    private static readonly string[] Hours = ["day", "night"];

    // The far hills are blurry and need fewer pixels than the animals in the corners.
    private static (int Width, float Fineness) SizeOf(string part) => part == "far" ? (1600, 1) : (460, 2);

    /// <summary>Paints all parts and returns the exit code.</summary>
    public static int Run()
    {
        try
        {
            string folder = Path.Combine(ArtFolder.Root, "art", "ground");
            foreach (string file in Directory.EnumerateFiles(Path.Combine(folder, "places"), "*.xml"))
                foreach (string hour in Hours) Paint(file, hour, Path.Combine(folder, $"{Path.GetFileNameWithoutExtension(file)}-{hour}.webp"));
            return 0;
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    private static void Paint(string file, string hour, string to)
    {
        string part = Path.GetFileNameWithoutExtension(file);
        var (width, fineness) = SizeOf(part);
        var scene = Scene.Read(new LevelSource(part, file, hour)) with { Canvas = new SKRectI(0, 0, width, Height), IsCutOut = true };
        using var painter = new Painter(scene, fineness: fineness);
        using var picture = painter.Paint(painter.Frame, scene.Puts, SKColors.Transparent);
        using var data = picture.Encode(SKEncodedImageFormat.Webp, 88);
        File.WriteAllBytes(to, data.ToArray());
    }
}
