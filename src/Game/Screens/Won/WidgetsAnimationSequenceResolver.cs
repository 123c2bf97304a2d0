namespace Twinsight.Game;

/// <summary>Decides when each part of the win page appears: from top to bottom within a moment, or one after the other if the page has to scroll.</summary>
public sealed class WidgetsAnimationSequenceResolver
{
    /// <summary>The seconds in which each part fades in, and the delay between two parts.</summary>
    public const float FadeInSeconds = 0.3f, StepSeconds = 0.06f;

    private const float UsualComboDuration = 1.5f;

    private static readonly PerApp<Plan> Plans = new();

    public WidgetsAnimationSequenceResolver(GameController gameController) => Current.Game = gameController;

    public enum WidgetType { Any, ComboProgress, TodaysGoals, Progress, Slots }

    /// <summary>Whether everything appears at once, for pictures of screens. The option <c>--screenshots</c> doesn't need this.</summary>
    public static bool IsScreenCastMode
    {
        get => Current.IsScreenCastMode;
        set => Current.IsScreenCastMode = value;
    }

    /// <summary>Whether the whole page is visible without scrolling.</summary>
    public static bool IsAllInView
    {
        get => Current.IsAllInView;
        set => Current.IsAllInView = value;
    }

    private static Plan Current => Plans.Value ??= new Plan();

    /// <summary>Pauses an animation of the page until the level's picture has arrived there.</summary>
    public static Tween PauseUntilArrival(Tween tween)
    {
        if (FlyingPrint.Current == null) return tween;
        tween.Pause();
        Current.PausedTweens.Add(tween);
        return tween;
    }

    /// <summary>Continues the paused animations, because the picture has arrived or none will come.</summary>
    public static void ResumeAnimations()
    {
        foreach (var tween in Current.PausedTweens) tween.Resume();
        Current.PausedTweens.Clear();
    }

    /// <summary>Returns the seconds in which a widget fades in, and the delay before that, counted from the arrival of the picture.</summary>
    public static (float Duration, float Delay) GetAnimationConfig(WidgetType type)
    {
        if (IsScreenCastMode) return (0, 0);
        // The title and the place come first.
        if (IsAllInView) return (FadeInSeconds, StepSeconds * (type == WidgetType.ComboProgress ? 2 : 3));
        return (FadeInSeconds, type == WidgetType.ComboProgress ? FadeInSeconds : DelayTime(type, Current.Game?.Mode ?? GameModeType.Default));
    }

    public static float DelayTime(WidgetType type, GameModeType gameModeType)
    {
        var plan = Current;
        var mode = GameMode.Of(gameModeType) as BaseGameModeStartegy;
        switch (type)
        {
            case WidgetType.Slots:
                float combo = plan.ComboDuration > 0 ? plan.ComboDuration : UsualComboDuration;
                bool hasCombo = ComboHelper.IsEnabled && mode is { ShouldWaitForCombo: true };
                return (hasCombo ? combo : 0) + (plan.SlotsState && mode is not { IsTutorial: true } ? FadeInSeconds : 0);
            case WidgetType.TodaysGoals:
                // In a level that was played for the goals, the goals take the place of the coins.
                bool hasOwnPlace = plan.GoalsState && mode is not { WinWindow: WinWindowKind.TodaysGoals };
                return DelayTime(WidgetType.Slots, gameModeType) + (hasOwnPlace ? FadeInSeconds : 0);
            case WidgetType.Progress:
                return DelayTime(WidgetType.TodaysGoals, gameModeType) + (plan.GoalsState ? FadeInSeconds : 0);
            default:
                return 0;
        }
    }

    /// <summary>Sets the duration of the combo bar's animation.</summary>
    public static void SetComboAnimationDuration(float duration) => Current.ComboDuration = duration;

    /// <summary>Sets whether the tournament will be shown.</summary>
    public static void SetSlotsWidgetState(bool state) => Current.SlotsState = state;

    /// <summary>Sets whether today's goals will be shown.</summary>
    public static void SetGoalsWidgetState(bool state) => Current.GoalsState = state;

    private sealed class Plan
    {
        public GameController? Game { get; set; }

        public List<Tween> PausedTweens { get; } = [];

        public float ComboDuration { get; set; } = -1;

        public bool SlotsState { get; set; }

        public bool GoalsState { get; set; }

        public bool IsScreenCastMode { get; set; }

        public bool IsAllInView { get; set; }
    }
}
