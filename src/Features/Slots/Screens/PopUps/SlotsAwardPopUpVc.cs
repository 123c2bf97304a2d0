/*
 * Opens a window for a won medal, loads the medal's picture and returns the picture when the
 * window has gone. Open stores the data and sets the title, Fill requests the picture, and the
 * page view shows its loader until the callback delivers it. AfterHide then releases the picture,
 * schedules OnClose and clears the data. The data therefore also tells a late callback whether its
 * picture is still wanted.
 */
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>Shows the medal that the player has won in a tournament.</summary>
public sealed class SlotsAwardPopUpVc(PopupBody popup, SlotsAwardPageView medalView, SimpleButton actionButton)
    : AbstractWindowViewController, IOpen<SlotsAwardPopUpData>
{
    private SlotsAwardPopUpData? _data;

    public override string ScreenId => "slots_award_pop_up";

    public static SlotsAwardPopUpVc Build(Node window)
    {
        // The gold title is only a starting value, because Open replaces it with the one for the
        // medal.
        var popup = PopupFrame.Put(window, title: "um_slots_award_gold", text: "um_slots_award_text").InSlotsColors().WithHeadline(Headline.Gold)
            .WithBackdrop(BackdropColors.Celebration);
        Confetti.Put(popup.Screen);
        // The medal's place is 224 units in size and is put 224 / 2 + 22 = 134 units above.
        var medal = SlotsAwardPageView.Put(popup.PutOnTop(SlotsAwardPageView.Size, above: SlotsAwardPageView.Size.Y / 2 + 22));
        Rays.PutLight(popup.Behind, 620);
        return new SlotsAwardPopUpVc(popup, medal, Buttons.Primary(popup.Buttons, "um_slots_award_button").InSlotsColors());
    }

    public void Open(SlotsAwardPopUpData value)
    {
        _data = value;
        popup.Title?.SetText(value.Medal switch
        {
            TrophyType.Gold => "um_slots_award_gold",
            TrophyType.Silver => "um_slots_award_silver",
            TrophyType.Bronze => "um_slots_award_bronze",
            _ => "um_slots_award_copper",
        });
        SlotsController.Instance.UiController.ReportScreen(AnalyticsWindowType.sl_rewards, value.CurrentEvent, value.Placement);
    }

    protected override void Fill()
    {
        // Without data or with an empty id there is nothing to request, so the view stays as it is
        // and no loader is started.
        if (_data is not { MedalId.Length: > 0 } data) return;
        medalView.EnableLoader(true);
        var pictures = SlotsController.Instance.InitializeData.AwardsManager;
        pictures.ProvideCupSprite(data.MedalId, picture =>
        {
            // The callback may come after the window was closed or opened again with other data.
            // Such a picture must be released here, since AfterHide only releases the one held by
            // the view.
            if (!IsShown || _data != data)
            {
                pictures.ReleaseCupSprite(picture);
                return;
            }
            medalView.ImageSprite = picture;
            medalView.EnableLoader(false);
        });
    }

    protected override void OnSubscribe()
    {
        actionButton.Subscribe(Collect);
        // Escape presses the button itself, so this way out is also reported by Collect.
        _manager.OnEscape = actionButton.Button.Press;
    }

    protected override void AfterHide()
    {
        // While the window still counts as shown, its data and picture are kept for later. The
        // cleanup below is only for a window that is really gone.
        if (IsShown) return;
        // Release the picture before the reference is cleared, or the awards manager would never
        // get it back.
        if (medalView.ImageSprite is { } picture) SlotsController.Instance.InitializeData.AwardsManager.ReleaseCupSprite(picture);
        medalView.ImageSprite = null;
        // One frame later, when this window has closed.
        if (_data?.OnClose is { } onClose) Tween.Call(0, onClose).InRealTime();
        _data = null;
    }

    private void Collect()
    {
        // Report before going back, because AfterHide clears the data that holds the tournament.
        SlotsController.Instance.UiController.ReportAction(AnalyticsWindowType.sl_rewards, _data?.CurrentEvent, AnalyticsAction.claim);
        _manager.Back();
    }
}

/// <summary>A medal in a golden disc with stars around it. Until its picture is loaded, a rotating icon is shown.</summary>
public sealed class SlotsAwardPageView : Component
{
    internal static readonly Vector2 Size = new(224);

    private readonly Image _award;
    private readonly Node _loader, _stars;

    private SlotsAwardPageView(Image award, Node loader, Node stars) => (_award, _loader, _stars) = (award, loader, stars);

    public Texture? ImageSprite
    {
        // Gives null when no picture is set or when it isn't a texture, and AfterHide then has
        // nothing to release.
        get => _award.Picture as Texture;
        set => _award.Picture = value;
    }

    internal static SlotsAwardPageView Put(Node place)
    {
        place.Add(new Plate { Radius = Plate.Pill }).In(Tone.Surface);
        new Node("Disc", place).Stretch(10, 10, 10, 10)
            .Add(new Plate { Radius = Plate.Pill, Fill = new Gradient(new(0xFF, 0xF6, 0xDD), new(0xFF, 0xE3, 0xA8)) });
        var award = new Node("Medal", place) { Size = new Vector2(172) }.Add(new Image { Fit = PictureFit.Inside });
        var loader = Pictures.Icon(place, "search", 72, SlotsThemeKeyColor.slots_loader_color).Node;
        loader.Add(new LoaderRotationAnimation());
        var stars = new Node("Stars", place).Stretch();
        foreach (var (x, y, size, angle) in (ReadOnlySpan<(float, float, float, float)>)[(-112, 46, 56, 14), (112, 46, 56, -14), (0, 118, 68, 0)])
        {
            var star = Pictures.Icon(stars, "star-on", size).Node;
            (star.Offset, star.Rotation) = (new Vector2(x, y), angle);
        }
        Pictures.Icon(stars, "spark", 34, Tone.White).Node.Offset = new Vector2(-46, -44);
        Pictures.Icon(stars, "spark", 24, Tone.White).Node.Offset = new Vector2(52, -4);
        return place.Add(new SlotsAwardPageView(award, loader, stars));
    }

    /// <summary>
    /// Switches between the loader and the medal with its stars, which are never active together.
    /// Switching the loader off also starts the entrance animation, so call it after the picture
    /// has been set.
    /// </summary>
    public void EnableLoader(bool isOn)
    {
        _loader.Active = isOn;
        _award.Node.Active = _stars.Active = !isOn;
        if (isOn) return;
        _award.Node.Scale = new Vector2(0.6f);
        _award.Node.ScaleTo(1, 0.4).Ease(Easing.OutBack);
        // The children pop up one after another in the order in which Put added them: three stars,
        // then two sparks. Their delays are 0.2, 0.32, 0.44, 0.56 and 0.68 seconds, so the last
        // one is done after about 1.03 seconds.
        for (int i = 0; i < _stars.Children.Count; i++)
        {
            var star = _stars.Children[i];
            star.Scale = Vector2.Zero;
            star.ScaleTo(1, 0.35).Ease(Easing.OutBack).After(0.2 + 0.12 * i);
        }
    }
}
