namespace Twinsight.Game;

/// <summary>Darkens a level's screen except for a round hole on each picture. Input passes through.</summary>
public sealed class HintDarkScreen : Component
{
    private const float FadeSeconds = 0.3f, CloseSeconds = 0.5f, InitialHoleSize = 0.62f;

    private readonly Group _group;
    private readonly Spotlight _darkness;
    private Tween? _holeTween;

    private HintDarkScreen(Group group, Spotlight darkness) => (_group, _darkness) = (group, darkness);

    /// <summary>The diameter of a hole, as a fraction of the screen's width.</summary>
    private static float HoleSize => Measures.Of(0.25f, phone: 0.35f);

    /// <summary>Whether the screen is darkened.</summary>
    public bool State { get; private set; }

    /// <summary>Whether the ad banner is darkened too. Nothing else may lie in front of the darkness then.</summary>
    public bool CoversBanner
    {
        set => Node.Order = value ? AdBanner.Order + 1 : null;
    }

    /// <param name="windows">The parent node of the scene's windows. Popups are shown in front of the darkness.</param>
    public static HintDarkScreen Put(Node windows)
    {
        var node = new Node("Dark screen", windows) { Active = false }.Stretch();
        // Looks like the darkness behind popups, but without the blur.
        var darkness = node.Add(new Spotlight { CatchesInput = false, Rim = Ring.Width }).Themed(static p =>
            (p.Color, p.LowerColor) = (Tones.SharpDuskTop, Tones.SharpDuskBottom));
        return node.Add(new HintDarkScreen(node.Add(new Group()), darkness));
    }

    /// <param name="imagePosition">The centres of the holes on the screen, from (0, 0) to (1, 1).</param>
    public void Show(Vector2[] imagePosition)
    {
        _darkness.Holes = imagePosition;
        if (!State) Darken();
        while (Node.Children.Count < imagePosition.Length)
            new Node("Ring", Node).Add(new Ring());
        OnResize();
    }

    public void Hide()
    {
        State = false;
        _holeTween?.Stop();
        float size = _darkness.HoleSize;
        _holeTween = Tween.Value(size, size * 2, FadeSeconds, Open, this).Ease(Easing.InQuad);
        _group.AlphaTo(0, FadeSeconds).OnEnd(HideWithoutDelay);
    }

    public void HideWithoutDelay()
    {
        State = false;
        _holeTween?.Stop();
        App.Current.Tweens.Stop(_group);
        Node.Active = false;
    }

    protected override void OnResize()
    {
        for (int i = 0; i < Node.Children.Count; i++)
            (Node.Children[i].Anchor, Node.Children[i].Size) = (_darkness.Holes[i], new Vector2(_darkness.HoleSize * Node.Width));
    }

    private void Darken()
    {
        State = true;
        App.Current.Tweens.Stop(_group);
        if (!Node.Active) _group.Alpha = 0;
        Node.Active = true;
        Node.ToFront();
        _group.AlphaTo(1, FadeSeconds);
        // Each hole shrinks from the whole picture to its final size.
        _holeTween?.Stop();
        _holeTween = Tween.Value(0, 1, CloseSeconds, way => Open(float.Lerp(InitialHoleSize, HoleSize, way)), this).Ease(Easing.InOutCubic);
    }

    private void Open(float size)
    {
        _darkness.HoleSize = size;
        OnResize();
    }

    /// <summary>The glowing white edge of a hole.</summary>
    private sealed class Ring : Graphic
    {
        public const float Width = 5;

        private const float Glow = 22;

        private readonly SKPaint _line = new() { IsAntialias = true, IsStroke = true, StrokeWidth = Width };

        public Ring() => CatchesInput = false;

        protected override float Overhang => Glow;

        protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
        {
            float radius = size.X / 2;
            // Plain lines are faster to draw than a gradient, and with this many the result looks the same.
            _line.Color = Fade(Tones.Glow.WithAlpha(13), alpha);
            for (float wide = Glow; wide > 0; wide -= 2)
            {
                _line.StrokeWidth = wide;
                canvas.DrawCircle(radius, radius, radius + wide / 2, _line);
            }
            (_line.Color, _line.StrokeWidth) = (Fade(SKColors.White, alpha), Width);
            canvas.DrawCircle(radius, radius, radius - Width / 2, _line);
        }

        protected override void OnDestroy() => _line.Dispose();
    }
}
