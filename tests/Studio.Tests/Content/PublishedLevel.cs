/*
 * Builds level archives in memory for tests: a zip with a level.json that lists the slots, and one
 * image entry for each slot. Pack derives the layout and the image names from the same slots, then
 * hands both to PackFiles, which a test can also call with entries that do not fit together.
 */
using System.IO.Compression;

namespace Twinsight.Studio.Tests.Content;

/// <summary>A small level as a content server publishes it. Tests may add faults.</summary>
internal static class PublishedLevel
{
    /// <summary>
    /// One JPEG serves all slots, so entries that end in .png hold JPEG bytes too.
    /// </summary>
    private static readonly byte[] Picture = Encode();

    public static byte[] Pack(params Slot[] slots)
    {
        var layout = new PsdLevel();
        layout.skins.slots.AddRange(slots);
        return PackFiles([("level.json", System.Text.Encoding.UTF8.GetBytes(new RuntimeJsonProvider().ToJson(layout))),
            .. slots.Select(slot => ($"images/{slot.name}.{(slot.layer == Layers.BG ? "jpg" : "png")}", Picture))]);
    }

    public static byte[] PackFiles(params (string Name, byte[] Bytes)[] files)
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        {
            foreach (var (name, bytes) in files)
            {
                // A zip in Create mode allows one open entry at a time, so each is closed before
                // the next is created.
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(bytes);
            }
        }
        // The archive must be disposed first, because that writes its directory. ToArray still
        // works on the closed stream.
        return stream.ToArray();
    }

    public static Slot Background(string name = "Layer_0") => new() { name = name, layer = Layers.BG };

    public static Slot Difference(string name) => new() { name = name, layer = Layers.AMiddle };

    private static byte[] Encode()
    {
        using var picture = new SKBitmap(8, 8);
        picture.Erase(SKColors.SkyBlue);
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 90);
        return jpeg.ToArray();
    }
}
