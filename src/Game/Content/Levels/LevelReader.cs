namespace Twinsight.Game;

/// <summary>Reads the level to play from its archive on a background thread. Starts when the player chooses the level, during the scene change.</summary>
/// <remarks>Holds the pictures of one level at most. <see cref="TakePicture"/> hands them over; the rest is disposed when another level is read.</remarks>
public sealed class LevelReader(DownloadLevelController levelDownloads, UidResolver paths)
{
    private const int PrintWidth = 900;

    private Reading? _reading;
    private PreparedPrint? _print;
    private Level? _startingLevel;
    private bool _isHandedOver;

    /// <summary>The square section that menus show of the last level read; null if there is none or the level is still being read.</summary>
    public SKRect? Square => _reading?.Layout is { IsCompletedSuccessfully: true } layout ? layout.Result.FindSquare() : null;

    /// <summary>Whether the player has chosen this level and its pictures have not been handed over yet.</summary>
    public bool IsStarting(Level level) => _startingLevel == level && !_isHandedOver;

    /// <summary>Draws the complete picture of a level on the disk, for the preview that flies into the level.</summary>
    /// <param name="show">Called with the picture and the square section of it that menus show.</param>
    /// <param name="otherwise">Called instead if the level can't be read.</param>
    /// <returns>Whether the level is on the disk.</returns>
    public bool TryDrawPrint(Level level, Action<Texture, SKRect?> show, Action? otherwise = null)
    {
        if (!levelDownloads.Exists(level)) return false;
        _ = Give(GetPrint(level), show, otherwise);
        _print = null;
        return true;
    }

    /// <summary>Starts drawing the picture in advance for a level that the player is likely to choose next.</summary>
    public void PreparePrint(Level level)
    {
        if (levelDownloads.Exists(level)) _print = GetPrint(level);
    }

    /// <summary>Starts reading a level if it is on the disk.</summary>
    public void Prepare(Level? level)
    {
        DisposePictures();
        _startingLevel = level;
        if (level != null && levelDownloads.Exists(level)) _reading = StartReading(level);
    }

    /// <summary>Returns the layout of a level on the disk.</summary>
    /// <exception cref="DamagedLevelException">The level's file can't be read.</exception>
    /// <exception cref="DownloadException">The disk is full, or the file is locked.</exception>
    public Task<PsdLevel> Read(Level level)
    {
        if (_reading?.Url != level.ContentUrl)
        {
            DisposePictures();
            _reading = StartReading(level);
        }
        return _reading.Layout;
    }

    /// <summary>Hands over the picture of one piece; returns null if it could not be read. The caller has to dispose it.</summary>
    public Texture? TakePicture(Slot slot)
    {
        _isHandedOver = true;
        return _reading?.Take(slot);
    }

    /// <summary>Disposes all pictures that were not handed over.</summary>
    public void DisposePictures()
    {
        _reading?.DisposePictures();
        (_reading, _isHandedOver) = (null, false);
    }

    private PreparedPrint GetPrint(Level level)
    {
        if (_print?.Url == level.ContentUrl) return _print;
        if (_print != null) _ = Give(_print, static (picture, _) => picture.Dispose(), null);
        string archive = paths.GetPath(DownloadLevelController.UidOf(level), DownloadSource.LocalData);
        return new PreparedPrint(level.ContentUrl, App.Current.Workers.RunAsync(() =>
        {
            using var pictures = LevelPictures.Read(File.ReadAllBytes(archive), only: 0);
            return (pictures.Paint(0, PrintWidth), pictures.Square);
        }));
    }

    private static async Task Give(PreparedPrint print, Action<Texture, SKRect?> show, Action? otherwise)
    {
        try
        {
            await print.Picture;
        }
        // A damaged file can cause any kind of exception. Loading the level for play reports the error.
        catch (Exception e)
        {
            Log.Warn($"The picture of '{print.Url}' can't be read, so the old one stays visible: {e.Message}");
            otherwise?.Invoke();
            return;
        }
        var (whole, square) = print.Picture.Result;
        show(whole, square);
    }

    private Reading StartReading(Level level)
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

    /// <summary>Decodes all pictures that can be read. The level requests a missing picture again later and reports the error then.</summary>
    /// <exception cref="IOException">A picture that was just unpacked is locked.</exception>
    private static Dictionary<Slot, Texture> Decode(List<Slot> slots, string folder, float pixelsPerUnit)
    {
        var pictures = new Texture?[slots.Count];
        Exception? held = null;
        Parallel.For(0, slots.Count, i =>
        {
            // The name comes from a server, so it must not lead outside the folder.
            if (Files.Resolve(folder, $"images/{slots[i].name}.{(slots[i].layer == Layers.BG ? "jpg" : "png")}") is not { } file) return;
            try
            {
                var picture = pictures[i] = Texture.Decode(File.ReadAllBytes(file), pixelsPerUnit);
                picture.CreateMipmaps();
            }
            catch (Exception e) when (Files.IsBlocked(e))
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

    /// <summary>The complete picture of a level, and the square section of it that menus show.</summary>
    private sealed record PreparedPrint(string Url, Task<(Texture Whole, SKRect? Square)> Picture);

    /// <summary>A level that is being read from the disk.</summary>
    private sealed class Reading
    {
        private readonly Lock _lock = new();
        private Dictionary<Slot, Texture> _pictures = [];
        private bool _isDisposed;

        public Reading(string url, string archive, string folder) => (Url, Layout) = (url, LevelFile.Read(archive, () => Read(archive, folder)));

        public string Url { get; }

        public Task<PsdLevel> Layout { get; }

        public Texture? Take(Slot slot)
        {
            lock (_lock) return _pictures.Remove(slot, out var picture) ? picture : null;
        }

        public void DisposePictures()
        {
            lock (_lock)
            {
                _isDisposed = true;
                foreach (var picture in _pictures.Values) picture.Dispose();
                _pictures.Clear();
            }
        }

        private PsdLevel Read(string archive, string folder)
        {
            // Do everything in one background job, because each switch between threads costs the waiting player a frame.
            var (layout, pictures) = Unpack(archive, folder);
            lock (_lock) _pictures = pictures;
            if (_isDisposed) DisposePictures();
            return layout;
        }
    }
}
