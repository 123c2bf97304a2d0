/*
 * Run shows the first level twice, side by side, through two moving engine cameras, and draws the
 * same page with plain Skia calls. It compares both pages once at time 0, then shows them in turn
 * in one window and sets the median processor times against each other. PlaceAt gives the cameras
 * and DrawPlain the same position at the same time, so that both do the same work.
 */
using Twinsight.Workshop.Levels;

namespace Twinsight.Bench.Frame;

/// <summary>
/// Compares the frame time of moving a level's two enlarged pictures in a large window with that of the same pictures drawn directly with Skia.
/// </summary>
/// <remarks>Like <see cref="FrameBench"/>, measures processor time.</remarks>
internal static class PanBench
{
    private const int Width = 2560, Height = 1440, Rounds = 200;
    private const float Scale = Height / 768f, Top = 190, PrintWidth = 634, PrintHeight = PrintWidth / 1.6f, Zoom = 2.5f;
    private const double HighestRatio = 1.3, MaxUnlike = 0.02;

    private static readonly float[] PictureLefts = [32, 698];

    public static bool Run()
    {
        var level = PaintedLevel.Paint(Workshop.Levels.Scene.Read(LevelSource.All(Path.Combine(AppContext.BaseDirectory, "levels"))[0]));
        using var window = new BenchWindow(Width, Height);
        using var game = new Headless(new(Width, Height));
        var cameras = AddPictures(level);
        using var background = SKImage.FromBitmap(level.Background);
        var pieces = level.Sprites.Select(s => (Image: SKImage.FromBitmap(s.Bitmap), s.Box, s.Difference.Side)).ToArray();
        // The drawPlain lambda captures the variable, not its value, so advancing the time in the
        // loop also moves the plain pictures. Compare has to run while it is still 0, because
        // AddPictures puts the cameras at PlaceAt(0).
        float time = 0;
        Action<SKCanvas> draw = game.App.Draw, drawPlain = canvas => DrawPlain(canvas, background, pieces, PlaceAt(time));
        double unlike = Compare(game, drawPlain);
        Console.WriteLine($"  different   {unlike:P1} of the pixels, at most {MaxUnlike:P0} wanted");

        FrameTimes engine = new(Rounds), byHand = new(Rounds);
        // The 30 rounds below zero draw both pages but record nothing, which keeps start-up costs
        // such as compiling code out of the times.
        for (int i = -30; i < Rounds; i++)
        {
            time += (float)Headless.Frame;
            var start = Environment.CpuUsage.TotalTime;
            foreach (var camera in cameras) camera.Node.Position = PlaceAt(time);
            game.App.Step(Headless.Frame);
            window.Show(draw);
            // This reading ends the engine's share, which includes moving the cameras and the
            // step, and begins that of plain Skia.
            var shown = Environment.CpuUsage.TotalTime;
            window.Show(drawPlain);
            if (i < 0) continue;
            byHand.Add((Environment.CpuUsage.TotalTime - shown).TotalSeconds);
            engine.Add((shown - start).TotalSeconds);
        }
        foreach (var (image, _, _) in pieces) image.Dispose();
        // Medians keep a few slow frames from deciding the result. For example, 2.4 ms against 2.0
        // ms gives 1.2 and passes, while 2.8 ms gives 1.4 and fails.
        double ratio = engine.GetPercentile(0.5) / byHand.GetPercentile(0.5);
        Console.WriteLine($"  engine      {engine}");
        Console.WriteLine($"  plain Skia  {byHand}");
        Console.WriteLine($"  ratio       {ratio:0.00}, at most {HighestRatio:0.0} wanted");
        return unlike <= MaxUnlike && ratio <= HighestRatio;
    }

    /// <summary>
    /// In units of 100 picture pixels. The view is 8 by 5 units, so it reaches at most 3 + 4 = 7
    /// units sideways and 2 + 2.5 = 4.5 units up or down from the middle.
    /// </summary>
    private static Vector2 PlaceAt(float time) => new(MathF.Sin(time) * 3, MathF.Cos(time) * 2);

    private static Camera[] AddPictures(PaintedLevel level)
    {
        var world = HeavyPage.CreateWorld(level);
        var canvas = new Node("Page");
        canvas.Add(new Canvas());
        return [.. PictureLefts.Select((left, side) =>
        {
            var print = new Node("Print", canvas).At(left, Top, PrintWidth, PrintHeight);
            print.Add(new Mask());
            var camera = new Node("Camera", world) { Position = PlaceAt(0) }
                .Add(new Camera { VisibleLayers = RenderLayers.Mask("BG", side == 0 ? "ObjectsA" : "ObjectsB"), Size = Zoom });
            new Node("View", print).Stretch().Add(new CameraView { Camera = camera });
            return camera;
        })];
    }

    private static double Compare(Headless game, Action<SKCanvas> drawPlain)
    {
        game.Step();
        using var one = game.TakePicture();
        using var other = new SKBitmap(one.Info);
        using (var canvas = new SKCanvas(other)) drawPlain(canvas);
        return FrameBench.ShareUnlike(one, other);
    }

    private static void DrawPlain(SKCanvas canvas, SKImage background, (SKImage Image, SKRectI Box, char Side)[] pieces, Vector2 place)
    {
        canvas.Clear();
        for (int i = 0; i < PictureLefts.Length; i++)
        {
            // Restore brings back the scaled matrix, so without this reset the second picture
            // would be scaled twice, by 1.875 * 1.875. Restore also lifts the first clip, which
            // would otherwise leave nothing of the second picture.
            canvas.ResetMatrix();
            canvas.Scale(Scale);
            canvas.Save();
            canvas.ClipRect(SKRect.Create(PictureLefts[i], Top, PrintWidth, PrintHeight));
            canvas.Translate(PictureLefts[i] + PrintWidth / 2, Top + PrintHeight / 2);
            // The view is 2 * Zoom = 5 units or 500 picture pixels high, so the scale is 396.25 /
            // 500 = 0.7925.
            canvas.Scale(PrintHeight / Zoom / 200);
            // Pixel (800, 450) is the world's origin, as in HeavyPage. The world's y axis points
            // up and the canvas's down, hence the opposite signs.
            canvas.Translate(-800 - place.X * 100, -450 + place.Y * 100);
            Draw(background, Painter.FullArea);
            foreach (var (image, box, side) in pieces)
                if (side == "AB"[i]) Draw(image, box);
            canvas.Restore();
        }

        void Draw(SKImage image, SKRectI box) => canvas.DrawImage(image, box.Left, box.Top, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
    }
}
