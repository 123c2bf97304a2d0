namespace Twinsight.Framework.Sound;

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
