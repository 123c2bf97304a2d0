namespace Twinsight.Game;

/// <summary>Darkens a level's screen except for a round hole on each picture, where the player is to look. Pointers pass through it.</summary>
public sealed class HintDarkScreen : Component
{
    private const float FadeSeconds = 0.3f, RingWidth = 5;

    private readonly Group _group;
    private readonly Spotlight _darkness;
    private bool _isLifted;

    private HintDarkScreen(Group group, Spotlight darkness) => (_group, _darkness) = (group, darkness);

    /// <summary>How wide a hole is where there is room for it, in parts of the screen's width.</summary>
    public static float MostHoleSize => Measures.Of(0.25f, phone: 0.35f);

    /// <summary>Whether it is shown.</summary>
    public bool State { get; private set; }

    /// <summary>Whether a banner is darkened too. Then nothing else may lie over the darkness.</summary>
    public bool CoversBanner
    {
        set => Node.Order = value ? BannerStrip.Order + 1 : null;
    }

    /// <param name="windows">The node below which the scene's windows stand; popups lie over the darkness.</param>
    public static HintDarkScreen Put(Node windows)
    {
        var node = new Node("Dark screen", windows) { Active = false }.Stretch();
        var darkness = node.Add(new Spotlight { CatchesInput = false }).Themed(static p => p.Color = Tones.Scrim.WithAlpha(194));
        return node.Add(new HintDarkScreen(node.Add(new Group()), darkness));
    }

    /// <param name="imagePosition">The middles of the holes on the screen, from (0, 0) to (1, 1).</param>
    /// <param name="holeSize">In parts of the screen's width.</param>
    public void Show(Vector2[] imagePosition, float? holeSize = null)
    {
        if (!State) Appear();
        (_darkness.Holes, _darkness.HoleSize) = (imagePosition, holeSize ?? MostHoleSize);
        while (Node.Children.Count < imagePosition.Length)
            new Node("Ring", Node)
                .Add(new Plate { Radius = Plate.Pill, Color = SKColors.Transparent, Edge = new Line(RingWidth, SKColors.White), CatchesInput = false });
        OnResize();
    }

    /// <summary>
    /// Whether a point of the screen, in pixels, lies in the dark, also while that
    /// fades: the second click of two is not worse than the first.
    /// </summary>
    public bool Covers(Vector2 point)
    {
        if (!Node.Active || _isLifted) return false;
        var size = App.Current.Screen.Size;
        foreach (var hole in _darkness.Holes)
            if (Vector2.Distance(hole * size, point) <= _darkness.HoleSize * size.X / 2) return false;
        return true;
    }

    public void Hide()
    {
        State = false;
        _group.AlphaTo(0, FadeSeconds).OnEnd(HideWithoutDelay);
    }

    /// <summary>What it pointed at was found: it fades, and clicks count everywhere from now on.</summary>
    public void Lift()
    {
        if (State) Hide();
        _isLifted = true;
    }

    public void HideWithoutDelay()
    {
        State = false;
        App.Current.Tweens.Stop(_group);
        Node.Active = false;
    }

    protected override void OnResize()
    {
        for (int i = 0; i < Node.Children.Count; i++)
            (Node.Children[i].Anchor, Node.Children[i].Size) = (_darkness.Holes[i], new Vector2(_darkness.HoleSize * Node.Width));
    }

    private void Appear()
    {
        (State, _isLifted) = (true, false);
        App.Current.Tweens.Stop(_group);
        if (!Node.Active) _group.Alpha = 0;
        Node.Active = true;
        Node.ToFront();
        _group.AlphaTo(1, FadeSeconds);
    }
}
