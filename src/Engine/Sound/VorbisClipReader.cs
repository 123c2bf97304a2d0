/*
 * Streams an OGG file held in memory: Read decodes at most 1024 frames into a reused buffer and
 * converts them to stereo, and Restart seeks to the beginning.
 */
using NVorbis;

namespace Twinsight.Engine;

/// <summary>Decodes a long OGG clip during playback.</summary>
internal sealed class VorbisClipReader : ClipReader
{
    private readonly VorbisReader _reader;
    private readonly float[] _samples;

    public VorbisClipReader(byte[] bytes)
    {
        _reader = new VorbisReader(new MemoryStream(bytes), true);
        _samples = new float[1024 * _reader.Channels];
    }

    public override int Read(Span<float> stereo)
    {
        // Counts samples of all channels: for a mono clip, 960 floats of stereo need 480.
        int wanted = Math.Min(stereo.Length / 2 * _reader.Channels, _samples.Length);
        int count = _reader.ReadSamples(_samples, 0, wanted) / _reader.Channels;
        ToStereo(_samples, _reader.Channels, stereo[..(count * 2)]);
        return count;
    }

    public override void Restart() => _reader.SeekTo(0);

    public override void Dispose()
    {
        _reader.Dispose();
        base.Dispose();
    }
}
