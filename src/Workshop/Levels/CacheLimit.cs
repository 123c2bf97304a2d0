namespace Twinsight.Workshop.Levels;

/// <summary>Limits the size of a cache folder: the least recently used files are deleted to make room for new ones.</summary>
/// <param name="mostBytes">The maximum total size of the files.</param>
/// <param name="utcNow">Returns the current time, which is stored as a file's last use. May be called on any thread.</param>
public sealed class CacheLimit(long mostBytes, Func<DateTime> utcNow)
{
    /// <summary>Stores that a file was just used. Many systems don't record when a file was last read.</summary>
    internal void MarkAsUsed(string file) => Try(() => File.SetLastWriteTimeUtc(file, utcNow()));

    internal void MakeRoom(string folder)
    {
        long size = 0;
        foreach (var file in new DirectoryInfo(folder).GetFiles().OrderByDescending(static file => file.LastWriteTimeUtc))
        {
            size += file.Length;
            if (size > mostBytes) Try(file.Delete);
        }
    }

    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Another program is reading the file or has deleted it. The next cleanup tries again.
        }
    }
}
