/*
 * Reads a level's zip archive from memory and can draw either of its two pictures at a chosen
 * width. Read parses level.json, keeps the slots it needs and decodes one image for each; Paint
 * then composes those pieces on a canvas. ReadPreview decodes just the background and needs no
 * instance. An instance owns its pieces until Dispose, whereas textures returned by Paint and
 * ReadPreview are separate and have to be disposed by the caller.
 */
using System.IO.Compression;

namespace Twinsight.Game;

/// <summary>The two pictures of a level as separate pieces, read from the level's archive.</summary>
public sealed class LevelPictures : IDisposable
{
    private LevelPictures(List<(Slot Place, Texture Picture)> pieces, SKRect? square) => (Pieces, Square) = (pieces, square);

    /// <summary>The pieces and their positions, from back to front.</summary>
    public IReadOnlyList<(Slot Place, Texture Picture)> Pieces { get; }

    /// <inheritdoc cref="PsdLevel.FindSquare"/>
    public SKRect? Square { get; }

    /// <summary>The pieces that appear in only one of the two pictures.</summary>
    public IEnumerable<Slot> Differences => Pieces.Select(p => p.Place).Where(p => IsInPicture(p, 0) != IsInPicture(p, 1));

    /// <summary>Whether a piece appears in the first (0) or second (1) picture.</summary>
    public static bool IsInPicture(Slot piece, int picture) => piece.layer != (picture == 0 ? Layers.BMiddle : Layers.AMiddle);

    /// <param name="only">The picture to read (0 or 1); null for both.</param>
    public static LevelPictures Read(byte[] archive, int? only = null)
    {
        using var zip = Open(archive);
        var layout = ReadLayout(zip);
        // With null every slot passes. After reading only picture 0, Paint(1) would lack the
        // pieces on Layers.BMiddle. The query is lazy and runs in the next statement, while the
        // archive is still open.
        var wanted = layout.skins.slots.Where(p => only is not { } picture || IsInPicture(p, picture));
        // The sort is stable, so pieces of equal rank keep their order from the layout.
        return new([.. wanted.OrderBy(p => p.layer == Layers.BG ? 0 : p.layer == Layers.Top ? 2 : 1)
            .Select(p => (p, Texture.Decode(ReadImage(zip, p), layout.scale * 100)))], layout.FindSquare());
    }

    /// <summary>Reads the background as a small preview picture, at least as wide as requested.</summary>
    public static Texture ReadPreview(byte[] archive, int width)
    {
        using var zip = Open(archive);
        using var data = SKData.CreateCopy(
            ReadImage(zip, ReadLayout(zip).skins.slots.Find(p => p.layer == Layers.BG) ?? throw new InvalidDataException("The level has no background.")));
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("The level's background isn't a picture in a known format.");
        // A codec can decode only to certain sizes, so the bitmap takes the size it offers, not
        // the exact request. A width of 400 for a 1600 pixel background asks for 0.25.
        var size = codec.GetScaledDimensions((float)width / codec.Info.Width);
        using var bitmap = SKBitmap.Decode(codec, new SKImageInfo(size.Width, size.Height));
        return new Texture(SKImage.FromBitmap(bitmap));
    }

    /// <summary>Draws the complete first (0) or second (1) picture.</summary>
    public Texture Paint(int picture, int width)
    {
        var whole = Pieces.Select(static p => p.Place).FirstOrDefault(static p => p.layer == Layers.BG)
            ?? throw new InvalidDataException("The level has no background.");
        float scale = (float)width / whole.width;
        using var surface = SKSurface.Create(new SKImageInfo(width, (int)MathF.Round(whole.height * scale)));
        surface.Canvas.Scale(scale);
        // Moves the background's centre to the middle of the canvas. The scale is already set, so
        // these are layout units.
        surface.Canvas.Translate(whole.width / 2f - whole.x, whole.height / 2f - Math.Abs(whole.y));
        using var paint = new SKPaint { IsAntialias = true };
        foreach (var (place, piece) in Pieces)
        {
            if (!IsInPicture(place, picture)) continue;
            // Positions are centres, and the sign of y is dropped: y -300 with height 60 gives top
            // 270.
            float left = place.x - place.width / 2f, top = Math.Abs(place.y) - place.height / 2f;
            piece.Draw(surface.Canvas, new SKRect(0, 0, piece.Width, piece.Height), new SKRect(left, top, left + place.width, top + place.height), paint);
        }
        return new Texture(surface.Snapshot());
    }

    public void Dispose()
    {
        foreach (var (_, picture) in Pieces) picture.Dispose();
    }

    /// <summary>
    /// Disposing the archive also closes the memory stream.
    /// </summary>
    private static ZipArchive Open(byte[] archive) => new(new MemoryStream(archive));

    private static PsdLevel ReadLayout(ZipArchive zip)
    {
        using var text = new StreamReader(new MemoryStream(ReadEntry(zip, "level.json")));
        // JSON that yields null gives a default layout here, while LevelReader throws for it.
        return new RuntimeJsonProvider().FromJson<PsdLevel>(text.ReadToEnd()) ?? new PsdLevel();
    }

    /// <summary>
    /// LevelReader builds the same names for unpacked files, so change both together.
    /// </summary>
    private static byte[] ReadImage(ZipArchive zip, Slot piece) => ReadEntry(zip, $"images/{piece.name}.{(piece.layer == Layers.BG ? "jpg" : "png")}");

    private static byte[] ReadEntry(ZipArchive zip, string name)
    {
        using var entry = (zip.GetEntry(name) ?? throw new InvalidDataException($"The level's archive has no '{name}'.")).Open();
        using var bytes = new MemoryStream();
        entry.CopyTo(bytes);
        return bytes.ToArray();
    }
}
