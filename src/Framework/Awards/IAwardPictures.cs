namespace Twinsight.Framework.Awards;

/// <summary>Loads the pictures of cups and medals for the trophy cabinet and other features. Each picture is loaded once and shared.</summary>
public interface IAwardPictures
{
    /// <summary>Loads a picture; calls back at once if it is already loaded. The caller must release it with <see cref="ReleaseCupSprite"/>.</summary>
    /// <param name="cupQgasResourceID">The id of the picture on the asset server.</param>
    /// <param name="useAssetBundle">Whether the picture is in an asset bundle; none of the game's awards is.</param>
    void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false);

    /// <summary>Downloads the file of a picture that will be needed soon.</summary>
    void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false);

    /// <summary>Releases a picture. It is unloaded when all its users have released it.</summary>
    void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false);
}
