namespace Twinsight.Game;

/// <summary>Knows in which package each level's small picture is, reads it beside the game, and clears away what the player has left behind.</summary>
/// <remarks>It lives as long as the game, but keeps pictures only while a menu shows them.</remarks>
public sealed class PreviewPackManager(
    PreviewPackLoader loader,
    LevelsContent levels,
    QuorvaneUtils utils,
    DefaultProgressManager progress,
    QvrResourceManager packages,
    UidResolver uids,
    TwinsightAnalytics analytics,
    PaintpairHelper paintpairHelper,
    DownloadContentController catalogues) : ILevelPreviews
{
    // Packages of levels farther away on the ladder are deleted. A player can leaf to the end of ours without meeting a gap.
    private const int KeptLevels = 300;

    private readonly Dictionary<int, PreviewItemData> _previewItems = [];
    private readonly HashSet<(string Url, bool Color, bool IsDark)> _reading = [];

    // The pictures in colour, and those in the inks of each theme.
    private PreviewPackCache? _colorCache, _inkCache, _darkInkCache;
    private int _counter;

    public void Initialize()
    {
        loader.PreviewPackLoaded += OnPackLoaded;
        utils.AppController.SessionStateChanged += OnSessionStateChange;
        levels.PreviewsPacksUpdated += OnPacksUpdated;
    }

    /// <summary>Lets go of all pictures, and of everybody who has shown some: the menu ends.</summary>
    public void Clear()
    {
        _previewItems.Clear();
        _colorCache?.Reset();
        _inkCache?.Reset();
        _darkInkCache?.Reset();
    }

    public int RegisterItem(IPreviewItem previewItem)
    {
        _previewItems.Add(++_counter, new PreviewItemData(previewItem));
        return _counter;
    }

    public void UnregisterItem(int id) => _previewItems.Remove(id);

    public void GetSprite(int id, string levelUrl, bool color)
    {
        if (!_previewItems.TryGetValue(id, out var item)) return;
        item.IsExpect = false;
        if (GetCache(color).GetSprite(levelUrl) is { } sprite)
        {
            item.Show(sprite, color);
            return;
        }
        (item.LevelUrl, item.Color, item.IsExpect) = (levelUrl, color, true);
        item.PackName = GetPreviewPackName(levelUrl, color);
        LoadPack(item.PackName, color);
    }

    public void Release(int id)
    {
        if (_previewItems.TryGetValue(id, out var item)) item.Clear();
    }

    public void Prepare(string levelUrl, bool color)
    {
        if (GetCache(color).GetSprite(levelUrl) != null || IsRead(levelUrl, color)) return;
        string pack = GetPreviewPackName(levelUrl, color);
        LoadPack(pack, color);
        Read(pack, levelUrl, color);
    }

    public void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures)
    {
        var read = new List<(string LevelUrl, bool Color, Texture Sprite)>();
        var work = new List<Action>();
        foreach (var (levelUrl, color) in pictures.Distinct())
        {
            string pack = GetPreviewPackName(levelUrl, color);
            var uid = PreviewPackLoader.UidOf(pack, color);
            if (pack.Length == 0 || GetCache(color).HaveSprite(levelUrl) || IsRead(levelUrl, color) || !loader.Has(uid)) continue;
            string path = uids.GetPath(uid, DownloadSource.LocalData);
            bool isPremium = IsPremium(levelUrl), isDark = Tones.IsDark;
            work.Add(() =>
            {
                if (GetPreviewFromPack(path, levelUrl[1..], color, isPremium, isDark) is not { } sprite) return;
                lock (read) read.Add((levelUrl, color, sprite));
            });
        }
        App.Current.Workers.DoAll(work);
        foreach (var (levelUrl, color, sprite) in read) GetCache(color).SetSprite(levelUrl, sprite);
    }

    public void PreloadPackWithLeveUrl(string levelUrl) => PreloadPack(levelUrl, color: true);

    /// <summary>The same while the player has keys that can open the picture.</summary>
    public void PreloadPackWithLeveUrlForPaintpairNotDistributedKeys(string levelUrl)
    {
        if (paintpairHelper.NotDistributedKeys > 0) PreloadPackWithLeveUrl(levelUrl);
    }

    /// <summary>Has the package with a level's picture on the disk when the player comes to a menu.</summary>
    public void PreloadPack(string levelUrl, bool color) => LoadPack(GetPreviewPackName(levelUrl, color), color);

    public void LoadPack(string packName, bool color) => loader.LoadPack(packName, color, GetPackInfo(color));

    /// <summary>The package that holds a level's picture; empty when none does.</summary>
    public string GetPreviewPackName(string levelUrl, bool color) => GetPackInfo(color)?.PackOf(levelUrl) ?? "";

    /// <summary>
    /// The packages that are worth their room on the disk, the nearest first: the grey
    /// ones of the levels ahead, and those in colour of what is won.
    /// </summary>
    public IReadOnlyList<string> GetNearPacks(bool color)
    {
        var packs = new List<string>();
        if (levels.TwsLevels?.levels is not { Count: > 0 } ladder) return packs;
        int place = (progress.FindActualLevel() ?? ladder[^1]).Index;
        Add(ladder);
        Add(levels.PremiumLevels?.levels ?? []);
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

    private PreviewPacksInfo? GetPackInfo(bool color) => color ? levels.ColorPreviewPackInfoJson : levels.GrayPreviewPackInfoJson;

    private PreviewPackCache GetCache(bool color) => GetCache(color, Tones.IsDark);

    private PreviewPackCache GetCache(bool color, bool isDark)
    {
        ref var cache = ref color ? ref _colorCache : ref isDark ? ref _darkInkCache : ref _inkCache;
        return cache ??= new PreviewPackCache(IsUsed);
    }

    private bool IsRead(string levelUrl, bool color) => _reading.Contains((levelUrl, color, !color && Tones.IsDark));

    private bool IsPremium(string levelUrl) => levels.PremiumLevels?.levels?.Exists(level => level.ContentUrl == levelUrl) == true;

    private bool IsUsed(Texture picture)
    {
        foreach (var item in _previewItems.Values)
            if (item.Shows(picture)) return true;
        return false;
    }

    private void OnPackLoaded(string packName, bool color)
    {
        foreach (var item in _previewItems.Values)
            if (item.IsExpect && item.Color == color && item.PackName == packName) Read(packName, item.LevelUrl, color);
    }

    /// <summary>Reads a picture from a package on the disk, beside the game.</summary>
    private void Read(string packName, string levelUrl, bool color)
    {
        if (packName.Length == 0 || levelUrl.Length == 0) return;
        var uid = PreviewPackLoader.UidOf(packName, color);
        bool isDark = !color && Tones.IsDark, isPremium = IsPremium(levelUrl);
        if (!loader.Has(uid) || !_reading.Add((levelUrl, color, isDark))) return;
        string path = uids.GetPath(uid, DownloadSource.LocalData);
        var app = App.Current;
        app.Workers.Run(() =>
        {
            var sprite = GetPreviewFromPack(path, levelUrl[1..], color, isPremium, isDark);
            app.MainThread.Post(() => Take(packName, levelUrl, color, isDark, sprite));
        });
    }

    private Texture? GetPreviewFromPack(string path, string name, bool color, bool isPremium, bool isDark)
    {
        byte[]? bytes = packages.GetResourceBytes(path, name);
        if (bytes is not { Length: > 0 }) return null;
        try
        {
            var picture = Texture.Decode(bytes);
            if (color) return picture;
            using (picture) return PictureInks.Print(picture, isPremium, isDark);
        }
        catch (InvalidDataException e)
        {
            Log.Error($"The small picture of '{name}' in '{path}' is damaged; the package is loaded anew.", e);
            return null;
        }
    }

    private void Take(string packName, string levelUrl, bool color, bool isDark, Texture? sprite)
    {
        _reading.Remove((levelUrl, color, isDark));
        // The menu has ended meanwhile.
        if (_previewItems.Count == 0)
        {
            sprite?.Dispose();
            return;
        }
        bool isMissed = false;
        if (sprite != null) GetCache(color, isDark).SetSprite(levelUrl, sprite);
        // The theme has changed meanwhile, and what is waited for is on its way in other inks.
        if (!color && isDark != Tones.IsDark) return;
        foreach (var item in _previewItems.Values)
        {
            // By now the same cell may want something else.
            if (!item.IsExpect || item.Color != color || item.LevelUrl != levelUrl) continue;
            item.IsExpect = sprite == null;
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
            if (!item.IsExpect || item.PackName.Length > 0 || item.Color != color) continue;
            item.PackName = GetPreviewPackName(item.LevelUrl, color);
            LoadPack(item.PackName, color);
        }
    }

    private void OnSessionStateChange(QuorSessionState state)
    {
        // Before all lists are there nobody knows which levels are near.
        if (state != QuorSessionState.may_stop || !catalogues.IsUpdated) return;
        DeleteFarPacks(color: true);
        DeleteFarPacks(color: false);
    }

    private void DeleteFarPacks(bool color)
    {
        string folder = Path.Combine(App.Current.Files.DataFolder, "previews", color ? "color" : "gray");
        if (!Directory.Exists(folder)) return;
        // The list of packages lies beside them.
        List<string> kept = [.. GetNearPacks(color), "preview_packs"];
        foreach (string file in Directory.EnumerateFiles(folder, "*.qvr"))
            if (!kept.Contains(Path.GetFileNameWithoutExtension(file))) Files.TryDelete(file);
    }

    /// <summary>Somebody who shows pictures: what is shown, and what is waited for.</summary>
    private sealed class PreviewItemData(IPreviewItem previewItem)
    {
        private Texture? _colored, _gray;

        public string LevelUrl { get; set; } = "";

        public string PackName { get; set; } = "";

        public bool Color { get; set; }

        public bool IsExpect { get; set; }

        public bool Shows(Texture picture) => picture == _colored || picture == _gray;

        public void Show(Texture sprite, bool color)
        {
            if (color) _colored = sprite;
            else _gray = sprite;
            previewItem.SetSprite(sprite, color);
        }

        public void Clear()
        {
            IsExpect = false;
            _colored = _gray = null;
        }
    }
}
