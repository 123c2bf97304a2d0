namespace Twinsight.Framework.UI.Panels;

/// <summary>What our own ads show: a picture that the player has won, slowly coming closer.</summary>
internal sealed class AdScene : Component
{
    // They lie in art/scenes, in the order of the levels.
    private static readonly string[] Names = ["balloon", "beach-sun", "toys"];

    private const float Shape = 0.625f, Closer = 1.12f;
    private const double FadeSeconds = 0.25, WaySeconds = 12;

    private readonly Image _image;
    private readonly int _known;
    private Texture? _picture;

    private AdScene(Image image, int known) => (_image, _known) = (image, known);

    /// <param name="levelsWon">How many levels the player has won, from the first one on.</param>
    public static Print Put(Node parent, float width, int levelsWon)
    {
        var print = Print.Put(parent);
        print.Node.Size = new Vector2(width, width * Shape);
        // Everybody knows the first one, in which the game is learnt.
        print.Node.Add(new AdScene(print.Image, Math.Clamp(levelsWon, 1, Names.Length)));
        return print;
    }

    protected override void OnCreate()
    {
        // Nothing is seen of the print until its picture is read, which takes longer than a frame.
        Node.Need<Group>().Alpha = 0;
        string name = Names[App.Current.Random.Next(_known)];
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
        if (IsDead)
        {
            OnDestroy();
            return;
        }
        _image.Picture = picture;
        Node.Need<Group>().AlphaTo(1, FadeSeconds).InRealTime();
        _image.Node.ScaleTo(Closer, WaySeconds).InRealTime();
    }
}
