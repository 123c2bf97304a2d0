namespace Twinsight.Framework.UI.Elements;

/// <summary>A coloured card in a menu that leads to another part of the game.</summary>
/// <remarks>A click anywhere on the card presses its button. If the card is about square, it becomes a tile: a picture above a short text.</remarks>
public sealed class MenuBanner : Component, IClickListener
{
    private const float Side = 18, Foot = 34, LowBelow = 130, ButtonSide = 14, Gap = 8, TileEdge = 8, ArtSize = 94, MinReadableScale = 0.6f;

    public static readonly BannerColors Event = new(new SKColor(0x7B, 0x5C, 0xE0), new SKColor(0x5D, 0x3C, 0xC2));
    public static readonly BannerColors Daily = new(new SKColor(0x0F, 0x84, 0x77), new SKColor(0x08, 0x64, 0x58));

    private readonly Plate _plate;
    private readonly Column _words;
    private readonly Node _logoCircles, _foot, _art, _buttonBody;
    private readonly Graphic? _buttonTarget;
    private readonly Text _buttonWords;
    private bool _isTile, _isLow;
    private Node? _count;

    private MenuBanner(Plate plate, Node logoCircles, Column words, Node foot, Text title, Chip chip, SimpleButton button, Node art)
    {
        (_plate, _logoCircles, _words, _foot, Title, Chip, Button, _art) = (plate, logoCircles, words, foot, title, chip, button, art);
        (_buttonBody, _buttonTarget) = (button.Node.Children[0], button.Button.Target);
        _buttonWords = button.Node.GetBelow<Text>(inactive: true)!; // Buttons.Put always adds a text
    }

    public Text Title { get; }

    /// <summary>The pill with the time left, a date, or the player's progress.</summary>
    public Chip Chip { get; }

    public SimpleButton Button { get; }

    /// <summary>The node for the picture. It always has the same size, and is scaled to fit the banner.</summary>
    public Node Art => _art;

    /// <summary>A number on the picture. It is hidden while the picture is too small to read it.</summary>
    public Node? Count
    {
        get => _count;
        set
        {
            _count = value;
            ShowCount();
        }
    }

    // The height for a title of two lines and the time below it.
    private static float TileTextHeight => Measures.Of(64, phone: 56);

    public static MenuBanner Put(Node parent, BannerColors colors, Words title, Words chip, string chipIcon, Words button)
    {
        var plate = new Node("Banner", parent).Add(new Plate
        {
            Radius = 24,
            TopLine = new Line(2, SKColors.White.WithAlpha(71)),
        }).Themed(colors.Paint);
        var node = plate.Node;
        var logoCircles = new Node("Lenses", node).Stretch();
        logoCircles.Add(new Mask { Radius = 24 });
        new Node("Discs", logoCircles).Stretch().Add(new LogoCircles());
        var words = new Node("Words", node).Add(new Column());
        // Set the size explicitly, so that it is the same in all languages.
        var heading = Labels.Put(words.Node, TypeStyle.H3.WithSize(TypeStyle.H3.Size).In(colors.Title), title);
        var foot = new Node("Foot", node);
        foot.Add(new Row { Spacing = Gap, Align = new Vector2(0, 0.5f) });
        var go = Buttons.Put(foot, colors.Button, button, size: new ButtonSize(34, 14, ButtonSide));
        return node.Add(new MenuBanner(plate, logoCircles, words, foot, heading, Chip.Put(foot, chip, chipIcon, Tone.Shade, colors.Chip), go,
            new Node("Art", node) { Size = new Vector2(ArtSize) }));
    }

    void IClickListener.OnClick(Pointer pointer) => Button.Button.OnClick(pointer);

    protected override void OnEnable() => OnResize();

    // Check this in every frame, because the texts change with the language and the player's progress.
    protected override void OnLateUpdate()
    {
        if (!_isTile) Chip.Icon?.Active = !_isLow || _buttonWords.PreferredWidth + 2 * ButtonSide + Gap + Chip.FullWidth <= _foot.Width;
    }

    protected override void OnResize()
    {
        var (width, height) = (Node.Width, Node.Height);
        if (height <= 0) return;
        SetTile(width < height * 1.7f);
        // On high banners the chip is below the title, on low ones beside the button.
        _isLow = !_isTile && height < LowBelow;
        var place = _isLow ? _foot : _words.Node;
        if (Chip.Node.Parent != place) Chip.Node.MoveTo(place, keepOnScreen: false);
        if (_isTile) PlaceTile(height);
        else PlaceCard(height);
    }

