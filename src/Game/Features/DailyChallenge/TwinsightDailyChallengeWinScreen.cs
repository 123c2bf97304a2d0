namespace Twinsight.Game;

/// <summary>The window after the last level of a day.</summary>
public sealed class TwinsightDailyChallengeWinScreen : AbstractWindowViewController, IOpen<DailyChallengeWinScreenSettings>
{
    public override string ScreenId => "dc_win_screen";

    public static TwinsightDailyChallengeWinScreen Build(Node window) => new();

    public void Open(DailyChallengeWinScreenSettings value) { }

    protected override void OnSubscribe() { }
}

/// <summary>What is celebrated.</summary>
/// <param name="Date">The day that is complete.</param>
public sealed record DailyChallengeWinScreenSettings(DateTime Date);
