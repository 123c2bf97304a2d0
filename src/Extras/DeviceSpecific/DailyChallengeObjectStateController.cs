namespace Twinsight.Framework.UI.Screens;

/// <summary>Leaves its node out on phones whose screen is too low for it.</summary>
/// <param name="parent">Whose shape decides.</param>
public sealed class DailyChallengeObjectStateController(Node parent) : Component
{
    // How much higher than wide it has to be.
    private const float ShortDaysAspectLimit = 1.8f;

    protected override void OnStart() => Node.Active = ScreenUtils.IsTablet || parent.Height > ShortDaysAspectLimit * parent.Width;
}
