namespace Twinsight.Engine;

/// <summary>Plays one clip at a time. Changes apply at once to the clip that is playing.</summary>
public sealed class SoundSource : Component
{
    private Voice? _voice;
    private bool _loops, _muted;
    private float _volume = 1, _pitch = 1;

    /// <summary>The clip for the next <see cref="Play"/>.</summary>
    public Clip? Clip { get; set; }

    public bool Loops
    {
        get => _loops;
        set { _loops = value; UpdateVoice(); }
    }

    /// <summary>The volume: 0 is silent, 1 is the clip's own volume.</summary>
    public float Volume
    {
        get => _volume;
        set { _volume = Math.Max(0, value); UpdateVoice(); }
    }

    /// <summary>The speed and pitch: 2 plays twice as fast and an octave higher.</summary>
    public float Pitch
    {
        get => _pitch;
        set { _pitch = Math.Clamp(value, 0.05f, 10); UpdateVoice(); }
    }

    /// <summary>Whether the sound is silent. It keeps running.</summary>
    public bool Muted
    {
        get => _muted;
        set { _muted = value; UpdateVoice(); }
    }

    /// <summary>Whether a clip is playing or waiting for its delay.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>Stops the current clip and plays <see cref="Clip"/> from its start, after a delay in real seconds.</summary>
    public void Play(double delay = 0)
    {
        Stop();
        if (Clip == null || !IsActive) return;
        _voice = new Voice(Clip) { Delay = Math.Max(0, delay) };
        UpdateVoice();
        App.Current.Sound.Play(_voice);
    }

    public void Stop()
    {
        if (_voice != null) App.Current.Sound.Stop(_voice);
        _voice = null;
    }

    protected override void OnDisable() => Stop();

    private void UpdateVoice()
    {
        if (_voice != null) App.Current.Sound.Change(_voice, _muted ? 0 : _volume, _pitch, _loops);
    }
}
