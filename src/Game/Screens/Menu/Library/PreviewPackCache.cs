namespace Twinsight.Game;

/// <summary>Keeps the small pictures that were shown last.</summary>
/// <param name="isUsed">Says of a picture whether somebody shows it now; that one is never released.</param>
public sealed class PreviewPackCache(Func<Texture, bool> isUsed)
{
    // What a large window shows, and the rows above and below it.
    private const int Most = 60, Step = 10;

    // The one that nobody has asked for longest comes first.
    private readonly OrderedDictionary<string, Texture> _pictures = [];

    public bool HaveSprite(string levelUrl) => _pictures.ContainsKey(levelUrl);

    /// <summary>Null when the picture is not here.</summary>
    public Texture? GetSprite(string levelUrl)
    {
        if (!_pictures.Remove(levelUrl, out var picture)) return null;
        _pictures.Add(levelUrl, picture);
        return picture;
    }

    public void SetSprite(string levelUrl, Texture sprite)
    {
        if (_pictures.Count >= Most) ReleaseOldest();
        _pictures.Add(levelUrl, sprite);
    }

    /// <summary>Lets go of all, beside the game: the system takes its time to take back so many.</summary>
    public void Reset()
    {
        Texture[] pictures = [.. _pictures.Values];
        _pictures.Clear();
        App.Current.Workers.Run(() =>
        {
            foreach (var picture in pictures) picture.Dispose();
        });
    }

    private void ReleaseOldest()
    {
        for (int i = 0, released = 0; i < _pictures.Count && released < Step;)
        {
            var picture = _pictures.GetAt(i).Value;
            if (isUsed(picture))
            {
                i++;
                continue;
            }
            _pictures.RemoveAt(i);
            picture.Dispose();
            released++;
        }
    }
}
