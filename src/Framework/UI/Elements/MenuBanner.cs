namespace Twinsight.Framework.UI.Elements;

/// <summary>The look of a coloured card in a menu that leads to another part of the game.</summary>
public sealed class MenuBanner : Component
{
    private const float Side = 18, Foot = 34, LowBelow = 130;

    public static readonly (SKColor First, SKColor Last) Event = (new(0x8F, 0x72, 0xEE), new(0x6A, 0x48, 0xD0));
    public static readonly (SKColor First, SKColor Last) Tournament = (new(0xF2, 0x56, 0x7A), new(0xCF, 0x2F, 0x5D));
    public static readonly (SKColor First, SKColor Last) Daily = (new(0x14, 0x9C, 0x8C), new(0x0A, 0x74, 0x68));

    private readonly Node _words, _foot, _art;

    private MenuBanner(Node words, Node foot, Text title, Chip chip, SimpleButton button, Node art) =>
        (_words, _foot, Title, Chip, Button, _art) = (words, foot, title, chip, button, art);

    public Text Title { get; }

    /// <summary>The time that is left, a date, or what the player has.</summary>
    public Chip Chip { get; }

    public SimpleButton Button { get; }

    /// <summary>A square at the right for a picture; its size follows from the banner's.</summary>
    public Node Art
    {
        get
        {
            OnResize();
            return _art;
        }
    }

    public static MenuBanner Put(Node parent, (SKColor First, SKColor Last) colors, Words title, Words chip, string chipIcon, Words button)
    {
        var plate = new Node("Banner", parent).Add(new Plate
        {
            Radius = 24,
            Fill = new Gradient(colors.First, colors.Last, Angle: 135),
            TopLine = new Line(2, SKColors.White.WithAlpha(71)),
        }).Themed(p => p.Shadows = Elevation.Low);
        var node = plate.Node;
        var lenses = new Node("Lenses", node).Stretch();
        lenses.Add(new Mask { Radius = 24 });
        new Node("Discs", lenses).Stretch().Add(new TwinLenses());
        var words = new Node("Words", node);
        words.Add(new Column { Spacing = 6, Align = new Vector2(0, 1) });
        var heading = Labels.H3(words, title).In(Tone.White);
        var foot = new Node("Foot", node);
        foot.Add(new Row { Spacing = 8, Align = new Vector2(0, 0.5f) });
        var go = Buttons.Put(foot, ButtonColors.White, button, size: new ButtonSize(34, 14, 14));
        return node.Add(new MenuBanner(words, foot, heading, Chip.Put(foot, chip, chipIcon, Tone.Shade, Tone.White), go, new Node("Art", node)));
    }

    protected override void OnEnable() => OnResize();

    // A high banner has its chip under the title, a low one beside the button.
    protected override void OnResize()
    {
        float height = Node.Height, art = MathF.Round(height * 0.64f), beside = height * 0.43f + art / 2 + 8;
        var place = height < LowBelow ? _foot : _words;
        if (Chip.Node.Parent != place) Chip.Node.MoveTo(place, keepOnScreen: false);
        _words.Stretch(Side, 13, beside, 15 + Foot + 6);
        _foot.Stretch(Side, 0, beside, 15).Inset(Edge.Bottom, 15, Foot);
        (_art.Anchor, _art.Size, _art.Offset) = (new Vector2(1, 0.5f), new Vector2(art), new Vector2(-height * 0.43f, 0));
    }
}

/// <summary>The two overlapping discs of the game's mark, faint, at the right of a banner.</summary>
internal sealed class TwinLenses : Drawing
{
    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float radius = size.Y / 2;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(33) };
        canvas.DrawCircle(size.X - 0.76f * radius, radius, radius, paint);
        canvas.DrawCircle(size.X - 1.76f * radius, radius, radius, paint);
    }
}
