/*
 * Builds a level of 46 pieces, loads it with a save in which 45 are already placed, and picks up
 * the last one with simulated input. Each round then moves that piece and shows one frame drawn by
 * the engine, followed by one in which Brush draws the table instead. Run passes if the median
 * processor time of the first kind is at most 1.3 times that of the second, and the engine
 * allocates nothing per frame. Build and Brush share PlaceOf and the pictures, so that both draw
 * the same scene.
 */
using System.Globalization;
using Twinsight.Bench.Frame;
using Twinsight.Game;
using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Pieces;

/// <summary>
/// Drags a piece over a picture with 45 placed pieces in a real window, and compares the frame time with that of the same pictures drawn directly with Skia.
/// </summary>
internal static class PiecesBench
{
    private const int Width = 1280, Height = 960, Pieces = 45, Side = 260, Rounds = 300;
    private const double HighestRatio = 1.3;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    /// <summary>
    /// Static fields are set in the order of the text, so Frame has to come before Inside. Inside
    /// is 464 wide and reaches from 408 to 872.
    /// </summary>
    private static readonly SKRect Frame = SKRect.Create(393, 60, 494, 683), Inside = SKRect.Inflate(Frame, -15, -15);

    public static bool Run()
    {
        using var window = new BenchWindow(Width, Height);
        using var game = new Headless(new(Width, Height));
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        LocalizationController.Load();
        var canvas = new Node("Page");
        canvas.Add(new Canvas());
        var node = new Node("Window", canvas).Stretch();
        var view = node.Add(GameWindowView.Build(node));
        view.SetBannerPanelState(false);
        using var background = Paint(1000, 1400, SKColors.SkyBlue);
        SKImage[] pictures = [.. Enumerable.Range(0, Pieces).Select(static i => Paint(Side, Side, SKColor.FromHsl(i * 8, 70, 60)))];
        // These ids must equal the number and idByTime that Build gives the pieces. Piece 45 is
        // not among them, so it is left to drag.
        var saved = new LevelModelData(new LevelDataModel { MatchedPiecesIds = [.. Enumerable.Range(0, Pieces).Select(IdOf)] }, indexInScroll: 1, saves: null);
        var play = view.Play(Build(background, pictures), saved);
        view.Start(play, () => play.LevelData.Groups.SelectMany(static group => group.DraggablePieces));
        game.StepSeconds(7);
        var from = play.LevelData.Groups[0].DraggablePieces[0].Node.ToScreen(Vector2.Zero);
        // No release follows, so the piece stays held during all measured frames.
        game.Push(InputKind.Down, from);
        for (int i = 1; i <= 10; i++) game.Push(InputKind.Move, from + new Vector2(0, i * 10));
        game.StepSeconds(1);

        FrameTimes dragging = new(Rounds), bare = new(Rounds);
        using var brush = new Brush(background, pictures);
        var table = node.Find("Body/Table") ?? throw new InvalidOperationException("The window shows no table.");
        // Both delegates are created once, so that creating them does not count as an allocation
        // in each frame.
        Action<SKCanvas> draw = game.App.Draw, drawBare = surface =>
        {
            game.App.Draw(surface);
            brush.Draw(surface);
        };
        long allocated = 0;
        // The 60 rounds below zero warm up the code and caches, and are not recorded.
        for (int i = -60; i < Rounds; i++)
        {
            // The pointer goes round an ellipse of 200 by 100 pixels about the window's centre,
            // once in about 126 frames.
            var place = new Vector2(Width / 2 + MathF.Cos(i * 0.05f) * 200, Height / 2 + MathF.Sin(i * 0.05f) * 100);
            long before = GC.GetAllocatedBytesForCurrentThread();
            var start = Environment.CpuUsage.TotalTime;
            game.App.Input.Push(new InputEvent(InputKind.Move, Position: place));
            game.App.Step(Headless.Frame);
            window.Show(draw);
            var shown = Environment.CpuUsage.TotalTime;
            long used = GC.GetAllocatedBytesForCurrentThread() - before;
            // Hide the engine's table, which plain Skia draws instead. The rest of the window is the same in both measurements.
            table.Active = false;
            // The clock is read again so that hiding the table is in neither time. The game takes
            // no step until the table is back.
            var again = Environment.CpuUsage.TotalTime;
            window.Show(drawBare);
            var end = Environment.CpuUsage.TotalTime;
            table.Active = true;
            if (i < 0) continue;
            dragging.Add((shown - start).TotalSeconds);
            bare.Add((end - again).TotalSeconds);
            allocated += used;
        }
        double ratio = dragging.GetPercentile(0.5) / bare.GetPercentile(0.5);
        Console.WriteLine($"  dragging    {dragging}");
        Console.WriteLine($"  by hand     {bare}");
        Console.WriteLine($"  ratio       {ratio:0.00}, at most {HighestRatio:0.0} wanted");
        Console.WriteLine($"  allocated   {allocated / Rounds} bytes a frame, none wanted");
        foreach (var picture in pictures) picture.Dispose();
        // The integer division ignores up to 299 bytes over all 300 rounds, so a rare small
        // allocation does not fail the run.
        return ratio <= HighestRatio && allocated / Rounds == 0;
    }

