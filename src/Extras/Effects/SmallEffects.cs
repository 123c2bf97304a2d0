namespace Twinsight.Framework.UI.Kit;

/// <summary>Shows the current day of the month in the text on its node, and updates it after midnight.</summary>
public sealed class DayToTextComponent : Component
{
    private Text? _field;
    private DateTime _date;

    private static DateTime Today => App.Current.Clock.LocalNow.Date;

    protected override void OnCreate() => _field = Node.Get<Text>();

    protected override void OnEnable()
    {
        Show();
        Run(ShowEachNewDay());
    }

    protected override void OnFocus(bool focused)
    {
        if (focused) Show();
    }

    protected override void OnDisable() => StopRoutines();

    private IEnumerator<Wait> ShowEachNewDay()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (Today != _date) Show();
        }
    }

    private void Show()
    {
        _date = Today;
        if (_field != null) _field.Content = _date.Day.ToString();
    }
}

/// <summary>Darkens the screen except for two round holes, which highlight two places.</summary>
public sealed class HighlightImageComponent : Component
{
    private Vector2[] _holes = [new(0.5f), new(0.25f)];
    private float _holeSize = 0.25f;
    private Picture? _texture;
    private Spotlight? _spotlight;

    /// <summary>The picture that covers the screen, darkened; null for a plain dark colour.</summary>
    public Picture? Texture
    {
        get => _texture;
        set
        {
            _texture = value;
            Apply();
        }
    }

    /// <summary>Sets the position and size of the holes.</summary>
    /// <param name="holePosition0">A hole's centre, from (0, 0) at the node's lower left to (1, 1).</param>
    /// <param name="holeRelativeToWidthSize">A hole's width as a share of the node's width; 0 for no holes.</param>
    public void SetParams(Vector2 holePosition0, Vector2 holePosition1, float holeRelativeToWidthSize)
    {
        (_holes, _holeSize) = ([holePosition0, holePosition1], holeRelativeToWidthSize);
        Apply();
    }

    protected override void OnCreate()
    {
        _spotlight = Node.GetOrAdd<Spotlight>().In(Tone.Scrim);
        Apply();
    }

    private void Apply()
    {
        if (_spotlight != null) (_spotlight.Picture, _spotlight.Holes, _spotlight.HoleSize) = (_texture, _holes, _holeSize);
    }
}

/// <summary>Rotates its node clockwise at a constant speed.</summary>
/// <param name="delayRotate">The number of seconds for a full turn.</param>
public sealed class ImageRotate(float delayRotate) : Component
{
    protected override void OnStart() => Node.RotationBy(-360, delayRotate).Ease(Easing.Linear).Loop();
}

/// <summary>Drops its node in from above.</summary>
public sealed class MovingObject(float time, float offset = 300, float delay = 0) : Component
{
    protected override void OnStart()
    {
        float rest = Node.LocalPosition.Y;
        Node.LocalPosition = Node.LocalPosition with { Y = rest + offset };
        Node.LocalPositionYTo(rest, time).Ease(Easing.OutBack).After(delay);
    }
}

/// <summary>Fades and scales its node in each time the node is shown.</summary>
/// <param name="onlyOnce">Whether only the first time is animated.</param>
public sealed class ShowAnimationOnEnable(bool onlyOnce = false) : Component
{
    private const float FadeSeconds = 0.2f, ScaleSeconds = 0.4f;

    private bool _wasShown;

    protected override void OnEnable()
    {
        var group = Node.GetOrAdd<Group>();
        App.Current.Tweens.Stop(group);
        Node.StopTweens();
        bool pops = !onlyOnce || !_wasShown;
        _wasShown = true;
        (Node.Scale, group.Alpha) = pops ? (Vector2.Zero, 0) : (Vector2.One, 1);
        if (!pops) return;
        Node.ScaleTo(1, ScaleSeconds).Ease(Easing.OutBack);
        group.AlphaTo(1, FadeSeconds);
    }
}
