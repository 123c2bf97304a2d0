namespace Twinsight.Framework.Sound;

/// <summary>Determines the order of the pieces in an endless playlist.</summary>
internal interface IPlaylistPlayback
{
    AudioClipModel Next();
}

/// <summary>Plays the pieces in their original order.</summary>
internal sealed class DefaultPlaylistPlayback(AudioClipModel[] clips) : IPlaylistPlayback
{
    private int _index;

    public AudioClipModel Next()
    {
        var clip = clips[_index];
        _index = (_index + 1) % clips.Length;
        return clip;
    }
}

/// <summary>Plays all pieces in random order. In each new round, every piece gets a different position.</summary>
internal sealed class ShufflePlaylistPlayback : IPlaylistPlayback
{
    private readonly AudioClipModel[] _clips;
    private int _next;

    public ShufflePlaylistPlayback(AudioClipModel[] clips)
    {
        _clips = [.. clips];
        _clips.Shuffle();
    }

    public AudioClipModel Next()
    {
        if (_next == _clips.Length)
        {
            _clips.Shuffle();
            _next = 0;
        }
        return _clips[_next++];
    }
}

/// <summary>Shuffles lists.</summary>
public static class IListExtensions
{
    /// <summary>Shuffles the list in place, so that every element gets a new position.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        // Excluding i itself from the random choice is what guarantees a new position for every element.
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = App.Current.Random.Next(i);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
