namespace Twinsight.Game;

/// <summary>A cache for the small pictures used last.</summary>
/// <param name="isUsed">Returns whether a picture is currently shown. Such a picture is not removed.</param>
public sealed class PreviewPackCache(Func<Texture, bool> isUsed)
{
    // The size of the cache in screens of pixels: one for the visible pictures, the others for the rows above and below.
    private const int Screens = 4;

    // Ordered by last use, the oldest first.
    private readonly OrderedDictionary<PreviewKey, Texture> _pictures = [];
    private long _pixels;

    public IEnumerable<KeyValuePair<PreviewKey, Texture>> All => _pictures;

    public bool HaveSprite(PreviewKey key) => _pictures.ContainsKey(key);

    /// <summary>Returns a picture; null if it is not in the cache.</summary>
    public Texture? GetSprite(PreviewKey key)
    {
        if (!_pictures.Remove(key, out var picture)) return null;
        _pictures.Add(key, picture);
        return picture;
    }

    /// <returns>The picture that was stored under this key before, which the caller disposes; null for none.</returns>
    public Texture? SetSprite(PreviewKey key, Texture sprite)
    {
        if (_pictures.Remove(key, out var before)) _pixels -= Count(before);
        _pixels += Count(sprite);
        ReleaseOldest();
        _pictures.Add(key, sprite);
        return before;
    }

    /// <summary>Disposes all pictures on a worker thread, because freeing so many takes a while.</summary>
    public void Reset()
    {
        Texture[] pictures = [.. _pictures.Values];
        _pictures.Clear();
        _pixels = 0;
        App.Current.Workers.Run(() =>
        {
            foreach (var picture in pictures) picture.Dispose();
        });
    }

    private static long Count(Texture picture) => (long)picture.Width * picture.Height;

    private void ReleaseOldest()
    {
        var screen = App.Current.Screen.Size;
        for (int i = 0; i < _pictures.Count && _pixels > Screens * screen.X * screen.Y;)
        {
            var picture = _pictures.GetAt(i).Value;
            if (isUsed(picture))
            {
                i++;
                continue;
            }
            _pictures.RemoveAt(i);
            _pixels -= Count(picture);
            picture.Dispose();
        }
    }
}

/// <summary>Identifies one of a level's small pictures.</summary>
/// <param name="Color">False for the tinted picture of a level that can't be played yet.</param>
/// <param name="IsDark">Whether the picture is tinted for the dark theme.</param>
public readonly record struct PreviewKey(string LevelUrl, bool Color, bool IsDark)
{
    /// <summary>Returns the key of the picture for the current theme.</summary>
    public static PreviewKey Of(string levelUrl, bool color) => new(levelUrl, color, !color && Tones.IsDark);
}
