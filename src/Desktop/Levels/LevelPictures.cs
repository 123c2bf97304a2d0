/*
 * Reads a level's archive, a zip with a layout in level.json and one image per piece, entirely
 * from memory. Read decodes all pieces into textures, which the instance then owns until Dispose.
 * ReadPreview takes only the background and hands its texture to the caller. Both find the images
 * through the layout, and a missing entry ends in an InvalidDataException.
 */
using System.IO.Compression;

namespace Twinsight.Desktop.Levels;

/// <summary>The pieces of a level's two pictures, read from its archive.</summary>
internal sealed class LevelPictures : IDisposable
{
    private LevelPictures(List<(Slot Place, Texture Picture)> pieces) => Pieces = pieces;

    /// <summary>From back to front.</summary>
    public IReadOnlyList<(Slot Place, Texture Picture)> Pieces { get; }

    /// <summary>What only one of the pictures shows.</summary>
    public IEnumerable<Slot> Differences => Pieces.Select(p => p.Place).Where(p => IsOf(p, 0) != IsOf(p, 1));

    /// <summary>Whether the first (0) or second (1) picture shows a piece.</summary>
    public static bool IsOf(Slot piece, int picture) => piece.layer != (picture == 0 ? Layers.BMiddle : Layers.AMiddle);

    public static LevelPictures Read(byte[] archive)
    {
        using var zip = Open(archive);
        // The sort is stable, so pieces between background and top keep their order from the
        // layout. The spread decodes everything before the archive is closed.
        return new([.. LayoutOf(zip).OrderBy(p => p.layer == Layers.BG ? 0 : p.layer == Layers.Top ? 2 : 1).Select(p => (p, Texture.Decode(ImageOf(zip, p))))]);
    }

    /// <summary>A small picture of the level, at least as wide as is asked for.</summary>
    public static Texture ReadPreview(byte[] archive, int width)
    {
        using var zip = Open(archive);
        using var data = SKData.CreateCopy(ImageOf(zip, LayoutOf(zip).Find(p => p.layer == Layers.BG) ?? throw new InvalidDataException("The level has no background.")));
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("The level's background is no picture that can be read.");
        // The codec can scale only to certain sizes while decoding, so ask for the one it offers:
        // width 400 of a 1600 pixel background requests a scale of 0.25.
        var size = codec.GetScaledDimensions((float)width / codec.Info.Width);
        using var bitmap = SKBitmap.Decode(codec, new SKImageInfo(size.Width, size.Height));
        return new Texture(SKImage.FromBitmap(bitmap));
    }

    public void Dispose()
    {
        foreach (var (_, picture) in Pieces) picture.Dispose();
    }

    private static ZipArchive Open(byte[] archive) => new(new MemoryStream(archive));

    private static List<Slot> LayoutOf(ZipArchive zip)
    {
        using var text = new StreamReader(new MemoryStream(BytesOf(zip, "level.json")));
        // A layout that parses to null counts as one without pieces: Read then returns an empty
        // level, while ReadPreview throws.
        return new RuntimeJsonProvider().FromJson<PsdLevel>(text.ReadToEnd())?.skins.slots ?? [];
    }

    /// <summary>
    /// The layer decides the extension: a piece "cat" on the top layer is read from images/cat.png.
    /// </summary>
    private static byte[] ImageOf(ZipArchive zip, Slot piece) => BytesOf(zip, $"images/{piece.name}.{(piece.layer == Layers.BG ? "jpg" : "png")}");

    private static byte[] BytesOf(ZipArchive zip, string name)
    {
        using var entry = (zip.GetEntry(name) ?? throw new InvalidDataException($"The level's archive has no '{name}'.")).Open();
        using var bytes = new MemoryStream();
        entry.CopyTo(bytes);
        return bytes.ToArray();
    }
}
