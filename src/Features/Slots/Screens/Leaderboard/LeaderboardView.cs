namespace Twinsight.Slots;

/// <summary>The leaderboard. It first shows the player's last known place, then animates the move to the new one.</summary>
public sealed class LeaderboardView : Component
{
    /// <summary>How far the list extends beyond the card on both sides, because the player's own row does.</summary>
    internal const float SideOverhang = 34;

    private const float Top = 8, Bottom = 40, ShadowHeight = 22;
    private const float ScrollSeconds = 1, LiftSeconds = 0.5f, LiftScale = 1.02f, SeenSeconds = 1;
    private const float ShadowSeconds = 1, FadeSeconds = 0.25f;

    private readonly RecyclingList _list;
    private readonly LeaderboardRows _rows;
    private readonly Group _shadows;
    private readonly Template _movingRow = new("Traveller", static node => LeaderboardPlayerEntryView.Build(node, SideOverhang));
    private Sequence? _animation;
    private float _shadowSecondsLeft;
    private bool _isOpen;

    private LeaderboardView(RecyclingList list, LeaderboardRows rows, Group shadows) => (_list, _rows, _shadows) = (list, rows, shadows);

    /// <summary>Raised with the player's row when the player has moved up.</summary>
    public event Action<Node>? OnParticles;

    /// <summary>Raised when <see cref="Animating"/> has changed.</summary>
    public event Action? OnAnimatingStateChanged;

    /// <summary>Whether rows are being animated. The player can't scroll in that time.</summary>
    public bool Animating { get; private set; }

    /// <summary>Adds the leaderboard to a node that is wider than the card by <see cref="SideOverhang"/> on both sides.</summary>
    internal static LeaderboardView Put(Node place)
    {
        var rows = new LeaderboardRows(SideOverhang);
        var list = new Node("List", place).Stretch().Add(new RecyclingList { IsAlignedToEntries = true });
        (list.Padding, list.Source) = (new Padding(0, Top, 0, Bottom), rows);
        var shadows = new Node("Shadows", place).Stretch(SideOverhang, 0, SideOverhang).Add(new Group { Alpha = 0, CatchesInput = false });
        foreach (var edge in (ReadOnlySpan<Edge>)[Edge.Top, Edge.Bottom])
            new Node("Shadow", shadows.Node).Stretch().Inset(edge, 0, ShadowHeight).Add(new Plate { CatchesInput = false })
                .Themed(plate => plate.Fill = new Gradient(Tones.Shade, Tones.Shade.WithAlpha(0), Angle: edge == Edge.Top ? 180 : 0));
        // Rows that are scrolled out fade at the upper edge of the card.
        var topEdge = new Node("Top edge", place) { Index = 1 }.Stretch(SideOverhang, 0, SideOverhang).Inset(Edge.Top, 0, ShadowHeight);
        new Node("Fade", topEdge).Stretch().Add(new Plate { Radius = 24, CatchesInput = false })
            .Themed(static plate =>
            {
                var card = Tones.Of(SlotsThemeKeyColor.slots_leaderboard_bg);
                plate.Fill = new Gradient(card, card.WithAlpha(0));
            });
        var fade = topEdge.Add(new Group());
        list.Moved += () => fade.Alpha = Math.Clamp(list.Area.Scrolled.Y / ShadowHeight, 0, 1);
        return place.Add(new LeaderboardView(list, rows, shadows));
    }

    /// <summary>Fills the leaderboard, with the player at the place from the last visit.</summary>
    /// <param name="oldRank">The player's place at the last visit, from 0; -1 on the first visit.</param>
    public void Init(PlayerEntryConfig config, int oldRank, LeaderboardData leaderboard)
    {
        _rows.SetConfig(config);
        FillLeaderboardData(oldRank, leaderboard);
        if (oldRank < 0) _list.Position = 0;
        else JumpToPlayer();
    }

    /// <summary>Moves the player's row to its new place. On the first visit, scrolls to the row instead.</summary>
    public void ShowLeaderboard(int oldRank, LeaderboardData leaderboard)
    {
        FillLeaderboardData(oldRank, leaderboard);
        ScrollToPlayer(isFirst: oldRank < 0, delayOnComplete: false);
        _isOpen = true;
    }

    /// <summary>Shows updated rows.</summary>
    public void OnLeaderboardUpdated(int oldRank, LeaderboardData leaderboard)
    {
        FillLeaderboardData(oldRank, leaderboard);
        if (_rows.IsMoving) ScrollToPlayer(isFirst: false, delayOnComplete: false);
    }

