using System.Buffers.Binary;

namespace Twinsight.Engine;

/// <summary>Reads WAV files with whole numbers of 8 to 32 bits or with floats.</summary>
internal static class Wave
{
    private const int Whole = 1, Float = 3, Extended = 0xFFFE;

    public static Clip Read(ReadOnlySpan<byte> file)
    {
        int kind = 0, channels = 0, rate = 0, bits = 0;
        for (int at = 12; at + 8 <= file.Length;)
        {
            var name = file.Slice(at, 4);
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            // Programs that write while they record leave the last size open.
            var part = file.Slice(at + 8, (int)Math.Min(size, file.Length - at - 8));
            if (name.SequenceEqual("fmt "u8) && part.Length >= 16)
            {
                kind = BinaryPrimitives.ReadUInt16LittleEndian(part);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(part[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(part[14..]);
                if (kind == Extended && part.Length >= 26) kind = BinaryPrimitives.ReadUInt16LittleEndian(part[24..]);
            }
            else if (name.SequenceEqual("data"u8))
            {
                if (channels == 0 || !(kind == Whole && bits is 8 or 16 or 24 or 32 || kind == Float && bits == 32))
                    throw new InvalidDataException($"This WAV sound has {channels} channels of {bits} bits in format {kind}, which can't be read.");
                return Clip.Make(Decode(part, kind, bits, channels), rate, channels);
            }
            // Parts begin at even places.
            at += 8 + part.Length + (part.Length & 1);
        }
        throw new InvalidDataException("This WAV sound holds no samples.");
    }

    private static float[] Decode(ReadOnlySpan<byte> data, int kind, int bits, int channels)
    {
        int width = bits / 8;
        var samples = new float[data.Length / width / channels * channels];
        for (int i = 0; i < samples.Length; i++)
        {
            var bytes = data.Slice(i * width, width);
            samples[i] = bits switch
            {
                8 => (bytes[0] - 128) / 128f,
                16 => BinaryPrimitives.ReadInt16LittleEndian(bytes) / 32768f,
                24 => ((sbyte)bytes[2] << 16 | bytes[1] << 8 | bytes[0]) / 8388608f,
                _ => kind == Float ? BinaryPrimitives.ReadSingleLittleEndian(bytes) : BinaryPrimitives.ReadInt32LittleEndian(bytes) / 2147483648f,
            };
        }
        return samples;
    }
}
