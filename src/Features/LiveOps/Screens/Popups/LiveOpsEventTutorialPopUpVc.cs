/*
 * Explains an event on several slides and records, per event type, that the player has seen them.
 * Creating EventTutorialSettings already builds the list of pages through EventTutorialPage,
 * either from the event's own pages or from three default ones, and hands it to the base record.
 * Open then stores these settings, on which the backdrop, the first visible page and the
 * onboarding reports depend; before that, these steps do nothing.
 */
namespace Twinsight.LiveOps;

/// <summary>The tutorial of an event, with several pages.</summary>
public sealed class LiveOpsEventTutorialPopUpVc : SlidedPopUpVc<EventTutorialSettings>
{
    private EventTutorialSettings? _settings;
    /// <summary>
    /// Whether the tutorial was completed before this opening. Open completes it at once, so only
    /// this field, not the controller, can still tell a first viewing from a repeated one.
    /// </summary>
    private bool _isTutorialCompleted;

    /// <summary>
    /// The backdrop depends on the theme, so it is chosen again in this callback. No event may be
    /// open at that time, which UpdateBackground checks.
    /// </summary>
    private LiveOpsEventTutorialPopUpVc(SlidedPopUpParts parts) : base(parts) => parts.Popup.Themed(_ => UpdateBackground());

    public override string ScreenId => "event_tutorial_popup";

    public static LiveOpsEventTutorialPopUpVc Build(Node window) => new(PutParts(window));

    /// <summary>Creates the parts of the popup, which don't depend on an event.</summary>
    public static SlidedPopUpParts PutParts(Node window)
    {
        var parts = SlidedPopUpParts.Put(window, PicturePage.Size, nameof(LiveOpsLKeys.liveops_postcard_tutorial_nextbutton),
            nameof(LiveOpsLKeys.liveops_postcard_tutorial_okbutton), nameof(LiveOpsLKeys.liveops_postcard_tutorial_title));
        parts.Popup.InEventLook();
        parts.ActiveButton.InEventLook();
        return parts;
    }

    /// <summary>
    /// Returns the colours that cover an event's screen behind a popup. They are the event's own,
    /// because the default would turn the screen grey. In the dark theme, the default is used.
    /// </summary>
    public static BackdropColors CreateBackdropColors((SKColor Top, SKColor Bottom) colors) => Tones.IsDark
        ? BackdropColors.Ordinary
        : new BackdropColors(colors.Top.Mix(SKColors.White, 0.6f), colors.Bottom.Mix(SKColors.White, 0.5f),
            colors.Bottom.Mix(SKColors.White, 0.6f).WithAlpha(107));

    public override void Open(EventTutorialSettings value)
    {
        _settings = value;
        var liveOps = LiveOpsContext.Require<LiveOpsController>();
        // Must be read before CompleteTutorial is called. Otherwise a first viewing would count as
        // a repeated one, and no onboarding steps would be reported.
        _isTutorialCompleted = liveOps.IsTutorialCompleted(value.Event.EventType);
        if (!_isTutorialCompleted) liveOps.CompleteTutorial(value.Event.EventType);
        if (value.Screen.IsOnBoarding) value.Event.SetCustomValue(LiveOpsEventProgress.Tutorial, null);
        if (!_isTutorialCompleted) value.Event.ReportOnBoardingStep(OnBoardingStep.Tutorial);
        UpdateBackground();
        base.Open(value);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        // The requested page is limited to the existing ones: with 3 pages, 7 becomes 2 and -1
        // becomes 0. The pattern requires at least one page, because Math.Clamp throws if the
        // upper limit, here count - 1, is below 0.
        if (_settings is { Pages.Pages.Count: > 0 and var count } settings) Snap(Math.Clamp(settings.Screen.TargetTutorialPage, 0, count - 1));
    }

    private void UpdateBackground()
    {
        if (_settings != null) Parts.Popup.WithBackdrop(CreateBackdropColors(LiveOpsContext.Require<LiveOpsController>().GetMainColors()));
    }

    protected override void SendOnBoardingStep(int stepNumber, int fromPage)
    {
        // Steps are reported only during the first viewing, so that reopening the tutorial doesn't
        // count as onboarding again.
        if (!_isTutorialCompleted) _settings?.Event.ReportOnBoardingStep($"{OnBoardingStep.TutorialPrefix}{stepNumber}");
    }
}

/// <summary>The event that is explained, and how its screen was opened.</summary>
public sealed record EventTutorialSettings(LiveOpsEvent Event, EventScreenSettings Screen)
    : PagesSettings(EventTutorialPage.CreatePages(Event.BundleData ?? new LiveOpsBundleData()));

