namespace Twinsight.Game;

/// <summary>The base view of all main menus: the buttons for settings and awards, the features' banners, and the tabs at the lower edge.</summary>
public abstract class MainMenuViewBase(MainMenuFrame frame) : AbstractWindowView, IShowAnimation
{
    private const float FadeSeconds = 0.3f;

    private bool _fadeEffectPlayed;

    public override bool IsHome => true;

    public MenuFeatures Features => frame.Features;

    public SimpleButton Settings => frame.Settings;

    /// <summary>The button that opens the trophy cabinet; null if the game has none.</summary>
    public SimpleButton? Awards => frame.Awards;

    /// <summary>The tabs for the menu and the daily challenge; null if the game has no daily challenge.</summary>
    public TabBarController? Tabs => frame.Tabs;

    public void SetZendeskUnreadMessageCount(int count) => frame.Messages.Count = count;

    public void SetAwardsUnreadMessageCount(int count) => frame.AwardsBadge?.Count = count;

    /// <summary>Fades out the menu before a level begins.</summary>
    public void PlayHide(Action then) => frame.Cover.HideWindow(FadeSeconds, then);

    /// <summary>Fades in the menu when it is shown for the first time.</summary>
    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        if (_fadeEffectPlayed)
        {
            onComplete();
            return;
        }
        _fadeEffectPlayed = true;
        SceneTransition.Open(frame.Cover, FadeSeconds, onComplete);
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
        // The window may still be covered after an attempt to start a level has failed.
        frame.Cover.Remove();
        FlyingPrint.Current?.FadeUnlessAwaited();
        foreach (var banner in frame.Banners) banner.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        foreach (var banner in frame.Banners) banner.Unsubscribe();
    }
}
