/*
 * Turns a parsed PVRImage into a Texture in three steps: FormatOf translates the pixel format,
 * Check compares the header with the bytes at hand, and BlockTexture builds the result. Check must
 * come before the build, which relies on its limits. Failures leave as NotSupportedException or
 * InvalidDataException, the two types that SpriteExtensions.ToSprite catches.
 */
namespace Twinsight.Framework.Core;

/// <summary>Converts PVR pictures to textures. The header is checked first, because the pictures come from servers.</summary>
public static class PVRLumenExtensions
{
    /// <summary>Returns the texture format of the picture. Throws if the format is not supported.</summary>
    public static TextureFormat GetTextureFormat(this PVRImage image) =>
        FormatOf(image.pixelFormat) ?? throw new NotSupportedException($"Unsupported PixelFormat! {image.pixelFormat}");

    /// <summary>
    /// Looks at the pixel format alone, so LoadIntoTexture can still throw when this is true.
    /// </summary>
    public static bool IsValidTextureFormat(this PVRImage image) => FormatOf(image.pixelFormat) != null;

    /// <summary>Creates a texture from the picture. Throws if the picture is damaged.</summary>
    public static Texture LoadIntoTexture(this PVRImage image)
    {
        var format = image.GetTextureFormat();
        Check(image, format);
        // The casts can't overflow, because Check has limited both sides to 32767.
        return BlockTexture.Create(
            format, (int)image.Width, (int)image.Height, image.TextureData, image.Flags.HasFlag(TextureFlags.Pre_Multiplied));
    }

    /// <summary>Replaces the content of an existing texture of the same size. Everything that draws the texture shows the new picture.</summary>
    public static void LoadIntoTexture(this PVRImage image, Texture texture) => texture.Take(image.LoadIntoTexture());

    private static void Check(PVRImage image, TextureFormat format)
    {
        // IsValid accepts both byte orders, so a swapped file gets past this line and gets its own
        // message from the next.
        if (!image.IsValid) throw new InvalidDataException("This isn't a PVR picture of version 3.");
        if (!image.EndianMatch) throw new InvalidDataException("The PVR picture has the wrong byte order for this computer.");

        uint largest = Math.Max(image.Width, image.Height);
        // The cap keeps the shift below at 31 or less. C# uses only the low five bits of a shift
        // count, so 33 levels would shift by 0 and pass.
        int levels = (int)Math.Min(image.MipMapCount, 32);
        // The larger side must still be at least 1 at the last level: 256 x 64 may have 9 levels
        // (256 >> 8 is 1), but not 10.
        if (image.Width == 0 || image.Height == 0 || largest > short.MaxValue || levels == 0 || largest >> (levels - 1) == 0)
            throw new InvalidDataException($"The PVR picture has an impossible size: {image.Width} x {image.Height} with {image.MipMapCount} mipmap levels.");

        // Extra bytes after the last level are accepted. TextureData itself throws if the metadata
        // size points past the end of the file.
        long needed = BlockTexture.SizeOf(format, (int)image.Width, (int)image.Height, levels);
        if (image.TextureData.Length < needed)
            throw new InvalidDataException($"The PVR picture is incomplete: it has {image.TextureData.Length} of {needed} bytes.");
    }

    /// <summary>
    /// Null means no counterpart, also for numbers without a name. BC1 and BC3 work as aliases of
    /// DXT1 and DXT5, while BC2, which is DXT3, gives null.
    /// </summary>
    private static TextureFormat? FormatOf(PixelFormat format) => format switch
    {
        PixelFormat.PVRTC_2bpp_RGB => TextureFormat.PVRTC_RGB2,
        PixelFormat.PVRTC_2bpp_RGBA => TextureFormat.PVRTC_RGBA2,
        PixelFormat.PVRTC_4bpp_RGB => TextureFormat.PVRTC_RGB4,
        PixelFormat.PVRTC_4bpp_RGBA => TextureFormat.PVRTC_RGBA4,
        PixelFormat.ETC1 => TextureFormat.ETC_RGB4,
        PixelFormat.DXT1 => TextureFormat.DXT1,
        PixelFormat.DXT5 => TextureFormat.DXT5,
        PixelFormat.BC4 => TextureFormat.BC4,
        PixelFormat.BC5 => TextureFormat.BC5,
        PixelFormat.BC7 => TextureFormat.BC7,
        PixelFormat.YUY2 => TextureFormat.YUY2,
        PixelFormat.ETC2_RGB => TextureFormat.ETC2_RGB,
        PixelFormat.ETC2_RGBA => TextureFormat.ETC2_RGBA8,
        PixelFormat.ETC2_RGB_A1 => TextureFormat.ETC2_RGBA1,
        PixelFormat.ASTC_4x4 => TextureFormat.ASTC_4x4,
        PixelFormat.ASTC_5x5 => TextureFormat.ASTC_5x5,
        PixelFormat.ASTC_6x6 => TextureFormat.ASTC_6x6,
        PixelFormat.ASTC_8x8 => TextureFormat.ASTC_8x8,
        PixelFormat.ASTC_10x10 => TextureFormat.ASTC_10x10,
        PixelFormat.ASTC_12x12 => TextureFormat.ASTC_12x12,
        _ => null,
    };
}
