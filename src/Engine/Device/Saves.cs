namespace Twinsight.Engine;

/// <summary>Keeps the files that hold what a player has reached: no crash, full disk, damaged spot or other program may lose them.</summary>
/// <remarks>
/// Each file has a copy beside it. A writer beside the main thread replaces first the file and then the copy, each in one
/// step, and tries again what the disk refuses. Any thread may ask, each file by one at a time. What comes while the disk is
/// busy is drafted beside its file at once: a program that is killed before its turn has not lost it.
/// </remarks>
public sealed class Saves
{
    // Nobody reaches so much: another program wrote such a file, and reading it would take minutes.
    private const int Largest = 64_000_000;

    // In seconds.
    private const double TryEvery = 5;

    private readonly Workers _workers;
    private readonly Clock _clock;
    private readonly Lock _writing = new(), _drafting = new();

    // What is not on the disk yet; null: the file is to go. The writer shares it, so it is locked.
    private readonly Dictionary<string, byte[]?> _waiting = [];
    private readonly HashSet<string> _unreadable = [];
    private volatile string? _refusal;
    private bool _isTold;
    private double _nextTry;

    internal Saves(Workers workers, Clock clock) => (_workers, _clock, _nextTry) = (workers, clock, clock.RealNow + TryEvery);

    /// <summary>Raised once, with the disk's reason, when it still refuses what it has refused before: the player should know.</summary>
    public event Action<string>? Refused;

    /// <summary>Reads a file, or its copy when the file is damaged; null when there is none.</summary>
    /// <param name="parse">Makes something of the file's content; null when that is damaged.</param>
    /// <exception cref="IOException">The disk or another program refuses it. From now on the file is not written to either.</exception>
    public T? Read<T>(string file, Func<byte[], T?> parse) where T : class
    {
        lock (_waiting)
            if (_waiting.TryGetValue(file, out var waiting)) return waiting == null ? null : parse(waiting);

        // The newest comes first: a program that was killed may have written it, but not put it in its place.
        string[] places = [file + Files.Unfinished, file, CopyOf(file)];
        // One that could not be taken away is older than what came after it.
        if (File.GetLastWriteTimeUtc(DraftOf(file)) >= File.GetLastWriteTimeUtc(file)) places = [DraftOf(file), .. places];
        Exception? refusal = null;
        foreach (var place in places)
        {
            if (Load(place, ref refusal) is not { } content || parse(content) is not { } found) continue;
            if (place != file) TryMove(place, file);
            lock (_waiting) _unreadable.Remove(file);
            return found;
        }
        if (refusal != null)
        {
            lock (_waiting) _unreadable.Add(file);
            throw new IOException($"Your progress can't be read. Nothing was changed: start again when no other program uses it. {refusal.Message}", refusal);
        }
        foreach (var place in places)
        {
            if (File.Exists(place) && TryMove(place, place + ".broken"))
                Log.Error($"'{place}' is damaged. It is kept as '{Path.GetFileName(place)}.broken', and what it held begins anew.");
        }
        return null;
    }

    /// <summary>Replaces a file; the disk does its part beside the main thread.</summary>
    public void Write(string file, byte[] content)
    {
        if (content.Length > Largest) throw new ArgumentException($"{content.Length} bytes are too much for '{file}'; it stays as it is.", nameof(content));
        Change(file, content);
    }

    public void Delete(string file) => Change(file, null);

    /// <summary>Waits until all changes are on the disk; false when it has refused them so many times.</summary>
    public bool Finish(int tries = 1)
    {
        while (!WriteAll())
        {
            if (--tries <= 0) return false;
            _workers.Wait(0.1);
        }
        return true;
    }

    /// <summary>Tries again now and then what the disk has refused.</summary>
    internal void Step()
    {
        if (_refusal != null && _clock.RealNow < _nextTry) return;
        _nextTry = _clock.RealNow + TryEvery;
        if (_refusal == null) return;
        _workers.Run(() =>
        {
            if (WriteAll() || _refusal is not { } reason) return;
            App.Running?.MainThread.Post(() => Tell(reason));
        });
    }

    private static string CopyOf(string file) => file + ".copy";

    private static string DraftOf(string file) => file + ".draft";

    private static bool TryMove(string from, string to)
    {
        try
        {
            File.Move(from, to, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"'{from}' could not take the place of '{to}': {e.Message}");
            return false;
        }
    }

    /// <summary>The content of a file; null when there is none, or when it was refused for a few seconds.</summary>
    private byte[]? Load(string file, ref Exception? refusal)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return new FileInfo(file) is { Exists: true, Length: <= Largest } ? File.ReadAllBytes(file) : null;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (tries < 30)
                {
                    _workers.Wait(0.1);
                    continue;
                }
                refusal = e;
                return null;
            }
        }
    }

    private void Change(string file, byte[]? content)
    {
        lock (_waiting)
        {
            if (_unreadable.Contains(file)) return;
            _waiting[file] = content;
        }
        _workers.Run(() =>
        {
            if (_writing.TryEnter()) _writing.Exit();
            else Draft(file);
            WriteAll();
        });
    }

    private void Draft(string file)
    {
        lock (_drafting)
        {
            byte[]? latest;
            lock (_waiting)
                if (!_waiting.TryGetValue(file, out latest) || latest == null) return;
            try
            {
                File.WriteAllBytes(DraftOf(file), latest);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // The writer will have the same trouble, and says so.
            }
        }
    }

    /// <summary>The file has what was drafted, unless there is something newer by now.</summary>
    private void ForgetDraft(string file)
    {
        lock (_drafting)
        {
            lock (_waiting)
                if (_waiting.ContainsKey(file)) return;
            try
            {
                if (File.Exists(DraftOf(file))) File.Delete(DraftOf(file));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"'{DraftOf(file)}' can't be taken away: {e.Message}");
            }
        }
    }

    private bool WriteAll()
    {
        lock (_writing)
        {
            KeyValuePair<string, byte[]?>[] changes;
            lock (_waiting) changes = [.. _waiting];
            bool wasRefused = _refusal != null;
            string? refusal = null;
            foreach (var (file, content) in changes)
            {
                try
                {
                    if (content == null) Remove(file);
                    else Put(file, content);
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException)
                {
                    refusal ??= e.Message;
                    if (!wasRefused) Log.Error($"'{file}' can't be written now; its last state stays until a later try succeeds. ({e.Message})");
                    continue;
                }
                lock (_waiting)
                    if (_waiting.TryGetValue(file, out var latest) && latest == content) _waiting.Remove(file);
                ForgetDraft(file);
            }
            _refusal = refusal;
            return refusal == null;
        }
    }

    private void Tell(string reason)
    {
        if (_isTold) return;
        _isTold = true;
        Refused?.Invoke(reason);
    }

    private static void Put(string file, byte[] content)
    {
        try
        {
            Files.Replace(file, content);
        }
        catch (IOException e) when (Files.IsDiskFull(e) && File.Exists(CopyOf(file)))
        {
            // The copy makes room for the new state, and the old one makes room for the new copy.
            File.Delete(CopyOf(file));
            Files.Replace(file, content);
        }
        Files.Replace(CopyOf(file), content);
    }

    private static void Remove(string file)
    {
        // Where no folder is, nothing was ever saved; the system would call that an error.
        if (!Directory.Exists(Path.GetDirectoryName(file))) return;
        foreach (var place in new[] { DraftOf(file), file + Files.Unfinished, CopyOf(file), file }) File.Delete(place);
    }
}
