namespace Twinsight.Framework.UI.Kit;

/// <summary>Fades in a menu's popup; on phones, its content also slides in from below.</summary>
public sealed class PopupShowAnimationMenuMode(IReadOnlyList<Group> fadeContent, Node? moveContent) : Component, IShowAnimation
{
    private bool _isTablet;

    public float MoveShowingContent { get; init; } = 0.3f;

    public float FadeShowingContent { get; init; } = 0.2f;

    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        ShowAnimationFromContent();
        Tween.Call(_isTablet ? FadeShowingContent : MoveShowingContent, onComplete, this).InRealTime();
    }

    public void ShowAnimationFromContent()
    {
        foreach (var group in fadeContent) group.AlphaTo(1, FadeShowingContent);
        if (!_isTablet) moveContent?.LocalPositionTo(Vector2.Zero, MoveShowingContent).Ease(Easing.OutQuart);
    }

    /// <summary>Resets everything to the start of the animation.</summary>
    public void ResetTransformPosition()
    {
        if (!_isTablet && moveContent != null) moveContent.LocalPosition = new Vector2(0, -Node.Height / 2);
        foreach (var group in fadeContent) group.Alpha = 0;
    }

    protected override void OnCreate() => _isTablet = ScreenUtils.IsTablet;

    protected override void OnEnable() => ResetTransformPosition();
}

/// <summary>Fades out a menu's popup; on phones, its content also slides out below the screen.</summary>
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
