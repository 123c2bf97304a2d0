namespace Twinsight.Gallery;

/// <summary>Provides a preview picture for every address that ends in a number.</summary>
internal sealed class DemoPreviews : ILevelPreviews
{
    /// <summary>The start of the addresses of premium levels.</summary>
    public const string Premium = "/premium/";
    private readonly List<IPreviewItem> _items = [];
    private readonly Dictionary<int, (string Url, bool Color)> _held = [];

    /// <summary>Whether the pictures are held back until <see cref="ShowHeldPreviews"/> is called.</summary>
    public bool IsSlow { get; init; }

    public int RegisterItem(IPreviewItem previewItem)
    {
        _items.Add(previewItem);
        return _items.Count - 1;
    }

    public void UnregisterItem(int id) { }

    public void GetSprite(int id, string levelUrl, bool color)
    {
        if (IsSlow) _held[id] = (levelUrl, color);
        else Show(id, levelUrl, color);
    }

    public void ShowHeldPreviews()
    {
        foreach (var (id, (url, color)) in _held) Show(id, url, color);
        _held.Clear();
    }

    public void Release(int id) => _held.Remove(id);

    public void Prepare(string levelUrl, bool color) { }

    public void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures) { }

    public void PreloadPackWithLeveUrl(string levelUrl) { }

    private void Show(int id, string levelUrl, bool color)
    {
        int level = int.Parse(levelUrl.AsSpan(levelUrl.LastIndexOf('/') + 1));
        _items[id].SetSprite(color ? DemoLevels.ColoredPreviews[level % DemoLevels.ColoredPreviews.Count] : DemoLevels.GetLockedPreview(level), color);
    }
}