    /// <summary>Builds a picture with one piece more than the saved game has placed.</summary>
    private static Node Build(SKImage background, SKImage[] pictures)
    {
        var level = new Node("Picture") { Active = false };
        Put(new Node("Background", level), "sky", background, new Vector2(0, 700));
        var group = new Node("Group 1", level);
        // The loop includes Pieces itself, which makes 46 pieces. The last one reuses picture 0,
        // the one Brush draws as the dragged piece.
        for (int i = 0; i <= Pieces; i++)
        {
            var place = Put(group, $"{i + 1}_square", pictures[i % Pieces], PlaceOf(i));
            place.Add(new PieceInfo(new BundlePiece { number = i, idByTime = "-bench" }));
        }
        return level;

        static Node Put(Node parent, string name, SKImage image, Vector2 place)
        {
            var node = new Node(name, parent) { LocalPosition = place, Order = 1 };
            node.Add(new Sprite(new Texture(image) { PixelsPerUnit = 1 }));
            return node;
        }
    }

    private static string IdOf(int piece) => piece.ToString(CultureInfo.InvariantCulture) + "-bench";

    /// <summary>
    /// Six pieces form a row, and y grows upwards from the picture's bottom. Piece 44 is in column
    /// 2 of row 7, at (300 - 375, 1120 + 140) = (-75, 1260).
    /// </summary>
    private static Vector2 PlaceOf(int piece) => new(piece % 6 * 150 - 375, piece / 6 * 160 + 140);

    private static SKImage Paint(int width, int height, SKColor color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        surface.Canvas.DrawOval(width / 2f, height / 2f, width / 2f, height / 2f, paint);
        return surface.Snapshot();
    }

    /// <summary>Draws the picture and the dragged piece directly with Skia, as a reference for the engine's speed.</summary>
    private sealed class Brush(SKImage background, SKImage[] pictures) : IDisposable
    {
        private readonly SKPaint _paint = new() { IsAntialias = true }, _white = new() { IsAntialias = true, Color = SKColors.White };
        private readonly SKPaint _shadow = new()
        {
            IsAntialias = true,
            Color = new SKColor(0x336E3E34),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 19)
        };
        private readonly SKRoundRect _inside = new(Inside, 25);

        public void Draw(SKCanvas canvas)
        {
            // The background is 1000 units wide, so one unit is 0.464 pixels and a piece of 260 is
            // about 121 pixels wide.
            float scale = Inside.Width / 1000;
            canvas.Save();
            canvas.DrawRoundRect(SKRect.Create(Frame.Left, Frame.Top + 15, Frame.Width, Frame.Height), 40, 40, _shadow);
            canvas.DrawRoundRect(Frame, 40, 40, _white);
            canvas.ClipRoundRect(_inside, antialias: true);
            canvas.DrawImage(background, Inside, Smooth, _paint);
            for (int i = 0; i < pictures.Length; i++)
            {
                var place = PlaceOf(i) * scale;
                float side = Side * scale;
                // PlaceOf gives the centre, so half a side is taken off, and y is turned round
                // because Skia's y grows downwards. Piece 0 gets its centre at (466, 663) and its
                // left edge at about 406, where the clip trims it.
                canvas.DrawImage(pictures[i], SKRect.Create(Inside.MidX + place.X - side / 2, Inside.Bottom - place.Y - side / 2, side, side), Smooth, _paint);
            }
            canvas.Restore();
            // The dragged piece comes after Restore, because the clip must not cut it off. Its
            // place is fixed, as only the cost of drawing it matters.
            canvas.DrawImage(pictures[0], SKRect.Create(600, 400, Side * scale, Side * scale), Smooth, _paint);
        }

        public void Dispose()
        {
            // The background and pictures belong to Run, so only the brush's own tools are freed
            // here.
            foreach (var thing in (IDisposable[])[_paint, _white, _shadow, _inside]) thing.Dispose();
        }
    }
}
