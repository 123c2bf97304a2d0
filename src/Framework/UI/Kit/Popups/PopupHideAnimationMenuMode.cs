/*
 * Starts the fades and, on phones, the sinking together, then runs the callbacks once the time of
 * the device's main movement is over: 0.3 seconds on phones, 0.2 on tablets by default.
 */
namespace Twinsight.Framework.UI.Kit;

/// <summary>Lets a menu's popup fade out; on phones its body also sinks below the screen.</summary>
public sealed class PopupHideAnimationMenuMode(IReadOnlyList<Group> fadeContent, Node? moveContent) : Component, IHideAnimation
{
    private const float BelowScreen = 150;

    private bool _isTablet;

    public float MoveDuration { get; init; } = 0.3f;

    public float FadeDuration { get; init; } = 0.2f;

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        foreach (var group in fadeContent) group.AlphaTo(0, FadeDuration);
        if (!_isTablet) moveContent?.LocalPositionYTo(-Node.Height / 2 - BelowScreen, MoveDuration);
        Tween.Call(_isTablet ? FadeDuration : MoveDuration, End, this).InRealTime();

        void End()
        {
            hideLogic();
            // Opacity returns only after hideLogic has run; earlier, the popup would flash up
            // again. The body's position is not restored here.
            Reset();
            onComplete();
        }
    }

    public void Reset()
    {
        foreach (var group in fadeContent) group.Alpha = 1;
    }

    protected override void OnCreate() => _isTablet = ScreenUtils.IsTablet;
}
