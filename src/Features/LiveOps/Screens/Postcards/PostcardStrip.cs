namespace Twinsight.LiveOps;

/// <summary>The postcards of an event side by side, with the selected one in the centre, and dots and a button below.</summary>
public sealed class PostcardStrip : Component, IDragListener
{
    private const float MoveSeconds = 0.33f, Rim = 48, Smallest = 120;

    private readonly PostcardBackground _ground;
    private readonly PostcardWave _wave;
    private readonly Node _cards, _foot, _left, _right;
    private readonly PaginatorPanel _dots;
    private readonly List<PostcardStageView> _stages = [];
    private PostcardScreenSettings _sizes = new();
    private Tween? _move;
    private float _dragStart, _size, _createdSize;
    private int _active;
    private bool _isWon;

    private PostcardStrip(PostcardBackground ground, Node cards, Node foot, Node left, Node right, PostcardWave wave)
    {
        (_ground, _cards, _foot, _left, _right, _wave) = (ground, cards, foot, left, right, wave);
        float dot = Measures.Of(12, phone: 10);
        _dots = PaginatorPanel.Put(foot, dot, currentWidth: dot * 2.4f, gap: Measures.Of(15, phone: 10),
            static (plate, isCurrent) => plate.Color = SKColors.White.WithAlpha((byte)(isCurrent ? 255 : 128)));
        Play = Put(Buttons.Primary(_foot, nameof(LiveOpsLKeys.liveops_postcard_active_play), "play", ButtonSize.Play).InEventLook());
        Next = Put(Buttons.Secondary(_foot, nameof(LiveOpsLKeys.liveops_postcard_button_next), "chevron-right", ButtonSize.Large));
        Back = Put(Buttons.Secondary(_foot, nameof(LiveOpsLKeys.liveops_postcard_button_navigation_closed), "mail", ButtonSize.Large));

        static SimpleButton Put(SimpleButton button) => button.AtMiddle(Measures.Of(38, phone: 31), Measures.Of(300, phone: 268));
    }

    /// <summary>Raised when another card has been selected.</summary>
    public event Action? SelectionChanged;

    public SimpleButton Play { get; }

    public SimpleButton Next { get; }

    public SimpleButton Back { get; }

    public IReadOnlyList<PostcardStageView> Stages => _stages;

    /// <summary>The index of the selected card.</summary>
    public int Current { get; private set; }

    private float CardDistance => _size + Gap;

    private static float Gap => Measures.Of(32, phone: 10);

    /// <summary>The size of a card if there is enough room.</summary>
    private float PreferredCardSize => _sizes.GetSettings(
        !Measures.IsPhone, Node.Width > Node.Height ? QuorScreenOrientation.Landscape : QuorScreenOrientation.Portrait).PostcardSize;

    public static PostcardStrip Put(Node window)
    {
        var node = new Node("Postcards", window).Stretch();
        var ground = node.Add(new PostcardBackground());
        Node left = new("Left", node), right = new("Right", node);
        var wave = new Node("Wave", node).Stretch().Inset(Edge.Bottom, -6, Measures.Of(62, phone: 52)).Add(new PostcardWave { CatchesInput = false });
        return node.Add(new PostcardStrip(ground, new Node("Cards", node), new Node("Foot", node), left, right, wave));
    }

    /// <summary>Builds all cards.</summary>
    /// <param name="active">The index of the card that is being played; the number of cards if all are completed.</param>
    /// <param name="isWon">Whether the event is won and nothing is left to play.</param>
    public void Show(IReadOnlyList<PostcardStage> stages, PostcardVisualSettings look, (SKColor Top, SKColor Bottom) colors, int active, bool isWon)
    {
        foreach (var old in (Node[])[.. _cards.Children, .. _left.Children, .. _right.Children]) old.DestroyNow();
        _stages.Clear();
        (_sizes, _active, _isWon) = (look.Screen, active, isWon);
        _ground.SetColors(colors.Top, colors.Bottom, look.GroundColor);
        _wave.Color = look.GroundColor;
        AddWaterPicture(_left, look.LeftObject);
        AddWaterPicture(_right, look.RightObject);
        UpdateCardSize();
        // Cards are created at this size and then scaled, so that they look the same at any window size.
        _createdSize = Math.Max(Smallest, PreferredCardSize);
        for (int i = 0; i < stages.Count; i++) _stages.Add(
            PostcardStageView.Put(_cards, stages[i], look.Stamps.ElementAtOrDefault(i), look.Levels, _createdSize));
        Arrange();
    }

