/*
 * Serves frames from an array as stereo, moving on with each Read until Restart goes back to the
 * first.
 */
namespace Twinsight.Engine;

/// <summary>Reads a clip from samples in memory.</summary>
internal sealed class MemoryClipReader(float[] samples, int channels, long frames) : ClipReader
{
    private int _next;

    public override int Read(Span<float> stereo)
    {
        // Zero once all frames are read.
        int count = (int)Math.Min(stereo.Length / 2, frames - _next);
        ToStereo(samples.AsSpan(_next * channels, count * channels), channels, stereo[..(count * 2)]);
        _next += count;
        return count;
    }

    public override void Restart() => _next = 0;
}
