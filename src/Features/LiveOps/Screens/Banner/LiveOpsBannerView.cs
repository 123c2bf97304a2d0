namespace Twinsight.LiveOps;

/// <summary>The content of the banner: the event's icon, its name and the remaining time.</summary>
public sealed class LiveOpsBannerView : Component
{
    private const float TickSeconds = 0.3f;

    private readonly MenuBanner _banner;
    private Routine? _countdown;
    private (DateTime Finish, Action Callback)? _end;

    private LiveOpsBannerView(MenuBanner banner, int eventId) => (_banner, EventId) = (banner, eventId);

    public int EventId { get; }

    public SimpleButton Button => _banner.Button;

    public static LiveOpsBannerView Put(Node place, LiveOpsBannerData look, int eventId)
    {
        var colors = look.TopColor.Alpha > 0 ? ColorsOf(look) : MenuBanner.Event;
        var banner = MenuBanner.Put(place, colors, nameof(LiveOpsLKeys.liveops_banner_active_event), Words.Plain(""), "clock",
            nameof(LiveOpsLKeys.liveops_banner_active_play));
        banner.Node.Stretch().Name = "Event";
        new Node("Icon", banner.Art).Stretch().Add(new Image(look.EventIcon) { Fit = PictureFit.Inside, CatchesInput = false });
        if (banner.Chip.Icon is { } clock) clock.Add(new IdleMotion(time => clock.Rotation = GetHandRotation(time) * Math.Sign(clock.Scale.X)));
        return banner.Node.Add(new LiveOpsBannerView(banner, eventId));
    }

    /// <param name="isReady">Whether the event's texts are loaded; otherwise a default title is shown.</param>
    /// <param name="finish">When the event ends.</param>
    /// <param name="onFinish">Called when the event has ended and the banner is visible.</param>
    public void ShowActiveState(bool isReady, DateTime finish, Action onFinish)
    {
        _banner.Title.SetText(isReady ? nameof(LiveOpsLKeys.liveops_title) : nameof(LiveOpsLKeys.liveops_banner_active_event));
        _end = (finish, onFinish);
        OnEnable();
    }

    /// <param name="isWon">Whether the player has completed the event; otherwise its time is over.</param>
    public void ShowActiveStateStub(bool isWon)
    {
        _countdown?.Stop();
        _end = null;
        // The event's own texts are unloaded when the player closes its last popup, and the banner fades out only then.
        _banner.Title.SetText(Words.Plain(LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_title)));
        _banner.Chip.Text = isWon ? nameof(LiveOpsLKeys.liveops_postcard_completed_title) : nameof(LiveOpsLKeys.liveops_postcard_end_nexttime_text1);
    }

    protected override void OnEnable()
    {
        _countdown?.Stop();
        if (_end is var (finish, callback) && IsActive) _countdown = Run(CountDown(finish, callback));
    }

    /// <summary>Returns darker versions of the event's colours, which are mostly too bright for white text.</summary>
    private static BannerColors ColorsOf(LiveOpsBannerData look)
    {
        var deep = look.TopColor.DarkenForWhiteText();
        return new(deep, deep) { Light = look.TopColor.Mix(look.BottomColor, 0.5f) };
    }

    /// <summary>Returns the rotation of the clock's hand, which jumps by a quarter turn at the end of each second.</summary>
    private static float GetHandRotation(float time)
    {
        float whole = MathF.Floor(time);
        return -90 * (whole % 4 + Easing.OutSine(Math.Max(0, 1 - (1 - time + whole) / TickSeconds)));
    }

    private IEnumerator<Wait> CountDown(DateTime finish, Action onFinish)
    {
        while (true)
        {
            var left = finish - LiveOpsTimeManager.Now;
            _banner.Chip.Text = Words.Plain(LiveOpsLocalization.FormatTimer(left));
            if (left <= TimeSpan.Zero) break;
            yield return Wait.RealSeconds(1);
        }
        onFinish();
    }
}
