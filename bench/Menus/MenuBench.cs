using Twinsight.Bench.Frame;
using Twinsight.Game;

namespace Twinsight.Bench.Menus;

/// <summary>
/// Scrolls through a menu with 200 levels in a real window, and compares its frame times and memory with those of a page drawn directly with Skia.
/// </summary>
/// <remarks>Measures processor time, and takes the shortest of several rounds for each frame, so that other programs hardly affect the result.</remarks>
internal static class MenuBench
{
    private const int Width = 1280, Height = 960, Levels = 200, Frames = 160, Rounds = 6, PictureSize = 400;

    // The size in pixels at which the game decodes the small pictures for this window.
    private const int ReadSize = 250;

    // The limits with a graphics card and without one. Without one, the library takes 0.24 to 0.27, 0.5 to 0.6 and 1.9; the limits are about 1.5 times that.
    private static readonly Limits LimitsWithGraphicsCard = new(1.5, 3, 2.8), LimitsWithoutGraphicsCard = new(0.35, 0.85, 2.8);

    public static bool RunLibrary() => Run(static window =>
    {
        var view = MainMenuLibraryModeView.Build(window, new MenuFeatures(), new Previews(), hasCoins: true);
        window.Add(view).MainMenuLibrary.SetScrollData(CreateStages());
    });

    public static bool RunArt() => Run(static window =>
    {
        var view = MainMenuPaintpairView.Build(window, new MenuFeatures(), new Previews());
        window.Add(view).Pictures.SetData([.. CreateStages().SelectMany(static stage => stage.Cells)]);
    });

    /// <summary>Creates a single-coloured image of the size of a level's small picture.</summary>
    internal static SKImage PaintPicture(uint color, int size = PictureSize)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Clear(new SKColor(color | 0xFF000000));
        return surface.Snapshot();
    }

    private static bool Run(Action<Node> putMenu)
    {
        using var window = new BenchWindow(Width, Height);
        double plainMemory, memory;
        FrameTimes frames = new(Frames), plainFrames = new(Frames);
        using (var album = new PlainAlbum())
        {
            for (int i = 0; i < Frames; i++) window.Show(canvas => album.Draw(canvas, Height / 768f, i));
            plainMemory = MeasureMemory();
        }
        using (var game = new Headless(new(Width, Height)))
        {
            new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
            LocalizationController.Load();
            var page = new Node("Page");
            page.Add(new Canvas());
            page.GetOrAdd<WindowsManager>();
            putMenu(new Node("Window", page).Stretch());
            game.StepSeconds(1);
            using (var album = new PlainAlbum()) Measure(window, game, album, frames, plainFrames);
            memory = MeasureMemory();
        }
        var limits = window.HasGraphicsCard ? LimitsWithGraphicsCard : LimitsWithoutGraphicsCard;
        Console.WriteLine($"  scrolling   {frames}, longest {frames.GetPercentile(1):0.00} ms");
        Console.WriteLine($"  plain Skia  {plainFrames}");
        double plain = plainFrames.GetPercentile(0.5);
        // Use & instead of &&, so that all results are printed even if the first one is too high.
        return ReportRatio("frame", frames.GetPercentile(0.5) / plain, limits.Frame) & ReportRatio("longest", frames.GetPercentile(1) / plain, limits.Longest)
            & ReportRatio($"memory, {memory:0} MB", memory / plainMemory, limits.Memory);
    }

    private static bool ReportRatio(string what, double ratio, double most)
    {
        Console.WriteLine($"  {ratio:0.00} times plain Skia's {what}; at most {most:0.00} wanted");
        return ratio <= most;
    }

    /// <summary>Returns the memory use of the whole process in megabytes.</summary>
    private static double MeasureMemory()
    {
        Engine.ProcessMemory.ReleaseUnused();
        return Environment.WorkingSet / 1e6;
    }

    /// <summary>Scrolls the menu down and up several times, and measures each frame.</summary>
    private static void Measure(BenchWindow window, Headless game, PlainAlbum album, FrameTimes frames, FrameTimes plainFrames)
    {
        double[] shortest = new double[Frames], plain = new double[Frames];
        Array.Fill(shortest, double.PositiveInfinity);
        Array.Fill(plain, double.PositiveInfinity);
        for (int round = 0; round < Rounds; round++)
        {
            for (int i = 0; i < Frames; i++)
            {
                if (i % 8 == 0)
                    game.App.Input.Push(new InputEvent(InputKind.Wheel, Position: new(Width / 2, Height / 2), Wheel: new(0, i < Frames / 2 ? -1 : 1)));
                var start = Environment.CpuUsage.TotalTime;
                game.App.Step(Headless.Frame);
                game.App.Redraw();
                window.Show(game.App.Draw);
                var shown = Environment.CpuUsage.TotalTime;
                window.Show(canvas => album.Draw(canvas, Height / 768f, i * 11.3f));
                shortest[i] = Math.Min(shortest[i], (shown - start).TotalSeconds);
                plain[i] = Math.Min(plain[i], (Environment.CpuUsage.TotalTime - shown).TotalSeconds);
            }
            // Scroll back to the top for the next round.
            game.TurnWheel(new(Width / 2, Height / 2), new(0, 100));
            game.StepSeconds(1);
        }
        foreach (double seconds in shortest) frames.Add(seconds);
        foreach (double seconds in plain) plainFrames.Add(seconds);
    }

    private static List<RowDataStage> CreateStages()
    {
        var stages = new List<RowDataStage>();
        for (int i = 0; i < Levels; i++)
        {
            if (i % 20 == 0) stages.Add(new RowDataStage(stages.Count + 1, Done: i, Total: Levels));
            stages[^1].Cells.Add(new CellDataLevelPreview
            {
                Level = new Level($"/{i}", true, 1) { Index = i },
                State = i < Levels / 2 ? CellDataLevelPreview.CellState.Completed : CellDataLevelPreview.CellState.Locked,
                Token = (TokenType)(i % 4),
            });
        }
        return stages;
    }

    /// <summary>The highest allowed ratios to plain Skia.</summary>
    private readonly record struct Limits(double Frame, double Longest, double Memory);

    /// <summary>Provides a different small picture for each level, with the same cache as the game.</summary>
    private sealed class Previews : ILevelPreviews
    {
        private readonly List<(IPreviewItem Item, Texture? Shown)> _items = [];
        private readonly PreviewPackCache _pictures;

        public Previews() => _pictures = new PreviewPackCache(picture => _items.Exists(item => item.Shown == picture));

        public int RegisterItem(IPreviewItem previewItem)
        {
            _items.Add((previewItem, null));
            return _items.Count - 1;
        }

        public void UnregisterItem(int id) { }

        public void GetSprite(int id, string levelUrl, bool color)
        {
            Prepare(levelUrl, color);
            var picture = _pictures.GetSprite(PreviewKey.Of(levelUrl, color))!; // Prepare has created it
            _items[id] = (_items[id].Item, picture);
            _items[id].Item.SetSprite(picture, color);
        }

        public void Release(int id) => _items[id] = (_items[id].Item, null);

        public void Prepare(string levelUrl, bool color)
        {
            var key = PreviewKey.Of(levelUrl, color);
            if (!_pictures.HaveSprite(key)) _pictures.SetSprite(key, new Texture(PaintPicture((uint)levelUrl.GetHashCode(StringComparison.Ordinal), ReadSize)));
        }

        public void PrepareNow(IEnumerable<(string LevelUrl, bool Color)> pictures) { }

        public void PreloadPackWithLeveUrl(string levelUrl) { }
    }
}
