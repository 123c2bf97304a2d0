using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;
using Twinsight.Framework.UI.Kit;
using Twinsight.Framework.UI.Localization;
using Twinsight.Framework.UI.Look;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Elements;

/// <summary>A level's square picture in a menu, with everything that says how the player stands with it.</summary>
public sealed class LevelCell : Component
{
    private const float Frame = 5;

    private static readonly Material Grey = new() { Grey = 1 };

    private readonly ButtonBody _body;
    private readonly Node _top;
    private readonly Image _image;
    private Picture? _picture;
    private bool _isGrey;

    private LevelCell(SimpleButton button, ButtonBody body, Image image, Node top) => (Button, _body, _image, _top) = (button, body, image, top);

    public SimpleButton Button { get; }

    /// <summary>Null while it can't be loaded.</summary>
    public Picture? Picture
    {
        get => _picture;
        set => _image.Picture = _picture = value;
    }

    /// <summary>Puts a cell that is as large as its picture; the frame stands outside.</summary>
    public static LevelCell Put(Node parent, Picture? picture = null)
    {
        var button = new Node("Cell", parent).Add(new SimpleButton());
        button.Node.Add(new InputCatcher());
        var body = ButtonBody.Give(button.Button, ButtonColors.Card, 3, 24);
        body.Node.Stretch(-Frame, -Frame, -Frame, -Frame);
        var inside = new Node("Picture", body.Node).Stretch(Frame, Frame, Frame, Frame);
        inside.Add(new Mask { Radius = 20 });
        Cards.Put(inside, Tone.Well, 0).Node.Stretch();
        var image = new Node("Image", inside).Stretch().Add(new Image(picture));
        image.Node.Add(new LocalizedRectNode());
        var top = new Node("Top", body.Node).Stretch(Frame, Frame, Frame, Frame);
        var cell = button.Node.Add(new LevelCell(button, body, image, top) { _picture = picture });
        cell.Themed(c => c.Paint());
        return cell;
    }

    /// <summary>Done, with the token that was won.</summary>
    public void ShowCompleted(string? token = null)
    {
        Begin(isGrey: false);
        if (token != null) Corner(Pictures.Icon(_top, token, 44), 0, 0, 8, 4);
        Corner(Disc.Flat(_top, 34, Tone.TealLight, "check", 20, Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.Shade)]), 1, 0, 9, 9);
    }

    /// <summary>The next one to play; a level that was begun says how far it is.</summary>
    public void ShowCurrent(int percent = 0)
    {
        Begin(isGrey: true);
        new Node("Rim", _top).Stretch().Add(new Plate { Radius = 20, Color = SKColors.Transparent, Edge = new Line(5, Tones.Coral) });
        Pictures.Icon(Disc.Raised(_top, 76, ButtonColors.Coral, 5).Node, "play", 40, Tone.White);
        if (percent > 0) Corner(Chip.Put(_top, Words.Plain($"{percent}%"), tone: Tone.Surface), 1, 1, 10, 10);
    }

    public void ShowLocked()
    {
        Begin(isGrey: true);
        Disc.Flat(_top, 52, Tone.Surface, "lock", 30, Tone.Ink2).Themed(p => p.Shadows = Elevation.Low);
    }

    /// <summary>Keys open this picture, and some are still missing.</summary>
    public void ShowKeys(int owned, int needed, bool isCurrent = false)
    {
        Begin(isGrey: true);
        var pill = Cards.Card(_top, Plate.Pill).Node;
        pill.Add(new LayoutItem { MinHeight = 50, PreferredHeight = 50 });
        pill.Add(new Row { Padding = new Padding(10, 0, 19, 0), Spacing = 6, Align = new Vector2(0.5f) });
        pill.FitContent();
        Pictures.Icon(pill, "key-gold", 34);
        Labels.Line(pill, TypeStyle.H2.At(22), Words.Plain($"{owned}/{needed}"));
        if (isCurrent) _body.Colors = ButtonColors.HoneyFrame;
    }

    /// <summary>The picture could not be loaded.</summary>
    public void ShowMissing()
    {
        Begin(isGrey: false);
        _image.Picture = null;
        Pictures.Icon(_top, "no-wifi", 44, Tone.Ink3);
    }

    private void Begin(bool isGrey)
    {
        while (_top.Children.Count > 0) _top.Children[^1].DestroyNow();
        _body.Colors = ButtonColors.Card;
        _image.Picture = _picture;
        _isGrey = isGrey;
        Paint();
    }

    private void Paint()
    {
        _image.Material = _isGrey ? Grey : null;
        // A grey picture steps back into the ground below it.
        _image.Color = SKColors.White.WithAlpha((byte)(!_isGrey ? 255 : Tones.IsDark ? 128 : 158));
    }

    private static void Corner(Component element, float x, float y, float right, float up)
    {
        var node = element.Node;
        node.Anchor = node.Pivot = new Vector2(x, y);
        node.Offset = new Vector2(x > 0 ? -right : right, y > 0 ? -up : up);
    }
}
