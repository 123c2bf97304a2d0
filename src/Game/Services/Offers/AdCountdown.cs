namespace Twinsight.Game;

/// <summary>Replaces a button while the player waits for a video. Shows the remaining seconds inside a rotating ring.</summary>
internal sealed class AdCountdown : ThemePainter
{
    private const float RingSize = 36, RingPart = 0.25f;

    private readonly Plate _plate;
    private readonly Text _seconds, _words;
    private readonly Node _quietRing, _brightRing;
    private Words _text;
    private bool _isQuiet;

    private AdCountdown(Plate plate, Node ring, Text words)
    {
        (_plate, _words) = (plate, words);
        _quietRing = PutRing(ring, Tone.Lip, Tone.Violet);
        _brightRing = PutRing(ring, Tone.CoralLip, Tone.White);
        // White text on coral is hard to read below this size.
        _seconds = Labels.Line(ring, TypeStyle.H3.WithSize(19), 0);
    }

    public static AdCountdown Put(Node parent)
    {
        var size = ButtonSize.Normal;
        var node = new Node("Countdown", parent);
        node.Add(new LayoutItem { MinHeight = size.Height, PreferredHeight = size.Height });
        node.Add(new Row { Padding = new Padding(size.Padding, 0), Spacing = size.Gap, Align = new Vector2(0.5f) });
        var plate = node.Add(new Plate { Radius = Plate.Pill });
        var ring = new Node("Ring", node) { Size = new Vector2(RingSize) };
        ring.Add(new LayoutItem { MinWidth = RingSize, MinHeight = RingSize, PreferredWidth = RingSize, PreferredHeight = RingSize,
            KeepsPreferredSize = true });
        return node.Add(new AdCountdown(plate, ring, Labels.Lines(node, TypeStyle.H3.WithSize(size.Text), Words.Plain(""))));
    }

    public void SetText(Words words) => _text = words;

    /// <param name="isQuiet">Whether to look like a disabled button, for when the player has not asked for the video.</param>
    public void Show(int seconds, bool isQuiet)
    {
        _isQuiet = isQuiet;
        _seconds.SetText(seconds);
        _words.SetText(isQuiet ? RewardedLocalizationKeys.LoadingAd : _text);
        (_quietRing.Active, _brightRing.Active) = (isQuiet, !isQuiet);
        Paint();
    }

    protected override void Paint()
    {
        var colors = RewardedAdButton.Colors;
        _plate.Fill = _isQuiet ? null : new Gradient(Tones.Of(colors.Light), Tones.Of(colors.Face));
        _plate.Color = _isQuiet ? Tones.Of(colors.Disabled.Face) : SKColors.White;
        _plate.Lip = _isQuiet ? default : new Line(4, Tones.Of(colors.Lip));
        _seconds.In(_isQuiet ? Tone.Ink : colors.Ink);
        _words.In(_isQuiet ? Tone.Ink2 : colors.Ink);
        // With the ring's usual colour there would be too little contrast to the plate.
        _quietRing.Find("Back")?.Get<Image>()?.In(Tones.IsDark ? Tone.Track : Tone.Lip);
    }

    private static Node PutRing(Node parent, Tone track, Tone fill)
    {
        var ring = RoundedProgressBar.Put(parent, RingSize, track, fill, hasValue: false);
        ring.SetProgressValue(RingPart);
        ring.Node.Add(new LoaderRotationAnimation());
        return ring.Node;
    }
}
