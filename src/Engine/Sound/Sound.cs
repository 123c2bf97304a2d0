namespace Twinsight.Engine;

/// <summary>Mixes everything that plays. Without a sound device the same sounds run silently, in step with the app's clock.</summary>
public sealed class Sound : IDisposable
{
    internal const int Rate = 48000;

    // In frames; also how long a change of volume takes.
    private const int Block = 480;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private SoundDevice? _device;
    private bool _paused, _isSilent;

    internal Sound() { }

    /// <summary>Makes it heard; says in the log when the computer can't.</summary>
    public void OpenDevice() => _device ??= SoundDevice.TryOpen(this);

    internal void Play(Voice voice)
    {
        lock (_lock) _voices.Add(voice);
    }

    /// <summary>Changes a voice while the mixer keeps its hands off.</summary>
    internal void Change(Voice voice, float volume, float pitch, bool loops)
    {
        lock (_lock) (voice.Volume, voice.Pitch, voice.Loops) = (volume, pitch, loops);
    }

    internal void Stop(Voice voice)
    {
        lock (_lock) voice.IsStopped = true;
    }

    /// <summary>Stops and goes on with all sounds, as when the program goes to the background.</summary>
    internal void Pause(bool paused)
    {
        lock (_lock) _paused = paused;
    }

    /// <summary>Lets sounds that nobody hears run on.</summary>
    internal void Step(double seconds)
    {
        if (_device != null) return;
        lock (_lock)
        {
            foreach (var voice in _voices) voice.Skip(seconds);
            Bury();
        }
    }

    /// <summary>Fills in what is heard next: frames of a left and a right sample, <see cref="Rate"/> a second.</summary>
    internal void Mix(Span<float> output)
    {
        output.Clear();
        lock (_lock)
        {
            for (int at = 0; at < output.Length; at += Block * 2)
            {
                var block = output.Slice(at, Math.Min(Block * 2, output.Length - at));
                if (_paused && _isSilent) continue;
                foreach (var voice in _voices) voice.Mix(block, Rate);
                if (_paused != _isSilent) Fade(block, _paused);
                _isSilent = _paused;
                Bury();
            }
        }
        foreach (ref float sample in output) sample = Limit(sample);
    }

    public void Dispose()
    {
        _device?.Dispose();
        foreach (var voice in _voices) voice.Dispose();
    }

    // Cutting a wave in its middle would click.
    private static void Fade(Span<float> block, bool away)
    {
        for (int i = 0; i < block.Length; i++) block[i] *= (away ? block.Length - i : i) / (float)block.Length;
    }

    private void Bury()
    {
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (!_voices[i].IsOver) continue;
            _voices[i].Dispose();
            _voices.RemoveAt(i);
        }
    }

    // Many sounds at once become denser, not harsh.
    private static float Limit(float sample)
    {
        const float loud = 0.8f;
        float above = Math.Abs(sample) - loud;
        return above <= 0 ? sample : MathF.CopySign(loud + (1 - loud) * MathF.Tanh(above / (1 - loud)), sample);
    }
}
