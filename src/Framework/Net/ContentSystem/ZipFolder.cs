using System.IO.Compression;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Extracts zip archives. They come from servers, so paths and sizes are checked first.</summary>
public static class ZipFolder
{
    // Far more than any level needs, and far less than a small archive can claim to contain.
    private const long LargestUnpacked = 1024 * 1024 * 1024;

    /// <summary>Extracts all files of an archive into a folder. Existing files with the same names are replaced.</summary>
    /// <exception cref="InvalidDataException">The archive is damaged, or contains a path outside the folder. In that case nothing is extracted.</exception>
    public static void Unpack(string archive, string folder)
    {
        using var zip = ZipFile.OpenRead(archive);
        var files = new List<(ZipArchiveEntry Entry, string Path)>();
        long size = 0;
        foreach (var entry in zip.Entries)
        {
            string path = Files.Resolve(folder, entry.FullName)
                ?? throw new InvalidDataException(
                    $"The archive '{archive}' contains '{entry.FullName}', a path outside the target folder; nothing is extracted.");
            size += entry.Length;
            if (!entry.FullName.EndsWith('/') && !entry.FullName.EndsWith('\\')) files.Add((entry, path));
        }
        if (size > LargestUnpacked) throw new InvalidDataException($"The archive '{archive}' would have {size} bytes after extraction, which is too much; nothing is extracted.");
        foreach (var (entry, path) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path) ?? folder);
            entry.ExtractToFile(path, overwrite: true);
        }
    }
}
