namespace Twinsight.Game;

/// <summary>Reads the level that is to be played from its archive, beside the game. It begins with the player's tap, while the scenes still change.</summary>
/// <remarks>There is never more than one level's pictures in it: they are given away to whoever shows them, or go when another level is asked for.</remarks>
public sealed class LevelReader(DownloadLevelController downloads, UidResolver paths)
{
    private const int PrintWidth = 900;

    private Reading? _reading;
    private PrintAhead? _print;
    private Level? _next;
    private bool _isGivenAway;

    /// <summary>Where the menus' square is in the picture of the level that was read last; null when nobody knows.</summary>
    public SKRect? Square => _reading?.Layout is { IsCompletedSuccessfully: true } layout ? layout.Result.FindSquare() : null;

    /// <summary>Whether the player is still on his way to a level, and nobody shows it yet.</summary>
    public bool IsAwaited(Level level) => _next == level && !_isGivenAway;

    /// <summary>Paints the whole picture of a level that lies on the disk, for a print that is on its way there.</summary>
    /// <param name="show">Is given the picture, and where in it the menus' square is.</param>
    /// <param name="otherwise">Called in place of that when it can't be read.</param>
    /// <returns>Whether it is there.</returns>
    public bool Paint(Level level, Action<Texture, SKRect?> show, Action? otherwise = null)
    {
        if (!downloads.Exists(level)) return false;
        _ = Give(PrintOf(level), show, otherwise);
        _print = null;
        return true;
    }

    /// <summary>Begins to paint it for a level that the player may choose in a moment: then its print is whole from the start.</summary>
    public void PreparePrint(Level level)
    {
        if (downloads.Exists(level)) _print = PrintOf(level);
    }

    /// <summary>Begins with a level if it lies on the disk.</summary>
    public void Prepare(Level? level)
    {
        Forget();
        _next = level;
        if (level != null && downloads.Exists(level)) _reading = Begin(level);
    }

    /// <summary>Reads the layout of a level that lies on the disk.</summary>
    /// <exception cref="DamagedLevelException">The file can't be read.</exception>
    /// <exception cref="DownloadException">The disk has no room for what is in it, or something keeps the file.</exception>
    public Task<PsdLevel> Read(Level level)
    {
        if (_reading?.Url != level.ContentUrl)
        {
            Forget();
            _reading = Begin(level);
        }
        return _reading.Layout;
    }

    /// <summary>Gives away the picture of one piece of the layout; null when it could not be read.</summary>
    public Texture? TakePicture(Slot slot)
    {
        _isGivenAway = true;
        return _reading?.Take(slot);
    }

    /// <summary>Throws away what nobody has taken.</summary>
    public void Forget()
    {
        _reading?.Forget();
        (_reading, _isGivenAway) = (null, false);
    }

    private PrintAhead PrintOf(Level level)
    {
        if (_print?.Url == level.ContentUrl) return _print;
        if (_print != null) _ = Give(_print, static (picture, _) => picture.Dispose(), null);
        string archive = paths.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        return new PrintAhead(level.ContentUrl, App.Current.Workers.Ask(() =>
        {
            using var pictures = LevelPictures.Read(File.ReadAllBytes(archive), only: 0);
            return (pictures.Paint(0, PrintWidth), pictures.Square);
        }));
    }

    private static async Task Give(PrintAhead print, Action<Texture, SKRect?> show, Action? otherwise)
    {
        try
        {
            await print.Picture;
        }
        // A damaged file can fail in any way, and somebody waits for the answer. Whoever reads the level to play it says what is wrong.
        catch (Exception e)
        {
            Log.Warn($"The print of '{print.Url}' stays as it is: {e.Message}");
            otherwise?.Invoke();
            return;
        }
        var (whole, square) = print.Picture.Result;
        show(whole, square);
    }

    private Reading Begin(Level level)
    {
        string archive = paths.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        string folder = paths.GetPath(new Uid(level.ContentUrl, level.ContentUrl, DataTypes.LevelsFolder), DownloadSource.LocalData);
        return new Reading(level.ContentUrl, archive, folder);
    }

    private static (PsdLevel Layout, Dictionary<Slot, Texture> Pictures) Unpack(string archive, string folder)
    {
        ZipFolder.Unpack(archive, folder);
        var layout = new RuntimeJsonProvider().FromJson<PsdLevel>(File.ReadAllText(Path.Combine(folder, "level.json")))
            ?? throw new InvalidDataException("The level's layout is empty.");
        return (layout, Decode(layout.skins.slots, folder, layout.scale * GeneratorSettings.PixelsPerUnit));
    }

    /// <summary>Reads all pictures that can be read. Whoever misses one asks for it by itself, and hears what is wrong with it.</summary>
    /// <exception cref="IOException">Something keeps a picture that was just unpacked.</exception>
    private static Dictionary<Slot, Texture> Decode(List<Slot> slots, string folder, float pixelsPerUnit)
    {
        var pictures = new Texture?[slots.Count];
        Exception? held = null;
        Parallel.For(0, slots.Count, i =>
        {
            // The name comes from a server.
            if (Files.Resolve(folder, $"images/{slots[i].name}.{(slots[i].layer == Layers.BG ? "jpg" : "png")}") is not { } file) return;
            try
            {
                var picture = pictures[i] = Texture.Decode(File.ReadAllBytes(file), pixelsPerUnit);
                picture.PrepareSmaller();
            }
            catch (Exception e) when (Files.IsHeld(e))
            {
                held = e;
            }
            catch (Exception e) when (e is InvalidDataException or IOException)
            {
                Log.Warn($"The picture '{file}' can't be read in advance: {e.Message}");
            }
        });
        if (held != null)
        {
            foreach (var picture in pictures) picture?.Dispose();
            throw new IOException(held.Message, held);
        }
        var found = new Dictionary<Slot, Texture>();
        for (int i = 0; i < pictures.Length; i++)
            if (pictures[i] is { } picture) found[slots[i]] = picture;
        return found;
    }

    /// <summary>The whole picture of a level, and where in it the menus' square is.</summary>
    private sealed record PrintAhead(string Url, Task<(Texture Whole, SKRect? Square)> Picture);

    /// <summary>One level on its way from the disk.</summary>
    private sealed class Reading
    {
        private readonly Lock _lock = new();
        private Dictionary<Slot, Texture> _pictures = [];
        private bool _isForgotten;

        public Reading(string url, string archive, string folder) => (Url, Layout) = (url, LevelFile.Read(archive, () => Read(archive, folder)));

        public string Url { get; }

        public Task<PsdLevel> Layout { get; }

        public Texture? Take(Slot slot)
        {
            lock (_lock) return _pictures.Remove(slot, out var picture) ? picture : null;
        }

        public void Forget()
        {
            lock (_lock)
            {
                _isForgotten = true;
                foreach (var picture in _pictures.Values) picture.Dispose();
                _pictures.Clear();
            }
        }

        private PsdLevel Read(string archive, string folder)
        {
            // All at once: each way to another thread and back costs a frame, and the player waits.
            var (layout, pictures) = Unpack(archive, folder);
            lock (_lock) _pictures = pictures;
            if (_isForgotten) Forget();
            return layout;
        }
    }
}
