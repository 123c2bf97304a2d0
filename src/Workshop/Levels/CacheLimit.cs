namespace Twinsight.Workshop.Levels;

/// <summary>Keeps a folder of files that can be made again from growing for ever: what nobody has asked for the longest makes room for what is new.</summary>
/// <param name="mostBytes">How much the folder may hold.</param>
/// <param name="utcNow">By which it is noted when a file was asked for; may be called on any thread.</param>
public sealed class CacheLimit(long mostBytes, Func<DateTime> utcNow)
{
    /// <summary>Notes that somebody has asked for a file. Many systems don't say when one was read.</summary>
    internal void Note(string file) => Try(() => File.SetLastWriteTimeUtc(file, utcNow()));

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
            // Somebody else reads it, or has deleted it. Its turn comes with the next one that is made.
        }
    }
}