    private void PlaceCard(float height)
    {
        float art = MathF.Round(height * 0.64f), beside = height * 0.43f + art / 2 + 4;
        (_words.Spacing, _words.Align) = (6, new Vector2(0, 1));
        _words.Node.Stretch(Side, 12, beside, 15 + Foot + 5);
        _foot.Stretch(Side, 0, beside, 15).Inset(Edge.Bottom, 15, Foot);
        PlaceArt(art, new Vector2(1, 0.5f), new Vector2(-height * 0.43f, 0));
    }

    private void PlaceTile(float height)
    {
        (_words.Spacing, _words.Align) = (0, new Vector2(0.5f));
        float side = Measures.Of(12, phone: 6);
        _words.Node.Stretch(side, 0, side, TileEdge).Inset(Edge.Bottom, TileEdge, TileTextHeight);
        float room = height - TileTextHeight - 2 * TileEdge;
        PlaceArt(room * 0.95f, new Vector2(0.5f, 1), new Vector2(0, -TileEdge - 2 - room / 2));
    }

    private void PlaceArt(float size, Vector2 anchor, Vector2 offset)
    {
        (_art.Anchor, _art.Offset, _art.Scale) = (anchor, offset, new Vector2(size / ArtSize));
        ShowCount();
    }

    private void ShowCount() => _count?.Active = _art.Scale.X >= MinReadableScale;

    private void SetTile(bool isTile)
    {
        if (_isTile == isTile) return;
        _isTile = isTile;
        // A tile has no room for the decorative discs and the bottom row.
        _logoCircles.Active = _foot.Active = !isTile;
        Chip.IsPlain = isTile;
        Title.FontSize = isTile ? Measures.Of(16, phone: 12) : TypeStyle.H3.Size;
        Title.Node.GetOrAdd<LocalizedLabel>().Align(new TextAlign(isTile ? HorizontalAlign.Centre : HorizontalAlign.Left));
        _buttonBody.Active = !isTile;
        Button.Node.MoveTo(isTile ? Node : _foot, keepOnScreen: false);
        if (isTile) Button.Node.Stretch();
        else Button.Node.ToBack();
        Button.Button.Target = isTile ? _plate : _buttonTarget;
    }
}

/// <summary>The colours of a coloured card in a menu.</summary>
public sealed record BannerColors(ThemeColor First, ThemeColor Last)
{
    public ThemeColor Title { get; init; } = Tone.White;

    /// <summary>The text colour of the chip.</summary>
    public ThemeColor Chip { get; init; } = Tone.White;

    public ThemeColor Shadow { get; init; } = Tone.ShadowLow;

    public ButtonColors Button { get; init; } = ButtonColors.White;

    /// <summary>The colour of the light in the upper corner opposite the text; null for none.</summary>
    public SKColor? Light { get; init; }

    private BannerColors? House { get; init; }

    /// <summary>Returns a copy in another colour. The gradient keeps its difference in brightness.</summary>
    public BannerColors In(ThemeColor back) => this with { First = back, Last = back, House = this };

    public void Paint(Plate card)
    {
        var last = House == null ? Tones.Of(Last) : Tones.Of(Last).ShiftLike(Tones.Of(House.First), Tones.Of(House.Last));
        card.Fill = Light is { } light ? new Gradient(Tones.Of(First), light, Middle: last, Angle: 45) : new Gradient(Tones.Of(First), last, Angle: 135);
        card.Shadows = Elevation.LowIn(Tones.Of(Shadow));
    }
}

/// <summary>The two overlapping circles of the game's logo, as a faint decoration: at the right of a banner, or in the middle of a card.</summary>
public sealed class LogoCircles : Drawing
{
    public bool IsCentred { get; init; }

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float all = Math.Min(size.X, size.Y), radius = IsCentred ? all * 0.355f : size.Y / 2;
        float first = IsCentred ? size.X / 2 + all * 0.21f : size.X - 0.76f * radius, second = IsCentred ? size.X / 2 - all * 0.21f : size.X - 1.76f * radius;
        float middle = IsCentred ? size.Y * 0.4f : radius;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(33) };
        canvas.DrawCircle(first, middle, radius, paint);
        canvas.DrawCircle(second, middle, radius, paint);
    }
}
