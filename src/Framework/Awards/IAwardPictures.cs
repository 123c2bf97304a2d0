namespace Twinsight.Framework.Awards;

/// <summary>The pictures of cups and medals, which the trophy cabinet shares with other features. Each is loaded once for all who show it.</summary>
public interface IAwardPictures
{
    /// <summary>Gives the picture, within this call when it is loaded already. Whoever gets it gives it back with <see cref="ReleaseCupSprite"/>.</summary>
    /// <param name="cupQgasResourceID">What the asset server knows it by.</param>
    /// <param name="useAssetBundle">Whether it lies in an asset bundle, as no award of the game does.</param>
    void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false);

    /// <summary>Fetches the file of a picture that will be needed soon.</summary>
    void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false);

    /// <summary>Gives a picture back; the last one to do so ends it.</summary>
    void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false);
}