/// <summary>Creates the tutorial pages: a picture on the event's colours, with a text below it.</summary>
public static class EventTutorialPage
{
    /// <summary>
    /// The index of a text also selects its picture in PutDefaultPicture, so the order of both must
    /// match. It gives the page its id as well: -1, -2 and -3. A fourth text would get the awards
    /// picture again, through the default case.
    /// </summary>
    private static readonly LiveOpsLKeys[] CommonTexts = [LiveOpsLKeys.liveops_postcard_tutorial1, LiveOpsLKeys.liveops_postcard_tutorial2,
        LiveOpsLKeys.liveops_postcard_tutorial3];

    /// <summary>Returns the event's own pages, or the default pages if it has none.</summary>
    public static SlidedPages CreatePages(LiveOpsBundleData look) => new()
    {
        Pages = look.Tutorial.Pages.Count > 0
            ? [.. look.Tutorial.Pages.Select(
                page => new SlidedPages.TutorialPage(page.Id, CreatePage(look, page.TextKey, ground => PutPicture(ground, page.Picture))))]
            : [.. CommonTexts.Select(
                (text, index) => new SlidedPages.TutorialPage(
                    -1 - index, CreatePage(look, text.ToString(), ground => PutDefaultPicture(ground, look, index))))],
    };

    /// <summary>
    /// Builds the frame shared by own and default pages. The gradient belongs to the ground itself,
    /// and the fill action adds the picture as child nodes of it.
    /// </summary>
    private static Template CreatePage(LiveOpsBundleData look, string text, Action<Node> fill) => new("Page", page =>
    {
        var ground = PicturePage.Put(page, Labels.Body(page, text).In(LiveOpsColors.PopupText).InFont(LiveOpsFontStyle.Regular));
        ground.Add(new Plate { Radius = 22, Fill = new Gradient(look.EventTopColor, look.EventBottomColor) });
        fill(ground);
    });

    /// <summary>
    /// An event's own picture covers the whole ground and may be cropped, unlike the overload with
    /// a size, which fits the picture inside a square.
    /// </summary>
    private static void PutPicture(Node ground, Picture? picture) =>
        new Node("Picture", ground).Stretch().Add(new Image(picture) { Fit = PictureFit.Cover }).Node.Add(new LocalizedRectNode());

    /// <summary>Adds the picture of a default page: the event with a clock, the levels that unlock each other, or the awards.</summary>
    private static void PutDefaultPicture(Node ground, LiveOpsBundleData look, int page)
    {
        float unit = PicturePage.Scale;
        switch (page)
        {
            case 0:
                PutPicture(ground, look.EventIcon, 216 * unit);
                var clock = Disc.Raised(ground, 76 * unit, ButtonColors.Coral).Node;
                clock.Offset = new Vector2(84, -68) * unit;
                Pictures.Icon(clock, "clock", 44 * unit, Tone.White);
                break;
            case 1:
                for (int i = 0; i < 3; i++)
                {
                    // Each bar leads to the disc created after it, so the first disc has none. For
                    // i = 1, the bar is 60 wide at -65 and spans -95 to -35, between the discs at
                    // -135 and 0.
                    if (i > 0) new Node("Step", ground) { Size = new Vector2(60, 12) * unit, Offset = new Vector2(i == 1 ? -65 : 65, 0) * unit }
                        .Add(new Plate { Radius = Plate.Pill, Color = SKColors.White.WithAlpha(170) });
                    var disc = Disc.Raised(ground, (i == 2 ? 104 : 80) * unit, i == 2 ? ButtonColors.Coral : ButtonColors.Teal).Node;
                    disc.Offset = new Vector2((i - 1) * 135, 0) * unit;
                    Pictures.Icon(disc, i == 2 ? "play" : "check", 44 * unit, Tone.White);
                }
                break;
            default:
                // Keeps the three awards of the highest quality, with the best one last and
                // therefore largest. Without awards, the loop doesn't run and the page shows only
                // its gradient.
                var awards = look.GetCustomAwards().OrderBy(static award => award.Quality).TakeLast(3).ToArray();
                for (int i = 0; i < awards.Length; i++)
                {
                    float size = (i == awards.Length - 1 ? 140 : 104) * unit;
                    // Postcards are tilted by 4, 0 and -4 degrees from the first to the third;
                    // other awards stay upright. Both calls return the new node, so that it can be
                    // placed below.
                    var award = look.Postcards == null ? PutPicture(ground, awards[i].Sprite, size)
                        : EventAwards.PutPostcard(ground, awards[i].Sprite, frame: null, size, angle: 4 - 4 * i);
                    // Centres the row for each number of awards: three are placed at -132, 0 and
                    // 132 units, two at -66 and 66, and a single one at 0.
                    award.Offset = new Vector2((i - (awards.Length - 1) / 2f) * 132 * unit, 0);
                }
                break;
        }
    }

    private static Node PutPicture(Node ground, Picture? picture, float size)
    {
        var node = new Node("Picture", ground) { Size = new Vector2(size) };
        node.Add(new Image(picture) { Fit = PictureFit.Inside });
        node.Add(new LocalizedRectNode());
        return node;
    }
}
