namespace Twinsight.Engine;

/// <summary>The folders that the program reads and writes, and the safe ways to do both.</summary>
public sealed class Files
{
    /// <summary>What the name of a file has at its end until the file takes the place of the last one.</summary>
    internal const string Unfinished = ".new";

    /// <summary>What the file of preferences is called in the data folder.</summary>
    public const string PreferencesName = "preferences.json";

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

    /// <summary>Notes about what happened on this computer; they may be emptied with the data folder.</summary>
    public string LogFolder => Path.Combine(Folder, "logs");

    internal string PreferencesFile => Path.Combine(Folder, PreferencesName);

    /// <summary>Whether everything about the player is deleted when the program ends.</summary>
    public bool IsWipeAsked => File.Exists(WipeFile);

    private string WipeFile => Path.Combine(Folder, "wipe");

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

    /// <summary>The address under which a file or folder of this computer can be asked for like one of a server.</summary>
    /// <remarks>A plain <see cref="Uri"/> would read "%41" in its name as "A".</remarks>
    public static string AddressOf(string path) => new UriBuilder(Uri.UriSchemeFile, "") { Path = path.Replace("%", "%25") }.Uri.AbsoluteUri;

    /// <summary>Replaces a file in one step: after a crash there is the old or the new one, never half of one.</summary>
    /// <param name="isFlushed">Off for what need not outlive a power cut, only the program: that is done at once.</param>
    public static void Replace(string file, ReadOnlySpan<byte> content, bool isFlushed = true)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file) ?? throw new ArgumentException($"'{file}' names no file.", nameof(file)));
        var beside = file + Unfinished;
        try
        {
            using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
            {
                stream.Write(content);
                stream.Flush(isFlushed);
            }
        }
        catch (IOException e) when (IsDiskFull(e))
        {
            // Half a file would take the room that others need.
            File.Delete(beside);
            throw;
        }
        File.Move(beside, file, overwrite: true);
    }

    /// <summary>Deletes a file that is of no use any more. False when somebody holds on to it: it stays then, and the log says so.</summary>
    public static bool TryDelete(string file)
    {
        try
        {
            if (File.Exists(file)) File.Delete(file);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"'{file}' is of no use any more, but can't be deleted; it stays: {e.Message}");
            return false;
        }
    }

    public static bool IsDiskFull(Exception? e)
    {
        const int windows = unchecked((int)0x80070070), others = 28;
        return e is IOException { HResult: windows or others };
    }

    /// <summary>Whether a file is there but can't be used now: another program holds it, such as a virus scanner, or it belongs to another user.</summary>
    public static bool IsHeld(Exception e) => e is UnauthorizedAccessException
        || e is IOException and not (FileNotFoundException or DirectoryNotFoundException or EndOfStreamException) && !IsDiskFull(e);

    /// <summary>Has everything about the player deleted after the last save; a program that is killed before does it at its next start.</summary>
    public void WipeAtEnd() => File.WriteAllBytes(WipeFile, []);

    /// <summary>Deletes everything about the player now. Whoever still knows something can save it again.</summary>
    /// <returns>Whether nothing is left that another program holds on to.</returns>
    public bool Wipe()
    {
        // Nothing else tells about the player.
        bool isAll = true;
        foreach (var file in new DirectoryInfo(Folder).GetFiles(PreferencesName + "*")) isAll &= Delete(file);
        foreach (var folder in new[] { DataFolder, LogFolder })
            if (Directory.Exists(folder))
                foreach (var entry in new DirectoryInfo(folder).GetFileSystemInfos()) isAll &= Delete(entry);
        return isAll;
    }

    /// <summary>Does so at the program's end, if that was asked for. The next start is asked only for what another program holds on to.</summary>
    internal void WipeIfAsked()
    {
        if (IsWipeAsked && Wipe()) TryDelete(WipeFile);
    }

    /// <summary>Deletes what another program held on to when the last run ended. No run goes on with a wipe that is still to come.</summary>
    internal void FinishWipe()
    {
        if (!IsWipeAsked) return;
        Wipe();
        File.Delete(WipeFile);
    }

    private static bool Delete(FileSystemInfo entry)
    {
        try
        {
            if (entry is DirectoryInfo folder) folder.Delete(recursive: true);
            else entry.Delete();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{entry.FullName}' tells about the player and could not be deleted; the rest goes.", e);
            return false;
        }
    }
}
