namespace Twinsight.Framework.UI.Panels;

/// <summary>The transition from the consent page to the first level: the discs of the logo open like windows that show the level's pictures.</summary>
/// <remarks>The transition is drawn over the game while the level is loading. It lets clicks through as soon as the pictures become visible.</remarks>
public sealed class FirstLevelTransition : Component
{
    // Above the game's windows, but below the device's pages.
    private const int DrawOrder = 900;
    private const double SinkSeconds = 0.25, SeparateSeconds = 0.35, OpenSeconds = 0.4, LeaveSeconds = 0.25;

    // The maximum time to wait for the first level, in seconds. Loading can take long on slow computers; the logo looks around meanwhile.
    private const double MaxWaitSeconds = 10;

    // The maximum time step of the animation, so that it doesn't jump after a slow frame in which a scene was created.
    private const float LongestStep = 1 / 30f;

    // The directions in which the logo looks one after the other while the level is loading, and the times for that.
    private const float GlanceSeconds = 0.45f, TurnSeconds = 0.15f;
    private static readonly Vector2[] Glances = [new(-1.3f, 0.3f), new(-0.4f, 1.2f), new(1.3f, 0.4f), AnimatedLogo.DefaultGaze];

    private static readonly PerApp<FirstLevelTransition> Last = new();

    private readonly AnimatedLogo _logo;
    private readonly ScreenBackground _background;
    private readonly Group _group;
    private Action? _onEnd;
    private IReadOnlyList<Print> _prints = [];
    private Func<int, Texture>? _take;
    private bool _isParted, _isOpening;

    private FirstLevelTransition(AnimatedLogo logo, ScreenBackground background, Group group) => (_logo, _background, _group) = (logo, background, group);

    /// <summary>The running transition; null if there is none.</summary>
    public static FirstLevelTransition? Current => Last.Value;

    /// <summary>Starts the transition and takes over the visible parts of the consent page.</summary>
    internal static void Begin(ConsentPage page)
    {
        var canvas = PanelLayer.Canvas("Opening", PersistentNode.Create("Opening"));
        canvas.Parent?.Order = DrawOrder;
        var content = new Node("Content", canvas).Stretch();
        var background = PanelLayer.CreateMirroredContent(content).Add(new ScreenBackground());
        page.Sheet.MoveTo(content);
        // The player may press a key twice.
        page.Sheet.Add(new Group { CatchesInput = false });
        page.Logo.Node.MoveTo(content, keepOnScreen: false);
        // This canvas is not mirrored.
        page.Logo.Node.Scale = Vector2.One;
        var transition = canvas.Add(new FirstLevelTransition(page.Logo, background, canvas.Add(new Group())));
        Last.Value = transition;
        transition.Run(transition.SeparateDiscs(page.Sheet));
    }

    /// <summary>Opens the discs to show the level's two pictures, which must already be in their places.</summary>
    /// <param name="take">Returns a copy of one of the two pictures, by its index.</param>
    public void Reveal(IReadOnlyList<Print> prints, Func<int, Texture> take)
    {
        // The first level may be replaced by another one while the discs are still moving apart.
        (_prints, _take) = (prints, take);
        if (_isOpening) return;
        _isOpening = true;
        Run(Open());
    }

    /// <summary>Adds an action that is called when the transition has ended.</summary>
    public void RunWhenEnded(Action action) => _onEnd += action;

    /// <summary>Fades out the transition, because there is no level to show.</summary>
    public void FadeOut()
    {
        if (_isOpening) return;
        _isOpening = true;
        Fade();
    }

    protected override void OnResize()
    {
        if (!_isOpening) EstimatePlaces();
    }

    private void Fade()
    {
        _group.CatchesInput = false;
        _group.AlphaTo(0, LeaveSeconds).OnEnd(End);
    }

    private IEnumerator<Wait> SeparateDiscs(Node sheet)
    {
        // The game is started in the frame of the click, which takes long. Begin the animation after that.
        yield return Wait.Frames(2);
        Tween.Call(MaxWaitSeconds, FadeOut, this);
        var (group, place) = (sheet.GetOrAdd<Group>(), sheet.Offset);
        for (float passed = 0; passed < SeparateSeconds;)
        {
            yield return Wait.NextFrame;
            passed += Math.Min(App.Current.Clock.RealDelta, LongestStep);
            float sunk = Math.Min(1, passed / (float)SinkSeconds);
            group.Alpha = 1 - Easing.InQuad(sunk);
            sheet.Offset = place - new Vector2(0, Node.Height * 0.7f * Easing.InCubic(sunk));
            _logo.Separation = Easing.InOutCubic(Math.Min(1, passed / (float)SeparateSeconds));
        }
        sheet.Destroy();
        _isParted = true;
        if (!_isOpening) Run(LookAround());
    }

