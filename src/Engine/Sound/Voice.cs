namespace Twinsight.Engine;

/// <summary>One playback of a clip. Converts the clip to the mixer's sample rate and adds it to the mix.</summary>
/// <remarks>The main thread changes the properties; the mixer does the rest on its own thread. Both use the mixer's lock.</remarks>
internal sealed class Voice(Clip clip) : IDisposable
{
    // Interpolation needs the neighbouring frames too.
    private const int Around = 4;

    private ClipReader? _reader;
    private float[] _frames = [];
    private int _known, _padding;
    private double _phase, _position;
    private float _gain = -1;

    public bool Loops { get; set; }

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    /// <summary>The seconds until playback starts.</summary>
    public double Delay { get; set; }

    /// <summary>Whether the playback should end. The sound fades out within the next block to avoid a click.</summary>
    public bool IsStopped { get; set; }

    public bool IsOver { get; private set; }

    /// <summary>Advances the playback without producing sound.</summary>
    public void Skip(double seconds)
    {
        if (IsStopped)
        {
            IsOver = true;
            return;
        }
        double late = seconds - Delay;
        Delay = Math.Max(0, -late);
        if (late > 0) _position += late * Pitch;
        if (_position < clip.Length - 1e-9) return;
        if (Loops && clip.Length > 0) _position %= clip.Length;
        else IsOver = true;
    }

    /// <summary>Adds the next part of the clip to a block of interleaved left and right samples.</summary>
    public void Mix(Span<float> block, int rate)
    {
        int silent = (int)Math.Min(Delay * rate, block.Length / 2);
        Delay = Math.Max(0, Delay - block.Length / 2.0 / rate);
        block = block[(silent * 2)..];
        int count = block.Length / 2;
        // A sound that was stopped before it started needs no fade-out.
        IsOver = IsStopped && _gain < 0;
        if (count == 0 || IsOver) return;

        double step = (double)clip.Rate / rate * Pitch;
        Fill((int)(_phase + count * step) + Around);
        float target = IsStopped ? 0 : Volume;
        if (_gain < 0) _gain = target;
        float change = (target - _gain) / count;
        for (int i = 0; i < count; i++)
        {
            double place = _phase + i * step;
            int first = (int)place;
            float part = (float)(place - first);
            _gain += change;
            block[i * 2] += Interpolate(first * 2, part) * _gain;
            block[i * 2 + 1] += Interpolate(first * 2 + 1, part) * _gain;
        }
        _gain = target;
        _phase += count * step;
        int used = (int)_phase;
        _phase -= used;
        _known -= used;
        _frames.AsSpan(used * 2, _known * 2).CopyTo(_frames);
        // Only the last frame and the added silence are left.
        IsOver = IsStopped || _padding > 0 && _known - _padding <= 1;
    }

    public void Dispose() => _reader?.Dispose();

    private void Fill(int wanted)
    {
        if (_reader == null)
        {
            _reader = clip.Open();
            // Start with one silent frame, because interpolation needs a frame before the first.
            _known = 1;
        }
        if (_frames.Length < wanted * 2) Array.Resize(ref _frames, wanted * 2);
        bool restarted = false;
        while (_known < wanted)
        {
            int read = _padding > 0 ? 0 : _reader.Read(_frames.AsSpan(_known * 2, (wanted - _known) * 2));
            _known += read;
            if (read > 0)
            {
                restarted = false;
            }
            else if (Loops && !restarted && _padding == 0)
            {
                _reader.Restart();
                restarted = true;
            }
            else
            {
                _frames.AsSpan(_known * 2, (wanted - _known) * 2).Clear();
                _padding += wanted - _known;
                _known = wanted;
            }
        }
    }

    /// <summary>Interpolates with a cubic curve through four frames; a straight line would weaken high tones.</summary>
    private float Interpolate(int at, float part)
    {
        float a = _frames[at], b = _frames[at + 2], c = _frames[at + 4], d = _frames[at + 6];
        float slope = (c - a) / 2, bend = a - 2.5f * b + 2 * c - d / 2, twist = (d - a) / 2 + 1.5f * (b - c);
        return ((twist * part + bend) * part + slope) * part + b;
    }
}
