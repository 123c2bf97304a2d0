/*
 * Turns a painted level into the bytes of a zip archive held in memory. Write first encodes the
 * background and the sprites in parallel, then adds the layout and the pictures one after another,
 * as a zip being created takes only one open entry at a time. Layout and Write build their names
 * from the same values, so a slot's name equals its picture's file name without the ending.
 */
using System.IO.Compression;
using System.Text;
using Twinsight.Framework.Core;
using Twinsight.Framework.Net.ContentSystem;

namespace Twinsight.Workshop.Levels;

/// <summary>Writes a painted level to the zip file that the game loads, with "level.json" and the pictures in "images/".</summary>
public static class LevelArchive
{
    // A fixed time keeps the archive of an unchanged level identical.
    private static readonly DateTimeOffset Time = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    // Drawing programs give this name to the lowest layer, and tools for levels look for it.
    private const string Background = "Layer_0";

    /// <summary>The number of pixels per unit of a level's canvas, so that pictures are sharp in large windows and when zoomed in.</summary>
    public const float Fineness = 1.2f;

    private static readonly SKPngEncoderOptions Png = new(SKPngEncoderFilterFlags.Sub, 4);

    public static byte[] Write(PaintedLevel level, ParallelOptions? work = null)
    {
        // Index 0 holds the background and sprite i is at i + 1. Each task fills only its own
        // element, so no lock is needed. An encoding error leaves the loop inside an
        // AggregateException.
        var images = new byte[level.Sprites.Count + 1][];
        Parallel.For(0, images.Length, work ?? new ParallelOptions(),
            i => images[i] = i == 0 ? EncodeBackground(level.Background) : EncodePng(level.Sprites[i - 1].Bitmap, level.Sprites[i - 1].Difference.Name));

        using var stream = new MemoryStream();
        // Disposing the archive writes the zip's directory, so the stream is read only after this
        // block; "true" keeps it open until then.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, true))
        {
            Add(zip, "level.json", Layout(level), CompressionLevel.Optimal);
            // JPEG and PNG data are already compressed, so packing them again would cost time and
            // save almost nothing.
            Add(zip, $"images/{Background}.jpg", images[0], CompressionLevel.NoCompression);
            for (int i = 0; i < level.Sprites.Count; i++)
                Add(zip, $"images/{level.Sprites[i].Difference.Name}.png", images[i + 1], CompressionLevel.NoCompression);
        }
        return stream.ToArray();
    }

    private static byte[] EncodeBackground(SKBitmap picture) => Bytes(picture.Encode(SKEncodedImageFormat.Jpeg, 92), Background);

    internal static byte[] EncodePng(SKBitmap picture, string name)
    {
        using var pixels = picture.PeekPixels();
        return Bytes(pixels.Encode(Png), name);
    }

    private static byte[] Bytes(SKData? data, string name)
    {
        // The bytes are copied before the native data is freed. A failed encoding gives null,
        // which "using" accepts.
        using (data) return data?.ToArray() ?? throw new InvalidDataException($"the picture of {name} can't be encoded");
    }

    private static byte[] Layout(PaintedLevel level)
    {
        float scale = level.Painter.Fineness;
        var square = level.Scene.Preview;
        // Mirroring swaps the edges: on a canvas 1600 wide, a square from 100 to 700 then starts
        // at 900.
        float left = level.Scene.IsMirrored ? level.Scene.Canvas.Width - square.Right : square.Left;
        var layout = new PsdLevel { scale = scale, menu = new Square { x = left, y = square.Top, size = square.Width } };
        layout.skins.slots.Add(SlotOf(Background, Layers.BG, level.Painter.Frame, scale));
        foreach (var sprite in level.Sprites)
            layout.skins.slots.Add(SlotOf(sprite.Difference.Name, sprite.Difference.Side == 'A' ? Layers.AMiddle : Layers.BMiddle, sprite.Box, scale));
        return Encoding.UTF8.GetBytes(new RuntimeJsonProvider().ToJson(layout));
    }

    /// <summary>
    /// Converts painted pixels to canvas units, with x and y as the centre. At scale 1.2, a box
    /// from 120 to 240 gets x = 150 and width 100.
    /// </summary>
    private static Slot SlotOf(string name, string layer, SKRectI box, float scale) => new()
    {
        name = name,
        layer = layer,
        x = MathF.Round((box.Left + box.Width / 2f) / scale, 3),
        y = MathF.Round((box.Top + box.Height / 2f) / scale, 3),
        width = (int)MathF.Round(box.Width / scale),
        height = (int)MathF.Round(box.Height / scale),
    };

    internal static void Add(ZipArchive zip, string name, byte[] content, CompressionLevel compression)
    {
        var entry = zip.CreateEntry(name, compression);
        // The time must be set before the entry is opened, since it can't be changed afterwards.
        // The default attributes differ between operating systems, so they are cleared.
        entry.LastWriteTime = Time;
        entry.ExternalAttributes = 0;
        using var stream = entry.Open();
        stream.Write(content);
    }
}
