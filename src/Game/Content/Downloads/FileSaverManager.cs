namespace Twinsight.Game;

/// <summary>Saves and deletes downloaded files in the data folder. Disk errors are logged and don't stop the game.</summary>
public sealed class FileSaverManager(UidResolver paths)
{
    private readonly Lock _writing = new();

    public bool Exists(Uid uid) => PathOf(uid) is { } path && File.Exists(path);

    /// <summary>Writes or replaces the file on a background thread.</summary>
    /// <param name="done">Called in a later frame, with the exception if the file could not be written, or null.</param>
    public void Save(Uid uid, byte[] bytes, Action<Exception?> done)
    {
        string? path = PathOf(uid);
        var app = App.Current;
        app.Workers.Run(() =>
        {
            Exception? refusal;
            if (path == null) refusal = new UnsafePathException(uid.Url);
            // The same file may be downloaded twice at the same time.
            else lock (_writing) refusal = TryDiskOperation(() => Files.Replace(path, bytes), $"The file '{path}' can't be written; the game continues without it.");
            app.MainThread.Post(() => done(refusal));
        });
    }

    /// <summary>Deletes the file, and its folder if that is empty afterwards.</summary>
    public void Delete(Uid uid)
    {
        if (PathOf(uid) is not { } path || !File.Exists(path)) return;
        TryDiskOperation(() =>
        {
            File.Delete(path);
            string? folder = Path.GetDirectoryName(path);
            if (folder != null && folder != App.Current.Files.DataFolder && !Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
        }, $"The file '{path}' can't be deleted.");
    }

    /// <summary>Deletes a folder and its contents. The folder is renamed immediately and deleted on a background thread.</summary>
    public void DeleteDirectory(Uid uid)
    {
        if (PathOf(uid) is not { } path || !Directory.Exists(path)) return;
        string doomed = Path.TrimEndingDirectorySeparator(path) + ".deleted", failure = $"The folder '{path}' can't be deleted.";
        var refusal = TryDiskOperation(() =>
        {
            // If the program ended before the deletion was complete, the renamed folder still exists.
            if (Directory.Exists(doomed)) Directory.Delete(doomed, recursive: true);
            Directory.Move(path, doomed);
        }, failure);
        if (refusal == null) App.Current.Workers.Run(() => TryDiskOperation(() => Directory.Delete(doomed, recursive: true), failure));
    }

    private string? PathOf(Uid uid)
    {
        try
        {
            return paths.GetPath(uid, DownloadSource.LocalData);
        }
        catch (UnsafePathException e)
        {
            Log.Error(e.Message);
            return null;
        }
    }

    private static Exception? TryDiskOperation(Action work, string failure)
    {
        try
        {
            work();
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(failure, e);
            return e;
        }
    }
}
