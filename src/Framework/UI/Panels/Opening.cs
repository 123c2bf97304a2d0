namespace Twinsight.Framework.UI.Panels;

/// <summary>
/// Leads a new player from the question for consent into the first level: the mark's discs part, and become the windows through
/// which its two pictures are seen.
/// </summary>
/// <remarks>It lies over the game, which builds its scenes meanwhile, and lets pointers through as soon as there is something to tap.</remarks>
public sealed class Opening : Component
{
    // Over the game's windows, under the device's pages.
    private const int Above = 900;
    private const double SinkSeconds = 0.25, PartSeconds = 0.35, OpenSeconds = 0.4, LeaveSeconds = 0.25;

    // A slow computer has much to do before its first level, and until then the eyes have something to tell.
    private const double Patience = 10;

    // Nothing is to jump after a frame in which a scene was built.
    private const float LongestStep = 1 / 30f;

    // One after the other, as long as the level is on its way.
    private const float GlanceSeconds = 0.45f, TurnSeconds = 0.15f;
    private static readonly Vector2[] Glances = [new(-1.3f, 0.3f), new(-0.4f, 1.2f), new(1.3f, 0.4f), TwinMark.Aslant];

    private static readonly PerApp<Opening> Last = new();

    private readonly TwinMark _mark;
    private readonly Ground _ground;
    private readonly Group _group;
    private Action? _then;
    private IReadOnlyList<Print> _prints = [];
    private Func<int, Texture>? _take;
    private bool _isParted, _isOpening;

    private Opening(TwinMark mark, Ground ground, Group group) => (_mark, _ground, _group) = (mark, ground, group);

    /// <summary>The one that waits for a level or shows it; null when there is none.</summary>
    public static Opening? Current => Last.Value;

    /// <summary>Takes over what the player sees of the question.</summary>
    internal static void Begin(ConsentPage page)
    {
        var canvas = PanelLayer.Canvas("Opening", LastingNode.Create("Opening"));
        canvas.Parent?.Order = Above;
        var content = new Node("Content", canvas).Stretch();
        var ground = PanelLayer.MirroredContent(content).Add(new Ground());
        page.Sheet.MoveTo(content);
        page.Mark.Node.MoveTo(content, keepOnScreen: false);
        // Here nothing is mirrored.
        page.Mark.Node.Scale = Vector2.One;
        var opening = canvas.Add(new Opening(page.Mark, ground, canvas.Add(new Group())));
        Last.Value = opening;
        opening.Run(opening.Part(page.Sheet));
    }

    /// <summary>Opens the windows onto a level's two pictures, which lie in their places already.</summary>
    /// <param name="take">Takes a picture of what a print shows.</param>
    public void Reveal(IReadOnlyList<Print> prints, Func<int, Texture> take)
    {
        // Another level may take the first one's place while the discs still part.
        (_prints, _take) = (prints, take);
        if (_isOpening) return;
        _isOpening = true;
        Run(Open());
    }

    /// <summary>What is done when the level is seen; at once if it is.</summary>
    public void WhenSeen(Action action) => _then += action;

    /// <summary>No level comes: whatever is there is seen.</summary>
    public void Leave()
    {
        if (_isOpening) return;
        _isOpening = true;
        Fade();
    }

    protected override void OnResize()
    {
        if (!_isOpening) Guess();
    }

    private void Fade()
    {
        _group.CatchesInput = false;
        _group.AlphaTo(0, LeaveSeconds).OnEnd(End);
    }

    private IEnumerator<Wait> Part(Node sheet)
    {
        // The game comes to life in the frame of the click, which takes long.
        yield return Wait.Frames(2);
        Tween.Call(Patience, Leave, this);
        var (group, place) = (sheet.Add(new Group { CatchesInput = false }), sheet.Offset);
        for (float passed = 0; passed < PartSeconds;)
        {
            yield return Wait.NextFrame;
            passed += Math.Min(App.Current.Clock.RealDelta, LongestStep);
            float sunk = Math.Min(1, passed / (float)SinkSeconds);
            group.Alpha = 1 - Easing.InQuad(sunk);
            sheet.Offset = place - new Vector2(0, Node.Height * 0.7f * Easing.InCubic(sunk));
            _mark.Apart = Easing.InOutCubic(Math.Min(1, passed / (float)PartSeconds));
        }
        sheet.Destroy();
        _isParted = true;
        if (!_isOpening) Run(LookAround());
    }

