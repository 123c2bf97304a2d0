/*
 * Checks how PVRImage reads texture files and decodes their pixels. File builds a file in memory
 * from a header, filler metadata and block data, and Pixels turns the decoded texture back into
 * bytes for comparison. Large random textures are compared by checksum, small hand-made blocks by
 * their exact colours. Other tests damage single header fields, or replace the content of a
 * texture that is on screen.
 */
using System.Buffers.Binary;
using System.IO.Hashing;
using System.Runtime.InteropServices;

namespace Twinsight.Framework.Tests.Core;

public sealed class PvrImageTests
{
    /// <summary>
    /// An odd length puts the texture data at byte 67, so the decoder can't rely on aligned data.
    /// </summary>
    private const int MetaData = 15;

    /// <remarks>The checksums belong to the pixels that a graphics driver shows for the same random blocks, which use all modes of a format.</remarks>
    [Theory]
    [InlineData(PixelFormat.ETC2_RGB, 64, 0x57789412)]
    [InlineData(PixelFormat.ETC2_RGBA, 64, 0x6DC15B4B)]
    [InlineData(PixelFormat.ETC2_RGB_A1, 64, 0xEE14D769)]
    [InlineData(PixelFormat.BC7, 256, 0xBEFF87E4)]
    [InlineData(PixelFormat.ASTC_4x4, 256, 0x6FFF2A17)]
    [InlineData(PixelFormat.ASTC_5x5, 320, 0x455837BF)]
    [InlineData(PixelFormat.ASTC_6x6, 384, 0x34F8E57D)]
    [InlineData(PixelFormat.ASTC_8x8, 512, 0x1F0AAF91)]
    [InlineData(PixelFormat.ASTC_10x10, 640, 0x6C84E36C)]
    [InlineData(PixelFormat.ASTC_12x12, 768, 0x8D523408)]
    public void Textures_decode_to_the_same_colours_as_in_a_graphics_driver(PixelFormat format, int side, uint checksum)
    {
        uint random = 1;
        // Enough bytes for the largest texture.
        var blocks = new byte[64 * 64 * 16];
        // The product wraps around at 32 bits and the top byte is kept: the first state is
        // 1015568748, which gives 60. The sequence must stay the same, because the checksums
        // depend on it. Small formats get more bytes than they need, so surplus data must be
        // accepted.
        for (int i = 0; i < blocks.Length; i++) blocks[i] = (byte)((random = random * 1664525 + 1013904223) >> 24);
        Assert.Equal(checksum, Crc32.HashToUInt32(Pixels(new PVRImage(File(format, side, side, blocks)))));
    }

    [Fact]
    public void A_pvrtc_texture_decodes_to_the_colours_that_were_packed()
    {
        byte[] slope = Convert.FromHexString("405555A9020B244EE95555AA08424C76055555560209364CAAAA55AA08414C74"
            + "5595A5950209364CAAAAAAA508413D7501156A6A0209364CBFAA55560A433F78");
        Assert.Equal(0xB9283B47, Crc32.HashToUInt32(Pixels(new PVRImage(File(PixelFormat.PVRTC_4bpp_RGBA, 16, 8, slope)))));
        // At 12 x 8 pixels the data is more than long enough, so only the width can cause this
        // error.
        var error = Assert.Throws<InvalidDataException>(() => new PVRImage(File(PixelFormat.PVRTC_4bpp_RGBA, 12, 8, slope)).LoadIntoTexture());
        Assert.Contains("powers of two", error.Message);
    }

    [Fact]
    public void A_dxt5_texture_decodes_colours_and_transparency_even_at_odd_sizes()
    {
        // Alpha from 255 to 0 and colours from red to blue; the first pixels use different steps.
        byte[] block = [255, 0, 0b11_010_000, 0, 0, 0, 0, 0, 0x00, 0xF8, 0x1F, 0x00, 0b00_10_01_00, 0, 0, 0];
        var pixels = Pixels(new PVRImage(File(PixelFormat.DXT5, 3, 1, block)));
        // The alpha codes are 0, 2 and 3, which give 255, 255 * 6 / 7 = 218 and 255 * 5 / 7 = 182.
        // The colour codes are 0, 1 and 2: red, blue, and two parts red with one part blue, (170,
        // 0, 85). Only 3 of the block's 16 pixels are kept.
        Assert.Equal([255, 0, 0, 255, 0, 0, 255, 218, 170, 0, 85, 182], pixels);
    }

