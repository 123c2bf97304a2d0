using Svg.Skia;
using Twinsight.Framework.Net.ContentSystem;

namespace Twinsight.Workshop;

/// <summary>Packs drawings in the format in which the game's features expect pictures from a server.</summary>
public static class PicturePackage
{
    /// <summary>The name of a picture that is alone in its package.</summary>
    public const string OnlyName = "texture";

    private const int UsualSize = 384;

    /// <summary>The ids of the trophy cabinet's cups and medals on the asset server, with the drawings or icons that show them.</summary>
    public static IReadOnlyList<(string Asset, string Icon)> Awards { get; } =
    [
        .. Enumerable.Range(1, 12).Select(month => ($"dc_award_{month}", $"cup-{month:00}")),
        .. new[] { "gold", "silver", "bronze", "copper" }.Select(metal => ($"slots_default_{metal}", $"medal-{metal}")),
    ];

    /// <param name="pictures">The name of each picture, and the file with its drawing.</param>
    public static byte[] Create(IEnumerable<(string Name, string File)> pictures) =>
        Create(pictures.Select(static picture => (picture.Name, picture.File, UsualSize)));

    /// <param name="pictures">The name and file of each picture, and the number of pixels of its longer side, a multiple of 4.</param>
    public static byte[] Create(IEnumerable<(string Name, string File, int Size)> pictures)
    {
        var writer = new QVRPackageWriter(compress: true);
        foreach (var (name, file, size) in pictures) writer.AddResource(name, () => PvrWriter.Write(Draw(file, size)));
        return writer.ToArray();
    }

    /// <summary>Creates a package with one picture.</summary>
    public static byte[] Create(string name, SKBitmap picture)
    {
        var writer = new QVRPackageWriter(compress: true);
        writer.AddResource(name, () => PvrWriter.Write(picture));
        return writer.ToArray();
    }

    /// <param name="size">The number of pixels of the longer side, a multiple of 4.</param>
    public static SKBitmap Draw(string file, int size)
    {
        using var svg = new SKSvg();
        var drawing = svg.Load(file) ?? throw new InvalidDataException($"The drawing '{file}' can't be read.");
        var box = drawing.CullRect;
        float scale = size / Math.Max(box.Width, box.Height);
        var picture = new SKBitmap(Side(box.Width), Side(box.Height));
        using var canvas = new SKCanvas(picture);
        canvas.Clear();
        canvas.Scale(picture.Width / box.Width, picture.Height / box.Height);
        canvas.Translate(-box.Left, -box.Top);
        canvas.DrawPicture(drawing);
        return picture;

        int Side(float length) => Math.Max(1, (int)MathF.Round(length * scale / 4)) * 4;
    }
}
