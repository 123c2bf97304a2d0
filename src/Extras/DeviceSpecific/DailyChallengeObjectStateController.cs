namespace Twinsight.Framework.UI.Screens;

/// <summary>Hides its node on phones with a low screen.</summary>
/// <param name="parent">The node whose height and width are compared.</param>
public sealed class DailyChallengeObjectStateController(Node parent) : Component
{
    // The node is shown when the parent's height is more than this many times its width.
    private const float ShortDaysAspectLimit = 1.8f;

    protected override void OnStart() => Node.Active = ScreenUtils.IsTablet || parent.Height > ShortDaysAspectLimit * parent.Width;
}
