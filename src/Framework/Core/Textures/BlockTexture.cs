namespace Twinsight.Framework.Core;

/// <summary>Creates textures from compressed texels. They are decompressed here, because desktop graphics devices may not support their format.</summary>
internal static class BlockTexture
{
    /// <param name="data">The texels, starting with the largest mipmap and its upper left block.</param>
    public static Texture Create(TextureFormat format, int width, int height, ReadOnlySpan<byte> data, bool isPremultiplied) =>
        TextureUnpacker.Unpack(BlocksOf(format), width, height, data, isPremultiplied);

    /// <summary>Returns the size in bytes of a picture with all its mipmaps.</summary>
    public static long SizeOf(TextureFormat format, int width, int height, int mipMaps)
    {
        long size = 0;
        for (int level = 0; level < mipMaps; level++) size += TextureUnpacker.LengthOf(BlocksOf(format), Math.Max(1, width >> level),
            Math.Max(1, height >> level));
        return size;
    }

    private static BlockFormat BlocksOf(TextureFormat format) => format switch
    {
        TextureFormat.PVRTC_RGB2 or TextureFormat.PVRTC_RGBA2 => BlockFormat.Pvrtc2,
        TextureFormat.PVRTC_RGB4 or TextureFormat.PVRTC_RGBA4 => BlockFormat.Pvrtc4,
        TextureFormat.ETC_RGB4 => BlockFormat.Etc1,
        TextureFormat.ETC2_RGB => BlockFormat.Etc2,
        TextureFormat.ETC2_RGBA1 => BlockFormat.Etc2Cutout,
        TextureFormat.ETC2_RGBA8 => BlockFormat.Etc2Alpha,
        TextureFormat.DXT1 => BlockFormat.Dxt1,
        TextureFormat.DXT5 => BlockFormat.Dxt5,
        TextureFormat.BC4 => BlockFormat.Bc4,
        TextureFormat.BC5 => BlockFormat.Bc5,
        TextureFormat.BC7 => BlockFormat.Bc7,
        TextureFormat.YUY2 => BlockFormat.Yuy2,
        TextureFormat.ASTC_4x4 => BlockFormat.Astc4x4,
        TextureFormat.ASTC_5x5 => BlockFormat.Astc5x5,
        TextureFormat.ASTC_6x6 => BlockFormat.Astc6x6,
        TextureFormat.ASTC_8x8 => BlockFormat.Astc8x8,
        TextureFormat.ASTC_10x10 => BlockFormat.Astc10x10,
        TextureFormat.ASTC_12x12 => BlockFormat.Astc12x12,
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, "This texture format is not supported."),
    };
}

/// <summary>The texel format of a <see cref="PVRImage"/>. The numbers are part of the file format.</summary>
public enum PixelFormat
{
    PVRTC_2bpp_RGB, PVRTC_2bpp_RGBA, PVRTC_4bpp_RGB, PVRTC_4bpp_RGBA, PVRTCII_2bpp, PVRTCII_4bpp,
    ETC1,
    DXT1, DXT2, DXT3, DXT4, DXT5,
    BC4, BC5, BC6, BC7,
    UYVY, YUY2, BW1bpp, R9G9B9E5_Shared_Exponent, RGBG8888, GRGB8888,
    ETC2_RGB, ETC2_RGBA, ETC2_RGB_A1, EAC_R11, EAC_RG11,
    ASTC_4x4, ASTC_5x4, ASTC_5x5, ASTC_6x5, ASTC_6x6, ASTC_8x5, ASTC_8x6, ASTC_8x8,
    ASTC_10x5, ASTC_10x6, ASTC_10x8, ASTC_10x10, ASTC_12x10, ASTC_12x12,
    ASTC_3x3x3, ASTC_4x3x3, ASTC_4x4x3, ASTC_4x4x4, ASTC_5x4x4, ASTC_5x5x4, ASTC_5x5x5, ASTC_6x5x5, ASTC_6x6x5, ASTC_6x6x6,

    BC1 = DXT1, BC2 = DXT3, BC3 = DXT5,
}

/// <summary>The number type of each channel of a <see cref="PVRImage"/>.</summary>
public enum ChannelType
{
    UByte_Norm, SByte_Norm, UByte, SByte, UShort_Norm, Short_Norm, UShort, Short, UInt_Norm, Int_Norm, UInt, Int, Float,
}

/// <summary>Additional properties of the texels of a <see cref="PVRImage"/>.</summary>
[Flags]
public enum TextureFlags : uint
{
    No_Flag = 0,
    Pre_Multiplied = 2,
}

/// <summary>The compressed texel formats that can be converted to a texture.</summary>
public enum TextureFormat
{
    PVRTC_RGB2, PVRTC_RGBA2, PVRTC_RGB4, PVRTC_RGBA4,
    ETC_RGB4, ETC2_RGB, ETC2_RGBA8, ETC2_RGBA1,
    DXT1, DXT5, BC4, BC5, BC7, YUY2,
    ASTC_4x4, ASTC_5x5, ASTC_6x6, ASTC_8x8, ASTC_10x10, ASTC_12x12,
}
