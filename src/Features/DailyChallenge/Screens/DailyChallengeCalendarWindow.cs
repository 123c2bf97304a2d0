namespace Twinsight.DailyChallenge;

/// <summary>The calendar: a page for each month, on which the player picks a day.</summary>
public sealed class DailyChallengeCalendarWindow : AbstractWindowViewController, IOpen<DailyChallengeCalendarWindowSettings>
{
    public override string ScreenId => "dc_calendar";

    public static DailyChallengeCalendarWindow Build(Node window) => new();

    public void Open(DailyChallengeCalendarWindowSettings value) { }

    protected override void OnSubscribe() { }
}

/// <summary>How the calendar opens.</summary>
/// <param name="Star">Where a star lies that is to fly to its day, in parts of the screen from 0 to 1.</param>
public sealed record DailyChallengeCalendarWindowSettings(SKRect? Star);
