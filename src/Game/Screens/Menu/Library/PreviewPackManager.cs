namespace Twinsight.Game;

/// <summary>Finds and reads the levels' small pictures, and deletes packages of levels that are far from the player's place on the ladder.</summary>
/// <remarks>The object exists as long as the game, but keeps pictures only while a menu shows them.</remarks>
public sealed class PreviewPackManager(
    PreviewPackLoader loader,
    LevelsContent levelsContent,
    QuorvaneUtils utils,
    DefaultProgressManager progress,
    PremiumProgressManager premiumProgress,
    QvrResourceManager packages,
    UidResolver paths,
    TwinsightAnalytics analytics,
    PaintpairHelper paintpair,
    DownloadContentController catalogues) : ILevelPreviews
{
    // Packages of levels further away on the ladder are deleted. Our ladder is short enough to be scrolled through without a gap.
    private const int KeptLevels = 300;

    // The number of pictures on each side of the first visible level that fit into a large window.
    private const int PreloadedBeside = 9;

    private readonly Dictionary<int, PreviewItemData> _previewItems = [];
    private readonly List<Reading> _readings = [];

    private PreviewPackCache? _cache;
    private int _counter, _width;
    private bool _isMenuClosed;

    private PreviewPackCache Cache => _cache ??= new PreviewPackCache(IsUsed);

    /// <summary>The width in pixels at which pictures are shown. Only the library shows so many that a smaller size saves memory.</summary>
    private static int Width
    {
        get
        {
            var scale = App.Current.Screen.Size / ScreenUtils.SmallestCanvas;
            return DevicePrefsManager.IsLibraryMode ? (int)(MainMenuLibrary.CellSize * Math.Min(scale.X, scale.Y)) : int.MaxValue;
        }
    }

    public void Initialize()
    {
        App.Current.Screen.Changed += ReadLargerPictures;
        loader.PreviewPackLoaded += OnPackLoaded;
        utils.AppController.SessionStateChanged += OnSessionStateChange;
        levelsContent.PreviewsPacksUpdated += OnPacksUpdated;
    }

    /// <summary>Releases all pictures and registered elements, because the menu is closed.</summary>
    public void Clear()
    {
        _isMenuClosed = true;
        _previewItems.Clear();
        _cache?.Reset();
    }

    public int RegisterItem(IPreviewItem previewItem)
    {
        _isMenuClosed = false;
        _previewItems.Add(++_counter, new PreviewItemData(previewItem));
        return _counter;
    }

    public void UnregisterItem(int id) => _previewItems.Remove(id);

    public void GetSprite(int id, string levelUrl, bool color)
    {
        if (!_previewItems.TryGetValue(id, out var item)) return;
        item.IsWaiting = false;
        if (Cache.GetSprite(PreviewKey.Of(levelUrl, color)) is { } sprite)
        {
            item.Show(sprite, color);
            return;
        }
        (item.LevelUrl, item.Color, item.IsWaiting) = (levelUrl, color, true);
        item.PackName = GetPreviewPackName(levelUrl, color);
        LoadPack(item.PackName, color);
    }

    public void Release(int id)
    {
        if (_previewItems.TryGetValue(id, out var item)) item.Clear();
    }

    /// <summary>Starts to read the pictures that a menu will show first, shortly before it opens.</summary>
    /// <param name="first">The level at which the menu opens; null for the next level of the ladder.</param>
    public void PrepareMenu(Level? first)
    {
        if (levelsContent.TwsLevels?.levels is not { Count: > 0 } ladder || (!DevicePrefsManager.IsLibraryMode && !paintpair.IsEnabled)) return;
        _isMenuClosed = false;
        int next = (progress.FindActualLevel() ?? ladder[^1]).Index, middle = first?.Index ?? next;
        for (int i = Math.Max(0, middle - PreloadedBeside); i <= Math.Min(ladder.Count - 1, middle + PreloadedBeside); i++)
        {
            // The next level may open with an animation, which needs both pictures.
            if (i <= next) Prepare(ladder[i].ContentUrl, color: true);
            if (i >= next) Prepare(ladder[i].ContentUrl, color: false);
            if (!RemoteValues.PremiumLevelsEnabled.IsOn || !levelsContent.HasPremiumLevelWithIndex(i + 1)) continue;
            var premium = levelsContent.GetPremiumLevelWithIndex(i + 1);
            Prepare(premium.ContentUrl, premiumProgress.IsPurchased(premium));
        }
    }

    public void Prepare(string levelUrl, bool color)
    {
        var key = PreviewKey.Of(levelUrl, color);
        if (Cache.GetSprite(key) != null || FindReading(key) != null) return;
        string pack = GetPreviewPackName(levelUrl, color);
        LoadPack(pack, color);
        Read(pack, key);
    }

    public void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures)
    {
        var wanted = new List<Reading>();
        foreach (var (levelUrl, color) in pictures.Distinct())
        {
            var key = PreviewKey.Of(levelUrl, color);
            if (Cache.HaveSprite(key)) continue;
            if ((FindReading(key) ?? RegisterReading(GetPreviewPackName(levelUrl, color), key)) is { } reading) wanted.Add(reading);
        }
        // Pictures that a worker is already reading are awaited, the others are read now.
        App.Current.Workers.DoAll(wanted.ConvertAll<Action>(static reading => () => _ = reading.Sprite.Value));
        foreach (var reading in wanted)
            if (reading.Sprite.IsValueCreated) Take(reading);
    }

    /// <summary>Reads a level's picture at full size, for an element that is larger than those in the menus. The receiver disposes the picture.</summary>
    public void ReadFullSize(string levelUrl, Action<Texture> show)
    {
        var key = PreviewKey.Of(levelUrl, color: true);
        if (FindPack(GetPreviewPackName(levelUrl, color: true), color: true) is not { } path) return;
        var app = App.Current;
        app.Workers.Run(() =>
        {
            if (GetPreviewFromPack(path, key, int.MaxValue) is { } picture) app.MainThread.Post(() => show(picture));
        });
    }

    public void PreloadPackWithLeveUrl(string levelUrl) => PreloadPack(levelUrl, color: true);

    /// <summary>Downloads the package with a level's picture, so that it is on the disk when the player opens a menu.</summary>
    public void PreloadPack(string levelUrl, bool color) => LoadPack(GetPreviewPackName(levelUrl, color), color);

    public void LoadPack(string packName, bool color) => loader.LoadPack(packName, color, GetPackInfo(color));

    /// <summary>Returns the name of the package with a level's picture; empty if there is none.</summary>
    public string GetPreviewPackName(string levelUrl, bool color) => GetPackInfo(color)?.GetPackName(levelUrl) ?? "";

    /// <summary>Returns the packages worth keeping on the disk, nearest first: grey ones for the levels ahead, coloured ones for won levels.</summary>
    public IReadOnlyList<string> GetNearPacks(bool color)
    {
        var packs = new List<string>();
        if (levelsContent.TwsLevels?.levels is not { Count: > 0 } ladder) return packs;
        int place = (progress.FindActualLevel() ?? ladder[^1]).Index;
        Add(ladder);
        Add(levelsContent.PremiumLevels?.levels ?? []);
        return packs;

        void Add(List<Level> catalogue)
        {
            for (int i = 0; i < catalogue.Count; i++)
            {
                var level = color ? catalogue[^(i + 1)] : catalogue[i];
                int ahead = color ? place - level.Index : level.Index - place;
                if (ahead is < 0 or > KeptLevels) continue;
                string pack = GetPreviewPackName(level.ContentUrl, color);
                if (pack.Length > 0 && !packs.Contains(pack)) packs.Add(pack);
            }
        }
    }

    private PreviewPacksInfo? GetPackInfo(bool color) => color ? levelsContent.ColorPreviewPackInfoJson : levelsContent.GrayPreviewPackInfoJson;

    private Reading? FindReading(PreviewKey key) => _readings.Find(reading => reading.Key == key);

    private bool IsUsed(Texture picture)
    {
        foreach (var item in _previewItems.Values)
            if (item.Shows(picture)) return true;
        return false;
    }

    private void OnPackLoaded(string packName, bool color)
    {
        foreach (var item in _previewItems.Values)
            if (item.IsWaiting && item.Color == color && item.PackName == packName) Read(packName, PreviewKey.Of(item.LevelUrl, color));
    }

    /// <summary>Reads the pictures again for a larger window. The old ones stay visible until then.</summary>
    private void ReadLargerPictures()
    {
        int before = _width;
        _width = Width;
        foreach (var (key, picture) in Cache.All)
            // A picture that was smaller than requested has no larger version.
            if (picture.Width < _width && picture.Width >= before) Read(GetPreviewPackName(key.LevelUrl, key.Color), key);
    }

    /// <summary>Reads a picture from a package on the disk, on a worker thread.</summary>
    private void Read(string packName, PreviewKey key)
    {
        if (FindReading(key) != null || RegisterReading(packName, key) is not { } reading) return;
        var app = App.Current;
        app.Workers.Run(() =>
        {
            _ = reading.Sprite.Value;
            app.MainThread.Post(() => Take(reading));
        });
    }

    /// <summary>Registers a picture that will be read by the first thread to request it. Returns null if its package is not on the disk.</summary>
    private Reading? RegisterReading(string packName, PreviewKey key)
    {
        if (key.LevelUrl.Length == 0 || FindPack(packName, key.Color) is not { } path) return null;
        int width = Width;
        var reading = new Reading(packName, key) { Sprite = new Lazy<Texture?>(() => GetPreviewFromPack(path, key, width)) };
        _readings.Add(reading);
        return reading;
    }

    /// <summary>Returns the path of a package; null if it is not on the disk.</summary>
    private string? FindPack(string packName, bool color)
    {
        if (packName.Length == 0) return null;
        var uid = PreviewPackLoader.UidOf(packName, color);
        return loader.Has(uid) ? paths.GetPath(uid, DownloadSource.LocalData) : null;
    }

    private Texture? GetPreviewFromPack(string path, PreviewKey key, int width)
    {
        string name = key.LevelUrl[1..];
        byte[]? bytes = packages.GetResourceBytes(path, name);
        if (bytes is not { Length: > 0 }) return null;
        try
        {
            var picture = Texture.Decode(bytes, width: width);
            if (!key.Color)
                using (var greys = picture) picture = LockedPreviewTints.Print(greys, key.IsDark);
            // All other pictures are already close to the size at which they are shown.
            if (width == int.MaxValue) picture.CreateMipmaps();
            return picture;
        }
        catch (InvalidDataException e)
        {
            Log.Error($"The small picture of '{name}' in '{path}' is damaged; the package is downloaded again.", e);
            return null;
        }
    }

    private void Take(Reading reading)
    {
        // PrepareNow has already taken this picture.
        if (!_readings.Remove(reading)) return;
        var (packName, (levelUrl, color, isDark)) = reading;
        var sprite = reading.Sprite.Value;
        if (_isMenuClosed)
        {
            sprite?.Dispose();
            return;
        }
        bool isMissed = false;
        if (sprite != null && Cache.SetSprite(reading.Key, sprite) is { } before)
        {
            foreach (var item in _previewItems.Values)
                if (item.Shows(before)) item.Show(sprite, color);
            before.Dispose();
        }
        // The theme has changed meanwhile, and the picture for the new theme is still being read.
        if (!color && isDark != Tones.IsDark) return;
        foreach (var item in _previewItems.Values)
        {
            // The element may have requested another picture meanwhile.
            if (!item.IsWaiting || item.Color != color || item.LevelUrl != levelUrl) continue;
            item.IsWaiting = sprite == null;
            if (sprite != null) item.Show(sprite, color);
            else isMissed = true;
        }
        if (!isMissed) return;
        analytics.GameDataError(packName, "no_data", levelUrl, "No preview for level in pack", "game", "0");
        loader.LoadPack(packName, color, GetPackInfo(color), updateFromServer: true);
    }

    private void OnPacksUpdated(bool color)
    {
        foreach (var item in _previewItems.Values)
        {
            if (!item.IsWaiting || item.PackName.Length > 0 || item.Color != color) continue;
            item.PackName = GetPreviewPackName(item.LevelUrl, color);
            LoadPack(item.PackName, color);
        }
    }

    private void OnSessionStateChange(QuorSessionState state)
    {
        // Without all catalogues, the distance of the levels is unknown.
        if (state != QuorSessionState.may_stop || !catalogues.AllLoaded.HasHappened) return;
        DeleteFarPacks(color: true);
        DeleteFarPacks(color: false);
    }

    private void DeleteFarPacks(bool color)
    {
        string folder = Path.Combine(App.Current.Files.DataFolder, "previews", color ? "color" : "gray");
        if (!Directory.Exists(folder)) return;
        // The list of packages is in the same folder.
        List<string> kept = [.. GetNearPacks(color), "preview_packs"];
        foreach (string file in Directory.EnumerateFiles(folder, "*.qvr"))
            if (!kept.Contains(Path.GetFileNameWithoutExtension(file))) Files.TryDelete(file);
    }

    /// <summary>A picture that is being read from the disk.</summary>
    private sealed record Reading(string PackName, PreviewKey Key)
    {
        public required Lazy<Texture?> Sprite { get; init; }
    }

    /// <summary>An element that shows pictures, with its current pictures and its request.</summary>
    private sealed class PreviewItemData(IPreviewItem previewItem)
    {
        private Texture? _colored, _gray;

        public string LevelUrl { get; set; } = "";

        public string PackName { get; set; } = "";

        public bool Color { get; set; }

        public bool IsWaiting { get; set; }

        public bool Shows(Texture picture) => picture == _colored || picture == _gray;

        public void Show(Texture sprite, bool color)
        {
            if (color) _colored = sprite;
            else _gray = sprite;
            previewItem.SetSprite(sprite, color);
        }

        public void Clear()
        {
            IsWaiting = false;
            _colored = _gray = null;
        }
    }
}
