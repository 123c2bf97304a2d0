namespace Twinsight.DailyChallenge;

/// <summary>Explains the calendar, the first time that it opens.</summary>
public sealed class DailyChallengeTutorialWindow : AbstractWindowViewController
{
    public override string ScreenId => "dc_tutorial";

    public static DailyChallengeTutorialWindow Build(Node window) => new();

    protected override void OnSubscribe() { }
}
