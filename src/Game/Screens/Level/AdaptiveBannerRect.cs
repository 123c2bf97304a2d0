namespace Twinsight.Game;

/// <summary>Keeps the lower edge of a level's screen free for the banner, and passes the banner's position to the ads.</summary>
public sealed class AdaptiveBannerRect : BannerRectHandler
{
    private const float AspectRatio = 6.4f, MaxHeight = 60;

    private readonly AdvertiseManager? _ads = ProjectContext.IsProjectContext ? ProjectContext.GetInstance<AdvertiseManager>() : null;

    private AdaptiveBannerRect() { }

    /// <summary>The height of the banner; 0 without one.</summary>
    public float Height => Node is { Active: true, Parent: { } screen } ? Math.Min(screen.Width / AspectRatio, MaxHeight) : 0;

    public static AdaptiveBannerRect Put(Node screen) => new Node("Banner", screen).Stretch().Inset(Edge.Bottom, 0, 0).Add(new AdaptiveBannerRect());

    protected override void OnCreate() => _ads?.BannerShowing += OnBannerShowing;

    protected override void OnDestroy() => _ads?.BannerShowing -= OnBannerShowing;

    protected override void OnResize() => Node.Inset(Edge.Bottom, 0, Height);

    private void OnBannerShowing()
    {
        if (_ads != null) Apply(_ads);
    }
}
