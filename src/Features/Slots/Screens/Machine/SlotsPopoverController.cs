namespace Twinsight.Slots;

/// <summary>Says over the player's chips that there are none: the counter shakes, and a note shows for a while.</summary>
public sealed class SlotsPopoverController : Component
{
    private const float ShiftValue = 10, ShiftDuration = 0.1f, FadeSeconds = 0.3f, IdleSeconds = 2, Rise = 8, Above = 16;

    private readonly Group _note;
    private Sequence? _sequence;

    private SlotsPopoverController(Group note) => _note = note;

    internal static SlotsPopoverController Put(Node counter)
    {
        var place = new Node("Note", counter) { Anchor = new Vector2(0, 1) };
        place.Add(new LayoutItem { Ignored = true });
        // It begins where the counter does, since on phones there is nothing left of that.
        var bubble = Bubble.Put(place, "um_slots_no_chips", 230);
        bubble.Arrow = 0.2f;
        var note = bubble.Node;
        note.Anchor = note.Pivot = Vector2.Zero;
        note.Active = false;
        return counter.Add(new SlotsPopoverController(note.Add(new Group { CatchesInput = false })));
    }

    public void Play()
    {
        var (note, rest) = (_note.Node, Node.Offset.X);
        (note.Active, _note.Alpha, note.Offset) = (true, 0, new Vector2(0, Above - Rise));
        _sequence = new Sequence(this);
        _sequence.Append(Node.OffsetXTo(rest - ShiftValue, ShiftDuration / 2)).Append(Node.OffsetXTo(rest + ShiftValue, ShiftDuration))
            .Append(Node.OffsetXTo(rest - ShiftValue, ShiftDuration)).Append(Node.OffsetXTo(rest + ShiftValue, ShiftDuration)).Append(Node.OffsetXTo(rest, ShiftDuration / 2))
            .Append(_note.AlphaTo(1, FadeSeconds).Ease(WonGems.JumpEase)).Join(note.OffsetYTo(Above, FadeSeconds).Ease(WonGems.JumpEase))
            .Interval(IdleSeconds)
            .Append(_note.AlphaTo(0, FadeSeconds).Ease(SlotsMachineColumn.SpinEase)).Join(note.OffsetYTo(Above - Rise, FadeSeconds).Ease(SlotsMachineColumn.SpinEase))
            .OnEnd(() => note.Active = false);
    }

    /// <summary>Brings it to its end at once.</summary>
    public void Stop() => UiTweenUtils.SafeKill(_sequence, complete: true);
}
