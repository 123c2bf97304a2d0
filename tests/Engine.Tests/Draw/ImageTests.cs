/*
 * Images of several kinds are put on the black screen of 100 × 100 pixels, and single pixels of
 * Picture() are compared with values worked out by hand. The sources are textures painted by a
 * function, encoded bytes and SVG text. A test often changes the same image or material and takes
 * another picture, so it also shows that the change reaches the screen. Broken data must either
 * throw an InvalidDataException while it is read or, if decoding waits for the first drawing,
 * leave the image empty.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class ImageTests : DrawTest
{
    [Fact]
    public void A_nine_part_image_keeps_its_corners_and_stretches_the_rest()
    {
        // A red border of 10 pixels around a blue middle.
        var frame = new Texture(Paint(60, 60, (x, y) => x is >= 10 and < 50 && y is >= 10 and < 50 ? SKColors.Blue : SKColors.Red).Image) { Border = new(10) };
        // The texture of 60 pixels is stretched to 100. As a plain picture its border would grow
        // to about 17 pixels, and the pixel at x = 12 would be red; with nine parts the border
        // stays at 10, so it is blue.
        var image = Put(new Image(frame) { Shape = ImageShape.NineSlice });
        using (var large = Picture())
        {
            Assert.Equal(SKColors.Red, large.GetPixel(8, 50));
            Assert.Equal(SKColors.Blue, large.GetPixel(12, 50));
            Assert.Equal(SKColors.Blue, large.GetPixel(87, 87));
            Assert.Equal(SKColors.Red, large.GetPixel(91, 50));
        }
        // The image is smaller than its borders: they shrink, and nothing is drawn outside.
        image.Node.At(0, 0, 10, 100);
        using var narrow = Picture();
        // The two borders of 10 share a width of 10, so each gets 5, and column 9 is still red
        // while column 10 lies outside.
        Assert.Equal(SKColors.Red, narrow.GetPixel(9, 50));
        Assert.Equal(SKColors.Black, narrow.GetPixel(10, 50));
    }

    /// <summary>
    /// With 0.4 filled, a bar from the left ends at x = 40, and one from the bottom begins at y =
    /// 60. A ring covers 144 degrees, starting at the top: the point (70, 20) lies about 34 degrees
    /// clockwise from there and is filled, while (20, 30) lies at about 304 and is empty. Counting
    /// anticlockwise swaps the two. A start of 180 covers 180 to 324, which holds (20, 70) at about
    /// 236.
    /// </summary>
    [Theory]
    [InlineData(ImageShape.Bar, Edge.Left, 0f, true, 20, 50, 80, 50)]
    [InlineData(ImageShape.Bar, Edge.Bottom, 0f, true, 50, 80, 50, 20)]
    [InlineData(ImageShape.Ring, Edge.Left, 0f, true, 70, 20, 20, 30)]
    [InlineData(ImageShape.Ring, Edge.Left, 0f, false, 20, 30, 70, 20)]
    [InlineData(ImageShape.Ring, Edge.Left, 180f, true, 20, 70, 70, 20)]
    public void A_filled_image_shows_only_its_part(ImageShape shape, Edge from, float start, bool clockwise, int fullX, int fullY, int emptyX, int emptyY)
    {
        var white = Paint(4, 4, (_, _) => SKColors.White);
        var image = Put(new Image(white) { Shape = shape, FillFrom = from, FillStart = start, Clockwise = clockwise, Fill = 0.4f });
        using (var part = Picture())
        {
            Assert.Equal(SKColors.White, part.GetPixel(fullX, fullY));
            Assert.Equal(SKColors.Black, part.GetPixel(emptyX, emptyY));
        }
        // The limits are checked apart from the part: 0 must not leave even a thin line, and 1
        // must reach into the corners, for a ring too.
        image.Fill = 0;
        using (var none = Picture()) Assert.True(Ink(none).IsEmpty);
        image.Fill = 1;
        using var all = Picture();
        Assert.Equal(new SKRectI(0, 0, 100, 100), Ink(all));
    }

    /// <summary>
    /// The picture has 80 × 40 pixels. Stretched, x = 2 falls into its red end. Inside scales by
    /// 1.25 to 100 × 50, which leaves the rows above 25 black, so y = 10 is empty. Cover scales by
    /// 2.5 to 200 × 100 and shows only the columns 20 to 60, which are all white.
    /// </summary>
    [Theory]
    [InlineData(PictureFit.Stretch, 2, 50, true)]
    [InlineData(PictureFit.Inside, 2, 10, false)]
    [InlineData(PictureFit.Cover, 2, 50, false)]
    public void A_wide_picture_fits_into_a_square_in_the_chosen_way(PictureFit fit, int x, int y, bool showsEdge)
    {
        // White with a red quarter at each end.
        var wide = Paint(80, 40, (column, _) => column is < 20 or >= 60 ? SKColors.Red : SKColors.White);
        Put(new Image(wide) { Fit = fit });
        using var picture = Picture();
        Assert.Equal(showsEdge ? SKColors.Red : fit == PictureFit.Inside ? SKColors.Black : SKColors.White, picture.GetPixel(x, y));
        Assert.Equal(SKColors.White, picture.GetPixel(50, 50));
    }

    [Fact]
    public void A_material_changes_every_image_that_uses_it()
    {
        var red = Paint(4, 4, (_, _) => SKColors.Red);
        var material = new Material();
        // The two images fill the left and the right half, so x = 20 looks at the first and x = 70
        // at the second.
        Put(new Image(red) { Material = material }, 0, 0, 50);
        Put(new Image(red) { Material = material, Color = new SKColor(128, 128, 128) }, 50, 0, 50);
        using (var plain = Picture()) Assert.Equal((SKColors.Red, new SKColor(128, 0, 0)), (plain.GetPixel(20, 50), plain.GetPixel(70, 50)));

        material.Grey = 1;
        // No property of an image was set, so the material itself has to cause the redraw.
        Assert.True(App.NeedsDrawing);
        using (var grey = Picture())
        {
            // Red counts for about 0.21 of the brightness: 255 becomes 54, and the half dark tint
            // makes 27 of it.
            Assert.Equal(new SKColor(54, 54, 54), grey.GetPixel(20, 50));
            Assert.Equal(new SKColor(27, 27, 27), grey.GetPixel(70, 50));
        }
        (material.Grey, material.Reveal) = (0, 0);
        using (var hidden = Picture()) Assert.True(Ink(hidden).IsEmpty);
        (material.Reveal, material.Alpha) = (1, 0.5f);
        using var half = Picture();
        // Half of 255 over black is 127.5, and the range leaves room for rounding.
        Assert.InRange(half.GetPixel(20, 50).Red, 126, 129);
    }

    [Fact]
    public void A_colour_map_recolours_a_picture_by_brightness_and_keeps_transparency()
    {
        // The upper row goes from black to white; the lower row is transparent.
        using var picture = Paint(256, 2, (x, y) => y == 0 ? new SKColor((byte)x, (byte)x, (byte)x) : SKColors.Empty);
        var map = new ColorMap(SKColors.Navy, SKColors.Red, SKColors.Yellow);
        using var printed = map.Print(picture);
        using var pixels = SKBitmap.FromImage(printed.Image);
        // Each column has one of the 256 levels of grey, so the whole range of the map is compared
        // with At.
        for (int x = 0; x < 256; x++) Assert.Equal(map.At(x / 255f), pixels.GetPixel(x, 0));
        // Values below 0 are clamped to the first colour. The middle colour sits at 0.5, so 0.75
        // is halfway between red and yellow, which gives a green of 128.
        Assert.Equal((SKColors.Navy, new SKColor(255, 128, 0), SKColors.Yellow), (map.At(-1), map.At(0.75f), map.At(1)));
        Assert.Equal(0, pixels.GetPixel(100, 1).Alpha);
        // Blue is darker than green of the same strength.
        using var colored = Paint(2, 1, (x, _) => x == 0 ? SKColors.Blue : SKColors.Lime);
        using var inked = map.Print(colored);
        using var both = SKBitmap.FromImage(inked.Image);
        // If all channels counted the same, blue and green would get the same colour, and one of
        // the two conditions would fail.
        Assert.True(both.GetPixel(0, 0) is { Blue: > 90, Red: < 60 } && both.GetPixel(1, 0) is { Red: 255, Green: > 90 },
            $"{both.GetPixel(0, 0)}, {both.GetPixel(1, 0)}");
    }

    [Fact]
    public void A_gradient_tints_a_picture_and_keeps_its_transparency()
    {
        // White with a transparent gap in its right half.
        var picture = Paint(40, 40, (x, y) => x >= 30 && y is >= 10 and < 30 ? SKColors.Empty : SKColors.White);
        var image = Put(new Image(picture) { Gradient = new(SKColors.Red, SKColors.Blue) });
        using (var shown = Picture())
        {
            var (top, middle, bottom) = (shown.GetPixel(20, 0), shown.GetPixel(20, 50), shown.GetPixel(20, 99));
            Assert.True(top is { Red: > 250, Blue: < 5 } && bottom is { Red: < 5, Blue: > 250 } && middle is { Red: > 120 and < 135, Blue: > 120 and < 135 },
                $"{top}, {middle}, {bottom}");
            // The gap covers the columns from 30 and the rows 10 to 29 of 40. Scaled by 2.5 it
            // begins at x = 75 and reaches from y = 25 to 75, so this point lies in it.
            Assert.Equal(SKColors.Black, shown.GetPixel(90, 50));
        }
        (image.Color, image.Gradient) = (SKColors.Lime.WithAlpha(128), new(SKColors.White, SKColors.White.WithAlpha(0), Angle: 90));
        using var faded = Picture();
        // Tint and gradient are multiplied: the alpha of 128 gives a green of about 128 at the
        // left edge, and the gradient halves it to about 64 in the middle.
        Assert.InRange(faded.GetPixel(0, 50).Green, 125, 129);
        Assert.InRange(faded.GetPixel(50, 50).Green, 61, 66);
    }

    [Fact]
    public void Invalid_image_data_is_an_error_and_a_disposed_texture_draws_nothing()
    {
        Assert.Throws<InvalidDataException>(() => Texture.Decode([]));
        Assert.Throws<InvalidDataException>(() => Texture.Decode("<html>404</html>"u8));
        using var png = Paint(3, 2, (_, _) => SKColors.Lime).Image.Encode(SKEncodedImageFormat.Png, 100);
        var bytes = png.ToArray();
        // The first 20 bytes of a PNG file end after the width in its header, so not even the
        // height is known.
        Assert.Throws<InvalidDataException>(() => Texture.Decode(bytes.AsSpan(0, 20)));
        using var jpeg = Paint(64, 64, (x, y) => new SKColor((byte)(x * 4), (byte)(y * 4), 0)).Image.Encode(SKEncodedImageFormat.Jpeg, 90);
        // Half a JPEG file still has a readable header. Decode must throw all the same, instead of
        // returning a picture whose lower part is missing.
        Assert.Throws<InvalidDataException>(() => Texture.Decode(jpeg.ToArray().AsSpan(0, (int)jpeg.Size / 2)));

        // A bitmap header that claims 20,000 × 20,000 pixels.
        byte[] huge = [.. "BM"u8, 0, 0, 0, 0, 0, 0, 0, 0, 54, 0, 0, 0, 40, 0, 0, 0, 0x20, 0x4E, 0, 0, 0x20, 0x4E, 0, 0, 1, 0, 24, 0, .. new byte[200]];
        // That would be 400 million pixels. The text is checked because the data is also far too
        // short, and an error about that would have the same type.
        Assert.Contains("too large", Assert.Throws<InvalidDataException>(() => Texture.Decode(huge)).Message);

        var texture = Texture.Decode(bytes);
        var image = Put(new Image(texture));
        image.ResizeToPicture();
        Assert.Equal(new Vector2(3, 2), image.Node.Size);
        using (var shown = Picture()) Assert.False(Ink(shown).IsEmpty);
        // The image still holds the texture, so drawing has to cope with one that is gone.
        texture.Dispose();
        using var gone = Picture();
        Assert.True(Ink(gone).IsEmpty);
    }

    [Fact]
    public void A_picture_decoded_on_first_use_knows_its_size_at_once_and_draws_nothing_when_cut_off()
    {
        using var jpeg = Paint(64, 64, (x, y) => new SKColor((byte)(x * 4), (byte)(y * 4), 0)).Image.Encode(SKEncodedImageFormat.Jpeg, 90);
        var bytes = jpeg.ToArray();
        // The size is read at once, so data that is cut off within the header fails here already
        // and not when it is drawn.
        Assert.Throws<InvalidDataException>(() => Texture.DecodeWhenDrawn(bytes[..20]));
        // Half the file is enough for the size of 64 × 64. The missing pixels are noticed only
        // when drawing, where an exception would come too late for the caller, so the image stays
        // empty.
        var image = Put(new Image(Texture.DecodeWhenDrawn(bytes[..(bytes.Length / 2)])));
        image.ResizeToPicture();
        Assert.Equal(new Vector2(64), image.Node.Size);
        using (var damaged = Picture()) Assert.True(Ink(damaged).IsEmpty);
        image.Picture = Texture.DecodeWhenDrawn(bytes);
        using var whole = Picture();
        Assert.False(Ink(whole).IsEmpty);
    }

    [Fact]
    public void A_single_colour_icon_takes_its_tint_and_fades_without_visible_overlaps()
    {
        // The two shapes overlap from 4 to 6, which is x = 40 to 60 on the screen.
        using var svg = new MemoryStream("""
            <svg viewBox="0 0 10 10"><path fill="#3B2A4A" d="M0 0H6V10H0Z"/><path fill="#3B2A4A" d="M4 0H10V10H4Z"/></svg>
            """u8.ToArray());
        var icon = Put(new Image(FlatPicture.Read(svg, tintable: true)) { Color = SKColors.Lime });
        using (var tinted = Picture()) Assert.Equal(SKColors.Lime, tinted.GetPixel(50, 50));
        icon.Color = SKColors.Lime.WithAlpha(128);
        using var faded = Picture();
        // If each shape faded by itself, the overlap at x = 50 would have an alpha of about 192
        // instead of 128 and look brighter than x = 20.
        Assert.Equal(faded.GetPixel(20, 50), faded.GetPixel(50, 50));

        using var other = new MemoryStream("""<svg viewBox="0 0 10 10"><circle r="3"/></svg>"""u8.ToArray());
        Assert.Throws<InvalidDataException>(() => FlatPicture.Read(other));
    }

    [Fact]
    public void Any_svg_can_be_shown_and_invalid_data_is_an_error()
    {
        using var svg = new MemoryStream("""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10" width="20" height="10"><rect width="10" height="10" fill="#00FF00"/></svg>
            """u8.ToArray());
        var picture = SvgPicture.Read(svg);
        Assert.Equal(new Vector2(20, 10), picture.Size);
        Put(new Image(picture));
        using var shown = Picture();
        // The green rectangle fills the left half of the view box, so its edge is at x = 50,
        // between the two points.
        Assert.Equal((SKColors.Lime, SKColors.Black), (shown.GetPixel(45, 50), shown.GetPixel(55, 50)));
        Assert.Throws<InvalidDataException>(() => SvgPicture.Read(new MemoryStream("no picture"u8.ToArray())));
    }
}
