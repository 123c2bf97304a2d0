/*
 * Encodes the picture's images as PNG in parallel, then writes them one by one into an in-memory
 * zip, after the JSON.
 */
using System.IO.Compression;
using System.Text;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>Writes a painted picture to the file that the game loads, with "template.json" and the drawings in "images/".</summary>
public static class PictureBundle
{
    public static byte[] Write(PiecePicture picture, ParallelOptions? work = null)
    {
        // Ordinal order makes the order of entries independent of culture.
        string[] names = [.. picture.Images.Keys.Order(StringComparer.Ordinal)];
        var files = new byte[names.Length][];
        // Each task fills only its own slot, so files[i] matches names[i] without a lock.
        Parallel.For(0, names.Length, work ?? new ParallelOptions(), i => files[i] = LevelArchive.EncodePng(picture.Images[names[i]], names[i]));

        using var stream = new MemoryStream();
        // Disposing the archive writes the zip's directory, so it must precede ToArray; true
        // leaves the stream open.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, true))
        {
            LevelArchive.Add(zip, "template.json", Encoding.UTF8.GetBytes(new RuntimeJsonProvider().ToJson(picture.Top)), CompressionLevel.Optimal);
            // PNG data is already compressed.
            for (int i = 0; i < names.Length; i++) LevelArchive.Add(zip, $"images/{names[i]}.png", files[i], CompressionLevel.NoCompression);
        }
        return stream.ToArray();
    }
}
