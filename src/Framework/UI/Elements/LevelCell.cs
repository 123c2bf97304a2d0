namespace Twinsight.Framework.UI.Elements;

/// <summary>A level's square picture in a menu, with everything that says how the player stands with it.</summary>
public sealed class LevelCell : Component
{
    private const float Frame = 5, LockSize = 52, LockIcon = 30;

    private static readonly Material Grey = new() { Grey = 1 };

    private readonly ButtonBody _body;
    private readonly Image _image;
    private readonly Group _coming;
    private Picture? _picture;
    private bool _isGrey;
    private Tween? _fade;

    // What lies on the picture, for each state that was shown so far.
    private Node? _completed, _next, _special, _offered, _locked, _closed, _missing, _shown, _crown;
    private Image? _token;
    private NextMarks? _marks;
    private Text? _keys;

    private LevelCell(SimpleButton button, ButtonBody body, Image image, Group coming) => (Button, _body, _image, _coming) = (button, body, image, coming);

    public SimpleButton Button { get; }

    /// <summary>The tick on a picture that was won; null as long as none was shown.</summary>
    public Node? Tick { get; private set; }

    /// <summary>The token on it.</summary>
    public Node? Token => _token?.Node;

    /// <summary>What says that this level comes next; null as long as none was shown.</summary>
    public Group? Next => _marks?.Next;

    /// <summary>The closed lock on the next level, which is hidden; it is there to be opened.</summary>
    public Group? OpeningLock => _marks?.Lock;

    /// <summary>Null while it can't be loaded.</summary>
    public Picture? Picture
    {
        get => _picture;
        set
        {
            _image.Picture = _picture = value;
            _fade?.Stop();
            ShowComing(value == null ? 1 : 0);
            if (value != null && _missing != null) _missing.Active = false;
        }
    }

    /// <summary>Marks a special level.</summary>
    public bool HasCrown
    {
        set
        {
            if (value && _crown == null)
            {
                _crown = Pictures.Icon(_body.Node, "crown-color", 44).Node;
                (_crown.Anchor, _crown.Offset, _crown.Rotation) = (new Vector2(0, 1), new Vector2(14, -14), 14);
            }
            _crown?.Active = value;
        }
    }

    /// <summary>Lets a picture that came late appear softly.</summary>
    public void FadeIn(float seconds)
    {
        _image.Shade = SKColors.White.WithAlpha(0);
        _image.FadeTo(SKColors.White, seconds);
        if (seconds <= 0) return;
        ShowComing(1);
        _fade = Tween.Value(1, 0, seconds, ShowComing, _coming);
    }

    /// <summary>Lets the colours come into a picture that was grey.</summary>
    public void ColorIn(float seconds)
    {
        var material = new Material { Grey = 1 };
        _image.Material = material;
        Tween.Value(1, 0, seconds, grey => material.Grey = grey, _image).OnEnd(Paint);
    }

    /// <summary>Puts a cell that is as large as its picture; the frame stands outside.</summary>
    public static LevelCell Put(Node parent, Picture? picture = null)
    {
        var button = new Node("Cell", parent).Add(new SimpleButton());
        button.Node.Add(new InputCatcher());
        var body = ButtonBody.Give(button.Button, ButtonColors.Card, 3, 24, isLasting: true);
        body.Node.Stretch(-Frame, -Frame, -Frame, -Frame);
        var inside = new Node("Picture", body.Node).Stretch(Frame, Frame, Frame, Frame);
        inside.Add(new Mask { Radius = 20 });
        Cards.Put(inside, Tone.Well, 0).Node.Stretch();
        // A grey picture lets shine through what lies below it, so this goes when the picture comes.
        var coming = new Node("Coming", inside).Stretch().Add(new ComingPicture { CatchesInput = false }).Node.Add(new Group());
        var image = new Node("Image", inside).Stretch().Add(new Image(picture) { Fit = PictureFit.Cover });
        image.Node.Add(new LocalizedRectNode());
        var cell = button.Node.Add(new LevelCell(button, body, image, coming) { Picture = picture });
        cell.Themed(c => c.Paint());
        return cell;
    }

