/*
 * Draws a lock icon with a ring of hidden lines, and animates it as it opens, shrinks and bursts.
 * Open only appends steps to a sequence that the caller owns, so the caller can put steps before
 * and after them and stops them itself. The animation leaves the icon at scale zero, and Close
 * brings everything back to the locked look.
 */
namespace Twinsight.Game;

/// <summary>The lock of a stage that can't be played yet, with an animation in which it opens and bursts.</summary>
public sealed class StageLock : Component
{
    /// <summary>The duration of the opening animation, in seconds.</summary>
    public const float UnlockDuration = OpenSeconds + ShrinkSeconds + FlashSeconds;

    /// <summary>
    /// The three durations add up to UnlockDuration, 0.9 s. A step added to Open must be added
    /// there too, or callers that wait for it go on too early.
    /// </summary>
    private const float Size = 22, OpenSeconds = 0.4f, ShrinkSeconds = 0.1f, FlashSeconds = 0.4f, FlashDistance = 20;
    private const int Lines = 8;

    private readonly Image _icon;
    private readonly Plate[] _lines;

    private StageLock(Image icon, Plate[] lines) => (_icon, _lines) = (icon, lines);

    public static StageLock Put(Node parent)
    {
        var node = new Node("Lock", parent) { Size = new Vector2(Size) };
        node.Add(new LayoutItem { MinWidth = Size, PreferredWidth = Size, MinHeight = Size, PreferredHeight = Size });
        var lines = new Plate[Lines];
        for (int i = 0; i < Lines; i++)
        {
            lines[i] = new Node("Line", node) { Size = new Vector2(4, 12), Rotation = -360f * i / Lines, Active = false }
                .Add(new Plate { Radius = Plate.Pill, CatchesInput = false });
            lines[i].In(Tone.Honey);
        }
        return node.Add(new StageLock(Pictures.Icon(node, "lock", Size, Tone.Ink2), lines));
    }

    /// <summary>Shows the closed lock.</summary>
    public void Close()
    {
        // Running tweens must stop first, or they would overwrite the scale and rotation set next.
        _icon.Node.StopTweens();
        (_icon.Node.Scale, _icon.Node.Rotation) = (Vector2.One, 0);
        _icon.ShowIcon("lock");
        foreach (var line in _lines) line.Node.Active = false;
    }

    /// <summary>Adds the opening animation to a sequence.</summary>
    public void Open(Sequence sequence) => sequence
        .Call(() =>
        {
            _icon.ShowIcon("unlock");
            // The punch runs beside the sequence, so the interval of the same length keeps the
            // shrinking from starting early.
            _icon.Node.PunchRotation(14, OpenSeconds);
        })
        .Interval(OpenSeconds)
        .Append(_icon.Node.ScaleTo(0, ShrinkSeconds))
        .Call(Flash)
        .Interval(FlashSeconds);

    private void Flash()
    {
        for (int i = 0; i < Lines; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Lines);
            var (line, way) = (_lines[i], new Vector2(sin, cos));
            (line.Node.Active, line.Node.Offset, line.Node.Scale) = (true, way * 6, Vector2.One);
            // The line goes from 6 to 26 units from the centre while its length shrinks to
            // nothing.
            line.Node.OffsetTo(way * (6 + FlashDistance), FlashSeconds);
            line.Node.ScaleTo(new Vector2(1, 0), FlashSeconds).Ease(Easing.Linear);
        }
    }
}
