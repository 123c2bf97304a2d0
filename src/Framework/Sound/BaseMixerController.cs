namespace Twinsight.Framework.Sound;

/// <summary>Plays clips on reusable sound sources, and keeps track of the playing sounds by id.</summary>
internal sealed class BaseMixerController : Component
{
    private readonly Stack<ExtendedAudioSource> _availableAudioSources = [];
    private readonly Dictionary<string, List<ExtendedAudioSource>> _playingSounds = [];
    private readonly List<ExtendedAudioSource> _all = [];

    public int CountPlaying(string id) => _playingSounds.TryGetValue(id, out var playing) ? playing.Count : 0;

    /// <param name="delay">The delay in real seconds, not affected by the game's time scale.</param>
    /// <param name="repeatTime">0 to repeat the clip until it is stopped; any other number to play it once.</param>
    public void Play(string id, AudioCategory category, AudioClipModel clip, bool isMuted, float delay, uint repeatTime, Action? finished)
    {
        if (!_availableAudioSources.TryPop(out var instance))
        {
            instance = new ExtendedAudioSource(Node.Add<SoundSource>());
            _all.Add(instance);
        }
        (instance.SoundId, instance.AudioCategory, instance.Finished, instance.StartFrame) = (id, category, repeatTime == 0 ? null : finished,
            App.Current.Clock.Frame);
        if (!_playingSounds.TryGetValue(id, out var playing)) _playingSounds[id] = playing = [];
        playing.Add(instance);

        var source = instance.AudioSource;
        source.Clip = clip.AudioClip;
        source.Loops = repeatTime == 0;
        source.Pitch = clip.MinPitch < clip.MaxPitch ? float.Lerp(clip.MinPitch, clip.MaxPitch, App.Current.Random.NextSingle()) : clip.MinPitch;
        source.Volume = clip.VolumeFactor;
        source.Muted = isMuted;
        source.Play(delay);
    }

    public void StopLast(string id)
    {
        if (_playingSounds.TryGetValue(id, out var playing) && playing.Count > 0) Stop(playing[^1]);
    }

    public void StopAll(string id)
    {
        if (!_playingSounds.TryGetValue(id, out var playing)) return;
        while (playing.Count > 0) Stop(playing[^1]);
    }

    public void StopAll(AudioCategory category)
    {
        foreach (var instance in _all)
            if (instance.SoundId != null && instance.AudioCategory == category) Stop(instance);
    }

    public void Mute(AudioCategory category, bool isMuted)
    {
        foreach (var instance in _all)
            if (instance.SoundId != null && instance.AudioCategory == category) instance.AudioSource.Muted = isMuted;
    }

    protected override void OnUpdate()
    {
        long now = App.Current.Clock.Frame;
        // A callback may start a new sound on the same source. That sound has not begun to play yet, so don't treat it as finished.
        for (int i = 0; i < _all.Count; i++)
        {
            var instance = _all[i];
            if (instance.SoundId == null || instance.StartFrame >= now || instance.AudioSource.IsPlaying) continue;
            var finished = instance.Finished;
            Stop(instance);
            finished?.Invoke();
        }
    }

    private void Stop(ExtendedAudioSource instance)
    {
        if (instance.SoundId == null) return;
        instance.AudioSource.Stop();
        instance.AudioSource.Clip = null;
        _playingSounds[instance.SoundId].Remove(instance);
        (instance.SoundId, instance.Finished) = (null, null);
        _availableAudioSources.Push(instance);
    }
}

/// <summary>Plays music, one playlist at a time.</summary>
internal sealed class BaseMusicController(BaseMixerController mixer)
{
    private MusicPlaylist? _current;
    private bool _isMuted;

    public void Mute(bool isMuted)
    {
        _isMuted = isMuted;
        mixer.Mute(AudioCategory.Music, isMuted);
    }

    /// <summary>Starts a playlist from the beginning, even if it is already playing.</summary>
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

    // A piece that is still being created ends at once, so the first finished one is played.
    private void PlayNext(MusicPlaylist playlist, IPlaylistPlayback order) =>
        mixer.Play(playlist.Id, AudioCategory.Music, order.Next(), _isMuted, 0, 1, () => PlayNext(playlist, order));
}

/// <summary>Plays sound effects.</summary>
internal sealed class BaseSoundController(BaseMixerController mixer)
{
    private bool _isMuted;

    public void Mute(bool isMuted)
    {
        _isMuted = isMuted;
        mixer.Mute(AudioCategory.Sound, isMuted);
    }

    public void Play(SoundModel sound, float delay, uint repeatTime, Action? finished)
    {
        var clips = sound.AudioClipModels;
        if (clips.Length == 0 || sound.MaxCountSameTime != 0 && sound.MaxCountSameTime <= mixer.CountPlaying(sound.Id)) return;
        mixer.Play(sound.Id, AudioCategory.Sound, clips[App.Current.Random.Next(clips.Length)], _isMuted, delay, repeatTime, finished);
    }
}

/// <summary>A reusable sound source and the sound it is playing.</summary>
internal sealed class ExtendedAudioSource(SoundSource audioSource)
{
    public SoundSource AudioSource => audioSource;

    /// <summary>The id of the sound; null if the source is free.</summary>
    public string? SoundId { get; set; }

    public AudioCategory AudioCategory { get; set; }

    /// <summary>The frame in which the sound was started.</summary>
    public long StartFrame { get; set; }

    /// <summary>Called when the sound has played to the end, but not when it was stopped.</summary>
    public Action? Finished { get; set; }
}