    /// <summary>Done, with the token that was won.</summary>
    public void ShowCompleted(string? token = null)
    {
        Show(ref _completed, isGrey: false, layer =>
        {
            _token = Corner(Pictures.Icon(layer, "token-none", 44), 0, 0, 8, 4);
            Tick = Corner(Disc.Flat(layer, 34, Tone.TealLight, "check", 20, Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.Shade)]), 1, 0, 9, 9).Node;
        });
        if (_token == null) return;
        _token.Node.Active = token != null;
        if (token != null) _token.ShowIcon(token);
    }

    /// <summary>The next one to play; a level that was begun says how far it is. A special one is honey, so that there is one way on only.</summary>
    /// <param name="isLocked">Whether it is still to be paid for.</param>
    /// <param name="isOpen">Whether its picture is in colour already.</param>
    public void ShowCurrent(int percent = 0, bool isLocked = false, bool isOpen = false)
    {
        if (isLocked) Show(ref _offered, isGrey: true, static layer => NextMarks.Put(layer, ButtonColors.Honey, isLocked: true));
        else if (_crown is { Active: true }) Show(ref _special, isGrey: !isOpen, static layer => NextMarks.Put(layer, ButtonColors.Honey, isLocked: false));
        else Show(ref _next, isGrey: !isOpen, static layer => NextMarks.Put(layer, ButtonColors.Coral, isLocked: false));
        _marks = _shown?.Get<NextMarks>();
        _marks?.Show(percent);
    }

    public void ShowLocked() => Show(ref _locked, isGrey: true, static layer => PutLock(layer, LockSize, LockIcon));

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
        ShowComing(0);
    }

    /// <summary>Shows what belongs to a state. It is built once: lists show other levels in the same cells again and again.</summary>
    private void Show(ref Node? layer, bool isGrey, Action<Node> build, ButtonColors? frame = null)
    {
        if (_shown != null) _shown.Active = false;
        if (layer == null) build(layer = new Node("Top", _body.Node).Stretch(Frame, Frame, Frame, Frame));
        _shown = layer;
        _crown?.ToFront();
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
        _image.Color = SKColors.White.WithAlpha((byte)(!_isGrey ? 255 : Tones.IsDark ? 104 : 158));
    }

    private void ShowComing(float alpha) => (_coming.Alpha, _coming.Node.Active) = (alpha, alpha > 0);

    private static Plate PutLock(Node parent, float size, float icon) =>
        Disc.Flat(parent, size, Tone.Surface, "lock", icon, Tone.Ink2).Themed(static p => p.Shadows = Elevation.Low);

    private static T Corner<T>(T element, float x, float y, float right, float up) where T : Component
    {
        var node = element.Node;
        node.Anchor = node.Pivot = new Vector2(x, y);
        node.Offset = new Vector2(x > 0 ? -right : right, y > 0 ? -up : up);
        return element;
    }

    /// <summary>What lies on the picture of a level that can be played.</summary>
    private sealed class NextMarks(Group next, Group closed, Chip percent) : Component
    {
        public Group Next => next;

        public Group Lock => closed;

        public static void Put(Node layer, ButtonColors colors, bool isLocked)
        {
            var next = new Node("Next", layer).Stretch();
            new Node("Rim", next).Stretch().Add(new Plate { Radius = 20, Color = SKColors.Transparent })
                .Themed(p => p.Edge = new Line(5, Tones.Of(colors.Face)));
            Pictures.Icon(Disc.Raised(next, 76, colors, 5).Node, "play", 40, colors.Ink);
            if (isLocked) Corner(PutLock(next, 34, 20), 1, 0, 9, 9);
            var percent = Corner(Chip.Put(next, Words.Plain(""), tone: Tone.Surface), 1, 1, 10, 10);
            layer.Add(new NextMarks(next.Add(new Group()), PutLock(layer, LockSize, LockIcon).Node.Add(new Group()), percent));
        }

        public void Show(int done)
        {
            closed.Node.Active = false;
            percent.Node.Active = done > 0;
            percent.Text = Words.Plain($"{done}%");
        }
    }
}
