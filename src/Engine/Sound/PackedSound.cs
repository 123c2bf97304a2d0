using System.Buffers.Binary;
using Concentus;
using Concentus.Enums;

namespace Twinsight.Engine;

/// <summary>A looping stereo sound, compressed to a tenth of its size: a header followed by packets of equal duration.</summary>
/// <remarks>
/// The codec only supports 48000 samples per second. Music with a lower rate is encoded as if it were faster and higher, which only removes the
/// highest frequencies (above five sixths of the possible range).
/// </remarks>
public sealed class PackedSound
{
    private const int HeadSize = 24, CodecRate = 48000, Channels = 2, MaxBytes = 4000, BitRate = 128_000, Complexity = 3;

    // Frames from the end are encoded before the first one, so that the sound loops without a gap.
    private const int LeadInFrames = 4 * PacketFrames;

    /// <summary>The number of frames in a packet.</summary>
    internal const int PacketFrames = 960;

    private readonly byte[] _bytes;
    private readonly int[] _places;

    private PackedSound(byte[] bytes)
    {
        var head = ReadHead(bytes, bytes.Length);
        (_bytes, Rate, Frames, Skipped) = (bytes, head.Rate, head.Frames, BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(16)));
        _places = new int[(Frames + Skipped + PacketFrames - 1) / PacketFrames + 1];
        _places[0] = HeadSize;
        for (int i = 0; i + 1 < _places.Length; i++)
        {
            if (_places[i] + 2 > bytes.Length) throw CreateDamagedException();
            _places[i + 1] = _places[i] + 2 + BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(_places[i]));
        }
        if (_places[^1] != bytes.Length) throw CreateDamagedException();
    }

    public int Rate { get; }

    public int Frames { get; }

    /// <summary>The number of frames to skip before the start of the sound.</summary>
    internal int Skipped { get; }

    private static ReadOnlySpan<byte> Signature => "TWSOUND1"u8;

    /// <param name="right">The samples of the right channel, as many as in <paramref name="left"/>.</param>
    public static byte[] Pack(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int rate, CancellationToken stop = default)
    {
        int frames = left.Length;
        var encoder = OpusCodecFactory.CreateEncoder(CodecRate, Channels, OpusApplication.OPUS_APPLICATION_AUDIO);
        (encoder.Bitrate, encoder.Complexity) = (BitRate, Complexity);
        int skipped = LeadInFrames + encoder.Lookahead;
        using var packed = new MemoryStream();
        var head = new byte[HeadSize];
        packed.Write(head);
        var block = new float[PacketFrames * Channels];
        var packet = new byte[2 + MaxBytes];
        for (long first = -LeadInFrames; first < frames + encoder.Lookahead; first += PacketFrames)
        {
            stop.ThrowIfCancellationRequested();
            for (int i = 0; i < PacketFrames && frames > 0; i++)
            {
                int from = (int)(((first + i) % frames + frames) % frames);
                (block[i * Channels], block[i * Channels + 1]) = (left[from], right[from]);
            }
            int length = encoder.Encode(block, PacketFrames, packet.AsSpan(2), MaxBytes);
            BinaryPrimitives.WriteUInt16LittleEndian(packet, (ushort)length);
            packed.Write(packet, 0, 2 + length);
        }
        var bytes = packed.ToArray();
        Signature.CopyTo(bytes);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(8), rate);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(12), frames);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(16), skipped);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(20), bytes.Length);
        return bytes;
    }

    public static PackedSound Read(byte[] bytes) => new(bytes);

    /// <summary>Decodes the whole sound; the channels are interleaved.</summary>
    public float[] Unpack()
    {
        var samples = new float[Frames * Channels];
        using var reader = new PackedClipReader(Task.FromResult(this), Frames);
        for (int known = 0; known < samples.Length;) known += reader.Read(samples.AsSpan(known)) * Channels;
        return samples;
    }

    internal static (int Rate, int Frames) ReadHead(ReadOnlySpan<byte> head, long length)
    {
        if (head.Length < HeadSize || !head.StartsWith(Signature)
            || BinaryPrimitives.ReadInt32LittleEndian(head[20..]) != length) throw CreateDamagedException();
        int frames = BinaryPrimitives.ReadInt32LittleEndian(head[12..]), skipped = BinaryPrimitives.ReadInt32LittleEndian(head[16..]);
        if (frames < 0 || skipped is < 0 or > CodecRate || (frames + (long)skipped) / PacketFrames > length) throw CreateDamagedException();
        return (BinaryPrimitives.ReadInt32LittleEndian(head[8..]), frames);
    }

    internal static IOpusDecoder MakeDecoder() => OpusCodecFactory.CreateDecoder(CodecRate, Channels);

    internal ReadOnlySpan<byte> PacketAt(int index) => _bytes.AsSpan((_places[index] + 2).._places[index + 1]);

    private static InvalidDataException CreateDamagedException() => new("This isn't a packed sound, or a part of it is missing.");
}
