namespace Twinsight.Framework.UI.Panels;

/// <summary>What our own ads show: a small picture in which some things keep changing, as in the game's levels.</summary>
internal sealed class AdScene : Component
{
    // Both forms of each lie in art/scenes.
    private static readonly string[] Names = ["harbour", "kitchen", "reef", "train", "treehouse"];

    private const int PaintedWidth = 1280, PaintedHeight = 800;
    private const double Calm = 1.5, Change = 0.25;

    private readonly Image _first, _second;
    private Texture? _firstForm, _secondForm;

    private AdScene(Image first, Image second) => (_first, _second) = (first, second);

    public static AdScene Put(Node parent, float width)
    {
        var print = Print.Put(parent);
        print.Node.Size = new Vector2(width, width * PaintedHeight / PaintedWidth);
        var second = new Node("Second form", print.Content).Stretch().Add(new Image { Fit = PictureFit.Cover });
        second.Node.Index = print.Image.Node.Index + 1;
        return print.Node.Add(new AdScene(print.Image, second));
    }

    protected override void OnCreate()
    {
        // Nothing is seen of it until it is painted, which takes longer than a frame.
        (_first.Color, _second.Color) = (SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(0));
        var name = Names[App.Current.Random.Next(Names.Length)];
        App.Current.Workers.Run(() =>
        {
            var (first, second) = (Paint(name + "-a"), Paint(name + "-b"));
            App.Current.MainThread.Post(() => Show(first, second));
        });
    }

    protected override void OnDestroy()
    {
        _firstForm?.Dispose();
        _secondForm?.Dispose();
    }

    private static Texture Paint(string name)
    {
        using var file = File.OpenRead(Path.Combine(AppContext.BaseDirectory, "scenes", name + ".svg"));
        using var picture = SvgPicture.Read(file);
        using var surface = SKSurface.Create(new SKImageInfo(PaintedWidth, PaintedHeight));
        using var paint = new SKPaint { IsAntialias = true };
        picture.Draw(surface.Canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), new SKRect(0, 0, PaintedWidth, PaintedHeight), paint);
        return new Texture(surface.Snapshot());
    }

    private void Show(Texture first, Texture second)
    {
        (_firstForm, _secondForm) = (first, second);
        if (IsDead)
        {
            OnDestroy();
            return;
        }
        (_first.Picture, _second.Picture) = (first, second);
        _first.AlphaTo(1, Change).InRealTime();
        Run(Changing());
    }

    private IEnumerator<Wait> Changing()
    {
        for (int form = 1; ; form = 1 - form)
        {
            yield return Wait.RealSeconds(Calm);
            _second.AlphaTo(form, Change).InRealTime();
        }
    }
}
