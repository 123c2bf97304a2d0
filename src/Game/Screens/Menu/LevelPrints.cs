namespace Twinsight.Game;

/// <summary>Two tilted prints with both pictures of the next level.</summary>
public sealed class LevelPrints : Component
{
    /// <summary>The size of both prints together when they lie side by side, and when one lies above the other.</summary>
    public static readonly Vector2 SideBySideSize = new(530, 222), StackedSize = new(322, 378);

    private const float PrintWidth = 300, PrintHeight = 193, Tilt = 5, HoverScale = 1.03f;
    private const double FlySeconds = 0.35, HoverSeconds = 0.15;
    private const int PixelWidth = 900;

    private readonly Print[] _prints;
    private string _archive = "";

    private LevelPrints(SimpleButton button, Print[] prints)
    {
        (Button, _prints) = (button, prints);
        // The play button already starts the same level by keyboard.
        button.Button.IsPointerOnly = true;
        button.Button.StateChanged += state =>
        {
            foreach (var print in prints) print.Node.ScaleTo(state == ControlState.Hovered ? HoverScale : 1, HoverSeconds).Ease(Easing.OutCubic);
        };
    }

    /// <summary>The button that covers both prints and starts the level.</summary>
    public SimpleButton Button { get; }

    public static LevelPrints Put(Node parent)
    {
        var node = new Node("Prints", parent);
        node.Add(new InputCatcher());
        var prints = node.Add(new LevelPrints(node.Add(new SimpleButton()), [PutPrint(node), PutPrint(node)]));
        prints.Arrange(isHigh: false);
        return prints;
    }

    /// <param name="isHigh">Whether one print lies above the other.</param>
    public void Arrange(bool isHigh)
    {
        Node.Size = isHigh ? StackedSize : SideBySideSize;
        var way = isHigh ? new Vector2(4, -84) : new Vector2(109, -10);
        for (int i = 0; i < _prints.Length; i++)
        {
            int side = i == 0 ? -1 : 1;
            (_prints[i].Node.Offset, _prints[i].Node.Rotation) = (way * side, -Tilt * side);
        }
    }

    /// <summary>Shows the level in an archive on the disk, as soon as its pictures are painted.</summary>
    public void Show(string archive)
    {
        if (_archive == archive) return;
        _archive = archive;
        var app = App.Current;
        app.Workers.Run(() =>
        {
            Texture[] pictures;
            try
            {
                using var level = LevelPictures.Read(File.ReadAllBytes(archive));
                pictures = [level.Paint(0, PixelWidth), level.Paint(1, PixelWidth)];
            }
            // The archive may have been deleted or damaged. The player sees an error when starting the level.
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
            {
                Log.Warn($"The menu shows no pictures of the next level, because '{archive}' can't be read: {e.Message}");
                return;
            }
            app.MainThread.Post(() =>
            {
                if (IsDestroyed || _archive != archive)
                {
                    foreach (var picture in pictures) picture.Dispose();
                    return;
                }
                SetPictures(pictures);
                foreach (var print in _prints) print.Image.AlphaTo(1, 0.3);
            });
        });
    }

    /// <summary>Shows pictures that are already loaded. They belong to the prints from now on.</summary>
    public void Show(params ReadOnlySpan<Texture> pictures)
    {
        SetPictures(pictures);
        // Shown without a fade, because a popup that opens at once uses a copy of the menu as its background.
        foreach (var print in _prints) print.Image.Color = SKColors.White;
    }

    /// <summary>Lets the front print fly ahead, because the level is about to begin.</summary>
    public void FlyFrontPrintAhead()
    {
        if (_prints[^1] is { Image.Picture: { } picture } front) FlyingPrint.StartFrom(front.Node, picture).FlyToMiddle(FlySeconds);
    }

    protected override void OnDestroy() => DisposePictures();

    private static Print PutPrint(Node parent)
    {
        var print = Print.PutBlank(parent);
        print.Node.Size = new Vector2(PrintWidth, PrintHeight);
        return print;
    }

    private void SetPictures(ReadOnlySpan<Texture> pictures)
    {
        DisposePictures();
        for (int i = 0; i < pictures.Length; i++) _prints[i].Image.Picture = pictures[i];
    }

    private void DisposePictures()
    {
        foreach (var print in _prints)
        {
            (print.Image.Picture as Texture)?.Dispose();
            print.Image.Picture = null;
        }
    }
}
