namespace Twinsight.Game;

/// <summary>The remaining time of a level. It pulses in red when little time is left, and shows the seconds that are taken or added.</summary>
public sealed class GameWindowTimer : Component
{
    private const float PulseScale = 1.045f;

    private readonly Image _clock;
    private readonly Text _timer;
    private readonly NumberNotice _notice;
    private int _seconds = -1;
    private float _durationTimerAnimation;
    private bool _isTimerAnimationPlay;
    private Tween? _pulse;

    private GameWindowTimer(Image clock, Text timer, NumberNotice notice) => (_clock, _timer, _notice) = (clock, timer, notice);

    public static GameWindowTimer Put(Node parent)
    {
        var node = new Node("Timer", parent).AsRow(gap: 8);
        var clock = Pictures.Icon(node, "clock", 28);
        var time = Labels.Line(node, TypeStyle.H2.WithSize(28), Words.Plain(""));
        return node.Add(new GameWindowTimer(clock, time, NumberNotice.Put(node)));
    }

    /// <summary>Shows minutes and seconds, without hours.</summary>
    public void SetTime(float seconds)
    {
        // Without rounding, a tiny inaccuracy would show one second less.
        int whole = (int)(Math.Round(seconds * 1000.0) / 1000);
        if (whole == _seconds) return;
        _seconds = whole;
        _timer.Content = $"{whole / 60 % 60:00}:{whole % 60:00}";
    }

    /// <summary>Starts or stops pulsing in red. Nothing changes if the duration is the same as in the last call.</summary>
    public void TimerAnimation(bool state, float duration)
    {
        if (MathF.Abs(_durationTimerAnimation - duration) < 0.1f) return;
        (_isTimerAnimationPlay, _durationTimerAnimation) = (state, duration);
        _pulse?.Stop();
        Node.Scale = Vector2.One;
        Paint(state ? Tone.Rose : Tone.Ink);
        if (state) _pulse = Node.ScaleTo(PulseScale, duration).Loop(LoopKind.ThereAndBack);
    }

    public void MissClickAnimation(int mulct, float duration)
    {
        // The time itself is already correct, so a second notice can be skipped.
        if (_notice.IsFlying) return;
        var fall = _notice.Fall($"−{mulct}", duration);
        if (_isTimerAnimationPlay) return;
        Paint(Tone.Rose);
        fall.OnEnd(() => Paint(_isTimerAnimationPlay ? Tone.Rose : Tone.Ink));
    }

    public void AddTimeAnimation(int time, float duration)
    {
        if (!_notice.IsFlying) _notice.Rise($"+{time}", duration);
    }

    protected override void OnDisable()
    {
        _pulse?.Stop();
        _notice.Hide();
    }

    private void Paint(Tone tone)
    {
        _clock.In(tone);
        _timer.In(tone);
    }
}
