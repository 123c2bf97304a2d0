namespace Twinsight.Framework.UI.Elements;

/// <summary>A level's square picture in a menu, with the player's progress in that level.</summary>
/// <remarks>The lower left corner shows the level's number, or the medal after the level is won. Only playable levels have a raised edge.</remarks>
public sealed class LevelCell : Component
{
    private const float Radius = 20, Frame = 5, NextFrame = 6, Lip = 4, TokenSize = 50;

    private const float ShakeWay = 6, ShakeSeconds = 0.3f, LockSeconds = 1;

    private static readonly Vector2 TokenCorner = new(5, 3);

    private readonly ButtonBody _body;
    private readonly Node _inside;
    private readonly Image _image;
    private readonly Group _placeholder;
    private Picture? _picture;
    private float _frame = Frame;
    private Tween? _fade, _shake;

    // The overlays on the picture, one for each state that has been shown so far.
    private Node? _completed, _next, _special, _offered, _locked, _closed, _missing, _shown;
    private CornerLabel? _label;
    private Image? _token, _previousImage;
    private Text? _keys, _price;

    private LevelCell(SimpleButton button, ButtonBody body, Node inside, Image image, Group coming) =>
        (Button, _body, _inside, _image, _placeholder) = (button, body, inside, image, coming);

    public SimpleButton Button { get; }

    /// <summary>The frame, the picture and everything on it. Animations can move this node out of the cell.</summary>
    public Node Print => _body.Node;

    /// <summary>The tick on a level that was won without a medal; null if it has never been shown.</summary>
    public Node? Tick { get; private set; }

    /// <summary>The medal on the picture.</summary>
    public Node? Token => _token?.Node;

    /// <summary>The overlay of the next level to play, or of one offered for coins; null for all other levels.</summary>
    public Group? Next => _shown?.Get<NextLevelOverlay>()?.Next;

    /// <summary>The play icon on the picture; null unless this is the next level to play.</summary>
    public Node? Play => _shown?.Get<NextLevelOverlay>()?.Disc;

    /// <summary>The level's number, shown until the level is won; null for none.</summary>
    public int? Number { get; set; }

    /// <summary>Whether to show a crown instead of the number, for special levels.</summary>
    public bool HasCrown { get; set; }

    /// <summary>The picture of the level; null until it is loaded.</summary>
    public Picture? Picture
    {
        get => _picture;
        set
        {
            _image.Picture = _picture = value;
            _fade?.Stop();
            _previousImage?.Node.Active = false;
            ShowPlaceholder(value == null ? 1 : 0);
            if (value != null && _missing != null) _missing.Active = false;
        }
    }

    /// <summary>Fades in a picture that was loaded late.</summary>
    public void FadeIn(float seconds)
    {
        _image.Shade = SKColors.White.WithAlpha(0);
        _image.FadeTo(SKColors.White, seconds);
        if (seconds <= 0) return;
        ShowPlaceholder(1);
        _fade = Tween.Value(1, 0, seconds, ShowPlaceholder, _placeholder);
    }

    /// <summary>Replaces the picture with a coloured version, revealed from left to right.</summary>
    public void ColorIn(Picture colored, float seconds)
    {
        var before = _picture;
        Picture = colored;
        if (before == null) return;
        _previousImage ??= PutImage(_inside, "Before");
        (_previousImage.Shape, _previousImage.FillFrom, _previousImage.Picture, _previousImage.Fill) = (ImageShape.Bar, Edge.Right, before, 1);
        _previousImage.Node.Active = true;
        _fade = Tween.Value(1, 0, seconds, left => _previousImage.Fill = left, _previousImage).Ease(Easing.InOutQuad).OnEnd(
            () => _previousImage.Node.Active = false);
    }

    /// <summary>Shows this cell's medal on a picture that flies to the cell.</summary>
    public void CopyTokenTo(FlyingPrint print)
    {
        if (_token is { Node.Active: true } token) print.ShowIcon(token.Picture, TokenSize, TokenCorner + new Vector2(Frame));
    }

    /// <summary>Shows that the level can't be played yet: the cell shakes and shows a lock.</summary>
    public void ShowRefusal()
    {
        _label?.ShowLock(LockSeconds);
        if (_shake is { IsActive: true }) return;
        var place = Node.Offset;
        _shake = Tween.Value(0, 1, ShakeSeconds, Shake, this).Ease(Easing.Linear);

        void Shake(float way) => Node.Offset = place + new Vector2(ShakeWay * (1 - way) * MathF.Sin(way * 2 * MathF.Tau), 0);
    }

