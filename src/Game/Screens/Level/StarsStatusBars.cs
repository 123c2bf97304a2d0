/*
 * Fills the card of a status bar with stars for the differences, and with hearts or a clock. The
 * base bar calls the On... hooks; the stars exist only between OnShow and OnHide, while the lives
 * panel and the clock are created once in Put. DefaultStatusBar inherits the star handling and
 * only switches between clock and hearts.
 */
namespace Twinsight.Game;

/// <summary>A status bar with a star for each difference and a heart for each life.</summary>
public class LivesStatusBar(StatusBarFrame frame, Node starsParent, LivesPanel livesPanel) : BaseStatusBar(frame)
{
    private List<StarObject> _stars = [];

    protected LivesPanel LivesPanel => livesPanel;

    public static LivesStatusBar Put(StatusBarFrame frame)
    {
        var (card, stars) = PutStars(frame);
        return card.Add(new LivesStatusBar(frame, stars, LivesPanel.Put(card)));
    }

    /// <summary>
    /// Lights the first stars up to the count and never turns one off. With five stars, two of them
    /// lit, a count of 3 lights only the third; a count of 7 stops at the fifth.
    /// </summary>
    public sealed override void SetFindObjects(int count, bool useAnimation)
    {
        // Stars that are lit stay lit.
        for (int i = 0; i < Math.Min(count, _stars.Count); i++)
        {
            if (_stars[i].CurrentState != StarObject.StarStates.Off) continue;
            if (useAnimation) _stars[i].LightUp();
            else _stars[i].CurrentState = StarObject.StarStates.On;
        }
    }

    /// <summary>
    /// An index without a star gives the position of the bar itself.
    /// </summary>
    public sealed override Vector2 GetStarPosition(int index) => (_stars.ElementAtOrDefault(index)?.Node ?? Node).Position;

    public sealed override void StarWinAnimationStarPosition(int index, float animationTime) =>
        _stars.ElementAtOrDefault(index)?.StartWinAnimation(animationTime);

    protected static (Node Card, Node Stars) PutStars(StatusBarFrame frame)
    {
        var card = frame.PutCard();
        var stars = new Node("Stars", card).AsRow(Measures.Of(4, phone: 3));
        StatusBarFrame.PutDivider(card);
        return (card, stars);
    }

    protected sealed override void OnShow()
    {
        // Showing the bar again keeps the existing stars and their state.
        if (_stars.Count == 0) _stars = StatusBarHelper.CreateStars(StarsCount, starsParent);
    }

    protected sealed override void OnHide()
    {
        foreach (var star in _stars) star.Node.Destroy();
        // OnShow creates stars only for an empty list, so destroyed ones must not stay in it.
        _stars.Clear();
        livesPanel.Clear();
    }

    protected sealed override void OnCreateLives(int count, int total) => livesPanel.CreateLives(count, total);

    protected sealed override void OnSetLives(int count) => livesPanel.SetLives(count);
}

/// <summary>A status bar with a star for each difference and a clock, for levels with a time limit.</summary>
public sealed class DefaultStatusBar(StatusBarFrame frame, Node starsParent, LivesPanel livesPanel, GameWindowTimer timer)
    : LivesStatusBar(frame, starsParent, livesPanel)
{
    public override GameWindowTimer Timer => timer;

    public static new DefaultStatusBar Put(StatusBarFrame frame)
    {
        var (card, stars) = PutStars(frame);
        return card.Add(new DefaultStatusBar(frame, stars, LivesPanel.Put(card), GameWindowTimer.Put(card)));
    }

    /// <summary>
    /// Clock and hearts share the card, and exactly one of them is active.
    /// </summary>
    protected override void OnSetTimerMode(bool isTimerActive) => (timer.Node.Active, LivesPanel.Node.Active) = (isTimerActive, !isTimerActive);
}