    /// <summary>Moves the eyes of the logo and lets it wink while the level is loading.</summary>
    private IEnumerator<Wait> LookAround()
    {
        float passed = 0;
        for (int glance = 0; ; glance = (glance + 1) % Glances.Length)
        {
            if (glance == 1) Tween.Value(_logo.Wink, 0, TurnSeconds, way => _logo.Wink = way, this);
            if (glance == 3) _logo.WinkOnce();
            var from = _logo.Gaze;
            for (; passed < GlanceSeconds; passed += Math.Min(App.Current.Clock.RealDelta, LongestStep))
            {
                if (_isOpening) yield break;
                _logo.Gaze = Vector2.Lerp(from, Glances[glance], Easing.OutCubic(Math.Min(1, passed / TurnSeconds)));
                yield return Wait.NextFrame;
            }
            passed -= GlanceSeconds;
        }
    }

    private IEnumerator<Wait> Open()
    {
        do yield return Wait.EndOfFrame;
        while (!_isParted);
        Node first = _prints[0].Node, second = _prints[1].Node;
        if (first.IsDestroyed || _take == null)
        {
            Fade();
            yield break;
        }
        // The level's pictures have their final positions now, which may differ from the estimated ones.
        var guessed = (_logo.Places[0], _logo.Places[1]);
        SKRect a = PlaceOf(first), b = PlaceOf(second);
        // In Arabic, the first picture is on the right.
        int left = a.MidX > b.MidX + 1 ? 1 : 0;
        if (left == 1) (a, b) = (b, a);
        (_logo.Pictures[left], _logo.Pictures[1 - left]) = (_take(0), _take(1));
        Show(0);
        _background.Node.Active = false;
        _group.CatchesInput = false;
        Tween.Value(0, 1, OpenSeconds, way =>
        {
            float whole = Math.Min(1, way * 2);
            (_logo.Places[0], _logo.Places[1]) = (Lerp(guessed.Item1, a, whole), Lerp(guessed.Item2, b, whole));
            _logo.Opened = Easing.InOutSine(Math.Min(1, way / 0.65f));
            _logo.Squareness = Easing.InOutCubic(Math.Clamp((way - 0.35f) / 0.65f, 0, 1));
        }, this).Ease(Easing.Linear).OnEnd(End);
    }

    /// <summary>Shows or hides the level's own pictures. They are hidden while the discs show them.</summary>
    private void Show(float alpha)
    {
        foreach (var print in _prints)
            if (print.IsAlive()) print.Node.GetOrAdd<Group>().Alpha = alpha;
    }

    private void End()
    {
        Show(1);
        Last.Value = null;
        Node.Parent?.Destroy();
        _onEnd?.Invoke();
    }

    /// <summary>Estimates the positions of the level's pictures from the size of the window.</summary>
    private void EstimatePlaces()
    {
        var (w, h) = (_logo.Node.Width, _logo.Node.Height);
        var layout = LevelPictureLayout.In(_logo.Node.Size);
        float width = layout.Size.X, height = layout.Size.Y;
        for (int i = 0; i < 2; i++)
        {
            float side = i * 2 - 1, x = w / 2, y = h * 0.53f;
            if (layout.IsStacked) y = h * 0.46f + side * (height + layout.Gap) / 2;
            else x += side * (width + layout.Gap) / 2;
            _logo.Places[i] = new SKRect(x - width / 2, y - height / 2, x + width / 2, y + height / 2);
        }
    }

    private SKRect PlaceOf(Node print)
    {
        var node = _logo.Node;
        Vector2 a = node.FromScreen(print.ToScreen(print.Rect.Min)), b = node.FromScreen(print.ToScreen(print.Rect.Max));
        Vector2 least = Vector2.Min(a, b), most = Vector2.Max(a, b);
        return new SKRect(least.X - node.Rect.Left, node.Rect.Top - most.Y, most.X - node.Rect.Left, node.Rect.Top - least.Y);
    }

    private static SKRect Lerp(SKRect a, SKRect b, float way) =>
        new(float.Lerp(a.Left, b.Left, way), float.Lerp(a.Top, b.Top, way), float.Lerp(a.Right, b.Right, way), float.Lerp(a.Bottom, b.Bottom, way));
}
