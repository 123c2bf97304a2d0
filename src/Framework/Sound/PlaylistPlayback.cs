namespace Twinsight.Framework.Sound;

/// <summary>Says which piece of a playlist comes next, without end.</summary>
internal interface IPlaylistPlayback
{
    AudioClipModel Next();
}

/// <summary>Plays the pieces in their order.</summary>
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

/// <summary>Plays every piece once in each round; in a new round each one has another place than before.</summary>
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

/// <summary>Mixes what is to be played.</summary>
public static class IListExtensions
{
    /// <summary>Gives every element another place than it had.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        // Never swapping an element with itself is what moves all of them.
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = App.Current.Random.Next(i);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
