namespace Twinsight.Framework.UI.Panels;

/// <summary>The picture in an ad: a level that the player has won, with a slow zoom.</summary>
internal sealed class AdScene : Component
{
    // The names of the files in art/scenes, in the order of the levels.
    private static readonly string[] Names = ["balloon", "beach-sun", "toys"];

    private const float AspectRatio = 0.625f, EndZoom = 1.12f;
    private const double ZoomSeconds = 12;

    private readonly Image _image;
    private readonly int _sceneCount;
    private readonly Action _ready;
    private Texture? _picture;

    private AdScene(Image image, int known, Action ready) => (_image, _sceneCount, _ready) = (image, known, ready);

    /// <param name="levelsWon">The number of levels that the player has won, counted from the first one.</param>
    /// <param name="ready">Called when the picture is loaded, which takes longer than a frame.</param>
    public static Print Put(Node parent, float width, int levelsWon, Action ready)
    {
        var print = Print.Put(parent);
        print.Node.Size = new Vector2(width, width * AspectRatio);
        // The first level is the tutorial, so every player knows its picture.
        print.Node.Add(new AdScene(print.Image, Math.Clamp(levelsWon, 1, Names.Length), ready));
        return print;
    }

    protected override void OnCreate()
    {
        string name = Names[App.Current.Random.Next(_sceneCount)];
        App.Current.Workers.Run(() =>
        {
            var picture = Texture.Decode(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "scenes", name + ".webp")));
            App.Current.MainThread.Post(() => Show(picture));
        });
    }

    protected override void OnDestroy() => _picture?.Dispose();

    private void Show(Texture picture)
    {
        _picture = picture;
        if (IsDestroyed)
        {
            OnDestroy();
            return;
        }
        _image.Picture = picture;
        _image.Node.ScaleTo(EndZoom, ZoomSeconds).InRealTime();
        _ready();
    }
}
