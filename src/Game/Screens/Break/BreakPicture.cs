/*
 * Builds the picture that lies over a level during a break, and fits it to the window. Put creates
 * it inactive; GameScreenInterAnimation activates it, hangs an animal on Middle, and scales the
 * whole from half size to full and later to nothing. Stars is switched on separately, which starts
 * the twinkling anew for each break.
 */
namespace Twinsight.Game;

/// <summary>The picture shown during a break: a night sky, a disc for an animal with stars around it, and a text that the level will continue.</summary>
public sealed class BreakPicture : Component
{
    // Sizes of a layout 768 high, measured from the middle of the disc.
    private const float Height = 768, Width = 660, MiddlePlace = 1 - 318 / Height, Ring = 12, LowerEdge = BreakAnimals.DiscSize / 2 + Ring;

    private static readonly SKColor Light = new(0xFF, 0xF3, 0xE4), Soft = new(0xC6, 0xB7, 0xDC);

    private readonly Node _night, _words;

    private BreakPicture(Node night, Node middle, Node stars, Node words) => (_night, Middle, Stars, _words) = (night, middle, stars, words);

    /// <summary>The node at the middle of the disc.</summary>
    public Node Middle { get; }

    public Node Stars { get; }

    public static BreakPicture Put(Node parent)
    {
        var picture = new Node("Picture", parent) { Active = false }.Stretch();
        var night = new Node("Night", picture);
        night.Add(new Night());
        var middle = new Node("Middle", picture) { Anchor = new Vector2(0.5f, MiddlePlace) };
        var stars = new Node("Stars", middle);
        foreach (var (x, y, size, turn) in (ReadOnlySpan<(float, float, float, float)>)
            [(-262, 96, 30, 12), (-214, -84, 20, -10), (246, 128, 24, -14), (286, -22, 34, 8), (-318, -10, 16, 0), (206, -128, 18, -6)])
            stars.Add(new Twinkle(Pictures.Icon(stars, "star-on", size).Node, new Vector2(x, y), turn));
        // A white disc of 2 * 182 = 364. The animal's disc of 340 is added to the same node later
        // and leaves a ring of 12 visible.
        new Node("Ring", middle) { Size = new Vector2(2 * LowerEdge) }
            .Add(new Plate
            {
                Radius = Plate.Pill,
                Color = SKColors.White,
                Shadows = [new Shadow(0, 7, 0, new SKColor(0x0E, 0x07, 0x1C, 128))],
                CatchesInput = false
            });

        // The pivot is the upper edge, so the words grow downwards from the point that OnResize
        // sets.
        var words = new Node("Words", picture) { Anchor = new Vector2(0.5f, MiddlePlace), Pivot = new Vector2(0.5f, 1) };
        words.Add(new Column { Spacing = 6, Align = new Vector2(0.5f) });
        words.Add(new Fitter { Width = Fit.Preferred, Height = Fit.Preferred });
        Labels.Put(words, Measures.Of(TypeStyle.Display, phone: TypeStyle.Display.WithSize(34)).In(null), "break_title").Color = Light;
        Labels.Put(words, TypeStyle.H3.In(null), "break_text").Color = Soft;
        return picture.Add(new BreakPicture(night, middle, stars, words));
    }

    protected override void OnResize()
    {
        // The radius becomes the window's diagonal: 2000 at 1600 x 1200. At half scale that is
        // 1000, just the distance from the middle to a corner.
        _night.Size = new Vector2(2 * Node.Size.Length());
        // Only shrinks: a window of 330 x 768 gives 0.5, one of 1600 x 900 gives 1.
        float scale = Math.Min(1, Math.Min(Node.Width / Width, Node.Height / Height));
        Middle.Scale = new Vector2(scale);
        // The gap of 32 isn't scaled, as the words aren't either. At 0.5 they begin 91 + 32 = 123
        // below the middle.
        _words.Offset = new Vector2(0, -LowerEdge * scale - 32);
    }

    /// <summary>Makes a star appear and then pulse.</summary>
    private sealed class Twinkle(Node star, Vector2 place, float turn) : Component
    {
        protected override void OnEnable()
        {
            // The pulse from the last break loops on and would disturb the scale that is reset
            // here.
            star.StopTweens();
            (star.Offset, star.Rotation, star.Scale) = (place, turn, Vector2.Zero);
            // Small stars come first: size 16 after 0.16 s, size 34 after 0.34 s.
            double delay = star.Width / 100;
            star.ScaleTo(1, 0.4).Ease(Easing.OutBack).After(delay);
            star.ScaleTo(0.8f, 0.7).Ease(Easing.InOutSine).After(delay + 0.4).Loop(LoopKind.ThereAndBack);
        }
    }

    /// <summary>The night sky, in the colours of the dark theme. The disc is so large that it covers the screen even at half its size.</summary>
    private sealed class Night : Drawing
    {
        private static readonly SKColor Top = new(0x2A, 0x1D, 0x49), Bottom = new(0x1B, 0x12, 0x32), Lens = new(0x7A, 0x5C, 0xC0, 31);

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            var screen = Node.Parent?.Size ?? size;
            var (w, h) = (screen.X, screen.Y);
            // Moves the origin to the screen's corner, so that what follows is measured on the
            // screen and not on the larger night.
            canvas.Translate((size.X - w) / 2, (size.Y - h) / 2);
            using var sky = SKShader.CreateLinearGradient(new(0, 0), new(0, h), [Top, Bottom], null, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = sky };
            canvas.DrawCircle(w / 2, h / 2, size.X / 2, paint);
            (paint.Shader, paint.Color) = (null, Lens);
            // At 1000 x 1000 the radius is 300 and the middles lie 372 apart, so the translucent
            // discs overlap and look denser there.
            float radius = Math.Max(0.27f * w, 0.3f * h);
            canvas.DrawCircle(w / 2 - 0.62f * radius, 0.44f * h, radius, paint);
            canvas.DrawCircle(w / 2 + 0.62f * radius, 0.44f * h, radius, paint);
        }
    }
}
