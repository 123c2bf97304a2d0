/*
 * Runs one tab in two phases: on focus it fills the podium and the rows with the player's place
 * from the last visit, and on subscribing it starts the move to the current place and reports the
 * visit. The view objects are built at the first focus, so focus has to come before subscribing.
 * Later event updates and the end of the event wait in one shared routine until the rows stand
 * still, so that they don't cut a running move short.
 */
namespace Twinsight.Slots;

/// <summary>The tab with the leaderboard, and the medals that can be won above it.</summary>
public sealed class SlotsTabLeaderboard(bool isCompact) : SlotsTabBase
{
    private const float CardWidth = 560;

    // Set when the tab is first opened, before any other use.
    private Podium _podium = null!;
    private LeaderboardView _leaderboard = null!;
    private Node _card = null!;
    /// <summary>
    /// The update or final scroll that waits for the animation. Starting one stops the other, so at
    /// most one is pending.
    /// </summary>
    private Routine? _waiting;

    /// <summary>Raised when the player has opened the tab.</summary>
    public event Action? OnTabOpened;

    public override bool CanOpenTab => Slots.EventController is { HasEvent: true, CurrentEvent.Leaderboard: not null };

    private SlotEvent? Current => Slots.EventController.CurrentEvent;

    // The distance from the tab's upper edge to the card.
    private float CardTop => isCompact ? 130 : 186;

    public override void BeforeFocus()
    {
        base.BeforeFocus();
        if (_card == null) Build();
        if (Current is not { Leaderboard: { } leaderboard } current) return;
        _podium.Show(current.AvailableTrophies);
        // The later calls that refill the rows don't pass the medals again, but use this config.
        _leaderboard.Init(new PlayerEntryConfig(current.AvailableTrophies), current.VisitedPlayerRank, leaderboard);
    }

    public override void AfterUnfocus()
    {
        // The tab may lose focus without having been built.
        if (_card != null) _leaderboard.HideLeaderboard();
        base.AfterUnfocus();
    }

    public override void ProceedEventFinished(Action action)
    {
        _waiting?.Stop();
        _waiting = Run(CallAfterAnimation(() => ShowFinalPlace(action)));
    }

    protected override void OnSubscribe()
    {
        // Subscribe before showing the rows, because ShowLeaderboard changes the animating state
        // during the call.
        _leaderboard.OnParticles += OnParticlesRequired;
        _leaderboard.OnAnimatingStateChanged += OnAnimatingStateChanged;
        if (Current is { Leaderboard: { } leaderboard } current)
        {
            _leaderboard.ShowLeaderboard(current.VisitedPlayerRank, leaderboard);
            current.OnLeaderboardVisited();
        }
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        OnTabOpened?.Invoke();
    }

    protected override void OnUnsubscribe()
    {
        _leaderboard.OnParticles -= OnParticlesRequired;
        _leaderboard.OnAnimatingStateChanged -= OnAnimatingStateChanged;
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
    }

    protected override void OnResize() => Arrange();

    protected override void OnDestroy()
    {
        if (IsSubscribed) OnUnsubscribe();
    }

    private void Build()
    {
        var rays = SlotsColors.PutRays(Node).Node;
        (rays.Anchor, rays.Offset) = (new Vector2(0.5f, 1), new Vector2(0, -CardTop + 106));
        _podium = Podium.Put(Node, CardTop, hasFriends: !isCompact, scale: isCompact ? 0.78f : 1);
        _card = new Node("Card", Node);
        // Only the upper corners of the card are visible.
        Cards.Card(_card).In(SlotsThemeKeyColor.slots_leaderboard_bg).Node.Stretch(0, 0, 0, -40);
        _leaderboard = LeaderboardView.Put(new Node("Rows", _card).Stretch(-LeaderboardView.SideOverhang, 0, -LeaderboardView.SideOverhang));
        Arrange();
    }

    private void Arrange()
    {
        if (_card == null) return;
        _card.Stretch(0, CardTop);
        (_card.AnchorMin, _card.AnchorMax) = (new Vector2(0.5f, 0), new Vector2(0.5f, 1));
        // Leaves 16 on each side of a narrow tab: a width of 400 gives a card of 368, and from 592
        // on it stays at 560.
        _card.Width = Math.Min(CardWidth, Node.Width - 32);
    }

    private void OnEventUpdated()
    {
        if (Current == null) return;
        _waiting?.Stop();
        _waiting = Run(CallAfterAnimation(() =>
        {
            // The event may have changed during the wait, so it is read again here.
            if (Current is not { Leaderboard: { } leaderboard } current) return;
            _leaderboard.OnLeaderboardUpdated(current.VisitedPlayerRank, leaderboard);
            current.OnLeaderboardVisited();
        }));
    }

    private IEnumerator<Wait> CallAfterAnimation(Action action)
    {
        while (_leaderboard.Animating) yield return Wait.NextFrame;
        action();
    }

    /// <summary>Scrolls to the player's final place, then runs the action.</summary>
    private void ShowFinalPlace(Action action)
    {
        // The final rows may have been received during an animation.
        if (Current?.Leaderboard is { } last) _leaderboard.OnLeaderboardUpdated(oldRank: -1, last);
        // The refill with -1 starts no move, so the next change is the start of the scroll, which
        // CallWhenStill ignores. The delay makes sure that an animation runs even if the row is
        // already in the centre, so its end always triggers the action.
        _leaderboard.OnAnimatingStateChanged += CallWhenStill;
        _leaderboard.ScrollToPlayer(isFirst: true, delayOnComplete: true);

        void CallWhenStill()
        {
            if (_leaderboard.Animating) return;
            // Unsubscribe first, so that later animations don't run the action again.
            _leaderboard.OnAnimatingStateChanged -= CallWhenStill;
            action();
        }
    }

    private void OnAnimatingStateChanged() => SlotsUiController.EnableAutorotation(!_leaderboard.Animating);

    private void OnParticlesRequired(Node row)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var end = new Node("Sparks", row) { Anchor = new Vector2(0.5f + side * 0.42f, 0.5f) };
            // The row is destroyed when its move ends, so the sparks have to hang on the tab to
            // outlive it.
            end.MoveTo(Node);
            end.Add(new Particles(ParticleEffects.Popper(Confetti.Colors) with { MaxCount = 36, Burst = 36, Speed = new(260, 760) }));
            Tween.Call(5, end.Destroy, end);
        }
    }
}
