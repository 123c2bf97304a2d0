namespace Twinsight.Slots;

/// <summary>Shows the points of a spin. They appear above the machine, pause, and fly to the player's score, while gems burst out.</summary>
internal sealed class WonGems : Component
{
    private const float ShowDuration = 0.3f, IdleDuration = 0.4f, HideDuration = 0.3f, MinScale = 0.4f;

    /// <summary>An easing curve that overshoots its end a little.</summary>
    internal static readonly Func<float, float> JumpEase = Easing.Curve(0.23f, 1.56f, 0.57f, 1.24f);

    private readonly Group _panel;
    private readonly Text _text;
    private readonly Particles[] _bursts;
    private Sequence? _sequence;

    private WonGems(Group panel, Text text, Particles[] bursts) => (_panel, _text, _bursts) = (panel, text, bursts);

    /// <param name="air">The layer above everything else on the tab.</param>
    public static WonGems Put(Node air)
    {
        var burst = new Node("Burst", air);
        // 16, 64 or 160 gems per second.
        Particles[] bursts = [PutBurst(burst, 16, 1.3f), PutBurst(burst, 64, 2), PutBurst(burst, 160, 2.4f)];
        var panel = new Node("Won", air);
        panel.Add(new Plate
        {
            Radius = Plate.Pill,
            Fill = new Gradient(new(0xFF, 0xF3, 0xD3), new(0xFF, 0xE3, 0xA0)),
            CatchesInput = false,
        }).Themed(plate => (plate.Edge, plate.Lip, plate.Shadows) = (new Line(4, Tones.Honey), new Line(5, Tones.HoneyLip), Elevation.Middle));
        panel.Add(new Row { Spacing = 10, Padding = new Padding(22, 0, 30, 0), Align = new Vector2(0.5f) });
        panel.Add(new LayoutItem { MinHeight = 84, PreferredHeight = 84 });
        panel.FitContent();
        Pictures.Icon(panel, "gem", 50);
        var text = Labels.Line(panel, TypeStyle.Display.In(Tone.HoneyInk), Words.Plain(""));
        panel.Active = false;
        return air.Add(new WonGems(panel.Add(new Group { CatchesInput = false }), text, bursts));
    }

    /// <param name="machine">The machine; the points appear below its winning row.</param>
    /// <param name="counter">The counter to which the points fly.</param>
    /// <param name="onComplete">Called when the points have reached the counter.</param>
    public void PlayRewardPanelAnimation(int reward, Node machine, Node counter, Action onComplete)
    {
        var node = _panel.Node;
        (node.Active, node.Position, node.Scale, _panel.Alpha) = (true, machine.WorldPoint(new Vector2(0, -92)), new Vector2(MinScale), 0);
        _text.SetText(Words.Plain("+" + Numbers.Text(reward)));
        _sequence = new Sequence(this);
        _sequence.Append(_panel.AlphaTo(1, ShowDuration).Ease(JumpEase)).Join(node.ScaleTo(1, ShowDuration).Ease(JumpEase)).Interval(IdleDuration)
            .Append(node.PositionTo(counter.Position, HideDuration).Ease(Easing.InQuad)).Join(node.ScaleTo(MinScale, HideDuration))
            .Join(_panel.AlphaTo(0, HideDuration).Ease(Easing.InQuad))
            .OnEnd(() =>
            {
                node.Active = false;
                onComplete();
            });
    }

    /// <param name="machine">The machine; the gems come from its centre.</param>
    public void PlayParticleSystemAnimation(int reward, Node machine)
    {
        var size = SlotsLocalizationController.GetParticleSystemType(reward);
        var burst = _bursts[(int)size];
        burst.Node.Position = machine.Position;
        burst.Play();
        SlotsSoundController.PlayWon(size);
    }

    /// <summary>Skips to the end of the animation.</summary>
    public void Complete() => UiTweenUtils.SafeKill(_sequence, complete: true);

    public void ClearBurst()
    {
        foreach (var burst in _bursts) burst.Clear();
    }

    private static Particles PutBurst(Node parent, float rate, float seconds) => new Node("Gems", parent).Add(new Particles(new ParticleEffect
    {
        MaxCount = 420,
        Rate = rate,
        Seconds = seconds,
        Area = new Vector2(120, 20),
        Life = new(1.4f, 2.2f),
        Speed = new(420, 900),
        Direction = new(50, 130),
        Acceleration = new Vector2(0, -1300),
        Drag = 0.5f,
        Picture = Icons.Get("gem"),
        Shapes = [(ParticleShape.Disc, 30)],
        Scale = new(0.6f, 1.25f),
        Spin = new(-220, 220),
        Fade = (0.04f, 0.2f),
    }) { StartsByItself = false });
}
