namespace Twinsight.Game;

/// <summary>Shows which medal is in reach, then what the next find counts, and the points.</summary>
/// <remarks>Points count at once, but are shown one by one. Until a find has counted more than once, the bar has the room of what says so.</remarks>
public sealed class ComboGameProgressbar : Component
{
    private const double AnimationSeconds = 0.4;
    private const float PointSeconds = 0.12f, AllPointsSeconds = 0.4f, LifeSeconds = 0.3f;
    private const float PulseScale = 1.2f;
    private const string ExplainedKey = "combo_explained", FireExplainedKey = "fire_explained";

    private readonly MedalBar _medals;
    private readonly Text _pointsText, _multiplierText;
    private readonly Node _disc;
    private readonly LayoutItem _room;
    private IComboEventsReciever? _events;
    private readonly Queue<int> _lives = [];
    private int _counted, _shownMultiplier = 1, _onTheWay;
    private float _sinceLast;
    private BarTip? _explanation, _fireTip;
    private bool _isLit;

    private ComboGameProgressbar(MedalBar medals, Text points, LayoutItem room, Node disc, Text multiplier) =>
        (_medals, _pointsText, _room, _disc, _multiplierText) = (medals, points, room, disc, multiplier);

    /// <summary>What the next find is worth.</summary>
    public int Multiplier { get; private set; } = 1;

    /// <summary>All points, also those that are not shown yet.</summary>
    public int Points { get; private set; }

    /// <summary>The medal that is in reach, to which points fly.</summary>
    public Image Token => _medals.InReach;

    /// <summary>The points that each of the lives has yet to give.</summary>
    public IReadOnlyCollection<int> LivesToCount => _lives;

    /// <summary>The points that may be shown: those of a life have to fly here first.</summary>
    private int Arrived => Points - _onTheWay;

    private static float DiscSize => Measures.Of(48, phone: 32);

    private static float RoomForDisc => DiscSize + Measures.Of(10, phone: 6);

    /// <summary>A row without a surface of its own, to be put on a card.</summary>
    /// <param name="barWidth">380, or 144 on phones.</param>
    public static ComboGameProgressbar Put(Node parent, float? barWidth = null)
    {
        var node = new Node("Combo", parent).AsRow(Measures.Of(10, phone: 6));
        float size = DiscSize;
        var rest = new Node("Rest", node).Add(new Row { Align = new Vector2(0, 0.5f) }).Node;
        rest.Add(new LayoutItem { PreferredWidth = (barWidth ?? Measures.Of(380, phone: 144)) + RoomForDisc, MinHeight = size, Priority = 2 });
        var medals = MedalBar.Put(rest);
        var room = new Node("Room", rest).Add(new LayoutItem { PreferredWidth = 0, IsFirm = true });
        var disc = Disc.Raised(room.Node, size, Measures.Of(ButtonColors.Coral, phone: ButtonColors.DeepCoral), 3, glows: false).Node;
        (disc.Anchor, disc.Offset, disc.Scale) = (new Vector2(1, 0.5f), new Vector2(-size / 2, 0), Vector2.Zero);
        var multiplier = Labels.Line(disc, TypeStyle.H3.At(size * 0.42f).In(Tone.White), Words.With("multiplier", 1));
        var points = Labels.Line(node, Measures.Of(TypeStyle.H2, phone: TypeStyle.H3), 0);
        // Two digits, so that nothing moves when the second one comes.
        points.Node.Add(new LayoutItem { MinWidth = Measures.Of(28, phone: 21) });
        return node.Add(new ComboGameProgressbar(medals, points, room, disc, multiplier));
    }

    /// <param name="events">Tells from now on what becomes of the score.</param>
    public void Init(IComboEventsReciever events)
    {
        _events = events;
        events.UpdateCountersEvent += OnCounters;
        events.UpdateTimerEvent += OnTimer;
        events.KeepLivesEvent += OnLives;
    }

    /// <summary>Shows a state that stands still.</summary>
    public void Show(int points, int multiplier, MedalState medal)
    {
        (Points, _counted, Multiplier, _shownMultiplier) = (points, points, multiplier, multiplier);
        _medals.Show(medal);
        WritePoints();
        WriteMultiplier();
        (_room.PreferredWidth, _disc.Scale) = multiplier > 1 ? (RoomForDisc, Vector2.One) : (0, Vector2.Zero);
    }

