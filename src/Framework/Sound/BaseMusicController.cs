namespace Twinsight.Framework.Sound;

/// <summary>Plays one playlist at a time.</summary>
internal sealed class BaseMusicController(BaseMixerController mixer)
{
    private MusicPlaylist? _current;
    private bool _isMuted;

    public void Mute(bool isMuted)
    {
        _isMuted = isMuted;
        mixer.Mute(AudioCategory.Music, isMuted);
    }

    /// <summary>Begins a playlist, also the one that is playing.</summary>
    public void Play(MusicPlaylist playlist)
    {
        Stop();
        if (playlist.AudioClipModels.Length == 0) return;
        _current = playlist;
        PlayNext(playlist, playlist.ShuffleClips
            ? new ShufflePlaylistPlayback(playlist.AudioClipModels)
            : new DefaultPlaylistPlayback(playlist.AudioClipModels));
    }

    public void Stop()
    {
        if (_current != null) mixer.StopAll(_current.Id);
        _current = null;
    }

    // A piece that does not exist yet ends at once, so the first one that does is heard.
    private void PlayNext(MusicPlaylist playlist, IPlaylistPlayback order) =>
        mixer.Play(playlist.Id, AudioCategory.Music, order.Next(), _isMuted, 0, 1, () => PlayNext(playlist, order));
}
