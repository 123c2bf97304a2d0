/*
 * Draws two views of one camera, changes something, and compares the result of partial painting
 * with a fresh picture of the whole. Draw keeps painting over the same bitmap, _screen, so an area
 * that should have been repainted but was not stays visible as a difference. The number of painted
 * pixels is checked too, because repainting everything would also give the right picture.
 */
namespace Twinsight.Engine.Tests.World;

/// <summary>Tests that painting only the changed parts of a camera view gives the same picture as painting all of it.</summary>
public sealed class ChangedViewTests : CanvasTest
{
    /// <summary>
    /// The size of one view in pixels. Both together have 240,000, so the limit for a full repaint
    /// of the views, with a tenth to spare, is 264,000.
    /// </summary>
    private const int Width = 400, Height = 300, Views = 2;

    /// <summary>
    /// Never cleared by the test, so it carries each frame over into the next.
    /// </summary>
    private readonly SKBitmap _screen = new(new SKImageInfo(1024, 768, SKColorType.Rgba8888, SKAlphaType.Premul));

    [Theory]
    [InlineData("a thing moves", 30_000)]
    [InlineData("a thing comes", 30_000)]
    [InlineData("a thing goes", 30_000)]
    [InlineData("sparks fly over it", 60_000)]
    [InlineData("it is dragged", Views * Width * Height * 1.1)]
    [InlineData("it is dragged by half a pixel", Views * Width * Height * 1.1)]
    [InlineData("it is enlarged", Views * Width * Height * 1.1)]
    public void A_change_in_a_view_repaints_only_its_part_and_leaves_no_traces(string what, double most)
    {
        // The colour differs from place to place, so ground that is shifted or left over does not
        // match.
        using var ground = Paint(800, 600, static (x, y) => new SKColor((byte)(x / 4 * 3), (byte)(y / 3), (byte)(x * y / 2000)));
        using var stone = Paint(50, 50, static (x, y) => x == y ? SKColors.White : SKColors.Black);
        new Node("Sky", Canvas).Stretch().Add(new Plate { Fill = new Gradient(SKColors.Red, SKColors.Blue) });
        var world = new Node("World");
        new Node("Ground", world).Add(new Sprite(ground));
        var thing = new Node("Stone", world) { Position = new Vector2(0.5f, 0.25f) };
        thing.Add(new Sprite(stone));
        var camera = new Node("Camera", world).Add(new Camera { Size = 1.5f });
        for (int i = 0; i < Views; i++)
        {
            var print = new Node("Print", Canvas).At(50 + i * 500, 100, Width, Height);
            print.Add(new Mask { Radius = 20 });
            new Node("View", print).Stretch().Add(new CameraView { Camera = camera });
        }
        // Fills _screen with finished frames, so that the change below is painted over an existing
        // picture.
        for (int i = 0; i < 3; i++)
        {
            Game.App.Redraw();
            Draw();
        }

        switch (what)
        {
            case "a thing moves": thing.Position += new Vector2(0.3f, 0.1f); break;
            case "a thing comes": new Node("Other", world) { Position = new Vector2(-0.5f, 0) }.Add(new Sprite(stone)); break;
            case "a thing goes": thing.Destroy(); break;
            case "sparks fly over it": new Node("Sparks", Canvas) { Position = new Vector2(300, 500) }.Add(new Particles(ParticleEffects.Burst(SKColors.Gold))); break;
            case "it is dragged": camera.Node.Position += new Vector2(0.3f, -0.13f); break;
            // A view shows 3 units, twice the camera's size, in 300 pixels; 0.005 units are
            // therefore half a pixel.
            case "it is dragged by half a pixel": camera.Node.Position += new Vector2(0.005f, 0); break;
            case "it is enlarged": camera.Size = 1; break;
        }
        // The lower limit proves that the change was painted at all.
        Assert.InRange(Draw(), 100, most);
        // The sparks move on during these frames, and what they uncover has to be painted again.
        for (int i = 0; i < 70; i++) Draw();

        using var whole = Game.TakePicture();
        // Blending may round up or down.
        Assert.InRange(whole.Bytes.Zip(_screen.Bytes, static (a, b) => Math.Abs(a - b)).Max(), 0, 2);
    }

    /// <summary>Draws the next frame over the last one and returns the number of painted pixels.</summary>
    private int Draw()
    {
        Game.Step();
        if (!Game.App.NeedsDrawing) return 0;
        using var canvas = new SKCanvas(_screen);
        // No list of parts counts as the whole screen of 786,432 pixels, which is above the limit
        // of each case. Parts that overlap are counted twice.
        return Game.App.DrawChanges(canvas)?.Sum(static part => part.Width * part.Height) ?? 1024 * 768;
    }

    private static Texture Paint(int width, int height, Func<int, int, SKColor> color)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) bitmap.SetPixel(x, y, color(x, y));
        return new Texture(SKImage.FromBitmap(bitmap));
    }
}
