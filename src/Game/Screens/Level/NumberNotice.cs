/*
 * Reuses a single node under the counter for its numbers. Put builds it hidden; Fall and Rise
 * differ only in tone and direction and share Fly, which restarts the node, so a new number
 * replaces one still in flight.
 */
namespace Twinsight.Game;

/// <summary>A notice below a counter that shows a lost or gained number: it falls or rises, and fades.</summary>
public sealed class NumberNotice : Component
{
    /// <summary>
    /// Offsets below the counter, where more negative is lower: Fall goes from -30 to -76, Rise the
    /// other way.
    /// </summary>
    private const float Height = 32, Near = -30, Far = -76;

    private readonly Group _group;
    private readonly Text _text;
    private Tween? _flight;

    private NumberNotice(Group group, Text text) => (_group, _text) = (group, text);

    /// <summary>Whether the notice is still visible.</summary>
    public bool IsFlying => _flight is { IsActive: true };

    public static NumberNotice Put(Node counter)
    {
        var node = Cards.Put(counter, Tone.Rose).Node;
        node.Add(new LayoutItem { Ignored = true, MinHeight = Height });
        node.Add(new Row { Padding = new Padding(12, 0), Align = new Vector2(0.5f) });
        node.Add(new Fitter { Width = Fit.Preferred, Height = Fit.Preferred });
        node.Active = false;
        return node.Add(new NumberNotice(node.Add(new Group { CatchesInput = false }),
            Labels.Line(node, TypeStyle.H3.WithSize(20).In(Tone.White), Words.Plain(""))));
    }

    public Tween Fall(string text, float seconds) => Fly(text, Tone.Rose, Near, Far, seconds);

    public Tween Rise(string text, float seconds) => Fly(text, Tone.Teal, Far, Near, seconds);

    public void Hide()
    {
        _flight?.Stop();
        Node.Active = false;
    }

    private Tween Fly(string text, Tone tone, float from, float to, float seconds)
    {
        // Earlier movement must stop before the offset is reset, or two tweens would move the
        // node.
        Node.StopTweens();
        _text.Content = text;
        Node.Get<Plate>()?.In(tone);
        (Node.Active, Node.Offset, _group.Alpha) = (true, new Vector2(0, from), 1);
        // The quadratic start keeps the number readable: halfway through, alpha is still 0.75,
        // while the cubic movement has covered 87.5% of its way.
        _group.AlphaTo(0, seconds).Ease(Easing.InQuad);
        return _flight = Node.OffsetYTo(to, seconds).Ease(Easing.OutCubic).OnEnd(() => Node.Active = false);
    }
}
