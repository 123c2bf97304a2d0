namespace Twinsight.DailyChallenge;

/// <summary>The cup of a month. It is grey at first and fills with colour from below, day by day.</summary>
public sealed class FillingCup : Component
{
    private const float Seconds = 0.6f;

    // The bottom and the rim of the bowl, relative to the picture's height. Foot and stem are coloured from the first day on.
    private const float Bottom = 0.45f, Rim = 0.917f;

    private static readonly Material Grey = new() { Grey = 1, Glow = 0.62f };

    private readonly Image _empty, _full;
    private Tween? _fillTween;

    private FillingCup(Image empty, Image full) => (_empty, _full) = (empty, full);

    /// <summary>The picture of the cup; null shows nothing.</summary>
    public Picture? Picture
    {
        get => _full.Picture;
        set => _empty.Picture = _full.Picture = value;
    }

    public static FillingCup Put(Node parent)
    {
        var node = new Node("Cup", parent);
        var empty = PutImage(node);
        empty.Material = Grey;
        // A pale grey that matches the background.
        empty.Themed(static image =>
        {
            var upper = Tones.Of(DailyThemeColorKey.cup_locked);
            image.Gradient = new Gradient(upper, Tones.IsDark
                ? upper.ShiftLike(new(0xE6, 0xDA, 0xF2), new(0xB9, 0xA6, 0xD2))
                : upper.ShiftLike(new(0xFF, 0xF1, 0xE4), new(0xEF, 0xDA, 0xC8)));
        });
        var full = PutImage(node).Themed(static image => image.Shade = Tones.Of(DailyThemeColorKey.cup_unlocked));
        (full.Shape, full.FillFrom) = (ImageShape.Bar, Edge.Bottom);
        return node.Add(new FillingCup(empty, full));
    }

    /// <param name="part">The completed part of the month, from 0 to 1.</param>
    public void Show(float part, bool animated = false)
    {
        float fill = part is <= 0 or >= 1 ? part : Bottom + (Rim - Bottom) * part;
        _fillTween?.Stop();
        if (!animated)
        {
            _full.Fill = fill;
            return;
        }
        _fillTween = _full.FillTo(fill, Seconds).Ease(Easing.OutCubic);
        if (Picture is not { } cup) return;
        var glitter = new Node("Glitter", Node)
            .Add(new Particles(ParticleEffects.Glitter(cup, Node.Size * 0.8f, Tones.Honey, Tones.HoneyLight, SKColors.White) with { Burst = 4, Rate = 24 }));
        Tween.Call(2, glitter.Node.Destroy, glitter);
    }

    private static Image PutImage(Node node) => new Node("Picture", node).Stretch().Add(new Image { Fit = PictureFit.Inside, CatchesInput = false });
}
