using System.Numerics;
using Twinsight.Engine;
using Twinsight.Framework.UI.Kit;
using Twinsight.Framework.UI.Look;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Elements;

/// <summary>Puts the game's buttons on a screen: <c>Buttons.Primary(popup.Buttons, "common_ok").Subscribe(Close);</c></summary>
/// <remarks>A button is as wide as its words need unless it is given a width or stands in a column that stretches it.</remarks>
public static class Buttons
{
    private const float Gap = 10, Lip = 4;

    /// <summary>Coral: what to do next, once on a screen.</summary>
    public static SimpleButton Primary(Node parent, Words words, string? icon = null, ButtonSize? size = null) =>
        Put(parent, ButtonColors.Coral, words, icon, size);

    /// <summary>White: everything else.</summary>
    public static SimpleButton Secondary(Node parent, Words words, string? icon = null, ButtonSize? size = null) =>
        Put(parent, ButtonColors.Surface, words, icon, size);

    /// <summary>Honey, with the price in coins.</summary>
    public static SimpleButton Coin(Node parent, Words words, int price, ButtonSize? size = null)
    {
        var button = Put(parent, ButtonColors.Honey, words, null, size);
        AddPrice(button, price, size ?? ButtonSize.Normal);
        return button;
    }

    /// <summary>Violet: watch a video for it.</summary>
    public static SimpleButton Video(Node parent, Words words, ButtonSize? size = null) =>
        Put(parent, ButtonColors.Violet, words, "video", size);

    /// <summary>Only words: the way out of a popup.</summary>
    public static SimpleButton Text(Node parent, Words words) => Put(parent, null, words, null, new ButtonSize(40, 17, 16));

    public static SimpleButton Put(Node parent, ButtonColors? colors, Words words, string? icon = null, ButtonSize? size = null)
    {
        size ??= ButtonSize.Normal;
        var node = new Node("Button", parent) { Size = new Vector2(size.Height * 2, size.Height) };
        node.Add(new InputCatcher());
        node.FitContent(height: false);
        node.Add(new LayoutItem { MinHeight = size.Height, PreferredHeight = size.Height });
        var button = node.Add(new SimpleButton());
        var body = ButtonBody.Give(button.Button, colors, Lip);
        node.Add(new ContentSize(body.Node.Add(new Row { Padding = new Padding(size.Padding, 0), Spacing = Gap, Align = new Vector2(0.5f) })));
        if (icon != null) body.Ink(Pictures.Icon(body.Node, icon, MathF.Round(size.Text * 1.3f)));
        body.Ink(Write(body.Node, colors == null ? TypeStyle.Small : TypeStyle.H3, words, size.Text));
        return button;
    }

    private static void AddPrice(SimpleButton button, int price, ButtonSize size)
    {
        var body = button.Node.GetBelow<ButtonBody>(inactive: true)!; // every button has one
        float scale = size.Text / ButtonSize.Normal.Text;
        var chip = new Node("Price", body.Node);
        body.Light(chip.Add(new Plate { Radius = Plate.Pill }));
        chip.Add(new LayoutItem { MinHeight = 36 * scale, PreferredHeight = 36 * scale });
        chip.Add(new Row { Padding = new Padding(6, 0, 12, 0), Spacing = 4, Align = new Vector2(0.5f) });
        body.Fade(Pictures.Icon(chip, "coin", 28 * scale));
        body.Ink(Write(chip, TypeStyle.H3, price, size.Text));
    }

    private static Text Write(Node parent, TypeStyle style, Words words, float size)
    {
        var text = Labels.Put(parent, style.At(size), words);
        (text.Wraps, text.MinFontSize, text.Align) = (false, 11, TextAlign.Centred);
        return text;
    }
}
