namespace Twinsight.Framework.UI.Elements;

/// <summary>A picture in a white frame.</summary>
public sealed class Print : Component
{
    private const double ZoomSeconds = 1;

    private readonly Node _inside;
    private Chip? _zoom;
    private int _percent = 100;

    private Print(Node inside, Node content, Image image) => (_inside, Content, Image) = (inside, content, image);

    /// <summary>The node for elements on top of the picture. They are clipped at its round corners and, like the picture, never mirrored.</summary>
    public Node Content { get; }

    public Image Image { get; }

    /// <summary>The magnification of the picture in percent. It is displayed in a corner for a moment after each change.</summary>
    public int Zoom
    {
        set
        {
            if (value == _percent) return;
            _percent = value;
            _zoom ??= PutZoom();
            _zoom.Text = Words.Plain(Numbers.Text(value) + "%");
            var group = _zoom.Node.GetOrAdd<Group>();
            App.Current.Tweens.Stop(group);
            if (value != 100) group.Alpha = 1;
            group.AlphaTo(0, value == 100 ? 0.1 : 0.4).After(value == 100 ? 0 : ZoomSeconds);
        }
    }

    /// <param name="frame">The width of the frame; by default 7, or 5 on phones.</param>
    public static Print Put(Node parent, Picture? picture = null, float? frame = null)
    {
        float rim = frame ?? Measures.Of(7, phone: 5);
        var card = Cards.Put(parent, Tone.Print, Measures.Of(22, phone: 16)).Themed(p => p.Shadows = Elevation.Middle);
        card.Node.Name = "Print";
        var inside = new Node("Picture", card.Node).Stretch(rim, rim, rim, rim);
        inside.Add(new Mask { Radius = Measures.Of(15, phone: 11) });
        var content = new Node("Content", inside).Stretch();
        content.Add(new LocalizedRectNode());
        var image = new Node("Image", content).Stretch().Add(new Image(picture) { Fit = PictureFit.Cover });
        return card.Node.Add(new Print(inside, content, image));
    }

    /// <summary>Creates a framed picture that shows the game's logo as long as no picture is set.</summary>
    public static Print PutBlank(Node parent)
    {
        var print = Put(parent);
        print.Image.Color = SKColors.White.WithAlpha(0);
        // Not a child of Content, because the logo already prevents its own mirroring.
        var blank = Cards.Put(print._inside, Tone.Well, 0).Node.Stretch();
        blank.ToBack();
        Pictures.Icon(blank, "logo", 110).Node.Add(new Group { Alpha = 0.35f });
        return print;
    }

    private Chip PutZoom()
    {
        var chip = Chip.Put(_inside, Words.Plain(""), tone: Tone.Scrim, ink: Tone.White);
        chip.Node.Anchor = chip.Node.Pivot = Vector2.Zero;
        chip.Node.Offset = new Vector2(10);
        // Clicks and scrolling in this corner are meant for the picture.
        var group = chip.Node.GetOrAdd<Group>();
        (group.Alpha, group.CatchesInput) = (0, false);
        return chip;
    }
}
