namespace Twinsight.Game;

/// <summary>What all main menus show: the ways to the settings and the awards, the features' banners, and the tabs along the lower edge.</summary>
public abstract class MainMenuViewBase(MainMenuFrame frame) : AbstractWindowView, IShowAnimation
{
    private const float FadeSeconds = 0.3f;

    private bool _fadeEffectPlayed;

    public override bool IsHome => true;

    public MenuFeatures Features => frame.Features;

    public SimpleButton Settings => frame.Settings;

    /// <summary>Null without the feature.</summary>
    public SimpleButton? Awards => frame.Awards;

    /// <inheritdoc cref="Awards"/>
    public TabBarController? Tabs => frame.Tabs;

    public void SetZendeskUnreadMessageCount(int count) => frame.Messages.Count = count;

    public void SetAwardsUnreadMessageCount(int count) => frame.AwardsBadge?.Count = count;

    /// <summary>Lets the menu vanish before a level begins.</summary>
    public void PlayHide(Action then) => frame.Curtain.Close(FadeSeconds, then);

    /// <summary>The first time that a menu is shown it comes out of the light, or out of what was seen before.</summary>
    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        if (_fadeEffectPlayed)
        {
            onComplete();
            return;
        }
        _fadeEffectPlayed = true;
        BetweenScenes.Open(frame.Curtain, FadeSeconds, onComplete);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        foreach (var banner in frame.Banners) banner.Show();
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        foreach (var banner in frame.Banners) banner.Hide();
        base.HideLogic(onComplete);
    }

    public override void Subscribe()
    {
        base.Subscribe();
        // It may still be closed from a start that came to nothing.
        frame.Curtain.Remove();
        FlyingPrint.Current?.FadeUnlessAwaited();
        foreach (var banner in frame.Banners) banner.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        foreach (var banner in frame.Banners) banner.Unsubscribe();
    }
}