    /// <summary>Shows at once what was told, as when the player comes back to a level.</summary>
    public void CatchUp()
    {
        _disc.StopTweens();
        Show(Points, Multiplier, _medals.State);
    }

    /// <summary>The points of a life have arrived. They count up faster than those of a find: the next ones follow closely.</summary>
    public void CountLife()
    {
        _onTheWay -= _lives.Dequeue();
        var count = Tween.Value(_counted, Arrived, LifeSeconds, points => CountTo((int)points), this).Ease(Easing.Linear);
        // Now the medal is won.
        if (_lives.Count == 0) count.OnEnd(() => Flights.Sparkle(Token.Node));
    }

    protected override void OnUpdate()
    {
        _sinceLast += App.Current.Clock.Delta;
        // Many points come faster, so that the next find meets none of them.
        if (_counted < Arrived && _sinceLast >= Math.Min(PointSeconds, AllPointsSeconds / (Arrived - _counted))) CountTo(_counted + 1);
        if (_shownMultiplier == Multiplier) return;
        bool isMore = Multiplier > _shownMultiplier;
        _shownMultiplier = Multiplier;
        ChangeMultiplier();
        if (isMore) Explain();
    }

    protected override void OnDestroy()
    {
        if (_events == null) return;
        _events.UpdateCountersEvent -= OnCounters;
        _events.UpdateTimerEvent -= OnTimer;
        _events.KeepLivesEvent -= OnLives;
    }

    private void OnCounters(int points, int multiplier) => (Points, Multiplier) = (points, multiplier);

    private void OnTimer(MedalState medal)
    {
        // What it says is about the medal that was in reach.
        if (medal.Medal != _medals.State.Medal) _fireTip?.Leave();
        _medals.State = medal;
        if (_isLit || !medal.Burns) return;
        _isLit = true;
        ExplainFire();
    }

    private void OnLives(IReadOnlyList<int> points)
    {
        foreach (int life in points) _lives.Enqueue(life);
        _onTheWay = _lives.Sum();
    }

    private void CountTo(int points)
    {
        if (points <= _counted) return;
        (_counted, _sinceLast) = (points, 0);
        WritePoints();
        SoundsManager.PlaySound(SoundType.TokenCounter);
        _medals.Beat();
    }

    private void ChangeMultiplier()
    {
        _disc.StopTweens();
        bool wasShown = _room.PreferredWidth > 0;
        Tween.Value(_room.PreferredWidth, RoomForDisc, AnimationSeconds / 2, width => _room.PreferredWidth = width, _disc);
        if (!wasShown)
        {
            WriteMultiplier();
            _disc.ScaleTo(1, AnimationSeconds / 2).Ease(Easing.OutBack);
            return;
        }
        // The new number is there when the disc is largest.
        new Sequence(_disc)
            .Append(_disc.ScaleTo(PulseScale, AnimationSeconds / 2)).Join(_multiplierText.AlphaTo(0, AnimationSeconds / 8))
            .Call(AnimationSeconds / 8, WriteMultiplier).Insert(AnimationSeconds / 8, _multiplierText.AlphaTo(1, AnimationSeconds / 8))
            .Insert(AnimationSeconds / 2, _disc.ScaleTo(1, AnimationSeconds / 2));
    }

    /// <summary>Says once what the number on the disc is.</summary>
    public void Explain()
    {
        var words = Words.With(Measures.IsPhone ? "combo_hint_short" : "combo_hint", Multiplier);
        if (_explanation is { IsDead: false })
        {
            _explanation.Say(words);
            return;
        }
        if (DevicePrefsExtensions.GetBool(ExplainedKey)) return;
        _fireTip?.Leave();
        _explanation = BarTip.Put(_disc, words, Measures.Of(0.86f, phone: 0.9f), aside: -100, ExplainedKey);
    }

    /// <summary>Says once what the fire on the bar does.</summary>
    public void ExplainFire()
    {
        if (!DevicePrefsExtensions.GetBool(FireExplainedKey)) _fireTip = BarTip.Put(_medals.PlaceInReach, "fire_hint", 0.5f, aside: -40, FireExplainedKey);
    }

    private void WritePoints() => _pointsText.Content = Numbers.Text(_counted);

    private void WriteMultiplier() => _multiplierText.Say(Words.With("multiplier", Multiplier));
}
