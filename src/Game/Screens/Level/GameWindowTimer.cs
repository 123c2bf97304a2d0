namespace Twinsight.Game;

/// <summary>
/// The time that is left for a level. It turns red and beats when little is left;
/// seconds that are taken fall from it, given ones rise to it.
/// </summary>
public sealed class GameWindowTimer : Component
{
    private const float PulseScale = 1.045f, NoticeHeight = 32, Near = -30, Far = -76;

    private readonly Image _clock;
    private readonly Text _timer, _notice;
    private readonly Group _noticeGroup;
    private int _seconds = -1;
    private float _durationTimerAnimation;
    private bool _isTimerAnimationPlay;
    private Tween? _pulse, _flight;

    private GameWindowTimer(Image clock, Text timer, Group noticeGroup, Text notice) =>
        (_clock, _timer, _noticeGroup, _notice) = (clock, timer, noticeGroup, notice);

    public static GameWindowTimer Put(Node parent)
    {
        var node = new Node("Timer", parent).AsRow(gap: 8);
        var clock = Pictures.Icon(node, "clock", 28);
        var time = Labels.Line(node, TypeStyle.H2.At(28), Words.Plain(""));
        var notice = Cards.Put(node, Tone.Rose).Node;
        notice.Add(new LayoutItem { Ignored = true, MinHeight = NoticeHeight });
        notice.Add(new Row { Padding = new Padding(12, 0), Align = new Vector2(0.5f) });
        notice.Add(new Fitter { Width = Fit.Preferred, Height = Fit.Preferred });
        notice.Active = false;
        return node.Add(new GameWindowTimer(clock, time, notice.Add(new Group { CatchesInput = false }),
            Labels.Line(notice, TypeStyle.H3.At(20).In(Tone.White), Words.Plain(""))));
    }

    /// <summary>Shows minutes and seconds; hours are left out.</summary>
    public void SetTime(float seconds)
    {
        // A fraction of a millisecond too little is no other second.
        int whole = (int)(Math.Round(seconds * 1000.0) / 1000);
        if (whole == _seconds) return;
        _seconds = whole;
        _timer.Content = $"{whole / 60 % 60:00}:{whole % 60:00}";
    }

    /// <summary>Lets it beat in red, or stops that. What it does already it goes on doing.</summary>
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
        if (!Fly($"−{mulct}", Tone.Rose, Near, Far, duration) || _isTimerAnimationPlay) return;
        Paint(Tone.Rose);
        _flight?.OnEnd(() => Paint(_isTimerAnimationPlay ? Tone.Rose : Tone.Ink));
    }

    public void AddTimeAnimation(int time, float duration) => Fly($"+{time}", Tone.Teal, Far, Near, duration);

    protected override void OnDisable()
    {
        _pulse?.Stop();
        _flight?.Stop();
        _noticeGroup.Node.Active = false;
    }

    /// <summary>False when another notice still flies; the time counts without it.</summary>
    private bool Fly(string text, Tone tone, float from, float to, float duration)
    {
        if (_flight is { IsActive: true }) return false;
        _notice.Content = text;
        var notice = _noticeGroup.Node;
        notice.Get<Plate>()?.In(tone);
        (notice.Active, notice.Offset, _noticeGroup.Alpha) = (true, new Vector2(0, from), 1);
        _noticeGroup.AlphaTo(0, duration).Ease(Easing.InQuad);
        _flight = notice.OffsetYTo(to, duration).Ease(Easing.OutCubic).OnEnd(() => notice.Active = false);
        return true;
    }

    private void Paint(Tone tone)
    {
        _clock.In(tone);
        _timer.In(tone);
    }
}
