using SkiaSharp;
using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>Makes textures from packed texels: they are unpacked here, since a desktop's graphics device may not know them.</summary>
internal static class BlockTexture
{
    private const int Side = 4;

    private delegate void UnpackDelegate(ReadOnlySpan<byte> block, Span<byte> texels);

    /// <param name="data">The texels of the largest picture come first, its upper left block before all others.</param>
    public static Texture Create(TextureFormat format, int width, int height, ReadOnlySpan<byte> data, bool isPremultiplied)
    {
        var unpack = UnpackerOf(format);
        int blockSize = BlockLayout.Of(format).Bytes;
        var pixels = new byte[checked(width * height * 4)];
        Span<byte> texels = stackalloc byte[Side * Side * 4];
        for (int top = 0; top < height; top += Side)
        {
            for (int left = 0; left < width; left += Side)
            {
                unpack(data[..blockSize], texels);
                data = data[blockSize..];
                // The last blocks reach beyond the picture.
                int length = Math.Min(Side, width - left) * 4;
                for (int y = 0; y < Math.Min(Side, height - top); y++)
                    texels.Slice(y * Side * 4, length).CopyTo(pixels.AsSpan(((top + y) * width + left) * 4));
            }
        }
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, isPremultiplied ? SKAlphaType.Premul : SKAlphaType.Unpremul);
        return new Texture(SKImage.FromPixelCopy(info, pixels));
    }

    private static UnpackDelegate UnpackerOf(TextureFormat format) => format switch
    {
        TextureFormat.ETC_RGB4 or TextureFormat.ETC2_RGB => (block, texels) => EtcDecoder.Colors(block, texels, withHoles: false),
        TextureFormat.ETC2_RGBA1 => (block, texels) => EtcDecoder.Colors(block, texels, withHoles: true),
        TextureFormat.ETC2_RGBA8 => (block, texels) =>
        {
            EtcDecoder.Colors(block[8..], texels, withHoles: false);
            EtcDecoder.Alpha(block, texels);
        },
        TextureFormat.DXT1 => (block, texels) => DxtDecoder.Colors(block, texels, withHoles: true),
        TextureFormat.DXT5 => (block, texels) =>
        {
            DxtDecoder.Colors(block[8..], texels, withHoles: false);
            DxtDecoder.Channel(block, texels, channel: 3);
        },
        _ => throw new NotSupportedException($"Pictures packed as {format} can't be shown on this computer; ETC and DXT can."),
    };
}
