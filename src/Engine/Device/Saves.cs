namespace Twinsight.Engine;

/// <summary>Keeps the files that hold what a player has reached: no crash, full disk, damaged spot or other program may lose them.</summary>
/// <remarks>
/// Each file has a copy beside it. A writer beside the main thread replaces first the file and then the copy, each in one
/// step, and tries again what the disk refuses. All changes reach the disk in the order in which they were asked for, so a power
/// cut takes away only the last ones. Any thread may ask, each file by one at a time. What comes while the disk is busy is
/// drafted beside its file at once: a program that is killed before its turn has not lost it.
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

    // What is not on the disk yet, the oldest first. The writer shares it, so it is locked.
    private readonly List<Change> _waiting = [];
    private readonly HashSet<string> _unreadable = [];
    private bool _hasWriter;
    private volatile bool _isRefusing;
    private double _nextTry;

    internal Saves(Workers workers, Clock clock) => (_workers, _clock, _nextTry) = (workers, clock, clock.RealNow + TryEvery);

    /// <summary>Comes when the disk still refuses what it has refused before: the player should know.</summary>
    public Moment Refused { get; } = new();

    /// <summary>Whether the disk has all that it was asked to keep.</summary>
    public bool AreDone
    {
        get
        {
            lock (_waiting) return _waiting.Count == 0;
        }
    }

    /// <summary>Whether all that is not on the disk yet lies at least beside its file, where the next start finds it.</summary>
    public bool HasDrafts
    {
        get
        {
            lock (_waiting) return _waiting.TrueForAll(static change => change.HasDraft);
        }
    }

    /// <summary>Reads a file, or its copy when the file is damaged; null when there is none.</summary>
    /// <param name="parse">Makes something of the file's content; null when that is damaged.</param>
    /// <exception cref="IOException">The disk or another program refuses it. From now on the file is not written to either.</exception>
    public T? Read<T>(string file, Func<byte[], T?> parse) where T : class
    {
        lock (_waiting)
            if (_waiting.FindLast(x => x.File == file) is { } waiting) return waiting.Content == null ? null : parse(waiting.Content);

        // The newest comes first: a program that was killed may have written it, but not put it in its place.
        string unfinished = file + Files.Unfinished, draft = DraftOf(file);
        string[] places = [unfinished, file, CopyOf(file)];
        var drafted = File.GetLastWriteTimeUtc(draft);
        // One that could not be taken away is older than what came after it.
        if (drafted >= File.GetLastWriteTimeUtc(file))
            places = drafted >= File.GetLastWriteTimeUtc(unfinished) ? [draft, .. places] : [unfinished, draft, .. places[1..]];
        Exception? refusal = null;
        foreach (var place in places)
        {
            if (Load(place, ref refusal) is not { } content || parse(content) is not { } found) continue;
            // The next start must not take for newer what is older.
            if (place == draft) Files.TryDelete(unfinished);
            if (place == unfinished) Files.TryDelete(draft);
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
        Ask(new Change(file, content));
    }

    public void Delete(string file) => Ask(new Change(file, null));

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
        if (_isRefusing && _clock.RealNow < _nextTry) return;
        _nextTry = _clock.RealNow + TryEvery;
        if (!_isRefusing) return;
        _workers.Run(() =>
        {
            if (!WriteAll()) App.Running?.MainThread.Post(Refused.Come);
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
                if (!File.Exists(file)) return null;
                // A pipe or a device has no length, and reading it might never end. A link has one of its own.
                return (File.ResolveLinkTarget(file, returnFinalTarget: true) ?? new FileInfo(file)) is FileInfo { Exists: true, Length: > 0 and <= Largest }
                    ? File.ReadAllBytes(file)
                    : null;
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

    private void Ask(Change change)
    {
        bool hasWriter;
        lock (_waiting)
        {
            if (_unreadable.Contains(change.File)) return;
            int last = _waiting.FindLastIndex(x => x.File == change.File);
            // A newer state takes the place of an older one only if nothing was asked for between them. While the disk refuses
            // everything it always does: the queue would grow without end.
            if (last >= 0 && (last == _waiting.Count - 1 || _isRefusing)) _waiting[last] = change;
            else _waiting.Add(change);
            (hasWriter, _hasWriter) = (_hasWriter, true);
        }
        // Nobody else waits for the disk: there are few workers, and the next change would find none.
        _workers.Run(hasWriter ? Draft : () => WriteAll());
    }

    /// <summary>Drafts what waits, in its order too. What is to be deleted stays until its turn.</summary>
    private void Draft()
    {
        lock (_drafting)
        {
            while (NextToDraft() is { Content: { } content } change)
            {
                change.IsDrafted = true;
                try
                {
                    Files.Replace(DraftOf(change.File), content, isFlushed: false);
                    change.HasDraft = true;
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException)
                {
                    // The writer will have the same trouble, and says so.
                }
            }
        }
    }

    private Change? NextToDraft()
    {
        lock (_waiting) return _waiting.Find(x => x is { IsDrafted: false, Content: not null });
    }

    /// <summary>The file has what was drafted, unless there is something newer by now. That has to look newer too.</summary>
    private void ForgetDraft(Change done)
    {
        string file = done.File;
        lock (_drafting)
        {
            bool isNewer;
            lock (_waiting) isNewer = _waiting.FindLast(x => x.File == file && x.IsDrafted) is { } drafted && drafted != done;
            try
            {
                if (!File.Exists(DraftOf(file))) return;
                if (isNewer) File.SetLastWriteTimeUtc(DraftOf(file), File.GetLastWriteTimeUtc(file));
                else File.Delete(DraftOf(file));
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
            try
            {
                while (Oldest() is { } change)
                {
                    Write(change);
                    lock (_waiting) _waiting.Remove(change);
                }
                _isRefusing = false;
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!_isRefusing) Log.Error($"What the player has reached can't be saved now, and waits for a later try. ({e.Message})");
                _isRefusing = true;
                Draft();
                return false;
            }
            finally
            {
                lock (_waiting) _hasWriter = false;
            }
        }
    }

    private void Write(Change change)
    {
        if (change.Content != null) Put(change.File, change.Content);
        ForgetDraft(change);
        if (change.Content == null) Remove(change.File);
    }

    private Change? Oldest()
    {
        lock (_waiting)
        {
            _hasWriter = _waiting.Count > 0;
            return _hasWriter ? _waiting[0] : null;
        }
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
        foreach (var place in new[] { file + Files.Unfinished, CopyOf(file), file }) File.Delete(place);
    }

    /// <param name="content">Null: the file is to go.</param>
    private sealed class Change(string file, byte[]? content)
    {
        public string File { get; } = file;

        public byte[]? Content { get; } = content;

        /// <summary>Whether that was tried, and whether it went well.</summary>
        public bool IsDrafted { get; set; }

        /// <inheritdoc cref="IsDrafted"/>
        public bool HasDraft { get; set; }
    }
}
