namespace Twinsight.Engine;

/// <summary>Reads a clip from its start, for one playback.</summary>
internal abstract class ClipReader : IDisposable
{
    /// <summary>Reads frames of a left and a right sample. Returns their number, which may be smaller than requested; 0 at the end.</summary>
    public abstract int Read(Span<float> stereo);

    /// <summary>Returns to the start.</summary>
    public abstract void Restart();

    public virtual void Dispose() { }

    protected static void ToStereo(ReadOnlySpan<float> samples, int channels, Span<float> stereo)
    {
        // If there are more than two channels, the first two are the front left and right.
        int right = channels > 1 ? 1 : 0;
        for (int i = 0; i < stereo.Length / 2; i++)
        {
            stereo[i * 2] = samples[i * channels];
            stereo[i * 2 + 1] = samples[i * channels + right];
        }
    }
}
