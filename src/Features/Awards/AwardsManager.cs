namespace Twinsight.Awards;

/// <summary>The trophy cabinet: which awards the player has, which of them are new, and their pictures.</summary>
public sealed class AwardsManager : IAwardPictures
{
    private static readonly PerApp<AwardsManager> Existing = new();

    public AwardsManager() => Existing.Value = this;

    public event Action? UnwatchedCountChanged;

    public static AwardsManager Instance => Existing.Value ?? throw new InvalidOperationException("There is no trophy cabinet yet.");

    public int GetTotalUnwatched() => 0;

    public void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false) => onFailed?.Invoke();

    public void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false) { }

    public void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false) => UnwatchedCountChanged?.Invoke();
}
