namespace Twinsight.Awards;

/// <summary>Loads pictures from the asset server. Each picture is loaded once, shared, and disposed when the last user has released it.</summary>
public sealed class QgasSprites(ResourcesProvider assets) : IAwardPictures
{

    private readonly Dictionary<string, Texture> _loaded = [];
    private readonly Dictionary<Texture, int> _useCounts = [];
    private readonly Dictionary<string, QgasSpriteRequest> _loading = [];

    public void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false)
    {
        string id = cupQgasResourceID;
        if (string.IsNullOrEmpty(id))
        {
            onFailed?.Invoke();
            return;
        }
        if (_loaded.TryGetValue(id, out var sprite) && _useCounts.TryGetValue(sprite, out int uses))
        {
            _useCounts[sprite] = uses + 1;
            callback?.Invoke(sprite);
            return;
        }
        bool isNew = !_loading.TryGetValue(id, out var request);
        request = new QgasSpriteRequest(request?.OnSuccess + callback, request?.OnFailed + onFailed, (request?.Subscribers ?? 0) + 1);
        _loading[id] = request;
        if (isNew) Load(id, useAssetBundle);
    }

    public void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false)
    {
        // Only downloads the file, unless the picture itself is requested in the meantime.
        if (string.IsNullOrEmpty(cupQgasResourceID) || !_loading.TryAdd(cupQgasResourceID, new QgasSpriteRequest(null, null, 0))) return;
        Load(cupQgasResourceID, useAssetBundle);
    }

    public void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false)
    {
        if (sprite == null || !_useCounts.TryGetValue(sprite, out int uses)) return;
        if (uses > 1)
        {
            _useCounts[sprite] = uses - 1;
            return;
        }
        _useCounts.Remove(sprite);
        sprite.Dispose();
    }

    private void Load(string id, bool useAssetBundle)
    {
        assets.GetResourcePath(id, Read, () => HandleFailure(id), Read, 0);

        void Read(string file)
        {
            if (!_loading.TryGetValue(id, out var request)) return;
            if (request.OnSuccess == null)
            {
                _loading.Remove(id);
                return;
            }
            var app = App.Current;
            app.Workers.Run(() =>
            {
                // Asset bundles can't be read on a desktop.
                var sprite = useAssetBundle ? null : ReadTexture(file)?.ToSprite(isPvr: true, SpriteExtensions.FeaturePixels);
                app.MainThread.Post(() => HandleLoaded(id, sprite));
            });
        }
    }

    private static byte[]? ReadTexture(string file)
    {
        using var package = new QVRPackageParser();
        return package.Initialize(file) ? package.ResourceBytes("texture") : null;
    }

    private void HandleLoaded(string id, Texture? sprite)
    {
        if (sprite == null)
        {
            // The file is damaged: the next request downloads it again.
            assets.InvalidateResource(id);
            HandleFailure(id);
            return;
        }
        if (!_loading.Remove(id, out var request))
        {
            sprite.Dispose();
            return;
        }
        // Store the picture first: a callback may release it immediately.
        (_loaded[id], _useCounts[sprite]) = (sprite, request.Subscribers);
        request.OnSuccess?.Invoke(sprite);
    }

    private void HandleFailure(string id)
    {
        if (_loading.Remove(id, out var request)) request.OnFailed?.Invoke();
    }

    /// <param name="Subscribers">The number of callers waiting for the picture; 0 when only the file is downloaded.</param>
    private sealed record QgasSpriteRequest(Action<Texture>? OnSuccess, Action? OnFailed, int Subscribers);
}
