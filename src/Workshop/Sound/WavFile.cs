/*
 * Converts a clip to 16-bit stereo PCM bytes and back. Write builds the whole file in memory, a
 * fixed 44-byte header followed by interleaved left and right samples, and puts it in place in one
 * move. Read checks only the two markers that show this layout, then takes the rate from byte 24
 * and the samples from byte 44, so both methods must agree on those offsets.
 */
using System.Buffers.Binary;

namespace Twinsight.Workshop.Sound;

/// <summary>Writes clips as 16-bit stereo WAV files and reads them back.</summary>
public static class WavFile
{
    private const int HeaderSize = 44;

    public static void Write(string path, Clip clip)
    {
        // The length of the left channel sets the size of the file, so the right one must hold at
        // least as many samples.
        Span<float> left = clip.Left.Span, right = clip.Right.Span;
        var bytes = new byte[HeaderSize + left.Length * 4];
        Span<byte> header = bytes;
        "RIFF"u8.CopyTo(header);
        BinaryPrimitives.WriteInt32LittleEndian(header[4..], bytes.Length - 8);
        "WAVEfmt "u8.CopyTo(header[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(header[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(header[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(header[22..], 2);
        BinaryPrimitives.WriteInt32LittleEndian(header[24..], clip.Rate);
        BinaryPrimitives.WriteInt32LittleEndian(header[28..], clip.Rate * 4);
        BinaryPrimitives.WriteInt16LittleEndian(header[32..], 4);
        BinaryPrimitives.WriteInt16LittleEndian(header[34..], 16);
        "data"u8.CopyTo(header[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(header[40..], bytes.Length - HeaderSize);
        for (int i = 0; i < left.Length; i++)
        {
            Span<byte> frame = bytes.AsSpan(HeaderSize + i * 4, 4);
            BinaryPrimitives.WriteInt16LittleEndian(frame, ToShort(left[i]));
            BinaryPrimitives.WriteInt16LittleEndian(frame[2..], ToShort(right[i]));
        }
        // Writing under another name first means that an interrupted write leaves no half-written
        // file at the path that Read is given.
        string unfinished = path + ".part";
        File.WriteAllBytes(unfinished, bytes);
        File.Move(unfinished, path, overwrite: true);
    }

    /// <summary>Reads a file written by <see cref="Write"/>.</summary>
    public static Clip Read(string path)
    {
        var bytes = File.ReadAllBytes(path);
        if (bytes.Length < HeaderSize || !bytes.AsSpan(0, 4).SequenceEqual("RIFF"u8) || !bytes.AsSpan(36, 4).SequenceEqual("data"u8))
            throw new InvalidDataException($"{Path.GetFileName(path)} is not a WAV file of this program; delete it and render it again");
        // The division drops an incomplete last frame: 10 bytes after the header give 2 frames.
        int count = (bytes.Length - HeaderSize) / 4;
        var clip = new Clip(BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(24)), new Samples(count), new Samples(count));
        Span<float> left = clip.Left.Span, right = clip.Right.Span;
        for (int i = 0; i < count; i++)
        {
            left[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes.AsSpan(HeaderSize + i * 4)) / 32768f;
            right[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes.AsSpan(HeaderSize + i * 4 + 2)) / 32768f;
        }
        return clip;
    }

    /// <summary>
    /// Clamping before the cast keeps loud samples from wrapping round to the opposite sign: 1.5
    /// becomes 32767. Read divides by 32768, so a sample of 1 comes back as about 0.99997.
    /// </summary>
    private static short ToShort(float sample) => (short)Math.Clamp(MathF.Round(sample * 32767), short.MinValue, short.MaxValue);
}
