using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Twinsight.Framework.Core;

/// <summary>A picture in the PVR container, version 3: a header, metadata, and texels as graphics devices take them.</summary>
/// <remarks>Reading checks nothing; <see cref="PVRLumenExtensions"/> does before it makes a texture.</remarks>
public sealed partial class PVRImage
{
    public const int MetaDataOffset = 52;

    private const uint headerVersion = 0x03525650;
    private const uint _badEndianess = 0x50565203;

    private readonly byte[] _rawData;
    private readonly PVRHeader _header;

    /// <summary>An empty picture, which is not valid.</summary>
    public PVRImage() => _rawData = [];

    /// <param name="allBytes">The whole file; it is kept, not copied.</param>
    public PVRImage(byte[] allBytes)
    {
        if (allBytes.Length < MetaDataOffset)
            throw new InvalidDataException($"These {allBytes.Length} bytes are no PVR picture, whose header alone has {MetaDataOffset}.");
        _rawData = allBytes;
        _header = new PVRHeader(allBytes);
    }

    public PVRHeader RawHeaderData => _header;

    /// <summary>Whether it is a PVR file at all, of either byte order.</summary>
    public bool IsValid => _header.Version is headerVersion or _badEndianess;

    /// <summary>Whether its numbers have the byte order of this computer.</summary>
    public bool EndianMatch => _header.Version == headerVersion;

    public TextureFlags Flags => _header.Flags;

    public PixelFormat pixelFormat => _header.PixelFormat;

    public bool isLinear => _header.ColorSpace == 0;

    public ChannelType channelType => _header.ChannelType;

    public uint Height => _header.Height;

    public uint Width => _header.Width;

    public uint NumSurfaces => _header.NumSurfaces;

    public uint NumFaces => _header.NumFaces;

    public uint MipMapCount => _header.MipMapCount;

    public uint MetaDataSize => _header.MetaDataSize;

    public long TextureDataOffset => MetaDataOffset + (long)MetaDataSize;

    public byte[] GetMetaData() => Part(MetaDataOffset, MetaDataSize).ToArray();

    public void GetMetaData(byte[] metaData) => Part(MetaDataOffset, MetaDataSize).CopyTo(metaData);

    public byte[] GetTextureData() => TextureData.ToArray();

    /// <summary>Copies as many bytes of the texture as the array holds.</summary>
    public void GetRGBData(byte[] rgbData) => Part(TextureDataOffset, rgbData.Length).CopyTo(rgbData);

    /// <summary>Tells where the texels lie in memory. They stay there until the caller frees <paramref name="pinnedArray"/>.</summary>
    public void GetTextureIntPtrAndSize(out nint ptr, out int size, out GCHandle pinnedArray)
    {
        // First, since this refuses a file whose header points behind its end.
        size = TextureData.Length;
        pinnedArray = GCHandle.Alloc(_rawData, GCHandleType.Pinned);
        ptr = pinnedArray.AddrOfPinnedObject() + (nint)TextureDataOffset;
    }

    /// <summary>The texels where they lie in the file.</summary>
    internal ReadOnlySpan<byte> TextureData => Part(TextureDataOffset, _rawData.Length - TextureDataOffset);

    private ReadOnlySpan<byte> Part(long start, long length) => length >= 0 && start + length <= _rawData.Length
        ? _rawData.AsSpan((int)start, (int)length)
        : throw new InvalidDataException(
            $"The PVR picture is cut short: it has {_rawData.Length} bytes, but its header counts to {start + Math.Max(0, length)}.");
}

public sealed partial class PVRImage
{
    /// <summary>The first 52 bytes of a file.</summary>
    public readonly record struct PVRHeader
    {
        internal PVRHeader(ReadOnlySpan<byte> bytes)
        {
            Version = At(bytes, 0);
            Flags = (TextureFlags)At(bytes, 4);
            // The other half of this number tells of formats that are not compressed.
            PixelFormat = (PixelFormat)At(bytes, 8);
            ColorSpace = At(bytes, 16);
            ChannelType = (ChannelType)At(bytes, 20);
            Height = At(bytes, 24);
            Width = At(bytes, 28);
            Depth = At(bytes, 32);
            NumSurfaces = At(bytes, 36);
            NumFaces = At(bytes, 40);
            MipMapCount = At(bytes, 44);
            MetaDataSize = At(bytes, 48);
        }

        public uint Version { get; }
        public TextureFlags Flags { get; }
        public PixelFormat PixelFormat { get; }
        public uint ColorSpace { get; }
        public ChannelType ChannelType { get; }
        public uint Height { get; }
        public uint Width { get; }
        public uint Depth { get; }
        public uint NumSurfaces { get; }
        public uint NumFaces { get; }
        public uint MipMapCount { get; }
        public uint MetaDataSize { get; }

        private static uint At(ReadOnlySpan<byte> bytes, int offset) => BinaryPrimitives.ReadUInt32LittleEndian(bytes[offset..]);
    }
}
