using System.IO.Compression;
using System.Text;

namespace Twinsight.Tests;

/// <summary>Tiny pictures made of squares for the game of picture pieces, and the list that contains them.</summary>
public static class SmallPictures
{
    /// <summary>The size of each picture. Its groups are numbered 1, 2 and 10, and the file contains them in another order.</summary>
    public const int Groups = 3, PiecesEach = 2, Pieces = Groups * PiecesEach;

    private static readonly byte[] Bundle = Pack(CreatePicture());

    /// <summary>Adds pictures to a server, by default four tiny ones. The first one is the tutorial.</summary>
    public static void Serve(FakeServer server, IReadOnlyList<byte[]>? pictures = null)
    {
        pictures ??= [Bundle, Bundle, Bundle, Bundle];
        int count = pictures.Count;
        for (int i = 1; i <= count; i++) server.Files[PathOf(i) + ".bundle"] = pictures[i - 1];
        var package = new QVRPackageWriter(compress: true);
        string levels = string.Join(',', Enumerable.Range(2, count - 1).Select(i => $$"""{"url":"{{PathOf(i)}}","v":1}"""));
        package.AddResource("levels_art", () => Encoding.UTF8.GetBytes($$"""{"levels":[{{levels}}]}"""));
        server.Files["/versions/2.7.0/levels_art.qvr"] = package.ToArray();
        server.Files["/versions/2.7.0/levels_art.qvr.version"] = "1"u8.ToArray();
    }

    public static string PathOf(int picture) => $"/paintpairs/0/{picture}/level";

    /// <summary>Returns a picture with three groups of pieces, and a fourth group that contains only an effect.</summary>
    public static BundleNode CreatePicture()
    {
        var top = new BundleNode { name = "Small", level = new BundleInfo { number = 7, date = 2026, artist = "ab", name = "Small" } };
        top.children.Add(new BundleNode { name = "Background", children = [CreateSquare("sky", 0, 0, "big", 700)] });
        var lines = new BundleNode { name = "Lines" };
        top.children.Add(lines);
        int number = 1;
        foreach (int group in new[] { 2, 10, 1 })
        {
            var places = new BundleNode { name = $"Group {group}" };
            for (int i = 0; i < PiecesEach; i++, number++)
            {
                var place = CreateSquare($"{number}_square", number * 120 - 420, number, "small", 300 + number * 130);
                place.piece = new BundlePiece { number = number, idByTime = "-t" };
                places.children.Add(place);
            }
            var glow = CreateSquare($"{number}_glow_FX", 0, 90 + group, "small", 200);
            // A glow has an id in the same form as a piece.
            glow.piece = new BundlePiece { number = number, idByTime = "-glow" };
            places.children.Add(glow);
            lines.children.Add(CreateSquare($"Line Group {group}", 0, 80, "small", 700));
            top.children.Add(places);
        }
        top.children.Add(new BundleNode { name = "Group 3", children = [CreateSquare("1_only_fx", 100, 95, "small", 100)] });
        top.children.Add(new BundleNode { name = "Additional", children = [CreateSquare("bird", 0, 99, "small", 1000)] });
        return top;
    }

    public static byte[] Pack(BundleNode? tree)
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            if (tree != null) Add(zip, "template.json", Encoding.UTF8.GetBytes(new RuntimeJsonProvider().ToJson(tree)));
            Add(zip, "images/big.png", Paint(1000, 1400, SKColors.SkyBlue));
            Add(zip, "images/small.png", Paint(100, 100, SKColors.Coral));
        }
        return stream.ToArray();
    }

    private static BundleNode CreateSquare(string name, float x, int order, string picture, float y) =>
        new() { name = name, x = x, y = y, order = order, picture = picture };

    private static byte[] Paint(int width, int height, SKColor color)
    {
        using var picture = new SKBitmap(width, height);
        picture.Erase(color);
        using var encoded = picture.Encode(SKEncodedImageFormat.Png, 90);
        return encoded.ToArray();
    }

    private static void Add(ZipArchive zip, string name, byte[] bytes)
    {
        using var entry = zip.CreateEntry(name).Open();
        entry.Write(bytes);
    }
}
