namespace Twinsight.Engine;

/// <summary>Reads a WAV file in memory in its original format, which takes half the memory of decoded samples.</summary>
internal sealed class WaveClipReader(Wave wave, byte[] file) : ClipReader
{
    private readonly float[] _samples = new float[1024 * wave.Channels];
    private long _next;

    public override int Read(Span<float> stereo)
    {
        int count = (int)Math.Min(Math.Min(stereo.Length / 2, _samples.Length / wave.Channels), wave.Frames - _next);
        var samples = _samples.AsSpan(0, count * wave.Channels);
        wave.Decode(file.AsSpan((int)(wave.Start + _next * wave.Channels * wave.Width)), samples);
        ToStereo(samples, wave.Channels, stereo[..(count * 2)]);
        _next += count;
        return count;
    }

    public override void Restart() => _next = 0;
}
