using System.Text.Json;
using Twinsight.Engine;

namespace Twinsight.Studio;

/// <summary>Extracts pictures from the levels' archives, and sorts previews into folders.</summary>
public static class ImageUtility
{
    private const string StZip = "*.zip", StJpg = "*.jpg", Jpg = ".jpg", LevelJson = "level.json";
    private const char Separator = '+';

    // The folders with levels in the game's data folder.
    private static readonly string[] LevelFolders = ["lc", "levels", "levels_content", "sm"];

    /// <summary>Moves each picture to the path given by its name: "a+b+c.jpg" becomes "a/b/c.jpg".</summary>
    public static void MovePreviewToFolders(string previewFolder)
    {
        foreach (string file in Pictures(previewFolder))
        {
            string name = Path.GetFileName(file), folder = Path.GetDirectoryName(file) ?? previewFolder;
            if (!name.Contains(Separator)) continue;
            if (Files.Resolve(folder, name.Replace(Separator, '/')) is { } target) Move(file, target);
            else Log.Error($"'{name}' leads to a path outside its folder; the file is not moved.");
        }
    }

    /// <summary>Moves each picture to a folder "common" beside it, and keeps only the last part of its name.</summary>
    public static void RenamePreviews(string previewFolder)
    {
        foreach (string file in Pictures(previewFolder))
        {
            string target = Path.Combine(Path.GetDirectoryName(file) ?? previewFolder, "common", Path.GetFileName(file).Split(Separator)[^1]);
            while (File.Exists(target)) target = target[..^Jpg.Length] + "_" + Jpg;
            Move(file, target);
        }
    }

    /// <summary>Extracts the background of every level's archive in a copy of the game's data, and saves it to the folder "preview".</summary>
    public static void GetImages(string dataFolder)
    {
        string[] folders = [.. LevelFolders.Select(name => Path.Combine(dataFolder, name)).Where(Directory.Exists)];
        if (folders.Length == 0)
            throw new DirectoryNotFoundException($"'{dataFolder}' contains no levels: it has none of the folders {string.Join(", ", LevelFolders)}.");
        foreach (string levels in folders)
        {
            foreach (string archive in Sorted(levels, StZip))
            {
                string unpacked = archive[..^".zip".Length];
                string name = Path.GetRelativePath(dataFolder, unpacked).Replace(Path.DirectorySeparatorChar, Separator);
                string target = Path.Combine(dataFolder, "preview", name + Jpg);
                if (File.Exists(target)) continue;
                try
                {
                    Delete(unpacked);
                    ZipFolder.Unpack(archive, unpacked);
                    if (FindBackground(unpacked) is { } picture) Move(picture, target);
                }
                catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
                {
                    Log.Error($"Can't extract a preview from '{archive}': {e.Message}");
                }
                finally
                {
                    Delete(unpacked);
                }
            }
        }
    }

    private static string? FindBackground(string level)
    {
        string layout = Path.Combine(level, LevelJson);
        if (!File.Exists(layout))
        {
            Log.Error($"No {LevelJson} in directory {level}");
            return null;
        }
        PsdLevel? psd = null;
        try
        {
            psd = new RuntimeJsonProvider().FromJson<PsdLevel>(File.ReadAllText(layout));
        }
        catch (JsonException)
        {
            // Reported below, like an empty layout.
        }
        if (psd == null) Log.Error($"Can't parse the file {layout}");
        else if (psd.skins.slots.Find(slot => slot.layer == Layers.BG) is not { } background) Log.Error($"No background layer in the file {layout}");
        // The name comes from the archive and must not lead to a file outside its folder.
        else if (Files.Resolve(Path.Combine(level, "images"), background.name + Jpg) is { } picture && File.Exists(picture)) return picture;
        else Log.Error($"No {background.name}{Jpg} in directory {level}");
        return null;
    }

    private static string[] Pictures(string folder) => Sorted(folder, StJpg);

    /// <summary>Returns all files of a kind in a fixed order. The list is complete before any file is moved.</summary>
    private static string[] Sorted(string folder, string pattern)
    {
        string[] files = Directory.GetFiles(folder, pattern, SearchOption.AllDirectories);
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    private static void Move(string file, string target)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target) ?? "");
        File.Move(file, target, overwrite: true);
    }

    private static void Delete(string folder)
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }
}
