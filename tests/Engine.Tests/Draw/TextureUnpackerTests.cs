namespace Twinsight.Engine.Tests.Draw;

public sealed class TextureUnpackerTests
{
    // Each block was packed by hand; the expected colours are those of the pixels (0, 0), (3, 0), (0, 3) and (3, 3).
    [Theory]
    // Red and blue. The rows have the first colour, the second, two thirds of the first, and two thirds of the second.
    [InlineData(BlockFormat.Dxt1, "00F8 1F00 00 55 AA FF", "FFFF0000 FFFF0000 FF5500AA FF5500AA")]
    // The same colours in reverse order make the last row transparent.
    [InlineData(BlockFormat.Dxt1, "1F00 00F8 00 55 AA FF", "FF0000FF FF0000FF 00000000 00000000")]
    // Alpha from 255 to 0: the first pixel has the first value, the last pixel the second.
    [InlineData(BlockFormat.Dxt5, "FF00 000000000020 00F8 1F00 00000000", "FFFF0000 FFFF0000 FFFF0000 00FF0000")]
    // Two halves side by side, 4 bits per colour: dark red and blue, all pixels two steps brighter.
    [InlineData(BlockFormat.Etc1, "80 00 08 00 0000 0000", "FF8A0202 FF02028A FF8A0202 FF02028A")]
    // Two halves, one above the other; the lower one is stored as a difference. All pixels are eight steps darker.
    [InlineData(BlockFormat.Etc1, "82 00 00 03 FFFF FFFF", "FF7C0000 FF7C0000 FF8C0000 FF8C0000")]
    // Red overflows, which selects the mode with one colour and three shades of another; each corner has a different one.
    [InlineData(BlockFormat.Etc2, "1C 00 00 86 8008 9000", "FFCC0000 FF0B0B93 FF000088 FF00007D")]
    // Green overflows, which selects the mode with a brighter and a darker shade of two colours.
    [InlineData(BlockFormat.Etc2, "40 04 04 03 8008 9000", "FF981010 FF780000 FF109810 FF007800")]
    // Blue overflows, which selects the mode with a gradient: from black to red on the right and to green at the bottom.
    [InlineData(BlockFormat.Etc2, "00 00 04 7F 0000 1FC0", "FF000000 FFBF0000 FF00BF00 FFBFBF00")]
    // All pixels have the index that means transparent in this format.
    [InlineData(BlockFormat.Etc2Cutout, "80 80 80 00 FFFF 0000", "00000000 00000000 00000000 00000000")]
    // Alpha 100 with steps of 2: all pixels are 3 steps lower.
    [InlineData(BlockFormat.Etc2Alpha, "64 20 000000000000 80 00 08 00 0000 0000", "5E8A0202 5E02028A 5E8A0202 5E02028A")]
    // One channel from 255 to 0, and in the second format another one from 0 to 255.
    [InlineData(BlockFormat.Bc4, "FF00 000000000020", "FFFF0000 FFFF0000 FFFF0000 FF000000")]
    [InlineData(BlockFormat.Bc5, "FF00 000000000020 00FF 000000000020", "FFFF0000 FFFF0000 FFFF0000 FF00FF00")]
    // Red and blue in all blocks, so that no neighbour changes them; the corners have 0, 3, 5 and 8 eighths of blue.
    [InlineData(BlockFormat.Pvrtc4, "40 00 00 C2 00FC 1F80", "FFFF0000 FF9F005F FF5F009F FF0000FF")]
    // The same with transparency: two corners are an even mix, and one of these is transparent.
    [InlineData(BlockFormat.Pvrtc4, "40 00 00 C2 01FC 1F80", "FFFF0000 FF7F007F 007F007F FF0000FF")]
    // One bit per pixel.
    [InlineData(BlockFormat.Pvrtc2, "08 00 00 01 00FC 1F80", "FFFF0000 FF0000FF FF0000FF FFFF0000")]
    // Two bits for every second pixel. The upper right and lower left pixels average all neighbours, those at the sides, or those above and below.
    [InlineData(BlockFormat.Pvrtc2, "32 0C 00 49 01FC 1F80", "FF0000FF FF5F009F FF7F007F FF5F009F")]
    [InlineData(BlockFormat.Pvrtc2, "33 0C 00 49 01FC 1F80", "FF0000FF FF7F007F FF9F005F FF5F009F")]
    [InlineData(BlockFormat.Pvrtc2, "33 0C 10 49 01FC 1F80", "FF0000FF FF1F00DF FF7F007F FF5F009F")]
    // Two pixels share one colour; the second is brighter.
    [InlineData(BlockFormat.Yuy2, "51 5A 91 F0", "FFFF0000 FFFF4A4A FFFF0000 FFFF4A4A")]
    public void A_packed_block_is_decoded_to_the_right_pixels(BlockFormat format, string data, string corners)
    {
        byte[] block = Convert.FromHexString(data.Replace(" ", ""));
        byte[] blocks = [.. Enumerable.Repeat(block, (int)TextureUnpacker.LengthOf(format, 4, 4) / block.Length).SelectMany(static copy => copy)];
        using var texture = TextureUnpacker.Unpack(format, 4, 4, blocks);
        using var pixels = SKBitmap.FromImage(texture.Image);
        string Pixel(int x, int y) => ((uint)pixels.GetPixel(x, y)).ToString("X8");
        Assert.Equal(corners, $"{Pixel(0, 0)} {Pixel(3, 0)} {Pixel(0, 3)} {Pixel(3, 3)}");
    }

    [Theory]
    [InlineData(5, 5, 32, true)]
    [InlineData(5, 5, 31, false)]
    [InlineData(4, 4, 11, true)]
    [InlineData(0, 4, 8, false)]
    [InlineData(70000, 70000, 8, false)]
    public void Data_that_does_not_fit_the_size_of_the_texture_is_refused(int width, int height, int bytes, bool fits)
    {
        if (fits)
        {
            using var texture = TextureUnpacker.Unpack(BlockFormat.Etc1, width, height, new byte[bytes]);
            Assert.Equal((width, height), (texture.Width, texture.Height));
        }
        else
        {
            Assert.Throws<InvalidDataException>(() => TextureUnpacker.Unpack(BlockFormat.Etc1, width, height, new byte[bytes]));
        }
    }
}
