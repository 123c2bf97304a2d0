using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>The format of a WAV file and the position of its samples: integers of 8 to 32 bits, or floats.</summary>
/// <param name="Start">The offset of the first sample in the file.</param>
internal sealed record Wave(int Rate, int Channels, int Bits, bool IsFloat, long Start, long Frames)
{
    private const int Pcm = 1, Float = 3, Extensible = 0xFFFE;

    /// <summary>The bytes per sample.</summary>
    public int Width => Bits / 8;

    /// <summary>Reads the header of a WAV file. For a large file its first bytes are enough.</summary>
    public static Wave Find(ReadOnlySpan<byte> head, long length)
    {
        int kind = 0, channels = 0, rate = 0, bits = 0;
        for (long at = 12; at + 8 <= head.Length;)
        {
            var name = head.Slice((int)at, 4);
            // Some recording programs don't fill in the size of the last chunk.
            long size = Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(head[((int)at + 4)..]), length - at - 8);
            var part = head[((int)at + 8)..];
            if (name.SequenceEqual("fmt "u8) && size >= 16 && part.Length >= 16)
            {
                kind = BinaryPrimitives.ReadUInt16LittleEndian(part);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(part[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(part[14..]);
                if (kind == Extensible && size >= 26 && part.Length >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(part[24..]);
            }
            else if (name.SequenceEqual("data"u8))
            {
                if (channels == 0 || !(kind == Pcm && bits is 8 or 16 or 24 or 32 || kind == Float && bits == 32))
                    throw new InvalidDataException($"This WAV sound has {channels} channels of {bits} bits in format {kind}, which is not supported.");
                return new Wave(rate, channels, bits, kind == Float, at + 8, size / (bits / 8) / channels);
            }
            // Chunks start at even offsets.
            at += 8 + size + (size & 1);
        }
        throw new InvalidDataException("This WAV sound contains no samples.");
    }

    /// <summary>Converts data to samples, until the given span is full.</summary>
    public void Decode(ReadOnlySpan<byte> data, Span<float> samples)
    {
        int width = Width;
        for (int i = 0; i < samples.Length; i++)
        {
            var bytes = data.Slice(i * width, width);
            samples[i] = Bits switch
            {
                8 => (bytes[0] - 128) / 128f,
                16 => BinaryPrimitives.ReadInt16LittleEndian(bytes) / 32768f,
                24 => ((sbyte)bytes[2] << 16 | bytes[1] << 8 | bytes[0]) / 8388608f,
                _ => IsFloat ? BinaryPrimitives.ReadSingleLittleEndian(bytes) : BinaryPrimitives.ReadInt32LittleEndian(bytes) / 2147483648f,
            };
        }
    }
}
