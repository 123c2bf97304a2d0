namespace Twinsight.Engine;

/// <summary>Plays one clip at a time. Every change acts on what is playing.</summary>
public sealed class SoundSource : Component
{
    private Voice? _voice;
    private bool _loops, _muted;
    private float _volume = 1, _pitch = 1;

    /// <summary>What the next <see cref="Play"/> plays.</summary>
    public Clip? Clip { get; set; }

    public bool Loops
    {
        get => _loops;
        set { _loops = value; Change(); }
    }

    /// <summary>0 is silent, 1 as loud as the clip is.</summary>
    public float Volume
    {
        get => _volume;
        set { _volume = Math.Max(0, value); Change(); }
    }

    /// <summary>2 plays twice as fast and an octave higher.</summary>
    public float Pitch
    {
        get => _pitch;
        set { _pitch = Math.Clamp(value, 0.05f, 10); Change(); }
    }

    /// <summary>A muted sound runs on, unheard.</summary>
    public bool Muted
    {
        get => _muted;
        set { _muted = value; Change(); }
    }

    /// <summary>From <see cref="Play"/>, its delay included, until the clip ends or is stopped.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>Plays the clip from its beginning after so many real seconds; what was playing stops.</summary>
    public void Play(double delay = 0)
    {
        Stop();
        if (Clip == null || !IsWorking) return;
        _voice = new Voice(Clip) { Delay = Math.Max(0, delay) };
        Change();
        App.Current.Sound.Play(_voice);
    }

    public void Stop()
    {
        if (_voice != null) App.Current.Sound.Stop(_voice);
        _voice = null;
    }

    protected override void OnDisable() => Stop();

    private void Change()
    {
        if (_voice != null) App.Current.Sound.Change(_voice, _muted ? 0 : _volume, _pitch, _loops);
    }
}
