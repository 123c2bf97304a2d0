namespace Twinsight.LiveOps;

/// <summary>The screen of the current event.</summary>
public abstract class LiveOpsEventScreenBase : AbstractWindowViewController, IOpen<EventScreenSettings>
{
    public override string ScreenId => "event_screen";

    public virtual void Open(EventScreenSettings value) { }
}

/// <summary>How the event's screen, or what explains it, is opened.</summary>
public sealed record EventScreenSettings
{
    /// <summary>The place that the statistics are told; none for a screen that was open before.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }

    public LiveOpsScreenPlacement OpenPlacement { get; init; }

    /// <summary>The postcard to begin with; -1 for the one that is being played.</summary>
    public int CurrentPage { get; init; } = -1;

    /// <summary>Whether the explanation comes by itself, on the first visit.</summary>
    public bool IsOnBoarding { get; init; }

    /// <summary>The page of the explanation to begin with.</summary>
    public int TargetTutorialPage { get; init; }
}
