/*
 * Builds a button with an icon and a small badge at its upper right corner, whose content is
 * swapped at run time. Put creates both and leaves the badge hidden until one of the Show methods
 * is called. Each of these first runs Begin, which empties, activates and restyles the badge, and
 * then adds its own icon or text, so the last call decides what is seen.
 */
using System.Numerics;
using Twinsight.Engine;
using Twinsight.Framework.UI.Kit;
using Twinsight.Framework.UI.Look;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Elements;

/// <summary>The large lamp under the pictures. Its badge says what a hint costs: one of the player's own, coins, or a video.</summary>
public sealed class HintButton : Component
{
    private readonly Node _badge;

    private HintButton(SimpleButton button, Node badge) => (Button, _badge) = (button, badge);

    public SimpleButton Button { get; }

    public static HintButton Put(Node parent, float? size = null)
    {
        float width = size ?? Measures.Of(92, phone: 54);
        var (button, body) = Buttons.Begin(parent, "Hint", ButtonColors.Teal, new Vector2(width), 5);
        body.Icon(body.Node, "hint", MathF.Round(width * 0.56f));
        var badge = new Node("Cost", button.Node) { Anchor = Vector2.One, Pivot = new Vector2(0, 1) };
        badge.Add(new Plate { CatchesInput = false }).In(Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.ShadowMiddle)]);
        badge.Add(new Row { Align = new Vector2(0.5f), Spacing = 3 });
        badge.FitContent();
        // The pivot is the badge's upper left corner, so longer content grows to the right. At a
        // width of 92 that corner lies about 29 left of the button's right edge and 5.5 above its
        // top.
        badge.Offset = new Vector2(-0.32f * width, 0.06f * width);
        badge.Active = false;
        return button.Node.Add(new HintButton(button, badge));
    }

    /// <summary>The player owns some; zero shows no badge.</summary>
    public void ShowOwned(int count)
    {
        Begin(Plate.Pill, new Padding(6, 0));
        Labels.Line(_badge, TypeStyle.H3.At(16).In(Tone.TealLip), count);
        // Has to follow Begin, which switches the badge on even for a count of zero.
        _badge.Active = count > 0;
    }

    public void ShowPrice(int coins)
    {
        Begin(Plate.Pill, new Padding(3, 0, 9, 0));
        Pictures.Icon(_badge, "coin", 22);
        Labels.Line(_badge, TypeStyle.H3.At(16).In(Tone.HoneyInk), coins);
    }

    public void ShowVideo()
    {
        Begin(10, new Padding(5, 0));
        Pictures.Icon(_badge, "video", 24, Tone.Violet);
    }

    private void Begin(float radius, Padding padding)
    {
        while (_badge.Children.Count > 0) _badge.Children[^1].DestroyNow();
        _badge.Active = true;
        _badge.Need<LayoutItem>().MinWidth = _badge.Need<LayoutItem>().MinHeight = 28;
        if (_badge.Get<Plate>() is { } plate) plate.Radius = radius;
        if (_badge.Get<Row>() is { } row) row.Padding = padding;
    }
}
