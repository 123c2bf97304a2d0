namespace Twinsight.Game;

/// <summary>Knows in which package each level's small picture is, reads it beside the game, and clears away what the player has left behind.</summary>
public sealed class PreviewPackManager(
    PreviewPackLoader loader,
    LevelsContent levels,
    QuorvaneUtils utils,
    DefaultProgressManager progress,
    QvrResourceManager packages,
    UidResolver uids,
    TwinsightAnalytics analytics,
    PaintpairHelper paintpairHelper) : ILevelPreviews, IDisposable
{
    // Packages of levels farther away on the ladder are deleted.
    private const int KeptLevels = 200;

    private readonly Dictionary<int, PreviewItemData> _previewItems = [];
    private readonly HashSet<(string Url, bool Color)> _reading = [];
    private PreviewPackCache? _colorCache, _grayCache;
    private int _counter;
    private bool _isDisposed;

    public void Initialize()
    {
        loader.PreviewPackLoaded += OnPackLoaded;
        utils.AppController.SessionStateChanged += OnSessionStateChange;
        levels.PreviewsPacksUpdated += OnPacksUpdated;
    }

    public void Dispose()
    {
        _isDisposed = true;
        loader.PreviewPackLoaded -= OnPackLoaded;
        utils.AppController.SessionStateChanged -= OnSessionStateChange;
        levels.PreviewsPacksUpdated -= OnPacksUpdated;
        _previewItems.Clear();
        _colorCache?.Reset();
        _grayCache?.Reset();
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
        loader.LoadPack(item.PackName, color, GetPackInfo(color));
    }

    public void Release(int id)
    {
        if (_previewItems.TryGetValue(id, out var item)) item.Clear();
    }

    public void Prepare(string levelUrl, bool color)
    {
        if (GetCache(color).GetSprite(levelUrl) != null || _reading.Contains((levelUrl, color))) return;
        string pack = GetPreviewPackName(levelUrl, color);
        loader.LoadPack(pack, color, GetPackInfo(color));
        Read(pack, levelUrl, color);
    }

    /// <summary>Reads a picture that is on the disk before this returns, for a page that must not open with empty frames.</summary>
    public void PrepareNow(string levelUrl, bool color)
    {
        string pack = GetPreviewPackName(levelUrl, color);
        var uid = PreviewPackLoader.UidOf(pack, color);
        if (pack.Length == 0 || GetCache(color).HaveSprite(levelUrl) || _reading.Contains((levelUrl, color)) || !loader.Has(uid)) return;
        if (Decode(uids.GetPath(uid, DownloadSource.LocalData), levelUrl[1..]) is { } sprite) GetCache(color).SetSprite(levelUrl, sprite);
    }

    public void PreloadPackWithLeveUrl(string levelUrl) => loader.LoadPack(GetPreviewPackName(levelUrl, color: true), color: true, GetPackInfo(color: true));

    /// <summary>The same while the player has keys that can open the picture.</summary>
    public void PreloadPackWithLeveUrlForPaintpairNotDistributedKeys(string levelUrl)
    {
        if (paintpairHelper.NotDistributedKeys > 0) PreloadPackWithLeveUrl(levelUrl);
    }

    /// <summary>The package that holds a level's picture; empty when none does.</summary>
    public string GetPreviewPackName(string levelUrl, bool color) => GetPackInfo(color)?.PackOf(levelUrl) ?? "";

    private PreviewPacksInfo? GetPackInfo(bool color) => color ? levels.ColorPreviewPackInfoJson : levels.GrayPreviewPackInfoJson;

    private PreviewPackCache GetCache(bool color) => color ? _colorCache ??= new PreviewPackCache(IsUsed) : _grayCache ??= new PreviewPackCache(IsUsed);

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
        if (!loader.Has(uid) || !_reading.Add((levelUrl, color))) return;
        string path = uids.GetPath(uid, DownloadSource.LocalData);
        var app = App.Current;
        app.Workers.Run(() =>
        {
            var sprite = Decode(path, levelUrl[1..]);
            app.MainThread.Post(() => Take(packName, levelUrl, color, sprite));
        });
    }

    private Texture? Decode(string path, string name)
    {
        byte[]? bytes = packages.GetResourceBytes(path, name);
        if (bytes is not { Length: > 0 }) return null;
        try
        {
            return Texture.Decode(bytes);
        }
        catch (InvalidDataException e)
        {
            Log.Error($"The small picture of '{name}' in '{path}' is damaged; the package is loaded anew.", e);
            return null;
        }
    }

    private void Take(string packName, string levelUrl, bool color, Texture? sprite)
    {
        _reading.Remove((levelUrl, color));
        if (_isDisposed)
        {
            sprite?.Dispose();
            return;
        }
        bool isMissed = false;
        if (sprite != null) GetCache(color).SetSprite(levelUrl, sprite);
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
            loader.LoadPack(item.PackName, color, GetPackInfo(color));
        }
    }

    private void OnSessionStateChange(QuorSessionState state)
    {
        if (state != QuorSessionState.may_stop || levels.TwsLevels?.levels is not { Count: > 0 } ladder) return;
        int place = (progress.FindActualLevel() ?? ladder[^1]).Index;
        DeleteFarPacks(color: true, place - KeptLevels, place);
        DeleteFarPacks(color: false, place, place + KeptLevels);
    }

    /// <summary>Keeps the packages of the levels from one place on the ladder to another.</summary>
    private void DeleteFarPacks(bool color, int from, int to)
    {
        string folder = Path.Combine(App.Current.Files.DataFolder, "previews", color ? "color" : "gray");
        if (!Directory.Exists(folder)) return;
        // The list of packages lies beside them.
        var kept = new HashSet<string> { "preview_packs" };
        Keep(levels.TwsLevels);
        Keep(levels.PremiumLevels);
        foreach (string file in Directory.EnumerateFiles(folder, "*.qvr"))
        {
            if (kept.Contains(Path.GetFileNameWithoutExtension(file))) continue;
            try
            {
                File.Delete(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"The pictures in '{file}' are not needed any more, but can't be deleted; they stay: {e.Message}");
            }
        }

        void Keep(Levels? catalogue)
        {
            foreach (var level in catalogue?.levels ?? [])
                if (level.Index >= from && level.Index <= to) kept.Add(GetPreviewPackName(level.ContentUrl, color));
        }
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
