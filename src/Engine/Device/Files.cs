using Microsoft.Win32.SafeHandles;

namespace Twinsight.Engine;

/// <summary>The folders that the program reads and writes, with safe methods to replace and delete files.</summary>
public sealed class Files
{
    /// <summary>The suffix of a file that is being written, before it replaces the old one.</summary>
    internal const string UnfinishedSuffix = ".new";

    /// <summary>The name of the preferences file.</summary>
    public const string PreferencesName = "preferences.json";

    internal Files(string folder)
    {
        Folder = Path.GetFullPath(folder);
        DataFolder = Path.Combine(Folder, "data");
        Directory.CreateDirectory(DataFolder);
    }

    /// <summary>The folder that holds everything the program writes.</summary>
    public string Folder { get; }

    /// <summary>The folder for the game's own files. It may be deleted as a whole, so preferences and logs are kept beside it.</summary>
    public string DataFolder { get; }

    /// <summary>The folder of the files that came with the program; read-only.</summary>
    public string PackagedFolder => AppContext.BaseDirectory;

    /// <summary>The folder of the logs. It may be emptied together with the data folder.</summary>
    public string LogFolder => Path.Combine(Folder, "logs");

    internal string PreferencesFile => Path.Combine(Folder, PreferencesName);

    /// <summary>Whether all data about the player will be deleted when the program ends.</summary>
    public bool IsWipeRequested => File.Exists(WipeFile);

    private string WipeFile => Path.Combine(Folder, "wipe");

    /// <summary>Returns the full path for a file name from outside the program, or null when it would point outside the root folder.</summary>
    public static string? Resolve(string root, string name)
    {
        if (name.Length == 0 || name.Contains('\0') || name.Contains(':') || Path.IsPathRooted(name)) return null;
        // Both separators count on every system, because a package may have been made on another one.
        foreach (var part in name.Split('/', '\\'))
            if (part is ".." or ".") return null;
        var top = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root)) + Path.DirectorySeparatorChar;
        var full = Path.GetFullPath(Path.Combine(top, name.Replace('\\', '/')));
        return full.Length > top.Length && full.StartsWith(top, StringComparison.Ordinal) ? full : null;
    }

    /// <summary>Returns a "file:" address for a path, to request a local file or folder like one on a server.</summary>
    /// <remarks>A plain <see cref="Uri"/> would decode "%41" in a file name to "A".</remarks>
    public static string AddressOf(string path) => new UriBuilder(Uri.UriSchemeFile, "") { Path = path.Replace("%", "%25") }.Uri.AbsoluteUri;

    /// <summary>Replaces a file in one step: after a crash either the old or the new file is there, never a part of one.</summary>
    /// <param name="isFlushed">
    /// Whether to wait until the disk has written the content. Pass false for files that may be lost in a power cut; that is much faster.
    /// </param>
    /// <param name="time">The file's modification time (UTC); null for the current time.</param>
    public static void Replace(string file, ReadOnlySpan<byte> content, bool isFlushed = true, DateTime? time = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file) ?? throw new ArgumentException($"'{file}' isn't the path of a file.", nameof(file)));
        var beside = file + UnfinishedSuffix;
        try
        {
            using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
            {
                stream.Write(content);
                if (time is { } written) TrySetTime(stream.SafeFileHandle, written);
                stream.Flush(isFlushed);
            }
        }
        catch (IOException e) when (IsDiskFull(e))
        {
            // Delete the partial file, because it takes up space that other files need.
            File.Delete(beside);
            throw;
        }
        File.Move(beside, file, overwrite: true);
    }

    /// <remarks>Some drives refuse this, such as one that belongs to another user or can't set times. The content must still be saved there.</remarks>
    private static void TrySetTime(SafeFileHandle file, DateTime time)
    {
        try
        {
            File.SetLastWriteTimeUtc(file, time);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file keeps the current time.
        }
    }

    /// <summary>Deletes a file that isn't needed any more. When that fails, logs a warning and returns false.</summary>
    public static bool TryDelete(string file)
    {
        try
        {
            if (File.Exists(file)) File.Delete(file);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"Can't delete '{file}', which isn't needed any more: {e.Message}");
            return false;
        }
    }

    public static bool IsDiskFull(Exception? e)
    {
        const int windows = unchecked((int)0x80070070), others = 28;
        return e is IOException { HResult: windows or others };
    }

    /// <summary>Whether an exception means that a file exists but is blocked by another program, such as a virus scanner, or belongs to another user.</summary>
    public static bool IsBlocked(Exception e) => e is UnauthorizedAccessException
        || e is IOException and not (FileNotFoundException or DirectoryNotFoundException or EndOfStreamException) && !IsDiskFull(e);

    /// <summary>Deletes all data about the player after the last save. If the program is killed first, the next start deletes it.</summary>
    public void WipeAtEnd() => File.WriteAllBytes(WipeFile, []);

    /// <summary>Deletes all data about the player now. Components that still hold some of it may save it again.</summary>
    public void Wipe()
    {
        foreach (var entry in FindPlayerEntries())
        {
            try
            {
                if (entry is DirectoryInfo folder) folder.Delete(recursive: true);
                else entry.Delete();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"Can't delete '{entry.FullName}', which contains data about the player; the other files are still deleted.", e);
            }
        }
    }

    /// <summary>Deletes all data about the player if <see cref="WipeAtEnd"/> was called. What can't be deleted is left to the next start.</summary>
    internal void WipeIfRequested()
    {
        if (!IsWipeRequested) return;
        Wipe();
        var all = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        string[] left =
        [
            .. from entry in FindPlayerEntries()
               from file in entry is DirectoryInfo folder ? folder.GetFiles("*", all) : (FileSystemInfo[])[entry]
               select Path.GetRelativePath(Folder, file.FullName),
        ];
        // The next start deletes only these files: the player may have put back a backup by then.
        if (left.Length > 0) File.WriteAllLines(WipeFile, left);
        else TryDelete(WipeFile);
    }

    /// <summary>Deletes what the last run could not delete, or everything if that run was killed before its wipe.</summary>
    internal void FinishWipe()
    {
        if (!IsWipeRequested) return;
        string[] left = File.ReadAllLines(WipeFile);
        if (left.Length == 0) Wipe();
        foreach (string name in left)
            if (Resolve(Folder, name) is { } file) TryDelete(file);
        // A file that still can't be deleted stays: a wipe at a later start would also delete what the player reaches in this run.
        File.Delete(WipeFile);
    }

    /// <summary>The files and folders with data about the player.</summary>
    private FileSystemInfo[] FindPlayerEntries() =>
    [
        .. new DirectoryInfo(Folder).GetFiles(PreferencesName + "*"),
        .. from folder in new[] { DataFolder, LogFolder }
           where Directory.Exists(folder)
           from entry in new DirectoryInfo(folder).GetFileSystemInfos()
           select entry,
    ];
}
