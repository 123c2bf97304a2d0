using System.Security.Cryptography;
using System.Text;
using Twinsight.Engine;
using Twinsight.Workshop.Pieces;

namespace Twinsight.Workshop.Levels;

/// <summary>Creates levels' archives, previews and picture bundles, or reads them from a cache folder.</summary>
/// <remarks>Can be used on several threads. A file requested several times at once is created only once.</remarks>
/// <param name="cacheFolder">The folder for finished files. It is created if missing, and files in it may be deleted at any time.</param>
/// <param name="workers">The number of cores to use, or -1 for all. While the game is visible, it needs some cores itself.</param>
/// <param name="limit">Limits the size of the cache folder; null keeps all files.</param>
public sealed class LevelBuilder(string cacheFolder, int workers = -1, CacheLimit? limit = null)
{
    // Painting one level uses many cores and a few hundred megabytes. A second one at the same time would delay both.
    private static readonly LatestFirstLock PaintingLock = new();

    private readonly TaskScheduler _workers = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, workers).ConcurrentScheduler;

    /// <summary>Returns the level's zip file. Equal scenes and drawings always give the same bytes.</summary>
    /// <param name="stop">Cancels the work, or the wait for it.</param>
    public byte[] Build(LevelSource level, CancellationToken stop = default) =>
        Get(level, "zip", work =>
        {
            using var painted = PaintedLevel.Paint(Scene.Read(level), work, LevelArchive.Fineness);
            return LevelArchive.Write(painted, work);
        }, stop);

    /// <summary>Returns the level's square preview.</summary>
    /// <param name="drawings">Drawings that are already loaded, if several levels of the same picture are painted.</param>
    /// <param name="stop">Cancels the work, or the wait for it.</param>
    public byte[] Preview(LevelSource level, PictureDrawings? drawings = null, CancellationToken stop = default) =>
        Get(level, "jpg", work => LevelPreview.Paint(Scene.Read(level), work, drawings), stop);

    /// <summary>Returns the bundle of a picture for the picture-pieces game.</summary>
    /// <param name="stop">Cancels the work, or the wait for it.</param>
    public byte[] Bundle(LevelSource picture, CancellationToken stop = default) =>
        Get(picture, "bundle", work => PictureBundle.Write(PiecePicture.Paint(Scene.Read(picture), work), work), stop);

    /// <summary>Returns a hash of everything on which the level's pictures depend.</summary>
    public static string Version(LevelSource level)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var scene = Scene.ReadWithGuests(level);
        hash.AppendData(Encoding.UTF8.GetBytes((scene.Number > 0 ? SourceVersion.Pieces : SourceVersion.Levels) + level.Name));
        hash.AppendData(SHA256.HashData(File.ReadAllBytes(level.File)));
        foreach (string drawing in scene.Puts.Select(p => p.File).Distinct()) hash.AppendData(SHA256.HashData(File.ReadAllBytes(drawing)));
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..16];
    }

    private byte[] Get(LevelSource level, string ending, Func<ParallelOptions, byte[]> make, CancellationToken stop)
    {
        string file = Path.Combine(cacheFolder, $"{level.Name}.{Version(level)}.{ending}");
        if (FindInCache(file) is { } kept) return kept;
        PaintingLock.Begin(stop);
        try
        {
            // Another thread may have created the file during the wait.
            if (FindInCache(file) is { } made) return made;
            byte[] content = make(new ParallelOptions { CancellationToken = stop, TaskScheduler = _workers });
            SaveToCache(file, content, $"{level.Name}.*.{ending}");
            return content;
        }
        finally
        {
            ProcessMemory.ReleasePictures();
            PaintingLock.End();
        }
    }

    // A checksum follows the content, because a failing disk or another program may have changed the file.
    private void SaveToCache(string file, byte[] content, string older)
    {
        try
        {
            Directory.CreateDirectory(cacheFolder);
            foreach (string old in Directory.GetFiles(cacheFolder, older)) File.Delete(old);
            Files.Replace(file, [.. content, .. SHA256.HashData(content)]);
            limit?.MarkAsUsed(file);
            limit?.MakeRoom(cacheFolder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"'{file}' can't be saved; the level will be painted again the next time: {e.Message}");
        }
    }

    private byte[]? FindInCache(string file)
    {
        try
        {
            byte[] stored = File.ReadAllBytes(file);
            int size = stored.Length - SHA256.HashSizeInBytes;
            if (size < 0 || !SHA256.HashData(stored.AsSpan(0, size)).AsSpan().SequenceEqual(stored.AsSpan(size)))
            {
                Log.Warn($"'{file}' is damaged; the level is painted again.");
                File.Delete(file);
                return null;
            }
            limit?.MarkAsUsed(file);
            return stored[..size];
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"'{file}' can't be read; the level is painted again: {e.Message}");
            return null;
        }
    }
}