    [Fact]
    public void The_parts_of_a_texture_file_are_found_after_its_metadata()
    {
        var image = new PVRImage(File(PixelFormat.ETC1, 4, 4, [1, 2, 3, 4, 5, 6, 7, 8]));
        // The data starts after 13 header fields of 4 bytes and 15 bytes of metadata: 52 + 15 =
        // 67.
        Assert.Equal((67, 4u, 4u, true, true), (image.TextureDataOffset, image.Width, image.Height, image.isLinear, image.IsValid));
        Assert.Equal("mmmmmmmmmmmmmmm"u8.ToArray(), image.GetMetaData());
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], image.GetTextureData());

        image.GetTextureIntPtrAndSize(out var texels, out int size, out var pinned);
        Assert.Equal((8, 1, 8), (size, Marshal.ReadByte(texels), Marshal.ReadByte(texels, 7)));
        // The pointer may be used only while the memory is pinned, so the handle is freed after
        // the last read.
        pinned.Free();
    }

    [Fact]
    public void A_texture_in_use_can_be_replaced_by_a_picture_of_the_same_size()
    {
        using var game = new Headless();
        using var texture = Red(4).LoadIntoTexture();
        new Node("Image", new Node("Canvas").Add(new Canvas()).Node).Stretch().Add(new Image(texture));
        game.Step();
        Assert.Equal(SKColors.Red, Middle());
        new PVRImage(File(PixelFormat.DXT1, 4, 4, [0x1F, 0, 0x1F, 0, 0, 0, 0, 0])).LoadIntoTexture(texture);
        Assert.Equal(SKColors.Blue, Middle());
        // An 8 x 8 picture doesn't fit the 4 x 4 texture; the failed call must leave the blue
        // pixels as they were.
        Assert.Throws<ArgumentException>(() => Red(8).LoadIntoTexture(texture));
        Assert.Equal(SKColors.Blue, Middle());

        PVRImage Red(int side) =>
            new(File(PixelFormat.DXT1, side, side, [.. Enumerable.Repeat<byte[]>([0, 0xF8, 0, 0xF8, 0, 0, 0, 0], side * side / 16).SelectMany(b => b)]));

        SKColor Middle()
        {
            using var picture = game.TakePicture();
            return picture.GetPixel(picture.Width / 2, picture.Height / 2);
        }
    }

    [Theory]
    [InlineData(0, 0x50565203, "byte order")]
    [InlineData(0, 7, "isn't a PVR")]
    [InlineData(8, 28, "Unsupported PixelFormat! ASTC_5x4")]
    [InlineData(24, 0, "impossible size")]
    [InlineData(24, 0x7FFFFFFF, "impossible size")]
    [InlineData(24, 1000, "incomplete")]
    [InlineData(44, 2, "incomplete")]
    [InlineData(44, -1, "impossible size")]
    [InlineData(48, -1, "incomplete")]
    [InlineData(48, 16, "incomplete")]
    public void A_texture_header_that_does_not_match_its_file_is_an_error(int offset, int value, string reason)
    {
        var file = File(PixelFormat.ETC2_RGBA, 4, 4, new byte[16]);
        // Offsets count bytes in the header: 0 is the version, 8 the format, 24 the height, 44 the
        // number of mip levels and 48 the metadata length. A metadata length of 16 instead of 15,
        // for example, leaves only 15 of the 16 bytes that the block needs.
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(offset), value);
        var error = Assert.ThrowsAny<Exception>(() => new PVRImage(file).LoadIntoTexture());
        Assert.Contains(reason, error.Message);
        // The header takes 52 bytes, so with 51 the constructor itself must fail.
        Assert.Throws<InvalidDataException>(() => new PVRImage(file[..51]));
    }

    private static byte[] File(PixelFormat format, int width, int height, byte[] data)
    {
        // Height comes before width. The format takes two fields, of which the second stays 0.
        int[] header = [0x03525650, 0, (int)format, 0, 0, 0, height, width, 1, 1, 1, 1, MetaData];
        return [.. MemoryMarshal.AsBytes<int>(header), .. Enumerable.Repeat((byte)'m', MetaData), .. data];
    }

    private static byte[] Pixels(PVRImage image)
    {
        using var texture = image.LoadIntoTexture();
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = new SKBitmap(info);
        // Rows are read without padding as unpremultiplied RGBA, 4 bytes per pixel, so the
        // checksums and expected colours don't depend on how the texture stores its pixels.
        Assert.True(texture.Image.ReadPixels(info, bitmap.GetPixels(), info.RowBytes, 0, 0));
        return bitmap.GetPixelSpan().ToArray();
    }
}
