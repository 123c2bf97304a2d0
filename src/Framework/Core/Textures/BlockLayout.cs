namespace Twinsight.Framework.Core;

/// <summary>How many texels share how many bytes in a packed texture.</summary>
/// <param name="Least">The fewest blocks that a side has, however small the picture is.</param>
internal readonly record struct BlockLayout(int Width, int Height, int Bytes, int Least = 1)
{
    public static BlockLayout Of(TextureFormat format) => format switch
    {
        TextureFormat.PVRTC_RGB2 or TextureFormat.PVRTC_RGBA2 => new(8, 4, 8, Least: 2),
        TextureFormat.PVRTC_RGB4 or TextureFormat.PVRTC_RGBA4 => new(4, 4, 8, Least: 2),
        TextureFormat.ETC_RGB4 or TextureFormat.ETC2_RGB or TextureFormat.ETC2_RGBA1 or TextureFormat.DXT1 or TextureFormat.BC4 => new(4, 4, 8),
        TextureFormat.YUY2 => new(2, 1, 4),
        TextureFormat.ASTC_5x5 => new(5, 5, 16),
        TextureFormat.ASTC_6x6 => new(6, 6, 16),
        TextureFormat.ASTC_8x8 => new(8, 8, 16),
        TextureFormat.ASTC_10x10 => new(10, 10, 16),
        TextureFormat.ASTC_12x12 => new(12, 12, 16),
        _ => new(4, 4, 16),
    };

    /// <summary>The bytes of a picture with all its smaller copies.</summary>
    public long SizeOf(long width, long height, int mipMaps)
    {
        long size = 0;
        for (int level = 0; level < mipMaps; level++)
            size += Blocks(Math.Max(1, width >> level), Width) * Blocks(Math.Max(1, height >> level), Height) * Bytes;
        return size;
    }

    private long Blocks(long texels, int side) => Math.Max(Least, (texels + side - 1) / side);
}
