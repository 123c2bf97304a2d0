namespace Twinsight.Game;

/// <summary>Keeps the small pictures that were shown last.</summary>
/// <param name="isUsed">Says of a picture whether somebody shows it now; that one is never released.</param>
public sealed class PreviewPackCache(Func<Texture, bool> isUsed)
{
    // What they would cover if they lay side by side: a screen has the pictures in view, and the others those in the rows above and below it.
    private const int Screens = 4;

    // The one that nobody has asked for longest comes first.
    private readonly OrderedDictionary<PreviewKey, Texture> _pictures = [];
    private long _pixels;

    public IEnumerable<KeyValuePair<PreviewKey, Texture>> All => _pictures;

    public bool HaveSprite(PreviewKey key) => _pictures.ContainsKey(key);

    /// <summary>Null when the picture is not here.</summary>
    public Texture? GetSprite(PreviewKey key)
    {
        if (!_pictures.Remove(key, out var picture)) return null;
        _pictures.Add(key, picture);
        return picture;
    }

    /// <returns>The one that was there before, which is the caller's to release.</returns>
    public Texture? SetSprite(PreviewKey key, Texture sprite)
    {
        if (_pictures.Remove(key, out var before)) _pixels -= Count(before);
        _pixels += Count(sprite);
        ReleaseOldest();
        _pictures.Add(key, sprite);
        return before;
    }

    /// <summary>Lets go of all, beside the game: the system takes its time to take back so many.</summary>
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

/// <summary>Which of a level's small pictures is meant.</summary>
/// <param name="Color">Off for the one of a level that can't be played yet, in the inks of a theme.</param>
/// <param name="IsDark">Whether these are the dark theme's.</param>
public readonly record struct PreviewKey(string LevelUrl, bool Color, bool IsDark)
{
    /// <summary>The one that the current theme shows.</summary>
    public static PreviewKey Of(string levelUrl, bool color) => new(levelUrl, color, !color && Tones.IsDark);
}
