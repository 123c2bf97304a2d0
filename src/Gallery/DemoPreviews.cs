namespace Twinsight.Gallery;

/// <summary>Has a picture for every address.</summary>
internal sealed class DemoPreviews : ILevelPreviews
{
    private readonly IReadOnlyList<Texture> _pictures = DemoPictures.Landscapes();
    private readonly List<IPreviewItem> _items = [];

    public int RegisterItem(IPreviewItem previewItem)
    {
        _items.Add(previewItem);
        return _items.Count - 1;
    }

    public void UnregisterItem(int id) { }

    public void GetSprite(int id, string levelUrl, bool color) => _items[id].SetSprite(_pictures[levelUrl[^1] % _pictures.Count], color);

    public void Release(int id) { }

    public void Prepare(string levelUrl, bool color) { }

    public void PreloadPackWithLeveUrl(string levelUrl) { }
}
