namespace Twinsight.Framework.Core;

/// <summary>Makes textures from packed texels: they are unpacked here, since a desktop's graphics device may not know them.</summary>
internal static class BlockTexture
{
    /// <param name="data">The texels of the largest picture come first, its upper left block before all others.</param>
    public static Texture Create(TextureFormat format, int width, int height, ReadOnlySpan<byte> data, bool isPremultiplied) =>
        Blocks.Unpack(BlocksOf(format), width, height, data, isPremultiplied);

    private static BlockFormat BlocksOf(TextureFormat format) => format switch
    {
        TextureFormat.ETC_RGB4 => BlockFormat.Etc1,
        TextureFormat.ETC2_RGB => BlockFormat.Etc2,
        TextureFormat.ETC2_RGBA1 => BlockFormat.Etc2Cutout,
        TextureFormat.ETC2_RGBA8 => BlockFormat.Etc2Alpha,
        TextureFormat.DXT1 => BlockFormat.Dxt1,
        TextureFormat.DXT5 => BlockFormat.Dxt5,
        _ => throw new NotSupportedException($"Pictures packed as {format} can't be shown on this computer; ETC and DXT can."),
    };
}
