using NVorbis;

namespace Twinsight.Engine;

/// <summary>A piece of sound that any number of sources can play at once.</summary>
public sealed class Clip
{
    // Longer ones are decoded while they play: a song would take 40 MB and half a second at its start.
    private const double LongestInMemory = 10;

    private readonly float[]? _samples;
    private readonly byte[]? _vorbis;

    private Clip(int rate, int channels, long frames, float[]? samples, byte[]? vorbis)
    {
        if (rate is < 1000 or > 400_000) throw new InvalidDataException($"A sound can't have {rate} samples a second.");
        if (channels < 1) throw new InvalidDataException("A sound needs a channel.");
        (Rate, Channels, Frames, _samples, _vorbis) = (rate, channels, frames, samples, vorbis);
    }

    /// <summary>In seconds, at its natural pitch.</summary>
    public double Length => (double)Frames / Rate;

    /// <summary>Samples a second in each channel.</summary>
    public int Rate { get; }

    internal int Channels { get; }

    internal long Frames { get; }

    /// <summary>A sound made by the program: samples from -1 to 1, those of one moment side by side.</summary>
    public static Clip Make(float[] samples, int rate, int channels = 1) => new(rate, channels, samples.Length / channels, samples, null);

    /// <summary>Reads an OGG (Vorbis) or WAV file; anything else is an error.</summary>
    public static Clip Decode(byte[] bytes)
    {
        if (bytes.AsSpan().StartsWith("RIFF"u8)) return Wave.Read(bytes);
        if (!bytes.AsSpan().StartsWith("OggS"u8)) throw new InvalidDataException($"These {bytes.Length} bytes are no sound that can be read.");
        try
        {
            using var reader = new VorbisReader(new MemoryStream(bytes), true);
            long frames = reader.TotalSamples;
            if (frames > LongestInMemory * reader.SampleRate) return new Clip(reader.SampleRate, reader.Channels, frames, null, bytes);
            var samples = new float[frames * reader.Channels];
            int known = 0;
            while (reader.ReadSamples(samples, known, samples.Length - known) is var read and > 0) known += read;
            return new Clip(reader.SampleRate, reader.Channels, known / reader.Channels, samples, null);
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException or IndexOutOfRangeException or EndOfStreamException)
        {
            throw new InvalidDataException($"These {bytes.Length} bytes begin like an OGG sound, but are damaged.", e);
        }
    }

    internal ClipReader Open() => _vorbis != null ? new VorbisClipReader(_vorbis) : new MemoryClipReader(_samples ?? [], Channels, Frames);
}
