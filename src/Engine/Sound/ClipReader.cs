namespace Twinsight.Engine;

/// <summary>Reads a clip from its beginning, for one source that plays it.</summary>
internal abstract class ClipReader : IDisposable
{
    /// <summary>Fills in frames of a left and a right sample; fewer than asked for at the end, then 0.</summary>
    public abstract int Read(Span<float> stereo);

    /// <summary>Goes back to the beginning.</summary>
    public abstract void Restart();

    public virtual void Dispose() { }

    protected static void Spread(ReadOnlySpan<float> samples, int channels, Span<float> stereo)
    {
        // Of more than two channels the first two are the front ones.
        int right = channels > 1 ? 1 : 0;
        for (int i = 0; i < stereo.Length / 2; i++)
        {
            stereo[i * 2] = samples[i * channels];
            stereo[i * 2 + 1] = samples[i * channels + right];
        }
    }
}
