namespace Twinsight.Studio;

/// <summary>Paints the landscape on which all pages stand, in the parts from which the game puts it together for each window.</summary>
public static class GroundCommand
{
    public const string Help = """
        ground                                 paint the landscape behind all pages anew
        """;

    // What is far away is soft; who sits in a corner has a face.
    private static (int Width, int Height, float Fineness) SizeOf(string part) => part switch
    {
        "lens" => (512, 512, 1),
        "far" => (1600, 200, 1),
        _ => (460, 200, 2),
    };

    /// <summary>The exit code.</summary>
    public static int Run()
    {
        try
        {
            string folder = Path.Combine(ArtFolder.Root, "art", "ground");
            foreach (string file in Directory.EnumerateFiles(Path.Combine(folder, "places"), "*.xml"))
                foreach (var source in LevelSource.OfScene(file)) Paint(source, folder);
            return 0;
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    private static void Paint(LevelSource source, string folder)
    {
        string part = Path.GetFileNameWithoutExtension(source.File);
        var (width, height, fineness) = SizeOf(part);
        var scene = Scene.Read(source) with { Canvas = new SKRectI(0, 0, width, height), IsCutOut = true };
        using var painter = new Painter(scene, fineness: fineness);
        using var picture = painter.Paint(painter.Frame, scene.Puts, SKColors.Transparent);
        using var data = picture.Encode(SKEncodedImageFormat.Webp, 88);
        File.WriteAllBytes(Path.Combine(folder, (source.Hour.Length > 0 ? $"{part}-{source.Hour}" : part) + ".webp"), data.ToArray());
    }
}
