using System.IO.Compression;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Unpacks archives that came from a server, of which nothing is believed.</summary>
public static class ZipFolder
{
    // Far more than any level takes, and far less than a small archive can claim to hold.
    private const long LargestUnpacked = 1024 * 1024 * 1024;

    /// <summary>Unpacks all files of an archive into a folder; older ones of the same names are replaced.</summary>
    /// <exception cref="InvalidDataException">The archive is damaged, or a file in it would leave the folder. Then nothing was written.</exception>
    public static void Unpack(string archive, string folder)
    {
        using var zip = ZipFile.OpenRead(archive);
        var files = new List<(ZipArchiveEntry Entry, string Path)>();
        long size = 0;
        foreach (var entry in zip.Entries)
        {
            string path = Files.Resolve(folder, entry.FullName)
                ?? throw new InvalidDataException(
                    $"The archive '{archive}' holds '{entry.FullName}', which would lie outside its folder; nothing is unpacked.");
            size += entry.Length;
            if (!entry.FullName.EndsWith('/') && !entry.FullName.EndsWith('\\')) files.Add((entry, path));
        }
        if (size > LargestUnpacked) throw new InvalidDataException($"The archive '{archive}' would unpack to {size} bytes; nothing is unpacked.");
        foreach (var (entry, path) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path) ?? folder);
            entry.ExtractToFile(path, overwrite: true);
        }
    }
}
