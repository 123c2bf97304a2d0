namespace Twinsight.Game;

/// <summary>Gives out the levels' small pictures.</summary>
public interface ILevelPreviews
{
    /// <summary>Makes somebody known who shows pictures, under the number that is returned.</summary>
    int RegisterItem(IPreviewItem previewItem);

    void UnregisterItem(int id);

    /// <summary>Asks for a level's picture, within this call if it is at hand. What the same one asked for before in this colour is forgotten.</summary>
    void GetSprite(int id, string levelUrl, bool color);

    /// <summary>Nothing is shown there any more, and nothing is waited for.</summary>
    void Release(int id);

    /// <summary>Has a picture at hand that will be asked for soon.</summary>
    void Prepare(string levelUrl, bool color);

    /// <summary>Reads pictures that are on the disk before this returns, all at the same time, for a page that must not open with empty frames.</summary>
    void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures);

    /// <summary>Has the level's colour picture on the disk when the player comes back from it.</summary>
    void PreloadPackWithLeveUrl(string levelUrl);
}

/// <summary>Shows a level's small picture.</summary>
public interface IPreviewItem
{
    /// <param name="color">Off for the one of a level that can't be played yet, in the inks of the theme.</param>
    void SetSprite(Texture sprite, bool color);
}
