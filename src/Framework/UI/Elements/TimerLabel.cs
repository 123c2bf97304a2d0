namespace Twinsight.Framework.UI.Elements;

/// <summary>The time that is left for a level; when little is left it turns red.</summary>
public sealed class TimerLabel : Component
{
    private readonly Image _clock;
    private readonly Text _text;
    private int _seconds = -1;
    private bool _isLow;

    private TimerLabel(Image clock, Text text) => (_clock, _text) = (clock, text);

    public int Seconds
    {
        get => _seconds;
        set
        {
            if (_seconds == value) return;
            _seconds = value;
            _text.Content = $"{value / 60:00}:{value % 60:00}";
        }
    }

    public bool IsLow
    {
        get => _isLow;
        set
        {
            if (_isLow == value) return;
            _isLow = value;
            var tone = value ? Tone.Rose : Tone.Ink;
            _clock.In(tone);
            _text.In(tone);
        }
    }

    public static TimerLabel Put(Node parent, int seconds)
    {
        var node = new Node("Timer", parent).AsRow(gap: 8);
        return node.Add(new TimerLabel(Pictures.Icon(node, "clock", 28, Tone.Ink), Labels.Line(node, TypeStyle.H2.At(28), Words.Plain("")))
        {
            Seconds = seconds,
        });
    }
}

/// <summary>A clock's hand that jumps on by a quarter, again and again.</summary>
public sealed class DynamicTimer(Node arrow) : Component
{
    private Tween? _turn;

    public float QuarterDuration { get; init; } = 0.3f;

    /// <summary>How long the hand stands still before it jumps.</summary>
    public float QuarterDelay { get; init; } = 0.7f;

    public Func<float, float> QuarterEase { get; init; } = Easing.OutSine;

    /// <summary>Whether it goes on while the game stands still.</summary>
    public bool IsIndependentUpdate { get; init; } = true;

    protected override void OnEnable()
    {
        _turn?.Stop();
        arrow.Rotation = 0;
        var turn = new Sequence(this);
        for (int i = 1; i <= 4; i++) turn.Append(arrow.RotationTo(-90 * i % 360, QuarterDuration).Ease(QuarterEase).After(QuarterDelay));
        _turn = turn.Loop();
        if (IsIndependentUpdate) _turn.InRealTime();
    }

    protected override void OnDisable() => _turn?.Stop();
}
