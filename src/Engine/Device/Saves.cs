namespace Twinsight.Engine;

/// <summary>Saves the player's progress so that no crash, full disk, damaged sector or other program can destroy it.</summary>
/// <remarks>
/// Each file has a copy beside it. A background thread replaces first the file and then the copy, each in one step, and retries when the disk
/// refuses. Changes are written in the order in which they were requested, so a power cut loses only the last ones. Any thread may save, but
/// each file only from one thread at a time. New content is first written to a draft beside its file, without waiting for the disk, so that it
/// survives if the program is killed.
/// </remarks>
public sealed class Saves
{
    // The size limit in bytes. Real progress is far smaller: a larger file was written by another program and would take minutes to read.
    private const int MaxBytes = 64_000_000;

    // In seconds.
    private const double RetrySeconds = 5;

    private readonly Workers _workers;
    private readonly Clock _clock;
    private readonly Lock _writing = new(), _drafting = new();

    // The changes that aren't on the disk yet, oldest first. Shared with the writer's thread, so lock it.
    private readonly List<Change> _waiting = [];
    private readonly HashSet<string> _unreadable = [];
    private bool _hasWriter;
    private volatile bool _isFailing;
    private double _nextTry;
    // The time of the newest change, also of earlier runs.
    private DateTime _lastTime;

    internal Saves(Workers workers, Clock clock) => (_workers, _clock, _nextTry) = (workers, clock, clock.RealNow + RetrySeconds);

    /// <summary>The moment when the disk refuses a change again after a retry. The player should then be told.</summary>
    public OneTimeEvent WriteFailed { get; } = new();

    /// <summary>Whether all changes are on the disk.</summary>
    public bool HasWrittenAll
    {
        get
        {
            lock (_waiting) return _waiting.Count == 0;
        }
    }

    /// <summary>Whether all waiting changes exist at least as drafts, which the next start will read.</summary>
    public bool HasDrafts
    {
        get
        {
            lock (_waiting) return _waiting.TrueForAll(static change => change.HasDraft);
        }
    }

    /// <summary>Reads a file, or its copy when the file is damaged; returns null when there is none.</summary>
    /// <param name="parse">Parses the file's content; returns null when that is damaged.</param>
    /// <exception cref="IOException">The disk or another program blocks the file. It won't be written either until it has been read.</exception>
    public T? Read<T>(string file, Func<byte[], T?> parse) where T : class
    {
        lock (_waiting)
            if (_waiting.FindLast(x => x.File == file) is { } waiting) return waiting.Content == null ? null : parse(waiting.Content);

        // Try the newest version first: a program that was killed may have written it without replacing the old file.
        // A draft is only older than the file if it belongs to an earlier change and couldn't be deleted.
        var written = File.GetLastWriteTimeUtc(file);
        string[] unfinished = [.. DraftsOf(file).Where(draft => File.GetLastWriteTimeUtc(draft) >= written), file + Files.UnfinishedSuffix];
        string[] places = [.. unfinished, file, CopyOf(file)];
        Exception? refusal = null;
        foreach (var place in places)
        {
            if (Load(place, ref refusal) is not { } content || parse(content) is not { } found) continue;
            if (place != file)
            {
                // Delete the older versions, or the next start would take them for newer ones.
                foreach (var other in unfinished)
                    if (other != place) Files.TryDelete(other);
                TryMove(place, file);
            }
            var time = File.GetLastWriteTimeUtc(file);
            lock (_waiting)
            {
                _unreadable.Remove(file);
                if (time > _lastTime) _lastTime = time;
            }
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
                Log.Error($"'{place}' is damaged. It is renamed to '{Path.GetFileName(place)}.broken', and its data is reset.");
        }
        return null;
    }

    /// <summary>Replaces a file. The disk access happens on another thread.</summary>
    public void Write(string file, byte[] content)
    {
        if (content.Length > MaxBytes) throw new ArgumentException($"{content.Length} bytes are too many for '{file}'; the file is not changed.", nameof(content));
        Enqueue(file, content);
    }

    public void Delete(string file) => Enqueue(file, null);

    /// <summary>Waits until all changes are on the disk. Returns false when the disk has refused them in all attempts.</summary>
    public bool Flush(int tries = 1)
    {
        while (!WriteAll())
        {
            if (--tries <= 0) return false;
            _workers.Wait(0.1);
        }
        return true;
    }

    /// <summary>Retries refused changes every few seconds.</summary>
    internal void Step()
    {
        if (_isFailing && _clock.RealNow < _nextTry) return;
        _nextTry = _clock.RealNow + RetrySeconds;
        if (!_isFailing) return;
        _workers.Run(() =>
        {
            if (!WriteAll()) App.Running?.MainThread.Post(WriteFailed.Raise);
        });
    }

    private static string CopyOf(string file) => file + ".copy";

    private static string DraftOf(string file) => file + ".draft";

    /// <summary>The possible paths of a file's draft, newest first. A killed program may have written a draft without renaming it.</summary>
    private static string[] DraftsOf(string file) => [DraftOf(file) + Files.UnfinishedSuffix, DraftOf(file)];

