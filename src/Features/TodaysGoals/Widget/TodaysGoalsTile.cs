/*
 * Shows one tile in three states: goals with a step bar, the secret level, and won. Each state
 * method first calls `ShowWithTitle`, which cancels what the previous state left pending or
 * running, and then sets its own details. Progress is not animated at once: `SetGoalsState` stores
 * an action, and `OnUpdate` starts it when the tile's group is fully opaque.
 */
namespace Twinsight.TodaysGoals;

/// <summary>The tile of today's goals after a completed level. It shows a step for each goal, then the secret level, and finally that it is won.</summary>
public sealed class TodaysGoalsTile : Component, ITodaysGoalsView
{
    private const float Seconds = 0.8f, Pause = 0.5f;

    private readonly Tile _tile;
    private readonly Group _host;
    /// <summary>
    /// While true, the timer leaves the note alone, so that it can't overwrite the "completed"
    /// text.
    /// </summary>
    private bool _isWon;
    private Sequence? _animation;
    private Action? _pendingAnimation;

    private TodaysGoalsTile(Tile tile) => (_tile, _host) = (tile, tile.Node.GetOrAdd<Group>());

    public SimpleButton? Button => _tile.Button;

    public TimeSpan TimeLeft
    {
        set
        {
            if (!_isWon) _tile.Note.SetText(Words.Format("um_tg_banner_timer", (int)value.TotalHours, value.Minutes));
        }
    }

    /// <summary>
    /// A waiting animation counts as moving too, so callers don't treat the tile as settled before
    /// the window has faded in.
    /// </summary>
    public bool IsMoving => Node.Active && (_pendingAnimation != null || _animation is { IsActive: true });

    public static TodaysGoalsTile Put(Node row)
    {
        var face = ButtonColors.Card.In(TgThemeColorsKey.tg_banner_back_win, TgThemeColorsKey.tg_goal_shadow_win);
        var tile = Tile.Put(row, "Todays goals", "gift-color", ButtonColors.Violet.In(TgThemeColorsKey.tg_goal_progress_text_win),
            track: TgThemeColorsKey.tg_goal_back_win, face: face);
        tile.Note.In(TgThemeColorsKey.tg_timer_win);
        return tile.Node.Add(new TodaysGoalsTile(tile));
    }

    public void Hide()
    {
        _pendingAnimation = null;
        Node.Active = false;
    }

    public void SetGoalsState(TodaysGoalsWidgetModel model, bool animated, Action onOpen)
    {
        ShowWithTitle("um_tg_banner_title", hasSteps: true);
        // Both ends are computed now and captured, so marking the progress as shown can't change
        // the range of the tween below.
        float before = CountSteps(model, static goal => goal.PreviousValue), now = CountSteps(model, static goal => goal.Value);
        (_tile.Steps.Steps, _tile.Steps.Value) = (model.Goals.Count, before);
        if (!model.IsNeedAnimation) return;
        _pendingAnimation = () =>
        {
            model.MarkProgressAsShown();
            _animation = new Sequence(this).Append(Tween.Value(before, now, Seconds, value => _tile.Steps.Value = value, this).Ease(Easing.OutCubic));
            // The secret level follows only when the goals are completed, 1.3 seconds after the
            // start: 0.8 for the bar and 0.5 of pause.
            if (model.IsCompletedGoals) _animation.Interval(Pause).Call(onOpen);
        };
    }

    public void SetSecretLevelState(int won, int count, bool isBegun, bool animated, bool afterGoals)
    {
        ShowWithTitle(NameOf(won, count), hasSteps: false);
        if (afterGoals) Node.PunchScale(new Vector2(0.06f), 0.4, vibrations: 0);
    }

    public void SetCompletedState(int won, int count, bool animated)
    {
        ShowWithTitle(NameOf(won, count), hasSteps: false);
        // Must follow `ShowWithTitle`, which resets the flag.
        _isWon = true;
        _tile.Note.SetText("um_tg_completed");
    }

    /// <summary>Starts the animation when the surrounding window has faded in.</summary>
    protected override void OnUpdate()
    {
        if (_pendingAnimation is not { } next || _host.Alpha < 1) return;
        // Cleared before the call, so the action runs once and anything it schedules itself is
        // kept.
        _pendingAnimation = null;
        next();
    }

    private static Words NameOf(int won, int count) => count > 1 ? Words.Format("um_tg_secret_levels", won, count) : "um_tg_secret_level";

    /// <summary>Returns the number of reached goals, plus the completed part of the goal that is closest.</summary>
    private static float CountSteps(TodaysGoalsWidgetModel model, Func<TodaysGoalsUiGoalModel, int> done)
    {
        // Goals at 5/5, 3/4 and 1/2 give 1 + 0.75 = 1.75 steps; the 1/2 adds nothing, as only the
        // largest unfinished part counts.
        float reached = 0, nearest = 0;
        foreach (var goal in model.Goals)
        {
            float part = (float)done(goal) / goal.Goal;
            if (part >= 1) reached++;
            else nearest = Math.Max(nearest, part);
        }
        return reached + nearest;
    }

    private void ShowWithTitle(Words title, bool hasSteps)
    {
        (_pendingAnimation, _isWon) = (null, false);
        // Without this, a tween still running could move the bar or open the secret level after
        // the state has changed.
        _animation?.Stop();
        Node.Active = true;
        _tile.Title.SetText(title);
        _tile.Title.In(hasSteps ? TgThemeColorsKey.tg_title_win : TgThemeColorsKey.tg_secret_level_title_win);
        _tile.HasSteps = hasSteps;
    }
}
