namespace Twinsight.Slots;

/// <summary>Shows that the player has no chips: shakes their counter, and opens a note above it for a while.</summary>
public sealed class SlotsPopoverController : Component
{
    private const float ShiftValue = 10, ShiftDuration = 0.1f, FadeSeconds = 0.3f, IdleSeconds = 2, Rise = 8, Above = 16;

    private readonly Node _counter;
    private readonly Group _note;
    private Sequence? _sequence;

    private SlotsPopoverController(Node counter, Group note) => (_counter, _note) = (counter, note);

    internal static SlotsPopoverController Put(Node tab, Node counter)
    {
        // Aligned with the left edge of the counter, because phones have no room to the left of it.
        var place = new Node("Note", tab);
        var bubble = Bubble.Put(place, "um_slots_no_chips", 230);
        bubble.Arrow = 0.2f;
        var note = bubble.Node;
        (note.Anchor, note.Pivot, note.Active) = (Vector2.Zero, Vector2.Zero, false);
        return place.Add(new SlotsPopoverController(counter, note.Add(new Group { CatchesInput = false })));
    }

    public void Play()
    {
        var (note, rest) = (_note.Node, _counter.Offset.X);
        (note.Active, _note.Alpha, note.Offset) = (true, 0, new Vector2(0, Above - Rise));
        _sequence = new Sequence(this);
        _sequence.Append(Shift(-ShiftValue, 0.5f)).Append(Shift(ShiftValue)).Append(Shift(-ShiftValue)).Append(Shift(ShiftValue)).Append(Shift(0, 0.5f))
            .Append(_note.AlphaTo(1, FadeSeconds).Ease(WonGems.JumpEase)).Join(note.OffsetYTo(Above, FadeSeconds).Ease(WonGems.JumpEase))
            .Interval(IdleSeconds)
            .Append(_note.AlphaTo(0, FadeSeconds).Ease(SlotsMachineColumn.SpinEase))
            .Join(note.OffsetYTo(Above - Rise, FadeSeconds).Ease(SlotsMachineColumn.SpinEase))
            .OnEnd(() => note.Active = false);

        Tween Shift(float way, float part = 1) => _counter.OffsetXTo(rest + way, ShiftDuration * part);
    }

    /// <summary>Skips to the end of the animation.</summary>
    public void Stop() => UiTweenUtils.SafeKill(_sequence, complete: true);

    /// <summary>Keeps the note over the counter when the window changes its size.</summary>
    protected override void OnLateUpdate()
    {
        if (_note.Node.Active) Node.Position = _counter.WorldPoint(new Vector2(_counter.Rect.Left, _counter.Rect.Top));
    }
}
