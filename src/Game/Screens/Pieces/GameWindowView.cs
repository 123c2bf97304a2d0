namespace Twinsight.Game.Pictavo;

/// <summary>The view of the screen on which a picture is put together: the table, the deck, a counter, and the buttons for hints and back.</summary>
public sealed class GameWindowView : AbstractWindowView
{
    private const float DeckHeight = 0.21f, CardDistance = 352, MiddleOfCards = 0.42f, LargeHint = 92, BadgeOut = 6, DeckSide = 72, ArrowSide = 12;

    // The minimum width of a screen with the counter's card beside the picture.
    private const float MinWidthForBeside = 920;

    private const double ShowGroupAfter = 2, ShowDeckAfter = 3, FadeSeconds = 0.4, TintSeconds = 0.4;

    private readonly ScreenBackground _background;
    private readonly Node _body, _safe;
    private readonly AdaptiveBannerRect _banner;
    private readonly Group _controls;
    private readonly List<PiecesCounter> _counters;
    private readonly SlideArrows? _arrows;
    private DeckInputController? _input;
    private Sequence? _show;

    private GameWindowView(ScreenBackground background, Node body, Node safe, AdaptiveBannerRect banner)
    {
        (_background, _body, _safe, _banner) = (background, body, safe, banner);
        _controls = body.Children[0].Add(new Group());
        Deck = PutDeck(safe);
        if (!Measures.IsPhone) _arrows = PutArrows(Deck);
        Back = Buttons.Round(safe, "back");
        Hint = HintButtonView.Put(safe, Measures.Of(HasRoomBeside ? LargeHint : 48, phone: 44));
        _counters = [PiecesCounter.Put(safe, isCard: true), PiecesCounter.Put(safe, isCard: false)];
        // A piece that the player holds must be in front of everything else.
        Table = GameView.Put();
        Table.ShowIn(body);
        Hand = GuidingHand.Put(body, Table);
        GameScreenInterAnimation = GameScreenInterAnimation.Put(banner.Node.Parent ?? body, body);
    }

    public SimpleButton Back { get; }

    public HintButtonView Hint { get; }

    public ScrollView Deck { get; }

    public GameView Table { get; }

    public GuidingHand Hand { get; }

    public GameScreenInterAnimation GameScreenInterAnimation { get; }

    /// <summary>The picture being put together; null until one is on the table.</summary>
    public LevelPlay? LevelPlay { get; private set; }

    /// <summary>Whether there is space for the counter and the hint button beside the picture; otherwise they are above it.</summary>
    private bool HasRoomBeside => _safe.Width > Math.Max(_safe.Height, MinWidthForBeside);

    public static GameWindowView Build(Node window)
    {
        // The deck would cover the landscape except for the tops of the hills.
        var background = window.Add(new ScreenBackground { HasLandscape = false });
        var body = new Node("Body", window).Stretch();
        var safe = new Node("Safe", new Node("Controls", body).Stretch()).Stretch();
        safe.Add(new SafeAreaContent());
        return new GameWindowView(background, body, safe, AdaptiveBannerRect.Put(window));
    }

    /// <summary>Sets whether the lower edge is kept free for the banner.</summary>
    public void SetBannerPanelState(bool state)
    {
        _banner.Node.Active = state;
        UpdateLayout();
    }

    /// <summary>Puts a picture on the table. It stays hidden until <see cref="Start"/> is called.</summary>
    public LevelPlay Play(Node level, LevelModelData saved)
    {
        var play = LevelPlay = LevelPlay.Put(Table, level, saved);
        play.Events.PieceReleased += Deck.OnLetItGo;
        play.Events.PieceSettled += _ => Deck.UpdateItemsPositions();
        play.CelebrationStarted += FadeUI;
        saved.OnCurrentGroupProgressChanged += UpdateCounters;
        _input = Node.Add(new DeckInputController(play, Deck, Table));
        DeckKeys.Put(_body, play, Deck, Table, _input);
        UpdateLayout();
        // The background is tinted with the picture's colours, as in a level.
        if (play.LevelData.Backdrop is { } backdrop) _background.Tint(Table.EdgeColors = PictureEdgeColors.Of(backdrop), TintSeconds);
        return play;
    }

