namespace Twinsight.Framework.UI.Panels;

/// <summary>What our own ads show: a picture from one of the first levels, in which some things keep changing.</summary>
internal sealed class AdScene : Component
{
    // Both forms of each lie in art/scenes.
    private static readonly string[] Names = ["balloon", "beach-sun", "toys"];

    private const float Shape = 0.625f;
    private const double Calm = 1.5, Change = 0.25;

    private readonly Group _all;
    private readonly Image _first, _second;
    private Texture? _firstForm, _secondForm;

    private AdScene(Group all, Image first, Image second) => (_all, _first, _second) = (all, first, second);

    public static AdScene Put(Node parent, float width)
    {
        var print = Print.Put(parent);
        print.Node.Size = new Vector2(width, width * Shape);
        var second = new Node("Second form", print.Content).Stretch().Add(new Image { Fit = PictureFit.Cover });
        second.Node.Index = print.Image.Node.Index + 1;
        return print.Node.Add(new AdScene(print.Node.Add(new Group { Alpha = 0 }), print.Image, second));
    }

    protected override void OnCreate()
    {
        // Nothing is seen of it until it is read, which takes longer than a frame.
        _second.Color = SKColors.White.WithAlpha(0);
        var name = Names[App.Current.Random.Next(Names.Length)];
        App.Current.Workers.Run(() =>
        {
            var (first, second) = (Read(name + "-a"), Read(name + "-b"));
            App.Current.MainThread.Post(() => Show(first, second));
        });
    }

    protected override void OnDestroy()
    {
        _firstForm?.Dispose();
        _secondForm?.Dispose();
    }

    private static Texture Read(string name) => Texture.Decode(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "scenes", name + ".webp")));

    private void Show(Texture first, Texture second)
    {
        (_firstForm, _secondForm) = (first, second);
        if (IsDead)
        {
            OnDestroy();
            return;
        }
        (_first.Picture, _second.Picture) = (first, second);
        _all.AlphaTo(1, Change).InRealTime();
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
