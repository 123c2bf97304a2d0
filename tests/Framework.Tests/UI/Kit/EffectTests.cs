/*
 * Checks visual effects, mostly by drawing the stage to a picture and reading single pixels: the
 * blurred backdrop of popups, the screen background, the rays, a banner and the last flying star.
 * Tests that need a picture put simple coloured nodes behind or beside the effect, so that an
 * error shows up as a wrong colour at a known place. The others step the clock and read positions
 * or callbacks. Effects need some frames before they can be judged, so nearly every check comes
 * after a Step. SpeakArabic changes the language for the mirrored case.
 */
namespace Twinsight.Framework.Tests.UI.Kit;

public sealed class EffectTests : IDisposable
{
    private ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)] // in Arabic the popup's window is mirrored, but the blurred screen behind it must not be
    public void The_screen_behind_a_popup_is_blurred_and_darkened(bool hasShadow, bool isArabic)
    {
        if (isArabic) SpeakArabic();
        // Half of the screen is white, half black; blurred, the border between them is grey.
        new Node("White", _stage.Screen) { AnchorMin = Vector2.Zero, AnchorMax = new Vector2(0.5f, 1) }.Add(new PlainColor());
        new Node("Black", _stage.Screen) { AnchorMin = new Vector2(0.5f, 0), AnchorMax = Vector2.One }.Add(new PlainColor { Color = SKColors.Black });
        var window = new Node("Backdrop", _stage.Screen) { Active = false };
        window.Stretch().Scale = new Vector2(isArabic ? -1 : 1, 1);
        var view = BlurBackView.Build(window);
        window.Add(view);
        view.Init();
        view.SetShadowActive(hasShadow);
        bool isComplete = false;
        view.Show(playAnimation: true, () => isComplete = true);
        // Show does not open the window at once. Waiting for it first lets the 0.26 seconds below
        // count from the moment it is visible.
        _stage.Game.StepUntil(() => window.Active, 1);
        _stage.Game.StepSeconds(0.26);
        Assert.True(isComplete);

        using var picture = _stage.Game.TakePicture();
        // All three samples lie in the fourth row from the top edge: in the white half, on the
        // border at 512 and in the black half.
        SKColor white = picture.GetPixel(4, 4), between = picture.GetPixel(512, 4), black = picture.GetPixel(1020, 4);
        // Without the shadow white stays white; with it white gets the shadow's colour. Black stays black far from the popup.
        Assert.Equal(hasShadow ? Tones.DuskTop.Green : 255, white.Green, 12f);
        Assert.InRange(between.Green, black.Green + 5, white.Green - 5);
        Assert.Equal(0, black.Green, 12f);
        // The shadow is brightest around the popup.
        Assert.Equal(hasShadow, picture.GetPixel(900, 384).Blue > black.Blue + 10);
    }

    [Fact]
    public void A_backdrop_closed_before_it_was_visible_is_hidden()
    {
        var window = new Node("Backdrop", _stage.Screen) { Active = false }.Stretch();
        var view = BlurBackView.Build(window);
        window.Add(view);
        view.Init();
        view.Show(playAnimation: true, null);
        _stage.Game.Step();
        bool isGone = false;
        view.Hide(playAnimation: true, () => isGone = true);
        _stage.Game.StepSeconds(0.5);
        // The callback of Hide must still come, and the Show that was under way must not open the
        // window afterwards.
        Assert.Equal((true, false), (isGone, window.Active));
    }

    [Fact]
    public void The_blurred_screen_behind_a_popup_follows_theme_and_language()
    {
        var language = LocalizationController.Load();
        var ground = new Node("Ground", _stage.Screen).Stretch();
        ground.Add(new PlainColor()).In(Tone.GroundTop);
        ground.Add(new TransformBidiFlip());
        // The red strip covers 900 to 1024. Mirrored for Arabic it covers 0 to 124, which is why
        // the last check expects red at 20 and the ground's colour at 1000.
        new Node("Right edge", ground).Stretch(left: 900).Add(new PlainColor { Color = SKColors.Red });
        var window = new Node("Backdrop", _stage.Screen) { Active = false };
        window.Stretch();
        var view = BlurBackView.Build(window);
        window.Add(view);
        view.Init();
        view.SetShadowActive(false);
        view.Show(playAnimation: true, null);
        _stage.Game.StepSeconds(0.5);
        new Node("Popup", _stage.Screen) { Size = new Vector2(100) }.Add(new PlainColor());
        // Changes the theme while the backdrop is already open, so a blurred picture taken only
        // once at the start would show the old colour.
        ThemeManager.ThemeStatic = 1;
        _stage.Game.Step(2);
        using var picture = _stage.Game.TakePicture();
        Assert.Equal(Tones.GroundTop, picture.GetPixel(200, 200));
        // The popup itself must not appear in the blurred picture.
        Assert.Equal(Tones.GroundTop, picture.GetPixel(512 + 56, 384));

        language.SetLanguage("ar");
        _stage.Game.Step(2);
        using var turned = _stage.Game.TakePicture();
        Assert.Equal((SKColors.Red, Tones.GroundTop), (turned.GetPixel(20, 200), turned.GetPixel(1000, 200)));
    }

    [Theory]
    [InlineData(0.47f)]
    [InlineData(0.6f)]
    [InlineData(1.3f)]
    public void The_background_has_no_gaps_in_a_window_of_any_size(float scale)
    {
        new Node("Last screen", _stage.Screen).Stretch().Add(new PlainColor { Color = SKColors.Black });
        // Size and scale cancel out, so the ground always fills the screen: 1024 / 0.6 is about
        // 1706.7 units, drawn at 0.6. Such uneven sizes put the edges of the colour bands between
        // pixels.
        var ground = new Node("Ground", _stage.Screen) { Size = _stage.Screen.Size / scale, Scale = new Vector2(scale) };
        // The landscape is left out because the check needs colours that only get darker
        // downwards.
        ground.Add(new ScreenBackground { HasLandscape = false });
        _stage.Game.Step(2);
        using var picture = _stage.Game.TakePicture();
        // The ground gets darker from top to bottom, so a gap that shows the black screen behind it would be darker than the next row.
        Assert.All(Enumerable.Range(1, picture.Height - 1), y => Assert.True(picture.GetPixel(2, y - 1).Green >= picture.GetPixel(2, y).Green));
    }

    [Fact]
    public void Rays_on_a_screen_that_slides_in_do_not_cover_the_area_above_it()
    {
        new Node("Last screen", _stage.Screen).Stretch().Add(new PlainColor { Color = SKColors.Black });
        var sheet = new Node("Sheet", _stage.Screen).Stretch();
        Rays.Put(sheet, background: sheet.Add(new ScreenBackground()));
        sheet.Offset = new Vector2(0, -300);
        _stage.Game.Step(2);
        using var picture = _stage.Game.TakePicture();
        // The sheet begins at row 300. Rows 0 to 297 must still show the black screen and row 302
        // the sheet; the rows around the edge are left out.
        Assert.DoesNotContain(Enumerable.Range(0, 298), y => picture.GetPixel(512, y) != SKColors.Black);
        Assert.NotEqual(SKColors.Black, picture.GetPixel(512, 302));
    }

    [Fact]
    public void The_sky_has_no_gaps_between_its_bands_when_drawn_at_half_size()
    {
        const float unit = 0.625f;
        using var paint = new SKPaint();
        var gaps = new List<(int Height, int Y)>();
        // Only with an odd height can two bands meet in the middle of a pixel row.
        for (int height = 601; height < 1200; height += 2)
        {
            using var column = new SKBitmap(1, height / 2);
            using var canvas = new SKCanvas(column);
            // Makes the column transparent, so a pixel that the bands do not cover completely
            // keeps an alpha below 255.
            canvas.Clear();
            canvas.Scale(unit / 2);
            // With a height of 601 the sky is 961.6 units high, and at a scale of 0.3125 that is
            // 300.5 pixels. The column has 300 rows, so the sky must cover each of them.
            ScreenBackground.DrawSky(canvas, new Vector2(1024, height / unit), SKColors.White, SKColors.Black.Mix(SKColors.White, 0.9f), paint);
            for (int y = 0; y < column.Height; y++)
                if (column.GetPixel(0, y).Alpha < 255) gaps.Add((height, y));
        }
        Assert.Empty(gaps);
    }

    [Fact]
    public void Resting_rays_look_the_same_as_moving_ones_and_show_no_seams()
    {
        const int width = 640, height = 799;
        ThemeManager.ThemeStatic = 1;
        _stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
        var sheet = new Node("Sheet", _stage.Screen).Stretch();
        Rays.Put(sheet, radius: 1000, background: sheet.Add(new ScreenBackground()));
        _stage.Game.Step(2);
        using var rings = _stage.Game.TakePicture();
        // The rays have not moved since the last frame, so this time the ground is drawn over their ends.
        using var quick = _stage.Game.TakePicture();
        int[] apart = [.. rings.Pixels.Zip(quick.Pixels, static (before, now) => now.Red - before.Red)];
        // Proves that the two pictures were really drawn in different ways. If they were equal,
        // the comparison of the rows would say nothing.
        Assert.Contains(apart, static a => a != 0);
        // The pixels are stored row by row, so row 2 begins at 2 * 640 = 1280. Small differences
        // cancel out in the average of a row, while a seam across the picture shifts it.
        Assert.All(Enumerable.Range(0, height), y => Assert.InRange(apart.Skip(y * width).Take(width).Average(), -2, 2));
    }

    [Fact]
    public void A_banner_shrinks_to_its_size_and_hiding_it_during_the_animation_calls_back_early()
    {
        var banner = new Node("Banner", _stage.Screen) { Size = new Vector2(100), Active = false };
        var group = banner.Add(new Group());
        var animation = new DefaultBannerAnimation(banner, null);
        animation.Show(animated: true, () => _stage.RecordedEvents.Add("shown"));
        _stage.Game.Step();
        // The banner starts at about 1.3 times its size and has hardly shrunk after one frame.
        Assert.InRange(banner.Scale.X, 1.28f, 1.3f);
        _stage.Game.StepSeconds(0.75);
        Assert.Empty(_stage.RecordedEvents);
        _stage.Game.StepSeconds(0.06);
        Assert.Equal(["shown"], _stage.RecordedEvents);
        Assert.Equal((Vector2.One, 1, true), (banner.Scale, group.Alpha, group.CatchesInput));

        animation.Hide(animated: true, null);
        _stage.Game.StepSeconds(0.9);
        Assert.False(banner.Active);
        animation.Show(animated: true, () => _stage.RecordedEvents.Add("never"));
        _stage.Game.StepSeconds(0.3);
        animation.Hide(animated: true, () => _stage.RecordedEvents.Add("hidden"));
        // No step runs after Hide, so its callback must come at once, and the "never" of the
        // interrupted Show is dropped.
        Assert.Equal(["shown", "hidden"], _stage.RecordedEvents);
        _stage.Game.StepSeconds(0.9);
        // The count is still 2 after the animation has ended, so "hidden" is not reported a second
        // time.
        Assert.Equal((false, 2), (banner.Active, _stage.RecordedEvents.Count));
    }

    [Fact]
    public void The_last_star_circles_clockwise_once_and_ends_on_its_target()
    {
        var middle = _stage.Game.App.Screen.Size / 2;
        var star = new Node("Star", _stage.Screen) { Position = middle + new Vector2(150, -220) };
        var target = middle + new Vector2(-300, 340);
        bool hasArrived = false;
        star.Add(new FinalFlyParticleSystemBehaviour()).StartFlyAnimation(target, () => hasArrived = true);
        float turned = 0, most = 0, circle = 0;
        var last = star.Position - middle;
        while (!hasArrived)
        {
            _stage.Game.Step();
            var now = star.Position - middle;
            // Cross and dot product give the signed angle between two successive places, positive
            // when counterclockwise: from (1, 0) to (0, 1) it is a quarter turn. Adding up these
            // small angles lets the sum pass a full turn, which a single angle could not show.
            turned += MathF.Atan2(last.X * now.Y - last.Y * now.X, Vector2.Dot(last, now));
            last = now;
            // Measures the largest turn in clockwise direction.
            most = Math.Max(most, turned);
            // Keeps the largest fall below the highest value so far. If the sum rises to 0.5 and
            // then falls to -6, the circle is 6.5, or about 1.03 turns.
            circle = Math.Max(circle, most - turned);
        }
        Assert.Equal(0, Vector2.Distance(target, star.Position), 0.01f);
        Assert.InRange(circle / MathF.Tau, 0.9f, 1.2f);
    }

    /// <summary>
    /// The controller is not handed to anyone, so the test relies on the elements noticing the new
    /// language by themselves.
    /// </summary>
    private void SpeakArabic()
    {
        var provider = new LocalizationTextFileProvider(new LanguageDetector(_stage.Game.App.Device), LocalizationRichFiles.Load(), null);
        provider.Initialize();
        var languages = new LocalizationController(provider);
        languages.Initialize();
        languages.SetLanguage("ar");
    }
}
