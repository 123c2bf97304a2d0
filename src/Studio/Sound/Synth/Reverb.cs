/*
 * Simulates a room with a network of delay lines. Add first blurs each sample, then reads all
 * lines, sends them to the two sides, and writes a mix of them back. The state lives on between
 * calls, so the blocks of one signal must pass through the same instance in order, and the fading
 * tail is only heard while more input, such as silence, follows.
 */
namespace Twinsight.Studio.Sound.Synth;

/// <summary>A soft wooden room: eight echoes that feed each other and lose their high notes first.</summary>
public sealed class Reverb
{
    private const int Lines = 8;
    /// <summary>
    /// Must be a power of two, because a bit mask wraps the positions. The longest delay has to
    /// fit: 73.9 ms are 3547 samples at 48000 Hz.
    /// </summary>
    private const int LineSize = 4096;
    private static readonly double[] Milliseconds = [31.1, 36.7, 41.3, 46.9, 53.3, 59.1, 66.7, 73.9];
    private static readonly double[] Smear = [2.9, 4.7, 7.9, 12.1, 17.3];
    private const float SmearFeedback = 0.68f;

    private readonly float[] _memory = new float[Lines * LineSize];
    private readonly int[] _delay = new int[Lines];
    private readonly float[] _feedback = new float[Lines];
    private readonly float[] _damped = new float[Lines];
    private readonly float _damping;
    private readonly float[][] _smear = new float[Smear.Length][];
    private int _time;

    public Reverb(double seconds, int rate)
    {
        for (int i = 0; i < Lines; i++)
        {
            _delay[i] = (int)(Milliseconds[i] * rate / 1000);
            // A line's gain per pass makes its echo fade by 60 dB in the given seconds, whatever
            // its delay. For 31.1 ms and 2 seconds it is about 0.90.
            _feedback[i] = (float)Math.Pow(10, -3 * Milliseconds[i] / 1000 / seconds);
        }
        for (int i = 0; i < Smear.Length; i++)
            _smear[i] = new float[(int)(Smear[i] * rate / 1000)];
        // Coefficient of a one-pole low-pass filter at 3800 Hz, which dulls the echo a little more
        // on each pass.
        _damping = (float)Math.Exp(-2 * Math.PI * 3800 / rate);
    }

    /// <summary>Adds the room's answer to <paramref name="input"/> to both sides.</summary>
    public void Add(ReadOnlySpan<float> input, Span<float> left, Span<float> right)
    {
        Span<float> heard = stackalloc float[Lines];
        for (int i = 0; i < input.Length; i++)
        {
            float blurred = Blur(input[i]);
            float sum = 0;
            for (int line = 0; line < Lines; line++)
            {
                // The mask also wraps negative positions: at time 0 a delay of 3547 reads slot
                // 549, which is still silent.
                float echo = _memory[line * LineSize + ((_time - _delay[line]) & (LineSize - 1))];
                _damped[line] = echo + (_damped[line] - echo) * _damping;
                heard[line] = _damped[line] * _feedback[line];
                sum += heard[line];
            }
            // Even lines go left and odd ones right, so the two sides differ.
            left[i] += heard[0] - heard[2] + heard[4] - heard[6];
            right[i] += heard[1] - heard[3] + heard[5] - heard[7];
            // Subtracting a quarter of the sum from each line mixes all eight without changing
            // their total energy. Only the gains and the damping make the sound fade.
            sum *= 2f / Lines;
            for (int line = 0; line < Lines; line++)
                _memory[line * LineSize + (_time & (LineSize - 1))] = blurred + heard[line] - sum;
            _time++;
        }
    }

    /// <summary>Spreads a hard stroke over some milliseconds; without this the first echoes of a mallet rattle.</summary>
    private float Blur(float sample)
    {
        // Each pass is an all-pass filter: it smears the sample in time but keeps the balance of
        // frequencies. Its output feeds the next one.
        foreach (float[] memory in _smear)
        {
            int at = _time % memory.Length;
            float late = memory[at];
            memory[at] = sample + late * SmearFeedback;
            sample = late - memory[at] * SmearFeedback;
        }
        return sample;
    }
}
