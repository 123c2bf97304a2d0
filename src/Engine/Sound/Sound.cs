namespace Twinsight.Engine;

/// <summary>Mixes all playing sounds. Without a sound device, the sounds run silently with the app's clock.</summary>
public sealed class Sound : IDisposable
{
    internal const int Rate = 48000;

    // In frames. Volume changes are spread over one block.
    private const int BlockFrames = 480;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private SoundDevice? _device;
    private bool _paused, _isSilent;

    internal Sound() { }

    /// <summary>Opens the sound device. Logs a warning when there is none.</summary>
    public void OpenDevice() => _device ??= SoundDevice.TryOpen(this);

    internal void Play(Voice voice)
    {
        lock (_lock) _voices.Add(voice);
    }

    /// <summary>Changes a playing sound without interfering with the mixer's thread.</summary>
    internal void Change(Voice voice, float volume, float pitch, bool loops)
    {
        lock (_lock) (voice.Volume, voice.Pitch, voice.Loops) = (volume, pitch, loops);
    }

    internal void Stop(Voice voice)
    {
        lock (_lock) voice.IsStopped = true;
    }

    /// <summary>Pauses or resumes all sounds. Used while the program is in the background.</summary>
    internal void Pause(bool paused)
    {
        lock (_lock) _paused = paused;
    }

    /// <summary>Advances the sounds when there is no sound device.</summary>
    internal void Step(double seconds)
    {
        if (_device != null) return;
        lock (_lock)
        {
            foreach (var voice in _voices) voice.Skip(seconds);
            RemoveEndedVoices();
        }
    }

    /// <summary>Mixes the next frames of a left and a right sample, <see cref="Rate"/> per second.</summary>
    internal void Mix(Span<float> output)
    {
        output.Clear();
        lock (_lock)
        {
            for (int at = 0; at < output.Length; at += BlockFrames * 2)
            {
                var block = output.Slice(at, Math.Min(BlockFrames * 2, output.Length - at));
                if (_paused && _isSilent) continue;
                foreach (var voice in _voices) voice.Mix(block, Rate);
                if (_paused != _isSilent) Fade(block, _paused);
                _isSilent = _paused;
                RemoveEndedVoices();
            }
        }
        foreach (ref float sample in output) sample = Limit(sample);
    }

    public void Dispose()
    {
        _device?.Dispose();
        foreach (var voice in _voices) voice.Dispose();
    }

    // Fade in and out, because a sudden cut makes a click.
    private static void Fade(Span<float> block, bool away)
    {
        for (int i = 0; i < block.Length; i++) block[i] *= (away ? block.Length - i : i) / (float)block.Length;
    }

    private void RemoveEndedVoices()
    {
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            if (!_voices[i].IsOver) continue;
            _voices[i].Dispose();
            _voices.RemoveAt(i);
        }
    }

    // Compress loud samples smoothly, because clipping many simultaneous sounds would distort them.
    private static float Limit(float sample)
    {
        const float loud = 0.8f;
        float above = Math.Abs(sample) - loud;
        return above <= 0 ? sample : MathF.CopySign(loud + (1 - loud) * MathF.Tanh(above / (1 - loud)), sample);
    }
}