    /// <summary>Selects a card. After the last card, the first one follows.</summary>
    public void MoveContentToSlideIndex(int index, bool isAnimated)
    {
        if (_stages.Count == 0) return;
        int before = Current;
        Current = index % _stages.Count;
        for (int i = 0; i < _stages.Count; i++) _stages[i].SetUpAlpha(i == Current, isAnimated);
        _dots.Show(_stages.Count, Current, isAnimated);
        Next.Node.Active = _isWon || Current < _active;
        Play.Node.Active = !_isWon && Current == _active;
        Back.Node.Active = !_isWon && Current > _active;
        _move?.Stop();
        if (isAnimated) _move = _cards.OffsetXTo(-Current * CardDistance, MoveSeconds).Ease(Easing.OutQuad).InRealTime();
        else _cards.Offset = _cards.Offset with { X = -Current * CardDistance };
        if (Current != before) SelectionChanged?.Invoke();
    }

    public void OnDragBegin(Pointer pointer)
    {
        _move?.Stop();
        _dragStart = _cards.Offset.X;
    }

    public void OnDrag(Pointer pointer)
    {
        float way = pointer.In(Node).X - pointer.PressPositionIn(Node).X;
        _cards.Offset = _cards.Offset with { X = _dragStart + way };
    }

    public void OnDragEnd(Pointer pointer)
    {
        float way = _cards.Offset.X - _dragStart;
        // At both ends the cards spring back.
        int next = Math.Clamp(Current - Math.Sign(way), 0, Math.Max(0, _stages.Count - 1));
        if (next != Current) ClickSound.Play();
        MoveContentToSlideIndex(next, isAnimated: true);
    }

    protected override void OnEnable()
    {
        EventScreenFrame.FadeIn(_cards);
        EventScreenFrame.FadeIn(_foot);
    }

    protected override void OnResize()
    {
        if (_stages.Count == 0) return;
        UpdateCardSize();
        Arrange();
    }

    private void UpdateCardSize()
    {
        _size = Math.Max(Smallest, Math.Min(PreferredCardSize, Math.Min(Node.Width - 48, Node.Height * 0.56f)));
        // If three cards almost fit, make them smaller so that none is cut off at the window's edge.
        float third = (Node.Width - 2 * (Gap + Rim)) / 3;
        if (third > _size * 0.9f) _size = Math.Min(_size, third);
    }

    private void Arrange()
    {
        // On tall screens, everything is moved down a little.
        float spare = Math.Max(0, Node.Height - _size - Measures.Of(360, phone: 353)), top = Measures.Of(98, phone: 70) + spare * 0.4f;
        (_cards.Anchor, _cards.Offset) = (new Vector2(0.5f, 1), new Vector2(_cards.Offset.X, -top - _size / 2));
        for (int i = 0; i < _stages.Count; i++) (_stages[i].Node.Offset, _stages[i].Node.Scale) = (
            new Vector2(i * CardDistance, 0), new Vector2(_size / _createdSize));
        _foot.Stretch().Inset(Edge.Top, top + _size + Measures.Of(36, phone: 32), Measures.Of(130, phone: 100));
        _dots.Node.Stretch().Inset(Edge.Top, 0, Measures.Of(24, phone: 20));
        PlaceWaterPictures(top + _size);
        MoveContentToSlideIndex(Current, isAnimated: false);
    }

    /// <summary>Positions the pictures in the water beside the button, or below it on phones, and scales them to the available room.</summary>
    private void PlaceWaterPictures(float cards)
    {
        const float below = 176, rim = 12, smallest = 0.5f;
        float scale = 1;
        if (Measures.IsPhone)
            foreach (var swimmer in (Node[])[.. _left.Children, .. _right.Children])
                scale = Math.Min(scale, Math.Max(smallest, (Node.Height - cards - below) / swimmer.Height));
        foreach (var place in (ReadOnlySpan<Node>)[_left, _right])
        {
            if (place.Children.Count == 0) continue;
            float side = Math.Min(Measures.Of(390, phone: 140), (Node.Width - place.Children[0].Width * scale) / 2 - rim);
            (place.Scale, place.Anchor) = (new Vector2(scale), new Vector2(0.5f, 0));
            // The wave must cover the lower end of the picture, even while it moves up.
            place.Offset = new Vector2(place == _left ? -side : side, Measures.Of(28, phone: 20));
        }
    }

    private static void AddWaterPicture(Node place, Picture? picture)
    {
        if (picture == null) return;
        var node = new Node("Picture", place) { Pivot = new Vector2(0.5f, 0), Size = picture.Size * Measures.Of(0.5f, phone: 0.36f) };
        NightFilter.Darken(node.Add(new Image(picture) { CatchesInput = false }));
        node.Add(new IdleMotion(time => node.Offset = new Vector2(0, 6 * IdleMotion.Wave(time, 3.4f))));
    }
}
