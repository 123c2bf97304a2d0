/*
 * Splits the start of a PVR file into numbers, from which PVRImage finds the metadata and the
 * texels. The constructor reads each field through At and accepts any value, so an enum here can
 * hold a number that has no name.
 */
using System.Buffers.Binary;

namespace Twinsight.Framework.Core;

public sealed partial class PVRImage
{
    /// <summary>The first 52 bytes of a file.</summary>
    public readonly record struct PVRHeader
    {
        /// <summary>
        /// Needs at least 52 bytes, or a read throws; PVRImage tests the length before it calls
        /// this.
        /// </summary>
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

        /// <summary>
        /// Reads little-endian on every machine: 50 56 52 03 gives 0x03525650, the version that
        /// EndianMatch expects.
        /// </summary>
        private static uint At(ReadOnlySpan<byte> bytes, int offset) => BinaryPrimitives.ReadUInt32LittleEndian(bytes[offset..]);
    }
}
