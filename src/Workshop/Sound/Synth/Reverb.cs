using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Twinsight.Workshop.Sound.Synth;

/// <summary>The reverb of a soft wooden room: eight echoes that feed each other and lose their high frequencies first.</summary>
public sealed class Reverb
{
    private const int Lines = 8;
    private const int LineSize = 4096;
    private const int SmearSize = 1024;
    private const float SmearFeedback = 0.68f;
    private static readonly double[] Milliseconds = [31.1, 36.7, 41.3, 46.9, 53.3, 59.1, 66.7, 73.9];
    private static readonly double[] SmearMilliseconds = [2.9, 4.7, 7.9, 12.1, 17.3];
    private static readonly Vector256<float> HeardLeft = Vector256.Create(1f, 0, -1, 0, 1, 0, -1, 0);
    private static readonly Vector256<float> HeardRight = Vector256.Create(0f, 1, 0, -1, 0, 1, 0, -1);

    // Each entry holds the eight echoes of one sample, so that they are written in one step.
    private readonly Vector256<float>[] _memory = new Vector256<float>[LineSize];
    private readonly int[] _delay = new int[Lines];
    private readonly Vector256<float> _feedback;
    private readonly float _damping;
    private readonly float[] _smear = new float[SmearMilliseconds.Length * SmearSize];
    private readonly int[] _smearDelay = new int[SmearMilliseconds.Length];
    private Vector256<float> _damped;
    private int _time;

    public Reverb(double seconds, int rate)
    {
        for (int i = 0; i < Lines; i++)
        {
            _delay[i] = (int)(Milliseconds[i] * rate / 1000);
            _feedback = _feedback.WithElement(i, (float)Math.Pow(10, -3 * Milliseconds[i] / 1000 / seconds));
        }
        for (int i = 0; i < _smearDelay.Length; i++) _smearDelay[i] = (int)(SmearMilliseconds[i] * rate / 1000);
        _damping = (float)Math.Exp(-2 * Math.PI * 3800 / rate);
    }

    /// <summary>Adds the reverb of <paramref name="input"/> to both channels.</summary>
    public void Add(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        ReadOnlySpan<float> memory = MemoryMarshal.Cast<Vector256<float>, float>(_memory);
        for (int i = 0; i < input.Length; i++)
        {
            var echo = Vector256.Create(
                Echo(memory, 0), Echo(memory, 1), Echo(memory, 2), Echo(memory, 3), Echo(memory, 4), Echo(memory, 5), Echo(memory, 6), Echo(memory, 7));
            _damped = echo + (_damped - echo) * _damping;
            var heard = _damped * _feedback;
            left[i] += Vector256.Sum(heard * HeardLeft);
            right[i] += Vector256.Sum(heard * HeardRight);
            _memory[_time & (LineSize - 1)] = heard + Vector256.Create(Blur(input[i]) - Vector256.Sum(heard) * (2f / Lines));
            _time++;
        }
    }

    private float Echo(ReadOnlySpan<float> memory, int line) => memory[((_time - _delay[line]) & (LineSize - 1)) * Lines + line];

    /// <summary>Spreads a hard stroke over some milliseconds. Without this, the first echoes of a mallet would rattle.</summary>
    private float Blur(float sample)
    {
        for (int i = 0; i < _smearDelay.Length; i++)
        {
            float late = _smear[i * SmearSize + ((_time - _smearDelay[i]) & (SmearSize - 1))];
            float mixed = sample + late * SmearFeedback;
            _smear[i * SmearSize + (_time & (SmearSize - 1))] = mixed;
            sample = late - mixed * SmearFeedback;
        }
        return sample;
    }
}
