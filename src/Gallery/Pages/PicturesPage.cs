/*
 * Lays out samples of image drawing at fixed places: stretched frames, partial fills, materials,
 * masks, a spotlight, sizes and a gradient. The same few pictures are used throughout, so that
 * differences come from the settings alone. The last sample takes a blurred copy of the screen and
 * builds a small popup scene on top of it, from back to front.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>Images in all their shapes, with materials and masks, a spotlight, and a blurred copy of the page.</summary>
internal static class PicturesPage
{
    [GalleryPage("pictures", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        // From here on page means the body inside the background, so all places, and the width and
        // height used for the blurred copy, are those of the body.
        page = Body(page);
        var (landscape, frame) = (DemoPictures.Preview(), DemoPictures.Frame());

        Heading(page, "Nine parts", 30, 20);
        // The frame is drawn at several proportions, because nine-slice drawing keeps the corners
        // in shape and stretches only the parts between them. The last one halves the border to
        // fit a low box.
        Put(page, new Image(frame) { Shape = ImageShape.NineSlice }, 30, 54, 96, 96);
        Put(page, new Image(frame) { Shape = ImageShape.NineSlice }, 138, 54, 220, 96);
        Put(page, new Image(frame) { Shape = ImageShape.NineSlice }, 370, 54, 60, 96);
        Put(page, new Image(frame) { Shape = ImageShape.NineSlice }, 442, 54, 120, 40);
        Put(page, new Image(frame) { Shape = ImageShape.NineSlice, BorderScale = 0.5f }, 442, 104, 120, 46);

        Heading(page, "Filled", 590, 20);
        var coin = Icons.Get("coin");
        Put(page, new Image(coin) { Shape = ImageShape.Bar, Fill = 0.6f }, 590, 54, 88, 88);
        Put(page, new Image(coin) { Shape = ImageShape.Bar, Fill = 0.4f, FillFrom = Edge.Bottom }, 690, 54, 88, 88);
        Put(page, new Image(coin) { Shape = ImageShape.Ring, Fill = 0.7f }, 790, 54, 88, 88);
        // A fifth of the ring is 72 degrees, drawn counterclockwise from 90, whereas the ring
        // before it leaves direction and start at their defaults.
        Put(page, new Image(coin) { Shape = ImageShape.Ring, Fill = 0.2f, FillStart = 90, Clockwise = false }, 890, 54, 88, 88);

        (string Name, Material? Material, SKColor Tint)[] looks =
        [
            ("plain", null, SKColors.White), ("tint", null, new(0xFFFFC043)), ("grey", new() { Grey = 1 }, SKColors.White),
            ("contrast", new() { Contrast = 1 }, SKColors.White), ("glow", new() { Glow = 0.5f }, SKColors.White),
            ("alpha", new() { Alpha = 0.4f }, SKColors.White), ("reveal 0.3", new() { Reveal = 0.3f }, SKColors.White),
            ("reveal 0.6", new() { Reveal = 0.6f }, SKColors.White), ("motion blur", new() { MotionBlur = 0.05f }, SKColors.White),
        ];
        Heading(page, "Materials", 30, 170);
        // Each look is drawn on a full picture and on an icon with clear areas around it, since a
        // material can act differently on the two. Nine columns of 107 units run from 30 to 886,
        // and the last picture ends at 982.
        for (int i = 0; i < looks.Length; i++)
        {
            float x = 30 + i * 107;
            Put(page, new Image(landscape) { Material = looks[i].Material, Color = looks[i].Tint }, x, 204, 96, 96);
            Put(page, new Image(Icons.Get("reel-bag")) { Material = looks[i].Material, Color = looks[i].Tint }, x + 20, 306, 56, 56);
            Note(page, looks[i].Name, x, 366, 96);
        }

        Heading(page, "Masks", 30, 400);
        // The three windows are 140 wide and 154 apart, which also puts the spotlight at 492 in
        // line with them.
        Masked(page, new Mask { Radius = 24 }, landscape, 30);
        Masked(page, new CircleMask { CircleRadius = 66 }, landscape, 184);
        Masked(page, new CircleMask { CircleRadius = 40, IsHole = true, Middle = new(20, 10) }, landscape, 338);

        Heading(page, "Spotlight", 492, 400);
        var dimmed = Put(page, new Image(landscape), 492, 434, 140, 140);
        Put(dimmed, new Spotlight { Color = new(0x992A1838), Holes = [new(0.5f, 0.32f), new(0.82f, 0.46f)], HoleSize = 0.35f }, 0, 0, 140, 140);

        Heading(page, "Own shape, drawn small and large", 30, 600);
        Put(page, new Image(landscape) { Fit = PictureFit.Inside }, 30, 634, 200, 100);
        Put(page, new Image(landscape), 250, 634, 24, 24);
        // Each pair is a size and a left edge. The edges are set by hand to leave 10 to 12 units
        // between icons, so a changed size means moving those after it.
        foreach (var (size, x) in new[] { (16, 290), (24, 316), (48, 350), (96, 410) }) Put(
            page, new Image(Icons.Get("gear")) { Color = Ink }, x, 634, size, size);

        Heading(page, "Gradient", 534, 600);
        Put(page, new Image(Icons.Get("gear")) { Gradient = new(new(0xFFFFC043), new(0xFFDB2F59)) }, 534, 634, 96, 96);

        Heading(page, "Blurred copy of this page", 660, 400);
        // The blur is scaled from page units to screen pixels, so it looks equally strong on dense
        // screens: at a scale of 2, sigma is 18. Without a canvas above the page, the scale counts
        // as 1.
        float sigma = 9 * (page.GetAbove<Canvas>()?.PixelScale ?? 1);
        // The height follows the proportions of the page, so the copy isn't distorted; a page of
        // 1000 by 750 would give 334 by 250.5.
        var backdrop = Put(page, new Image(ScreenCopy.TakeBlurred(sigma)), 660, 434, 334, 334 * page.Height / page.Width);
        // The colour has an alpha of 0x99, or 60 percent, so the copy shows through. It must be
        // added before the popup, which would otherwise be dimmed too.
        Put(backdrop, new PlainColor { Color = new(0x992A1838) }, 0, 0, backdrop.Width, backdrop.Height);
        var popup = Put(backdrop, new Plate { Radius = 24, Color = Surface, Shadows = High }, 87, 65, 160, 120);
        Put(popup, new Text("Keep playing?", 18, 800, Ink) { Align = TextAlign.Centred }, 0, 0, 160, 120);
    }

    /// <summary>
    /// The mask sits on the window and the picture on a child that fills it, because a mask cuts
    /// what lies below its node. CircleMask is passed as a Mask, so one helper serves both kinds.
    /// </summary>
    private static void Masked(Node page, Mask mask, Texture picture, float left)
    {
        var window = new Node("Window", page).At(left, 434, 140, 140);
        window.Add(mask);
        new Node("Picture", window).Stretch().Add(new Image(picture));
    }
}
