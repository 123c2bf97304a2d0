/*
 * Joins the event's data to the strip of postcards: ShowEvent turns stages and levels into cards,
 * finds the one to play, and either moves to a card or celebrates a reward first. The strip
 * reports a change of card and the letters report clicks; both lead to the level preview, which is
 * attached to SelectedLevelView. ShowEvent rebuilds the cards, so OnSubscribe connects only the
 * letters that the latest strip.Show has created.
 */
using Quorvane.Extensions;

namespace Twinsight.LiveOps;

/// <summary>The screen of an event with postcards. One card is played at a time, with its levels in any order.</summary>
public sealed class PostcardScreenVc(EventScreenFrame frame, PostcardStrip strip) : LiveOpsEventScreenBase(frame)
{
    private const float CelebrationSeconds = 2, ConfettiSeconds = 9;

    protected override LiveOpsLevel? CurrentLevel => SelectedLevelView?.Level;

    private PostcardLevelView? SelectedLevelView
    {
        get;
        set
        {
            // strip.Show destroys the old letters before a new one is selected, so the previous
            // one may be gone.
            if (field is { IsDestroyed: false }) field.Select(false);
            field = value;
            value?.Select(true);
        }
    }

    public static PostcardScreenVc Build(Node window)
    {
        var strip = PostcardStrip.Put(window);
        return new PostcardScreenVc(EventScreenFrame.Put(window), strip);
    }

    protected override void OnInit() => strip.SelectionChanged += UpdatePreview;

    protected override void ShowEvent()
    {
        PreviewController?.HideAnimation(isAnimated: false);
        var implementation = Event.Implementation;
        // A stage without levels becomes an empty card. All is true for it, so it counts as
        // completed and is skipped below.
        var cards = Enumerable.Range(0, implementation.StagesCount).Select(stage => implementation.GetLevels(stage) ?? []).ToArray();
        // With eventStage 1 and card 1 already done, active becomes 2. It equals cards.Length when
        // nothing is left to play, so it must be checked before it is used as an index.
        int eventStage = Event.Progress.EventStage, active = eventStage;
        // Skip cards that were completed in the meantime.
        while (active < cards.Length && cards[active].All(IsDone)) active++;
        // Awards are counted from 1, stages from 0.
        strip.Show([.. cards.Select((levels, stage) => new PostcardStage(
            Controller.GetCustomAward(stage + 1), levels,
            stage == active ? StageState.Playing : levels.All(IsDone) ? StageState.Complete : StageState.Locked))],
            Event.BundleData?.Postcards ?? new PostcardVisualSettings(), Controller.GetMainColors(), active, Event.State == LiveOpsEventState.Won);
        // After a win, the letter flies away and shows the picture below it.
        if (Settings.OpenPlacement == LiveOpsScreenPlacement.WinScreen && Event.LastCompletedLevel is { } won)
            strip.Stages.SelectMany(static stage => stage.Letters).FirstOrDefault(letter => letter.Level == won)?.FlyAway();
        SelectedLevelView = active < cards.Length ? strip.Stages[active].Letters.FirstOrDefault(static letter => !IsDone(letter.Level)) : null;
        if (Event.Progress.NotVisitedReward == null)
        {
            // A remembered page wins; otherwise the playing card is shown, or the last one when
            // all are completed.
            strip.MoveContentToSlideIndex(Settings.CurrentPage >= 0 ? Settings.CurrentPage : Math.Min(active, cards.Length - 1), isAnimated: false);
            return;
        }
        // Most rewards are for a completed card, but some are given in the middle of one.
        bool isInMiddle = eventStage < cards.Length && cards[eventStage].Any(IsDone);
        // With eventStage 2, the reward belongs to card 1 if card 2 is untouched, and to card 2 if
        // one of its levels is done.
        ShowRewardAnimation(Math.Clamp(isInMiddle ? eventStage : eventStage - 1, 0, cards.Length - 1), active);
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        strip.Play.Subscribe(OnPlayButtonClick);
        strip.Next.Subscribe(() => strip.MoveContentToSlideIndex(strip.Current + 1, isAnimated: true));
        // The number of cards before the playing one is its index.
        strip.Back.Subscribe(() =>
            strip.MoveContentToSlideIndex(strip.Stages.TakeWhile(static stage => stage.State != StageState.Playing).Count(), isAnimated: true));
        foreach (var letter in strip.Stages.SelectMany(static stage => stage.Letters)) letter.Button.Subscribe(OnLevelClick, letter);
    }

    protected override void HideLogic(Action? onComplete)
    {
        if (!IsAwaitHide) AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.play);
        base.HideLogic(onComplete);
    }

    protected override void ShowPreview()
    {
        // The test for a selected letter comes before the indexing: without cards there is no
        // letter, and Stages[Current] would fail.
        if (!Event.IsLevelPreview || SelectedLevelView == null || strip.Stages[strip.Current].State != StageState.Playing) return;
        if (Controller.GetLevelPreview(SelectedLevelView.Level) is not { } picture) return;
        if (PreviewController == null)
        {
            PreviewController = LiveOpsLevelPreviewController.Put(strip.Node);
            // Clicked stays subscribed while a popup covers the screen.
            PreviewController.Button.Button.Clicked += OnPlayButtonClick;
        }
        PreviewController.SetData(SelectedLevelView.Node, picture);
        PreviewController.ShowAnimation(isAnimated: true);
    }

    private static bool IsDone(LiveOpsLevel level) => level.State == LiveOpsLevelState.Complete;

    /// <summary>
    /// The pause lasts from the next frame until the card's jump of 0.83 seconds and the 2 seconds
    /// after it are over. Only the callback given to StartWinAnimation resumes the screen and opens
    /// the reward, so that callback must be called.
    /// </summary>
    private void ShowRewardAnimation(int card, int active)
    {
        strip.MoveContentToSlideIndex(card, isAnimated: false);
        LiveOpsContext.Require<LiveOpsSoundManager>().RequestSound(AudioPlacement.TrophySound);
        this.DelayFrames(() =>
        {
            Pause();
            var confetti = Confetti.Put(Node);
            Tween.Call(ConfettiSeconds, confetti.Node.Destroy, confetti);
            strip.Stages[card].StartWinAnimation(() => Tween.Call(CelebrationSeconds, () =>
            {
                Resume();
                OpenReward(() => OnRewardTaken(active));
            }, this).InRealTime());
        }, 1);
    }

    private void OnRewardTaken(int active)
    {
        if (Event.State == LiveOpsEventState.Won || CheckEventLost(showMethod: true)) return;
        strip.MoveContentToSlideIndex(active, isAnimated: true);
    }

    /// <summary>Shows the preview only while the card that is being played is selected.</summary>
    private void UpdatePreview()
    {
        if (strip.Stages[strip.Current].State != StageState.Playing) PreviewController?.HideAnimation(isAnimated: true);
        else if (IsSubscribed) ShowPreview();
    }

    private void OnPlayButtonClick()
    {
        if (SelectedLevelView != null) Play(SelectedLevelView.Level);
    }

    private void OnLevelClick(PostcardLevelView letter)
    {
        // A second click on the selected letter closes its preview; a click while the preview is
        // hidden shows it again.
        if (letter == SelectedLevelView && PreviewController?.IsShown == true)
        {
            PreviewController.HideAnimation(isAnimated: true);
            return;
        }
        SelectedLevelView = letter;
        ShowPreview();
    }
}
