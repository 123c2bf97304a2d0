namespace Twinsight.DailyChallenge;

/// <summary>Hands the player the cup of a complete month.</summary>
public sealed class DailyChallengeCupWindow : AbstractWindowViewController
{
    public override string ScreenId => "dc_get_award";

    public static DailyChallengeCupWindow Build(Node window) => new();

    protected override void OnSubscribe() { }
}
