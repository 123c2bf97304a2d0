using Twinsight.Engine;

namespace Twinsight.Framework.Sound;

/// <summary>Plays every piece once in each round; in a new round each one has another place than before.</summary>
internal sealed class ShufflePlaylistPlayback : IPlaylistPlayback
{
    private readonly AudioClipModel[] _clips;
    private int _next;

    public ShufflePlaylistPlayback(AudioClipModel[] clips)
    {
        _clips = [.. clips];
        Shuffle();
    }

    public AudioClipModel Next()
    {
        if (_next == _clips.Length) Shuffle();
        return _clips[_next++];
    }

    private void Shuffle()
    {
        _next = 0;
        // Never swapping a piece with itself is what moves all of them.
        for (int i = _clips.Length - 1; i > 0; i--)
        {
            int other = App.Current.Random.Next(i);
            (_clips[i], _clips[other]) = (_clips[other], _clips[i]);
        }
    }
}