    /// <summary>Shows the picture first, and its pieces a little later.</summary>
    /// <param name="findPieces">Returns the pieces that belong in the deck.</param>
    public void Start(LevelPlay play, Func<IEnumerable<DraggablePiece>> findPieces)
    {
        play.RestoreAndStart();
        if (play.CurrentGroup == null) return;
        // The deck is hidden until its pieces come, because an empty strip would confuse the player.
        var deck = Deck.Node.GetOrAdd<Group>();
        deck.Alpha = 0;
        _show = new Sequence(this).Call(ShowGroupAfter, play.ShowFirstGroup).Call(ShowDeckAfter, () =>
        {
            deck.AlphaTo(1, FadeSeconds);
            Deck.OnLevelShowed(findPieces);
        });
    }

    /// <summary>Returns a held piece to the deck.</summary>
    /// <returns>Whether a piece was held.</returns>
    public bool ReturnPieceToDeck() => _input?.ReturnToDeck() == true;

    /// <summary>Cancels the animations that have not started yet, because the player leaves the picture.</summary>
    public void CancelIntro() => _show?.Stop();

    protected override void OnResize() => UpdateLayout();

    protected override void OnDestroy()
    {
        Table.Node.Destroy();
        // The saved progress exists longer than this view.
        LevelPlay?.SavedProgress.OnCurrentGroupProgressChanged -= UpdateCounters;
        base.OnDestroy();
    }

    /// <summary>Fades out the controls, so that only the finished picture is visible.</summary>
    private void FadeUI()
    {
        _controls.CatchesInput = false;
        _controls.AlphaTo(0, FadeSeconds);
        // The focus ring may still be on one of the controls.
        App.Current.Input.Focus.Set(null);
    }

    private static ScrollView PutDeck(Node parent)
    {
        var deck = ScrollView.Put(parent, Measures.Of(DeckSide, phone: 0));
        var strip = Cards.Put(deck.Node, Tone.Surface, 32).Themed(static p => p.Shadows = [new(0, -6, 24, Tones.ShadowLow)]);
        strip.Node.ToBack();
        return deck;
    }

    /// <summary>Adds arrows to the deck. Many mice have no horizontal wheel, and players don't guess that the deck can be dragged.</summary>
    private static SlideArrows PutArrows(ScrollView deck) =>
        SlideArrows.Put(new Node("Arrows", deck.Node).Stretch(), deck.Area, () => deck.ScrollByPage(-1), () => deck.ScrollByPage(1));

    private void UpdateCounters(float progress)
    {
        if (LevelPlay is not { } play) return;
        foreach (var counter in _counters) counter.Show(play.PlacedCount, play.LevelData.PuzzleCount, progress);
    }

    /// <summary>Positions the counter and the hint button beside the picture if there is space, otherwise above it.</summary>
    private void UpdateLayout()
    {
        _body.Stretch(bottom: _banner.Height);
        float width = _safe.Width, height = _safe.Height;
        var (hint, isBeside) = (Hint.Node, HasRoomBeside);
        // The strip's lower corners are below the edge of the screen.
        Deck.Node.Children[0].Stretch(bottom: -_banner.Height - 40);
        Deck.Node.Stretch().Inset(Edge.Bottom, 0, _body.Height * DeckHeight);
        _arrows?.Place(ArrowSide, _body.Height * DeckHeight / 2);
        _counters[0].Node.Active = isBeside;
        _counters[1].Node.Active = !isBeside;
        float edge = Measures.Of(24, phone: 12), top = Measures.Of(20, phone: 8), button = Back.Node.Height;
        Back.At(edge, top);
        if (LevelPlay != null) Table.ZoomToPicture(LevelPlay.LevelData.Size, _body.Size, isBeside ? 0 : top + button);
        if (isBeside)
        {
            var card = _counters[0].Node;
            float middle = height * MiddleOfCards;
            card.At(width / 2 - CardDistance - card.Width / 2, middle - card.Height / 2, card.Width, card.Height);
            hint.Scale = new Vector2(LargeHint / hint.Height);
            hint.At(width / 2 + CardDistance - hint.Width / 2, middle - hint.Height / 2, hint.Width, hint.Height);
        }
        else
        {
            _counters[1].AtMiddle(top + (button - _counters[1].Node.Height) / 2);
            // Not larger than the back button, and with the same middle.
            hint.Scale = new Vector2(Math.Min(1, (button + 4) / hint.Height));
            // The badge has the same distance from the edge as other buttons.
            hint.At(width - edge - (button + hint.Width) / 2 - BadgeOut, top + (button - hint.Height) / 2, hint.Width, hint.Height);
        }
    }
}
