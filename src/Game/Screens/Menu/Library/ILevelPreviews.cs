namespace Twinsight.Game;

/// <summary>Provides the small pictures of levels.</summary>
public interface ILevelPreviews
{
    /// <summary>Registers an element that shows pictures, and returns its id.</summary>
    int RegisterItem(IPreviewItem previewItem);

    void UnregisterItem(int id);

    /// <summary>Requests a level's picture for an element, in place of its previous request. A cached picture is set within this call.</summary>
    void GetSprite(int id, string levelUrl, bool color);

    /// <summary>Cancels the element's request, and notes that it no longer shows its pictures.</summary>
    void Release(int id);

    /// <summary>Loads a picture that will be requested soon.</summary>
    void Prepare(string levelUrl, bool color);

    /// <summary>Loads pictures from the disk before this returns, several at a time, for a page that must not open with empty frames.</summary>
    void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures);

    /// <summary>Downloads a level's colour picture, so that it is on the disk when the player returns from the level.</summary>
    void PreloadPackWithLeveUrl(string levelUrl);
}

/// <summary>An element that shows a level's small picture.</summary>
public interface IPreviewItem
{
    /// <param name="color">False for the tinted picture of a level that can't be played yet.</param>
    void SetSprite(Texture sprite, bool color);
}
