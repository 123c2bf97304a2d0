namespace Twinsight.Game;

/// <summary>The first thing that a player sees: the game's mark and name, while the levels' lists come.</summary>
public sealed class SplashLoadWindowController : AbstractWindowController<SplashLoadWindowView>
{
    public override string ScreenId => "SplashScreen";

    public static SplashLoadWindowView Build(Node window)
    {
        window.Add(new Ground());
        float size = Measures.Of(240, phone: 140), above = size * 0.475f;
        var middle = new Node("Mark", window) { Offset = new Vector2(0, above) };
        var figure = new Node("Figure", middle).Add(new Group());
        Rays.Put(figure.Node, size * 2.4f);
        AppIcon.Put(figure.Node, size);
        Wordmark.Put(figure.Node, size * 0.433f).Node.Offset = new Vector2(0, -above - size * 0.44f);
        return new SplashLoadWindowView(figure);
    }

    /// <summary>Calls when the mark has been seen, at once if it has.</summary>
    public void CallOnAnimationFinished(Action action)
    {
        if (_view.IsAnimationFinished)
        {
            action();
            return;
        }
        _view.EndAnimation += OnEnd;

        void OnEnd()
        {
            _view.EndAnimation -= OnEnd;
            action();
        }
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => { };
        _view.PlayAnimation();
    }
}

/// <summary>What a player sees of the splash.</summary>
/// <param name="figure">The mark and the name, which appear together.</param>
public sealed class SplashLoadWindowView(Group figure) : AbstractWindowView
{
    private const float Seconds = 0.6f, FirstScale = 1.23f;

    /// <summary>Raised when the figure has stood still for a moment.</summary>
    public event Action? EndAnimation;

    public bool IsAnimationFinished { get; private set; }

    public void PlayAnimation() => new Sequence(this)
        .Append(figure.Node.ScaleTo(1, Seconds).Ease(Easing.OutQuart))
        .Join(figure.AlphaTo(1, Seconds).Ease(Easing.OutQuart))
        .Interval(Seconds)
        .OnEnd(() =>
        {
            IsAnimationFinished = true;
            EndAnimation?.Invoke();
        });

    protected override void ShowLogic(Action? onComplete)
    {
        (figure.Node.Scale, figure.Alpha) = (new Vector2(FirstScale), 0);
        base.ShowLogic(onComplete);
    }
}
