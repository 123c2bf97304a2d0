using NVorbis;

namespace Twinsight.Engine;

/// <summary>A sound that any number of sources can play at the same time.</summary>
public sealed class Clip
{
    // In seconds. Longer sounds are decoded during playback, because a song would take 40 MB and half a second to load.
    private const double LongestInMemory = 10;

    private readonly long _frames;
    private readonly Func<ClipReader> _open;

    private Clip(int rate, int channels, long frames, Func<ClipReader> open)
    {
        if (rate is < 1000 or > 400_000) throw new InvalidDataException($"A sound can't have {rate} samples per second.");
        if (channels < 1) throw new InvalidDataException("A sound needs at least one channel.");
        (Rate, _frames, _open) = (rate, frames, open);
    }

    /// <summary>The length in seconds at normal pitch.</summary>
    public double Length => (double)_frames / Rate;

    /// <summary>The sample rate of each channel.</summary>
    public int Rate { get; }

    /// <summary>Creates a clip from samples between -1 and 1, with the channels interleaved.</summary>
    public static Clip Create(float[] samples, int rate, int channels = 1)
    {
        long frames = channels < 1 ? 0 : samples.Length / channels;
        return new Clip(rate, channels, frames, () => new MemoryClipReader(samples, channels, frames));
    }

    /// <summary>Decodes an OGG (Vorbis) or WAV file. Throws when the file is damaged or has another format.</summary>
    public static Clip Decode(byte[] bytes)
    {
        if (bytes.AsSpan().StartsWith("RIFF"u8))
        {
            var wave = Wave.Find(bytes, bytes.Length);
            return new Clip(wave.Rate, wave.Channels, wave.Frames, () => new WaveClipReader(wave, bytes));
        }
        if (!bytes.AsSpan().StartsWith("OggS"u8)) throw new InvalidDataException($"These {bytes.Length} bytes aren't a sound in a known format.");
        try
        {
            using var reader = new VorbisReader(new MemoryStream(bytes), true);
            long frames = reader.TotalSamples;
            if (frames > LongestInMemory * reader.SampleRate) return new Clip(reader.SampleRate, reader.Channels, frames, () => new VorbisClipReader(bytes));
            var samples = new float[frames * reader.Channels];
            int known = 0;
            while (reader.ReadSamples(samples, known, samples.Length - known) is var read and > 0) known += read;
            Array.Resize(ref samples, known);
            return Create(samples, reader.SampleRate, reader.Channels);
        }
        catch (Exception e) when (e is ArgumentException or InvalidOperationException or IndexOutOfRangeException or EndOfStreamException)
        {
            throw new InvalidDataException($"This OGG sound of {bytes.Length} bytes is damaged.", e);
        }
    }

    /// <summary>Opens a long sound in the format of <see cref="PackedSound"/>. The file is loaded only while it plays.</summary>
    public static Clip OpenFile(string file)
    {
        using var stream = File.OpenRead(file);
        var head = new byte[Math.Min(stream.Length, 64)];
        stream.ReadExactly(head);
        var (rate, frames) = PackedSound.ReadHead(head, stream.Length);
        return new Clip(rate, 2, frames, () => new PackedClipReader(Task.Run(() => PackedSound.Read(File.ReadAllBytes(file))), frames));
    }

    internal ClipReader Open() => _open();
}