    /// <summary>Creates a cell. The picture fills the cell, and the frame extends beyond it.</summary>
    public static LevelCell Put(Node parent, Picture? picture = null)
    {
        var button = new Node("Cell", parent).Add(new SimpleButton());
        button.Node.Add(new InputCatcher());
        var body = ButtonBody.Give(button.Button, ButtonColors.Card, Lip, Radius + Frame, isLasting: true);
        body.Node.Stretch(-Frame, -Frame, -Frame, -Frame);
        var inside = new Node("Picture", body.Node).Stretch(Frame, Frame, Frame, Frame);
        inside.Add(new Mask { Radius = Radius });
        // The placeholder is deactivated while there is a picture, so it costs no time then.
        var coming = new Node("Coming", inside).Stretch().Add(new Group());
        Cards.Put(coming.Node, Tone.Well, 0).Node.Stretch();
        new Node("Hills", coming.Node).Stretch().Add(new PicturePlaceholder { CatchesInput = false });
        return button.Node.Add(new LevelCell(button, body, inside, PutImage(inside, "Image"), coming) { Picture = picture });
    }

    /// <summary>Shows the level as won, with its medal or with a tick.</summary>
    public void ShowCompleted(string? token = null)
    {
        Show(ref _completed, ButtonColors.Card, Lip, layer =>
        {
            _token = PlaceInCorner(Pictures.Icon(layer, "token-none", TokenSize), 0, 0, TokenCorner.X, TokenCorner.Y);
            var tick = Disc.Flat(layer, 34, Tone.TealLight, "check", 20, Tone.White).Themed(static p => p.Shadows = [new(0, 3, 8, Tones.Shade)]);
            Tick = PlaceInCorner(tick, 0, 0, 9, 9).Node;
        });
        _token?.Node.Active = token != null;
        Tick?.Active = token == null;
        if (token != null) _token?.ShowIcon(token);
    }

    /// <summary>Shows the level as the next one to play, with its progress. Special levels are yellow, so that only one level is coral.</summary>
    public void ShowCurrent(int percent = 0)
    {
        var colors = HasCrown ? ButtonColors.Honey : ButtonColors.Coral;
        var frame = HasCrown ? ButtonColors.HoneyFrame : ButtonColors.CoralFrame;
        Show(ref HasCrown ? ref _special : ref _next, frame, Lip, layer => NextLevelOverlay.Put(layer, colors), NextFrame);
        // The crown icon is golden and needs a neutral background.
        if (HasCrown) ShowLabel(Tone.Surface, Tone.Ink2);
        else if (Number != null) ShowLabel(colors.Face, colors.Ink, 19);
        _shown?.Get<NextLevelOverlay>()?.Show(percent);
    }

    /// <summary>Shows that the level can be bought with coins.</summary>
    /// <param name="price">The price in coins; 0 if it is free.</param>
    public void ShowOffer(int price)
    {
        Show(ref _offered, UnsolvedFrame, Lip, layer =>
        {
            var plate = new Plate { Radius = Plate.Pill, Color = OfferColor, Lip = new Line(3, Tones.Honey), CatchesInput = false };
            var chip = PlaceInCorner(new Node("Price", layer).Add(plate), 1, 0, 9, 12).Node;
            chip.Add(new LayoutItem { MinHeight = 30, PreferredHeight = 30 });
            chip.Add(new Row { Padding = new Padding(4, 0, 11, 0), Spacing = 5, Align = new Vector2(0.5f) });
            chip.FitContent();
            Pictures.Icon(chip, "coin", 23);
            _price = Labels.Line(chip, TypeStyle.H3.WithSize(15).In(Tone.HoneyInk), Words.Plain(""));
            layer.Add(new NextLevelOverlay(layer.Add(new Group()), null, null));
        });
        ShowLabel(Tone.Surface, Tone.Ink2);
        _price?.Node.Parent?.Active = price > 0;
        _price?.SetText(price);
    }

    public void ShowLocked()
    {
        Show(ref _locked, UnsolvedFrame, 0, static _ => { });
        ShowLabel(Tone.Surface, Tone.Ink2);
    }

