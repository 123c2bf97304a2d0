namespace Twinsight.Game;

/// <summary>Keeps downloaded files in the data folder. What the disk refuses is logged, and the game goes on.</summary>
public sealed class FileSaverManager(UidResolver pathResolver)
{
    private readonly Lock _writing = new();

    public bool Exists(Uid uid) => PathOf(uid) is { } path && File.Exists(path);

    /// <summary>Writes or replaces the file beside the game.</summary>
    /// <param name="done">Called in a later frame, and told what kept the file from being written, if anything did.</param>
    public void Save(Uid uid, byte[] bytes, Action<Exception?> done)
    {
        string? path = PathOf(uid);
        var app = App.Current;
        app.Workers.Run(() =>
        {
            Exception? refusal;
            if (path == null) refusal = new UnsafePathException(uid.Url);
            // Two may bring the same file at the same time.
            else lock (_writing) refusal = Try(() => Files.Replace(path, bytes), $"The file '{path}' can't be written; the game does without it.");
            app.MainThread.Post(() => done(refusal));
        });
    }

    /// <summary>Deletes the file, and its folder when nothing else is in it.</summary>
    public void Delete(Uid uid)
    {
        if (PathOf(uid) is not { } path || !File.Exists(path)) return;
        Try(() =>
        {
            File.Delete(path);
            string? folder = Path.GetDirectoryName(path);
            if (folder != null && folder != App.Current.Files.DataFolder && !Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
        }, $"The file '{path}' can't be deleted; it stays.");
    }

    /// <summary>Deletes the folder and all that is in it: out of the way it is at once, and file by file it goes beside the game.</summary>
    public void DeleteDirectory(Uid uid)
    {
        if (PathOf(uid) is not { } path || !Directory.Exists(path)) return;
        string doomed = Path.TrimEndingDirectorySeparator(path) + ".deleted", failure = $"The folder '{path}' can't be deleted; it stays.";
        var refusal = Try(() =>
        {
            // A run that was cut off may have left one.
            if (Directory.Exists(doomed)) Directory.Delete(doomed, recursive: true);
            Directory.Move(path, doomed);
        }, failure);
        if (refusal == null) App.Current.Workers.Run(() => Try(() => Directory.Delete(doomed, recursive: true), failure));
    }

    private string? PathOf(Uid uid)
    {
        try
        {
            return pathResolver.GetPath(uid, DownloadSource.LocalData);
        }
        catch (UnsafePathException e)
        {
            Log.Error(e.Message);
            return null;
        }
    }

    private static Exception? Try(Action work, string failure)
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
