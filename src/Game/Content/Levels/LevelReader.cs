namespace Twinsight.Game;

/// <summary>Reads the level that is to be played from its archive, beside the game. It begins with the player's tap, while the scenes still change.</summary>
/// <remarks>There is never more than one level's pictures in it: they are given away to whoever shows them, or go when another level is asked for.</remarks>
public sealed class LevelReader(DownloadLevelController downloads, UidResolver paths)
{
    private Reading? _reading;

    /// <summary>Begins with a level if it lies on the disk.</summary>
    public void Prepare(Level? level)
    {
        Forget();
        if (level != null && downloads.Exists(level)) _reading = Begin(level);
    }

    /// <summary>Gets the layout of a level that lies on the disk, in a later frame; null with the reason when the level is damaged.</summary>
    public void Read(Level level, Action<PsdLevel?, Exception?> done)
    {
        if (_reading?.Url != level.ContentUrl)
        {
            Forget();
            _reading = Begin(level);
        }
        _reading.Await(done);
    }

    /// <summary>Gives away the picture of one piece of the layout; null when it could not be read.</summary>
    public Texture? TakePicture(Slot slot) => _reading?.Pictures.Remove(slot, out var picture) == true ? picture : null;

    /// <summary>Throws away what nobody has taken.</summary>
    public void Forget()
    {
        _reading?.Forget();
        _reading = null;
    }

    private Reading Begin(Level level)
    {
        string archive = paths.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        string folder = paths.GetPath(new Uid(level.ContentUrl, level.ContentUrl, DataTypes.LevelsFolder), DownloadSource.LocalData);
        var reading = new Reading(level.ContentUrl);
        var app = App.Current;
        // All at once: each way to another thread and back costs a frame, and the player waits.
        app.Workers.Run(() =>
        {
            PsdLevel? layout = null;
            Exception? failure = null;
            var pictures = new Dictionary<Slot, Texture>();
            try
            {
                ZipFolder.Unpack(archive, folder);
                layout = new RuntimeJsonProvider().FromJson<PsdLevel>(File.ReadAllText(Path.Combine(folder, "level.json")));
                pictures = Decode(layout?.skins?.slots ?? [], folder, (layout?.scale ?? 1) * GeneratorSettings.PixelsPerUnit);
            }
            catch (Exception e)
            {
                // Whatever is wrong with it, somebody waits for an answer.
                failure = e;
            }
            app.MainThread.Post(() => reading.End(layout, failure, pictures));
        });
        return reading;
    }

    /// <summary>Reads all pictures that can be read. Whoever misses one asks for it by itself, and hears what is wrong with it.</summary>
    private static Dictionary<Slot, Texture> Decode(List<Slot> slots, string folder, float pixelsPerUnit)
    {
        var pictures = new Texture?[slots.Count];
        Parallel.For(0, slots.Count, i =>
        {
            // The name comes from a server.
            if (Files.Resolve(folder, $"images/{slots[i].name}.{(slots[i].layer == Layers.BG ? "jpg" : "png")}") is not { } file) return;
            try
            {
                pictures[i] = Texture.Decode(File.ReadAllBytes(file), pixelsPerUnit);
            }
            catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
            {
                Log.Warn($"The picture '{file}' can't be read in advance: {e.Message}");
            }
        });
        var found = new Dictionary<Slot, Texture>();
        for (int i = 0; i < pictures.Length; i++)
            if (pictures[i] is { } picture) found[slots[i]] = picture;
        return found;
    }

    /// <summary>One level on its way from the disk.</summary>
    private sealed class Reading(string url)
    {
        private PsdLevel? _layout;
        private Exception? _failure;
        private bool _isOver, _isForgotten;
        private Action<PsdLevel?, Exception?>? _awaited;

        public string Url => url;

        public Dictionary<Slot, Texture> Pictures { get; private set; } = [];

        public void Await(Action<PsdLevel?, Exception?> done)
        {
            _awaited += done;
            if (_isOver) App.Current.MainThread.Post(Answer);
        }

        public void End(PsdLevel? layout, Exception? failure, Dictionary<Slot, Texture> pictures)
        {
            (_layout, _failure, Pictures, _isOver) = (layout, failure, pictures, true);
            if (_isForgotten) Forget();
            Answer();
        }

        public void Forget()
        {
            _isForgotten = true;
            foreach (var picture in Pictures.Values) picture.Dispose();
            Pictures.Clear();
        }

        private void Answer()
        {
            var awaited = _awaited;
            _awaited = null;
            awaited?.Invoke(_layout, _failure);
        }
    }
}