    /// <summary>Shows that the picture is opened with keys, and how many the player has.</summary>
    public void ShowKeys(int owned, int needed, bool isCurrent = false)
    {
        Show(ref _closed, isCurrent ? ButtonColors.HoneyFrame : ButtonColors.Card, isCurrent ? Lip : 0, layer =>
        {
            var pill = Cards.Card(layer, Plate.Pill).Node;
            pill.Add(new LayoutItem { MinHeight = 50, PreferredHeight = 50 });
            pill.Add(new Row { Padding = new Padding(10, 0, 19, 0), Spacing = 6, Align = new Vector2(0.5f) });
            pill.FitContent();
            Pictures.Icon(pill, "key-gold", 34);
            _keys = Labels.Line(pill, TypeStyle.H2.WithSize(22), Words.Plain(""));
        });
        _keys?.SetText(Words.Plain($"{owned}/{needed}"));
    }

    /// <summary>Shows that the picture could not be loaded.</summary>
    public void ShowMissing()
    {
        Show(ref _missing, ButtonColors.Card, 0, layer => Pictures.Icon(layer, "no-wifi", 44, Tone.Ink3));
        _image.Picture = null;
        ShowPlaceholder(1);
    }

    // The frame of a level that is not won; special levels have a golden one.
    private ButtonColors UnsolvedFrame => HasCrown ? ButtonColors.HoneyFrame : ButtonColors.Card;

    // The same colour in both themes, because it is drawn over a picture.
    private static SKColor OfferColor => new(0xFF, 0xF0, 0xCC);

    /// <summary>Shows the overlay of a state. It is created once and then reused, because lists show different levels in the same cells.</summary>
    private void Show(ref Node? layer, ButtonColors colors, float lip, Action<Node> build, float frame = Frame)
    {
        if (_shown != null) _shown.Active = false;
        if (layer == null)
        {
            layer = new Node("Top", _body.Node).Stretch(frame, frame, frame, frame);
            build(layer);
        }
        _shown = layer;
        _shown.Active = true;
        _label?.Node.Active = false;
        (_body.Colors, _body.Depth) = (colors, lip);
        _image.Picture = _picture;
        if (_frame == frame) return;
        _frame = frame;
        _body.Node.Stretch(-frame, -frame, -frame, -frame);
        _inside.Stretch(frame, frame, frame, frame);
    }

    private void ShowLabel(ThemeColor face, ThemeColor ink, float size = 17)
    {
        _label ??= CornerLabel.Put(_body.Node, Radius);
        _label.Node.Offset = new Vector2(_frame - CornerLabel.Overlap);
        _label.Node.Active = true;
        _label.Show(HasCrown ? null : Number, HasCrown ? "crown-color" : Number == null ? "lock" : null, face, ink, size);
    }

    private void ShowPlaceholder(float alpha) => (_placeholder.Alpha, _placeholder.Node.Active) = (alpha, alpha > 0);

    private static Image PutImage(Node inside, string name)
    {
        var image = new Node(name, inside).Stretch().Add(new Image { Fit = PictureFit.Cover });
        image.Node.Add(new LocalizedRectNode());
        return image;
    }

    private static T PlaceInCorner<T>(T element, float x, float y, float right, float up) where T : Component
    {
        var node = element.Node;
        node.Anchor = node.Pivot = new Vector2(x, y);
        node.Offset = new Vector2(x > 0 ? -right : right, y > 0 ? -up : up);
        return element;
    }

    /// <summary>The overlay of the next level to play, or of one offered for coins.</summary>
    private sealed class NextLevelOverlay(Group next, Node? disc, Chip? percent) : Component
    {
        private const float Size = 68, Ring = 4, Depth = 4;

        public Group Next => next;

        public Node? Disc => disc;

        public static void Put(Node layer, ButtonColors colors)
        {
            var next = new Node("Next", layer).Stretch();
            var ring = Elements.Disc.Flat(next, Size + 2 * Ring, Tone.White)
                .Themed(static p => (p.Lip, p.Shadows) = (new Line(Depth, SKColors.White), Elevation.Middle)).Node;
            // Anchor the ring at its centre, so that it scales from there.
            (ring.Anchor, ring.Offset) = (new Vector2(1, 0), new Vector2(-9 - Size / 2, 13 + Size / 2));
            Pictures.Icon(Elements.Disc.Raised(ring, Size, colors, Depth, glows: false).Node, "play", 40, colors.Ink);
            var percent = PlaceInCorner(Chip.Put(next, Words.Plain(""), tone: Tone.Surface), 1, 1, 10, 10);
            layer.Add(new NextLevelOverlay(next.Add(new Group()), ring, percent));
        }

        public void Show(int done)
        {
            percent?.Node.Active = done > 0;
            percent?.Text = Words.Plain($"{done}%");
        }
    }
}
