namespace Twinsight.Engine;

/// <summary>The folders that the program reads and writes, and the safe ways to do both.</summary>
public sealed class Files
{
    internal Files(string folder)
    {
        Folder = Path.GetFullPath(folder);
        DataFolder = Path.Combine(Folder, "data");
        Directory.CreateDirectory(DataFolder);
    }

    /// <summary>Holds everything that the program writes.</summary>
    public string Folder { get; }

    /// <summary>The game's own files; it may be emptied as a whole, so preferences and logs lie beside it.</summary>
    public string DataFolder { get; }

    /// <summary>What came with the program; never written to.</summary>
    public string PackagedFolder => AppContext.BaseDirectory;

    internal string PreferencesFile => Path.Combine(Folder, "preferences.json");

    /// <summary>The full path of a name that came from outside, or null when it would lead out of the root folder.</summary>
    public static string? Resolve(string root, string name)
    {
        if (name.Length == 0 || name.Contains('\0') || name.Contains(':') || Path.IsPathRooted(name)) return null;
        // Both separators count on every system: a package made elsewhere must not become dangerous here.
        foreach (var part in name.Split('/', '\\'))
            if (part is ".." or ".") return null;
        var top = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root)) + Path.DirectorySeparatorChar;
        var full = Path.GetFullPath(Path.Combine(top, name.Replace('\\', '/')));
        return full.Length > top.Length && full.StartsWith(top, StringComparison.Ordinal) ? full : null;
    }

    /// <summary>Replaces a file in one step: after a crash there is the old or the new one, never half of one.</summary>
    public static void Replace(string file, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file) ?? throw new ArgumentException($"'{file}' names no file.", nameof(file)));
        var beside = file + ".new";
        using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(content);
            stream.Flush(flushToDisk: true);
        }
        File.Move(beside, file, overwrite: true);
    }
}
