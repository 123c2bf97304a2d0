using System.Text.Json;
using Twinsight.Game.Pictavo;

namespace Twinsight.Desktop;

/// <summary>Answers each line on the standard input with the current <see cref="ScreenState"/> as a line of JSON, for scripted players.</summary>
/// <remarks>
/// The line "frames" is answered with the frame times instead. Warnings and errors of the program are printed between the answers, in lines
/// that start with "log:". The error output also contains messages of system libraries.
/// </remarks>
internal static class ScreenStateReporter
{
    /// <summary>The line that requests the times of all frames since the last such request.</summary>
    public const string FramesRequest = "frames";

    /// <summary>Starts to read the standard input. Lines that arrive before the app runs are answered once it does.</summary>
    public static void Start()
    {
        Log.Written += static (level, text) =>
        {
            if (level != LogLevel.Info) Console.WriteLine("log: " + text.ReplaceLineEndings(" "));
        };
        new Thread(() =>
        {
            // This loop may wait for input forever, but a background thread doesn't keep the program from ending.
            while (Console.ReadLine() is { } question)
            {
                // The main thread's queue doesn't exist yet while the app is being created.
                SpinWait.SpinUntil(static () => App.Running is { MainThread: not null });
                if (App.Running is not { } app) continue;
                app.MainThread.Post(() => Console.WriteLine(question == FramesRequest ? DescribeFrames(app) : JsonSerializer.Serialize(Describe(app))));
            }
        }) { IsBackground = true, Name = "Sight" }.Start();
    }

    private static string DescribeFrames(App app) => FramesRequest + ": " + JsonSerializer.Serialize((app.FrameWatch ??= new FrameWatch()).Take());

    public static ScreenState Describe(App app)
    {
        var inventory = Find<MerchantInventory>();
        var pieces = DescribePieces(app);
        int hints = pieces != null ? Find<PlayerData>()?.HintsCount ?? 0 : inventory?.Count(ProductsHelper.Hint) ?? 0;
        return new ScreenState(QuorUi.TopControllerScreenId, app.Workers.IsBusy || app.Http.IsBusy,
            LocalizationController.Instance?.GetActual() ?? "", Tones.IsDark, inventory?.Count(ProductsHelper.Coins)
            ?? 0, hints, [.. FindControls(app)], [.. FindTextsAndImages(app)], DescribeLevel(app), pieces);
    }

    private static IEnumerable<string> FindTextsAndImages(App app)
    {
        foreach (var graphic in app.Root.AllBelow<Graphic>())
        {
            if (!IsInWindow(app, graphic.Node.ToScreen(graphic.Node.Rect.Middle))) continue;
            if (graphic is Text { Content.Length: > 0 } text) yield return text.Content;
            else if (graphic is Image) yield return graphic.Node.Name;
        }
    }

    private static IEnumerable<SeenControl> FindControls(App app)
    {
        foreach (var control in app.Root.AllBelow<Control>())
        {
            var point = control.Node.ToScreen(control.Node.Rect.Middle);
            if (!control.IsInteractable || !IsInWindow(app, point) || app.Input.NodeAt(point)?.IsWithin(control.Node) != true) continue;
            var words = control.Node.AllBelow<Text>().Select(text => text.Content).Where(text => text.Length > 0);
            var icons = control.Node.AllBelow<Image>().Select(image => image.Node.Name);
            var (x, y) = ToWindow(app, point);
            yield return new SeenControl(control.Node.Path, string.Join('\n', words), [.. icons], control.IsMain,
                control is SimpleToggle { State: true }, x, y);
        }
    }

    private static SeenLevel? DescribeLevel(App app)
    {
        if (Find<GameController>() is not { SceneImages.Count: > 0, Actual: { } level } game) return null;
        var images = game.GameWindow.GameImagesController;
        var modes = ProjectContext.Require<GameModeController>();
        if (!images.IsInit || !modes.IsPlayingLevel) return null;
        var cameras = ProjectContext.Require<CameraController>();
        var pictures = images.Prints.Select(print =>
        {
            var view = print.Content;
            var ((left, top), (right, bottom)) = (ToWindow(app, view.ToScreen(new Vector2(view.Rect.Left, view.Rect.Top))),
                ToWindow(app, view.ToScreen(new Vector2(view.Rect.Right, view.Rect.Bottom))));
            return new SeenPicture(left, top, right - left, bottom - top);
        });
        // A difference has the same name in both pictures.
        var differences = game.SceneImages.Where(image => image.Node.ActiveInTree).DistinctBy(image => image.Node.Name).Select(image =>
        {
            var place = cameras.WorldToViewPosition(image.Node.Position, GameCamera.CameraA);
            return new SeenDifference(image.Node.Name, game.ImageStatuses[image.Node.Name], place.X, 1 - place.Y);
        });
        int lives = game.IsLivesCore ? ProjectContext.Require<LevelProgressProvider>().Service.Lives : 0;
        return new SeenLevel(level.Id, game.Mode.ToString(), modes.FindedObj, modes.ObjToFind, lives, game.ComboPoints, [.. pictures], [.. differences]);
    }

    private static SeenPieces? DescribePieces(App app)
    {
        if (app.Root.GetBelow<GameWindowView>() is not { LevelPlay: { CurrentGroup: { } group } play } view) return null;
        var all = play.LevelData.Groups.SelectMany(static group => group.DraggablePieces);
        var pieces = all.Where(static piece => piece.State != PieceState.Hidden).Select(piece =>
        {
            bool isInDeck = piece.State is PieceState.InDeck or PieceState.Gliding;
            var (x, y) = ToWindow(app, isInDeck ? piece.Node.ToScreen(Vector2.Zero) : view.Table.ToScreen(piece.Node.Position));
            var (outlineX, outlineY) = ToWindow(app, view.Table.ToScreen(piece.OriginalPiece.Node.Position));
            return new SeenPiece(piece.Id, group.DraggablePieces.Contains(piece), x, y, outlineX, outlineY);
        });
        return new SeenPieces(play.PlacedCount, play.LevelData.PuzzleCount, [.. pieces]);
    }

    /// <summary>Returns a service of the game; null in the gallery and before the game has started.</summary>
    private static T? Find<T>() where T : class => ProjectContext.IsProjectContext ? ProjectContext.GetInstance<T>() : null;

    private static bool IsInWindow(App app, Vector2 point) =>
        point.X >= 0 && point.Y >= 0 && point.X <= app.Screen.Size.X && point.Y <= app.Screen.Size.Y;

    private static (int X, int Y) ToWindow(App app, Vector2 point) => ((int)point.X, (int)(app.Screen.Size.Y - point.Y));
}