    private static bool TryMove(string from, string to)
    {
        try
        {
            File.Move(from, to, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"Can't replace '{to}' with '{from}': {e.Message}");
            return false;
        }
    }

    /// <summary>Reads a file. Returns null when there is none, or when it stayed blocked for a few seconds.</summary>
    private byte[]? Load(string file, ref Exception? refusal)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                if (!File.Exists(file)) return null;
                // A pipe or a device has no length, and reading it might never end. For a link, check the file that it points to.
                return (File.ResolveLinkTarget(file, returnFinalTarget: true) ?? new FileInfo(file)) is FileInfo { Exists: true, Length: > 0 and <= MaxBytes }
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

    /// <param name="content">The new content; null to delete the file.</param>
    private void Enqueue(string file, byte[]? content)
    {
        bool hasWriter;
        lock (_waiting)
        {
            if (_unreadable.Contains(file)) return;
            // Each change gets a later time than all before it, even if the computer's clock was set back.
            var now = _clock.UtcNow;
            _lastTime = now > _lastTime ? now : _lastTime.AddTicks(1);
            var change = new Change(file, content, _lastTime);
            int last = _waiting.FindLastIndex(x => x.File == file);
            // To keep the order, a new state replaces an older one only if no other change was requested between them. While the disk refuses
            // changes, the older one is always replaced, or the queue would grow without limit.
            if (last >= 0 && (last == _waiting.Count - 1 || _isFailing)) _waiting[last] = change;
            else _waiting.Add(change);
            (hasWriter, _hasWriter) = (_hasWriter, true);
        }
        // Only one thread waits for the disk. Drafts have a thread of their own, so that they wait neither for it nor for other background tasks.
        _workers.RunUrgent(WriteDrafts);
        if (!hasWriter) _workers.Run(() => WriteAll());
    }

    /// <summary>Writes drafts of the waiting changes, in their order. Deletions are not drafted.</summary>
    private void WriteDrafts()
    {
        lock (_drafting)
        {
            while (NextToDraft() is { Content: { } content } change)
            {
                change.IsDrafted = true;
                try
                {
                    Files.Replace(DraftOf(change.File), content, isFlushed: false, change.Time);
                    change.HasDraft = true;
                }
                catch (Exception e) when (e is IOException or UnauthorizedAccessException)
                {
                    // The writer will meet the same error and log it.
                }
            }
        }
    }

    private Change? NextToDraft()
    {
        lock (_waiting) return _waiting.Find(x => x is { IsDrafted: false, Content: not null });
    }

    /// <summary>Deletes the draft of a change that has been written, unless a newer change of the same file has been drafted.</summary>
    private void DeleteDraft(Change done)
    {
        lock (_drafting)
        {
            lock (_waiting)
                if (_waiting.FindLast(x => x.File == done.File && x.IsDrafted) is { } drafted && drafted != done) return;
            foreach (var draft in DraftsOf(done.File)) Files.TryDelete(draft);
        }
    }

    private bool WriteAll()
    {
        lock (_writing)
        {
            try
            {
                while (FindOldest() is { } change)
                {
                    // Write the draft first if that hasn't happened yet, because the disk may take long to write the file.
                    WriteDrafts();
                    Write(change);
                    lock (_waiting) _waiting.Remove(change);
                }
                _isFailing = false;
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (!_isFailing) Log.Error($"The player's progress can't be saved now; it will be tried again. ({e.Message})");
                _isFailing = true;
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
        if (change.Content != null) Put(change.File, change.Content, change.Time);
        DeleteDraft(change);
        if (change.Content == null) Remove(change.File);
    }

    private Change? FindOldest()
    {
        lock (_waiting)
        {
            _hasWriter = _waiting.Count > 0;
            return _hasWriter ? _waiting[0] : null;
        }
    }

    /// <param name="time">The file's modification time: that of the change, so that the draft of a later change is always newer.</param>
    private static void Put(string file, byte[] content, DateTime time)
    {
        try
        {
            Files.Replace(file, content, time: time);
        }
        catch (IOException e) when (Files.IsDiskFull(e) && File.Exists(CopyOf(file)))
        {
            // On a full disk, delete the copy to make room for the new file; the old file then makes room for the new copy.
            File.Delete(CopyOf(file));
            Files.Replace(file, content, time: time);
        }
        Files.Replace(CopyOf(file), content);
    }

    private static void Remove(string file)
    {
        // Without the folder nothing was ever saved, and deleting would throw.
        if (!Directory.Exists(Path.GetDirectoryName(file))) return;
        foreach (var place in new[] { file + Files.UnfinishedSuffix, CopyOf(file), file }) File.Delete(place);
    }

    /// <param name="content">The new content; null to delete the file.</param>
    /// <param name="time">When the change was requested. Its draft and its file get this modification time.</param>
    private sealed class Change(string file, byte[]? content, DateTime time)
    {
        public string File { get; } = file;

        public byte[]? Content { get; } = content;

        public DateTime Time { get; } = time;

        /// <summary>Whether writing a draft was attempted.</summary>
        public bool IsDrafted { get; set; }

        /// <summary>Whether the draft was written.</summary>
        public bool HasDraft { get; set; }
    }
}
