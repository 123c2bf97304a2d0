/*
 * Cycles through the clips with a wrapping index, so three clips give 0, 1, 2, 0; the array
 * mustn't be empty.
 */
namespace Twinsight.Framework.Sound;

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
