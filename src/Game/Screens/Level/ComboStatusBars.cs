/*
 * Builds and drives the level status bars that count finds as a number, combined with lives, a
 * combo or a clock. Each static Put fills one card of the frame piece by piece, with dividers
 * between, then attaches the bar to that card as a component. The base class sends finds to the
 * shared counter, and the subclasses pass lives, points and time on to their own widgets.
 */
namespace Twinsight.Game;

/// <summary>The base of the status bars that show finds as a number, which leaves more room than stars.</summary>
public abstract class ComboBaseStatusBar(StatusBarFrame frame, ComboDifferencesCounter diffCounter) : BaseStatusBar(frame)
{
    public sealed override void SetFindObjects(int count, bool useAnimation)
    {
        // StarsCount goes along as the total, so the bar must know the level's number of finds
        // before the first call.
        diffCounter.Set(count, StarsCount, useAnimation);
        if (!useAnimation) OnRestore();
    }

    /// <summary>
    /// The index is ignored because there is one icon for all finds: the stars of find 1 and find 5
    /// fly to the same place.
    /// </summary>
    public sealed override Vector2 GetStarPosition(int index) => diffCounter.Icon.Node.Position;

    public sealed override void StarWinAnimationStarPosition(int index, float animationTime) => diffCounter.Pulse();

    /// <summary>
    /// Goes straight to the counter instead of through SetFindObjects, so the empty start does not
    /// trigger OnRestore.
    /// </summary>
    protected override void OnInit() => diffCounter.Set(0, StarsCount, withAnimation: false);

    /// <summary>Called when the finds from before an interruption have been restored.</summary>
    protected virtual void OnRestore() { }
}

/// <summary>A status bar with finds and lives.</summary>
public class ComboLivesStatusBar(StatusBarFrame frame, ComboDifferencesCounter diffCounter, ComboLivesCounter livesCounter)
    : ComboBaseStatusBar(frame, diffCounter)
{
    public static ComboLivesStatusBar Put(StatusBarFrame frame)
    {
        var card = frame.PutCard();
        var found = ComboDifferencesCounter.Put(card);
        StatusBarFrame.PutDivider(card);
        return card.Add(new ComboLivesStatusBar(frame, found, ComboLivesCounter.Put(card)));
    }

    protected sealed override void OnCreateLives(int count, int total) => livesCounter.Set(count, withAnimation: false);

    protected sealed override void OnSetLives(int count) => livesCounter.Set(count, withAnimation: true);
}

/// <summary>A status bar with finds, lives and the combo.</summary>
public sealed class ComboProgressStatusBar(
    StatusBarFrame frame, ComboDifferencesCounter diffCounter, ComboLivesCounter livesCounter, ComboGameProgressbar progressbar)
    : ComboLivesStatusBar(frame, diffCounter, livesCounter)
{
    public override int ComboPoints => progressbar.Points;

    public override int ComboPointsMultiplier => progressbar.Multiplier;

    /// <summary>
    /// Hides the inherited factory; calling Put on ComboLivesStatusBar gives a bar without the
    /// combo.
    /// </summary>
    public static new ComboProgressStatusBar Put(StatusBarFrame frame)
    {
        var card = frame.PutCard();
        var found = ComboDifferencesCounter.Put(card);
        StatusBarFrame.PutDivider(card);
        var lives = ComboLivesCounter.Put(card);
        StatusBarFrame.PutDivider(card);
        return card.Add(new ComboProgressStatusBar(frame, found, lives, ComboGameProgressbar.Put(card)));
    }

    public override void SubscribeToCombo(IComboEventsReciever events) => progressbar.Init(events);

    public override void FlyNewPoints(FlyingStars flyingStars, Vector2 from) => progressbar.FlyNewPoints(flyingStars, from);

    /// <summary>
    /// Restored finds send no medals to the combo, so the score has to be shown directly.
    /// </summary>
    protected override void OnRestore() => progressbar.ShowCurrentScore();
}

/// <summary>A status bar with finds and a clock.</summary>
public sealed class ComboTimerStatusBar(StatusBarFrame frame, ComboDifferencesCounter diffCounter, GameWindowTimer timer)
    : ComboBaseStatusBar(frame, diffCounter)
{
    /// <summary>
    /// GameWindowView also checks this for null: a bar with a clock stays visible during the
    /// opening of the first level.
    /// </summary>
    public override GameWindowTimer Timer => timer;

    public static ComboTimerStatusBar Put(StatusBarFrame frame)
    {
        var card = frame.PutCard();
        var found = ComboDifferencesCounter.Put(card);
        StatusBarFrame.PutDivider(card);
        return card.Add(new ComboTimerStatusBar(frame, found, GameWindowTimer.Put(card)));
    }
}