    /// <param name="isFirst">Whether to only scroll until the player's row is in the centre.</param>
    /// <param name="delayOnComplete">Whether to pause at the end, so that the player can see the row.</param>
    public void ScrollToPlayer(bool isFirst, bool delayOnComplete)
    {
        Complete();
        SetScrollAnimating(true);
        if (isFirst) ProceedFirstVisit(delayOnComplete);
        else if (_rows.IsMoving) ProceedVisit();
        else
        {
            JumpToPlayer();
            SetScrollAnimating(false);
        }
    }

    public void HideLeaderboard()
    {
        Complete();
        _isOpen = false;
        _shadowSecondsLeft = _shadows.Alpha = 0;
    }

    protected override void OnCreate() => _list.Moved += () =>
    {
        if (_isOpen && !Animating) ShowShadows();
    };

    protected override void OnUpdate()
    {
        if (_shadowSecondsLeft <= 0) return;
        _shadowSecondsLeft -= App.Current.Clock.Delta;
        if (_shadowSecondsLeft <= 0) _shadows.AlphaTo(0, FadeSeconds);
    }

    private void ShowShadows()
    {
        if (_shadowSecondsLeft <= 0)
        {
            App.Current.Tweens.Stop(_shadows);
            _shadows.AlphaTo(1, FadeSeconds);
        }
        _shadowSecondsLeft = ShadowSeconds;
    }

    private void FillLeaderboardData(int oldRank, LeaderboardData leaderboard)
    {
        Complete();
        _rows.Set(leaderboard.data, oldRank);
        _list.Reload();
    }

    private void Complete() => UiTweenUtils.SafeKill(_animation, complete: true);

    private void JumpToPlayer() => _list.JumpTo(_rows.PlayerRowIndex, 0.5f);

    private void SetScrollAnimating(bool isAnimating)
    {
        if (Animating == isAnimating) return;
        Animating = isAnimating;
        _list.Area.Stop();
        _list.Area.Enabled = !isAnimating;
        OnAnimatingStateChanged?.Invoke();
    }

    private void ProceedFirstVisit(bool delayOnComplete)
    {
        float from = _list.Area.Scrolled.Y, to = _list.PlaceOf(_rows.PlayerRowIndex, 0.5f);
        bool isThere = MathF.Abs(to - from) < 1;
        if (isThere && !delayOnComplete)
        {
            SetScrollAnimating(false);
            return;
        }
        _animation = new Sequence(this);
        if (!isThere) _animation.Append(Tween.Value(from, to, ScrollSeconds, ScrollTo, this).Ease(Easing.InOutQuad));
        if (delayOnComplete) _animation.Interval(SeenSeconds);
        _animation.OnEnd(() => SetScrollAnimating(false));
    }

    /// <summary>Lifts the player's row out of the list, moves it while the others make room, and puts it down.</summary>
    private void ProceedVisit()
    {
        JumpToPlayer();
        var node = _movingRow.Create(Node);
        var view = node.Get<LeaderboardPlayerEntryView>()!; // created by the template
        bool hasClimbed = _rows.PlayerRank < _rows.OldRank;
        float scrolled = _list.Area.Scrolled.Y, height = LeaderboardPlayerEntryView.Height;
        float target = Math.Clamp(Top + height * (_rows.PlayerRank + 0.5f) - Node.Height / 2, 0, _list.Area.Range.Y);
        if (target < _list.Area.Range.Y) target = _list.SnapToEntry(target);
        node.Stretch().Inset(Edge.Top, Top + height * _rows.OldRank - scrolled, height);
        _rows.ShowPlayer(view, isNew: false);
        _rows.HidePlayerRow();
        _list.Reload();
        _animation = new Sequence(this);
        _animation.Append(node.ScaleTo(LiftScale, LiftSeconds))
            .Append(Tween.Value(0, 1, ScrollSeconds, part =>
            {
                _rows.SetMoveProgress(part);
                _list.Reload();
                ScrollTo(float.Lerp(scrolled, target, part));
            }, this).Ease(Easing.InOutQuad))
            .Join(node.OffsetYTo(-(Top + height * (_rows.PlayerRank + 0.5f) - target), ScrollSeconds).Ease(Easing.InOutQuad))
            .Append(node.ScaleTo(1, LiftSeconds))
            .Call(LiftSeconds + ScrollSeconds * 0.25f, _rows.ShowNewPlaces)
            .Call(LiftSeconds + ScrollSeconds * 0.9f, () => _rows.ShowPlayer(view, isNew: true))
            .Call(LiftSeconds * 2 + ScrollSeconds, () =>
            {
                if (hasClimbed) OnParticles?.Invoke(node);
            })
            .OnEnd(() =>
            {
                node.DestroyNow();
                _rows.EndMove();
                _list.Reload();
                SetScrollAnimating(false);
            });
    }

    private void ScrollTo(float distance) => _list.Area.Scrolled = new Vector2(0, distance);
}
