namespace Twinsight.Game;

/// <summary>
/// Says when each part of the page of a won level appears: within a moment from top to bottom, or one after
/// another where the player has to be led along a page that is higher than the window.
/// </summary>
public sealed class WidgetsAnimationSequenceResolver
{
    /// <summary>In which each part fades in, and how much later than the one above it.</summary>
    public const float FadeInSeconds = 0.3f, StepSeconds = 0.06f;

    private const float UsualComboDuration = 1.5f;

    private static readonly PerApp<Plan> Known = new();

    public WidgetsAnimationSequenceResolver(GameController gameController) => Current.Game = gameController;

    public enum WidgetType { Any, ComboProgress, TodaysGoals, Progress, Slots }

    /// <summary>Everything is there at once, for pictures of screens. Those of <c>--screenshots</c> do without it.</summary>
    public static bool IsScreenCastMode
    {
        get => Current.IsScreenCastMode;
        set => Current.IsScreenCastMode = value;
    }

    /// <summary>Whether the whole page is in view.</summary>
    public static bool IsAllInView
    {
        get => Current.IsAllInView;
        set => Current.IsAllInView = value;
    }

    private static Plan Current => Known.Value ??= new Plan();

    /// <summary>Holds up what is to be seen on the page until the picture has arrived there, however long that takes.</summary>
    public static Tween AfterArrival(Tween tween)
    {
        if (FlyingPrint.Current == null) return tween;
        tween.Pause();
        Current.Held.Add(tween);
        return tween;
    }

    /// <summary>The picture is there, or none will come.</summary>
    public static void Arrive()
    {
        foreach (var tween in Current.Held) tween.Resume();
        Current.Held.Clear();
    }

    /// <summary>How many seconds a widget fades in, and how many it waits before that when the picture has arrived.</summary>
    public static (float Duration, float Delay) GetAnimationConfig(WidgetType type)
    {
        if (IsScreenCastMode) return (0, 0);
        // After the title and the place.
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
                bool hasCombo = ComboHelper.IsEnabled && mode is { WaitsForCombo: true };
                return (hasCombo ? combo : 0) + (plan.SlotsState && mode is not { IsLesson: true } ? FadeInSeconds : 0);
            case WidgetType.TodaysGoals:
                // Won for the goals, a level has them in the place of the coins.
                bool hasOwnPlace = plan.GoalsState && mode is not { WinWindow: WinWindowKind.TodaysGoals };
                return DelayTime(WidgetType.Slots, gameModeType) + (hasOwnPlace ? FadeInSeconds : 0);
            case WidgetType.Progress:
                return DelayTime(WidgetType.TodaysGoals, gameModeType) + (plan.GoalsState ? FadeInSeconds : 0);
            default:
                return 0;
        }
    }

    /// <summary>The combo bar says how long it will take.</summary>
    public static void SetComboAnimationDuration(float duration) => Current.ComboDuration = duration;

    /// <summary>Whether the tournament will be shown.</summary>
    public static void SetSlotsWidgetState(bool state) => Current.SlotsState = state;

    /// <summary>Whether today's goals will be shown.</summary>
    public static void SetGoalsWidgetState(bool state) => Current.GoalsState = state;

    private sealed class Plan
    {
        public GameController? Game { get; set; }

        public List<Tween> Held { get; } = [];

        public float ComboDuration { get; set; } = -1;

        public bool SlotsState { get; set; }

        public bool GoalsState { get; set; }

        public bool IsScreenCastMode { get; set; }

        public bool IsAllInView { get; set; }
    }
}