    /// <summary>The open eye searches, and the other one peeps out and winks.</summary>
    private IEnumerator<Wait> LookAround()
    {
        float passed = 0;
        for (int glance = 0; ; glance = (glance + 1) % Glances.Length)
        {
            if (glance == 1) Tween.Value(_mark.Wink, 0, TurnSeconds, way => _mark.Wink = way, this);
            if (glance == 3) _mark.WinkOnce();
            var from = _mark.Gaze;
            for (; passed < GlanceSeconds; passed += Math.Min(App.Current.Clock.RealDelta, LongestStep))
            {
                if (_isOpening) yield break;
                _mark.Gaze = Vector2.Lerp(from, Glances[glance], Easing.OutCubic(Math.Min(1, passed / TurnSeconds)));
                yield return Wait.NextFrame;
            }
            passed -= GlanceSeconds;
        }
    }

    private IEnumerator<Wait> Open()
    {
        do yield return Wait.EndOfFrame;
        while (!_isParted);
        Node first = _prints[0].Node, second = _prints[1].Node;
        if (first.IsDead || _take == null)
        {
            Fade();
            yield break;
        }
        // By now they have their sizes.
        var guessed = (_mark.Places[0], _mark.Places[1]);
        SKRect a = PlaceOf(first), b = PlaceOf(second);
        // In Arabic the first picture is on the right.
        int left = a.MidX > b.MidX + 1 ? 1 : 0;
        if (left == 1) (a, b) = (b, a);
        (_mark.Pictures[left], _mark.Pictures[1 - left]) = (_take(0), _take(1));
        Show(0);
        _ground.Node.Active = false;
        _group.CatchesInput = false;
        Tween.Value(0, 1, OpenSeconds, way =>
        {
            float whole = Math.Min(1, way * 2);
            (_mark.Places[0], _mark.Places[1]) = (Between(guessed.Item1, a, whole), Between(guessed.Item2, b, whole));
            _mark.Opened = Easing.InOutSine(Math.Min(1, way / 0.65f));
            _mark.Square = Easing.InOutCubic(Math.Clamp((way - 0.35f) / 0.65f, 0, 1));
        }, this).Ease(Easing.Linear).OnEnd(End);
    }

    /// <summary>The level's own prints are not seen as long as the windows show them.</summary>
    private void Show(float alpha)
    {
        foreach (var print in _prints)
            if (print.IsAlive()) print.Node.Need<Group>().Alpha = alpha;
    }

    private void End()
    {
        Show(1);
        Last.Value = null;
        Node.Parent?.Destroy();
        _then?.Invoke();
    }

    /// <summary>About where a level has its pictures.</summary>
    private void Guess()
    {
        var (w, h) = (_mark.Node.Width, _mark.Node.Height);
        var fit = LevelFit.In(_mark.Node.Size);
        float width = fit.Size.X, height = fit.Size.Y;
        for (int i = 0; i < 2; i++)
        {
            float side = i * 2 - 1, x = w / 2, y = h * 0.53f;
            if (fit.IsStacked) y = h * 0.46f + side * (height + fit.Gap) / 2;
            else x += side * (width + fit.Gap) / 2;
            _mark.Places[i] = new SKRect(x - width / 2, y - height / 2, x + width / 2, y + height / 2);
        }
    }

    private SKRect PlaceOf(Node print)
    {
        var node = _mark.Node;
        Vector2 a = node.FromScreen(print.ToScreen(print.Rect.Min)), b = node.FromScreen(print.ToScreen(print.Rect.Max));
        Vector2 least = Vector2.Min(a, b), most = Vector2.Max(a, b);
        return new SKRect(least.X - node.Rect.Left, node.Rect.Top - most.Y, most.X - node.Rect.Left, node.Rect.Top - least.Y);
    }

    private static SKRect Between(SKRect a, SKRect b, float way) =>
        new(float.Lerp(a.Left, b.Left, way), float.Lerp(a.Top, b.Top, way), float.Lerp(a.Right, b.Right, way), float.Lerp(a.Bottom, b.Bottom, way));
}
