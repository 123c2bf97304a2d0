using System.Security.Cryptography;
using System.Text;
using Twinsight.Engine;
using Twinsight.Workshop.Pieces;

namespace Twinsight.Workshop.Levels;

/// <summary>Makes the archive that the game loads and the picture that its menus show, or takes them from a folder of earlier ones.</summary>
/// <remarks>Any number of threads may ask at the same time; what is made is made once.</remarks>
/// <param name="cacheFolder">Made when it is missing; anything in it may be deleted at any time.</param>
/// <param name="workers">How many cores may work, or -1 for all; a game that is already on screen keeps some for itself.</param>
/// <param name="limit">Without one everything is kept.</param>
public sealed class LevelBuilder(string cacheFolder, int workers = -1, CacheLimit? limit = null)
{
    // One level keeps many cores busy and takes a few hundred megabytes; a second one would only make both late.
    private static readonly Turns Turns = new();

    private readonly TaskScheduler _workers = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, workers).ConcurrentScheduler;

    /// <summary>The level's zip; the same scene and drawings always give the same bytes.</summary>
    /// <param name="stop">Ends the work within a moment, or the waiting for it.</param>
    public byte[] Build(LevelSource level, CancellationToken stop = default) =>
        Get(level, "zip", work =>
        {
            using var painted = Level.Paint(Scene.Read(level), work, LevelArchive.Fineness);
            return LevelArchive.Write(painted, work);
        }, stop);

    /// <summary>The level's square picture.</summary>
    /// <param name="drawings">Those of the same picture, if there are several levels of it to paint.</param>
    /// <param name="stop">Ends the work within a moment, or the waiting for it.</param>
    public byte[] Preview(LevelSource level, PictureDrawings? drawings = null, CancellationToken stop = default) =>
        Get(level, "jpg", work => LevelPreview.Paint(Scene.Read(level), work, drawings), stop);

    /// <summary>The bundle of a picture for the picture-pieces game.</summary>
    /// <param name="stop">Ends the work within a moment, or the waiting for it.</param>
    public byte[] Bundle(LevelSource picture, CancellationToken stop = default) =>
        Get(picture, "bundle", work => PictureBundle.Write(PiecePicture.Paint(Scene.Read(picture), work), work), stop);

    /// <summary>Changes with everything that the level's pictures depend on.</summary>
    public static string Version(LevelSource level)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var scene = Scene.ReadAll(level);
        hash.AppendData(Encoding.UTF8.GetBytes((scene.Number > 0 ? SourceVersion.Pieces : SourceVersion.Levels) + level.Name));
        hash.AppendData(SHA256.HashData(File.ReadAllBytes(level.File)));
        foreach (string drawing in scene.Puts.Select(p => p.File).Distinct()) hash.AppendData(SHA256.HashData(File.ReadAllBytes(drawing)));
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..16];
    }

    private byte[] Get(LevelSource level, string ending, Func<ParallelOptions, byte[]> make, CancellationToken stop)
    {
        string file = Path.Combine(cacheFolder, $"{level.Name}.{Version(level)}.{ending}");
        if (Kept(file) is { } kept) return kept;
        Turns.Begin(stop);
        try
        {
            // Whoever had the turn before may have made it.
            if (Kept(file) is { } made) return made;
            byte[] content = make(new ParallelOptions { CancellationToken = stop, TaskScheduler = _workers });
            Keep(file, content, $"{level.Name}.*.{ending}");
            return content;
        }
        finally
        {
            Memory.GiveBackPixels();
            Turns.End();
        }
    }

    // A checksum follows the content: a failing disk or another program may have changed any part of it.
    private void Keep(string file, byte[] content, string older)
    {
        try
        {
            Directory.CreateDirectory(cacheFolder);
            foreach (string old in Directory.GetFiles(cacheFolder, older)) File.Delete(old);
            Files.Replace(file, [.. content, .. SHA256.HashData(content)]);
            limit?.Note(file);
            limit?.MakeRoom(cacheFolder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"'{file}' can't be kept, and is made anew when it is wanted again: {e.Message}");
        }
    }

    private byte[]? Kept(string file)
    {
        try
        {
            byte[] stored = File.ReadAllBytes(file);
            int size = stored.Length - SHA256.HashSizeInBytes;
            if (size < 0 || !SHA256.HashData(stored.AsSpan(0, size)).AsSpan().SequenceEqual(stored.AsSpan(size)))
            {
                Log.Warn($"'{file}' is damaged, and is made anew.");
                File.Delete(file);
                return null;
            }
            limit?.Note(file);
            return stored[..size];
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"'{file}' can't be read, and is made anew: {e.Message}");
            return null;
        }
    }
}
