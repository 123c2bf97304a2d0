namespace Twinsight.Framework.UI.Elements;

/// <summary>A level's square picture in a menu, with everything that says how the player stands with it.</summary>
public sealed class LevelCell : Component
{
    private const float Frame = 5;

    private static readonly Material Grey = new() { Grey = 1 };

    private readonly ButtonBody _body;
    private readonly Image _image;
    private Picture? _picture;
    private bool _isGrey;

    // What lies on the picture, for each state that was shown so far.
    private Node? _completed, _next, _locked, _closed, _missing, _shown;
    private Image? _token;
    private Chip? _percent;
    private Text? _keys;

    private LevelCell(SimpleButton button, ButtonBody body, Image image) => (Button, _body, _image) = (button, body, image);

    public SimpleButton Button { get; }

    /// <summary>Null while it can't be loaded.</summary>
    public Picture? Picture
    {
        get => _picture;
        set
        {
            _image.Picture = _picture = value;
            if (value != null && _missing != null) _missing.Active = false;
        }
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
        var image = new Node("Image", inside).Stretch().Add(new Image(picture) { Fit = PictureFit.Cover });
        image.Node.Add(new LocalizedRectNode());
        var cell = button.Node.Add(new LevelCell(button, body, image) { _picture = picture });
        cell.Themed(c => c.Paint());
        return cell;
    }

    /// <summary>Done, with the token that was won.</summary>
    public void ShowCompleted(string? token = null)
    {
        Show(ref _completed, isGrey: false, layer =>
        {
            _token = Corner(Pictures.Icon(layer, "token-none", 44), 0, 0, 8, 4);
            Corner(Disc.Flat(layer, 34, Tone.TealLight, "check", 20, Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.Shade)]), 1, 0, 9, 9);
        });
        if (_token == null) return;
        _token.Node.Active = token != null;
        if (token != null) _token.ShowIcon(token);
    }

    /// <summary>The next one to play; a level that was begun says how far it is.</summary>
    public void ShowCurrent(int percent = 0)
    {
        Show(ref _next, isGrey: true, layer =>
        {
            new Node("Rim", layer).Stretch().Add(new Plate { Radius = 20, Color = SKColors.Transparent, Edge = new Line(5, Tones.Coral) });
            Pictures.Icon(Disc.Raised(layer, 76, ButtonColors.Coral, 5).Node, "play", 40, Tone.White);
            _percent = Corner(Chip.Put(layer, Words.Plain(""), tone: Tone.Surface), 1, 1, 10, 10);
        });
        if (_percent == null) return;
        _percent.Node.Active = percent > 0;
        _percent.Text = Words.Plain($"{percent}%");
    }

    public void ShowLocked() => Show(ref _locked, isGrey: true, layer =>
        Disc.Flat(layer, 52, Tone.Surface, "lock", 30, Tone.Ink2).Themed(p => p.Shadows = Elevation.Low));

    /// <summary>Keys open this picture, and some are still missing.</summary>
    public void ShowKeys(int owned, int needed, bool isCurrent = false)
    {
        Show(ref _closed, isGrey: true, layer =>
        {
            var pill = Cards.Card(layer, Plate.Pill).Node;
            pill.Add(new LayoutItem { MinHeight = 50, PreferredHeight = 50 });
            pill.Add(new Row { Padding = new Padding(10, 0, 19, 0), Spacing = 6, Align = new Vector2(0.5f) });
            pill.FitContent();
            Pictures.Icon(pill, "key-gold", 34);
            _keys = Labels.Line(pill, TypeStyle.H2.At(22), Words.Plain(""));
        }, isCurrent ? ButtonColors.HoneyFrame : null);
        _keys?.Say(Words.Plain($"{owned}/{needed}"));
    }

    /// <summary>The picture could not be loaded.</summary>
    public void ShowMissing()
    {
        Show(ref _missing, isGrey: false, layer => Pictures.Icon(layer, "no-wifi", 44, Tone.Ink3));
        _image.Picture = null;
    }

    /// <summary>Shows what belongs to a state. It is built once: lists show other levels in the same cells again and again.</summary>
    private void Show(ref Node? layer, bool isGrey, Action<Node> build, ButtonColors? frame = null)
    {
        if (_shown != null) _shown.Active = false;
        if (layer == null) build(layer = new Node("Top", _body.Node).Stretch(Frame, Frame, Frame, Frame));
        _shown = layer;
        _shown.Active = true;
        _body.Colors = frame ?? ButtonColors.Card;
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

    private static T Corner<T>(T element, float x, float y, float right, float up) where T : Component
    {
        var node = element.Node;
        node.Anchor = node.Pivot = new Vector2(x, y);
        node.Offset = new Vector2(x > 0 ? -right : right, y > 0 ? -up : up);
        return element;
    }
}
