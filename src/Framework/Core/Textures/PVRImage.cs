using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Twinsight.Framework.Core;

/// <summary>A picture in the PVR file format, version 3: a header, metadata, and texels in a format for graphics devices.</summary>
/// <remarks>The header is not checked here, but in <see cref="PVRLumenExtensions"/>, before a texture is created.</remarks>
public sealed partial class PVRImage
{
    public const int MetaDataOffset = 52;

    private const uint headerVersion = 0x03525650;
    private const uint _badEndianess = 0x50565203;

    private readonly byte[] _rawData;
    private readonly PVRHeader _header;

    /// <summary>Creates an empty, invalid picture.</summary>
    public PVRImage() => _rawData = [];

    /// <param name="allBytes">The whole file. The array is used directly, not copied.</param>
    public PVRImage(byte[] allBytes)
    {
        if (allBytes.Length < MetaDataOffset)
            throw new InvalidDataException($"{allBytes.Length} bytes can't be a PVR picture: the header alone has {MetaDataOffset}.");
        _rawData = allBytes;
        _header = new PVRHeader(allBytes);
    }

    public PVRHeader RawHeaderData => _header;

    /// <summary>Whether the file is a PVR file, in either byte order.</summary>
    public bool IsValid => _header.Version is headerVersion or _badEndianess;

    /// <summary>Whether the file has the byte order of this computer.</summary>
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

    public byte[] GetMetaData() => Slice(MetaDataOffset, MetaDataSize).ToArray();

    public void GetMetaData(byte[] metaData) => Slice(MetaDataOffset, MetaDataSize).CopyTo(metaData);

    public byte[] GetTextureData() => TextureData.ToArray();

    /// <summary>Copies the first bytes of the texture data until the array is full.</summary>
    public void GetRGBData(byte[] rgbData) => Slice(TextureDataOffset, rgbData.Length).CopyTo(rgbData);

    /// <summary>Returns a pointer to the texels. The memory stays pinned until the caller frees <paramref name="pinnedArray"/>.</summary>
    public void GetTextureIntPtrAndSize(out nint ptr, out int size, out GCHandle pinnedArray)
    {
        // Read this before pinning the array: it throws if the header is damaged.
        size = TextureData.Length;
        pinnedArray = GCHandle.Alloc(_rawData, GCHandleType.Pinned);
        ptr = pinnedArray.AddrOfPinnedObject() + (nint)TextureDataOffset;
    }

    /// <summary>The texels, as a view into the file's bytes.</summary>
    internal ReadOnlySpan<byte> TextureData => Slice(TextureDataOffset, _rawData.Length - TextureDataOffset);

    private ReadOnlySpan<byte> Slice(long start, long length) => length >= 0 && start + length <= _rawData.Length
        ? _rawData.AsSpan((int)start, (int)length)
        : throw new InvalidDataException(
            $"The PVR picture is incomplete: it has {_rawData.Length} bytes instead of the {start + Math.Max(0, length)} in its header.");
}

public sealed partial class PVRImage
{
    /// <summary>The header: the first 52 bytes of the file.</summary>
    public readonly record struct PVRHeader
    {
        internal PVRHeader(ReadOnlySpan<byte> bytes)
        {
            Version = ReadUInt32(bytes, 0);
            Flags = (TextureFlags)ReadUInt32(bytes, 4);
            // The second half of this 8-byte field is only used for uncompressed formats.
            PixelFormat = (PixelFormat)ReadUInt32(bytes, 8);
            ColorSpace = ReadUInt32(bytes, 16);
            ChannelType = (ChannelType)ReadUInt32(bytes, 20);
            Height = ReadUInt32(bytes, 24);
            Width = ReadUInt32(bytes, 28);
            Depth = ReadUInt32(bytes, 32);
            NumSurfaces = ReadUInt32(bytes, 36);
            NumFaces = ReadUInt32(bytes, 40);
            MipMapCount = ReadUInt32(bytes, 44);
            MetaDataSize = ReadUInt32(bytes, 48);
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

        private static uint ReadUInt32(ReadOnlySpan<byte> bytes, int offset) => BinaryPrimitives.ReadUInt32LittleEndian(bytes[offset..]);
    }
}
