using Twinsight.Bench.Frame;
using Twinsight.Game;

namespace Twinsight.Bench.Menus;

/// <summary>Scrolls through a menu with 200 levels in a real window: no frame may take much longer than one of the menu that stands still.</summary>
internal static class MenuBench
{
    private const int Width = 1280, Height = 960, Levels = 200, Frames = 240, Rounds = 8, PictureSize = 400;
    private const double HighestRatio = 1.3;

    public static bool RunLibrary() => Run(static window =>
    {
        var view = MainMenuLibraryModeView.Build(window, new MenuFeatures(), new Previews(), hasCoins: true);
        view.MainMenuLibrary.SetScrollData(MakeStages());
    });

    public static bool RunArt() => Run(static window =>
    {
        var view = MainMenuPaintpairView.Build(window, new MenuFeatures(), new Previews());
        view.Pictures.SetData([.. MakeStages().SelectMany(static stage => stage.Cells)]);
    });

    private static bool Run(Action<Node> putMenu)
    {
        using var window = new BenchWindow(Width, Height);
        using var game = new Headless(new(Width, Height));
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        LocalizationController.Load();
        var canvas = new Node("Page");
        canvas.Add(new Canvas());
        putMenu(new Node("Window", canvas).Stretch());
        game.StepSeconds(1);

        var standing = Measure(window, game, 0);
        var scrolling = Measure(window, game, 1);
        double ratio = scrolling.Milliseconds(1) / standing.Milliseconds(0.5);
        Console.WriteLine($"  standing    {standing}");
        Console.WriteLine($"  scrolling   {scrolling}, longest {scrolling.Milliseconds(1):0.00} ms");
        Console.WriteLine($"  ratio       {ratio:0.00}, at most {HighestRatio:0.0} wanted");
        return ratio <= HighestRatio;
    }

    /// <summary>Scrolls down and up again, several times: what other programs cost is not in the shortest time of each frame.</summary>
    private static FrameTimes Measure(BenchWindow window, Headless game, int notches)
    {
        var shortest = new double[Frames];
        Array.Fill(shortest, double.PositiveInfinity);
        for (int round = 0; round < Rounds; round++)
        {
            for (int i = 0; i < Frames; i++)
            {
                if (i % 8 == 0) game.App.Input.Push(new InputEvent(InputKind.Wheel, Position: new(Width / 2, Height / 2), Wheel: new(0, i < Frames / 2 ? -notches : notches)));
                var start = Environment.CpuUsage.TotalTime;
                game.App.Step(Headless.Frame);
                game.App.Redraw();
                window.Show(game.App.Draw);
                shortest[i] = Math.Min(shortest[i], (Environment.CpuUsage.TotalTime - start).TotalSeconds);
            }
            // Back to where it began.
            game.Wheel(new(Width / 2, Height / 2), new(0, 100));
            game.StepSeconds(1);
        }
        var times = new FrameTimes(Frames);
        foreach (double seconds in shortest) times.Add(seconds);
        return times;
    }

    private static List<RowDataStage> MakeStages()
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

    /// <summary>Has another picture for each level, ready to be shown.</summary>
    private sealed class Previews : ILevelPreviews
    {
        private readonly List<IPreviewItem> _items = [];
        private readonly Dictionary<string, Texture> _pictures = [];

        public int RegisterItem(IPreviewItem previewItem)
        {
            _items.Add(previewItem);
            return _items.Count - 1;
        }

        public void UnregisterItem(int id) { }

        public void GetSprite(int id, string levelUrl, bool color)
        {
            Prepare(levelUrl, color);
            _items[id].SetSprite(_pictures[levelUrl], color);
        }

        public void Release(int id) { }

        public void Prepare(string levelUrl, bool color)
        {
            if (_pictures.ContainsKey(levelUrl)) return;
            using var surface = SKSurface.Create(new SKImageInfo(PictureSize, PictureSize));
            surface.Canvas.Clear(new SKColor((uint)levelUrl.GetHashCode() | 0xFF000000));
            _pictures[levelUrl] = new Texture(surface.Snapshot());
        }

        public void PreloadPackWithLeveUrl(string levelUrl) { }
    }
}
