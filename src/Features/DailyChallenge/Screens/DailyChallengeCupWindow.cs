namespace Twinsight.DailyChallenge;

/// <summary>Shows the cup of a completed month. The cup moves out of the calendar and is surrounded by a star for each day.</summary>
public sealed class DailyChallengeCupWindow(CupPopup popup) : AbstractWindowViewController, IOpen<DailyChallengeCupWindowSettings>, IShowAnimation
{
    private readonly DailyChallengeController _dailyChallenge = ProjectContext.Require<DailyChallengeController>();
    private DailyChallengeCupWindowSettings? _settings;
    private Texture? _cup;

    public override string ScreenId => "dc_get_award";

    public static DailyChallengeCupWindow Build(Node window) => new(window.Add(CupPopup.Build(window)));

    public void Open(DailyChallengeCupWindowSettings value) => _settings = value;

    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        if (_settings is { } settings) popup.Play(settings, _cup, onComplete);
        else onComplete();
    }

    protected override void Fill()
    {
        if (_settings == null) return;
        _cup?.Dispose();
        _cup = _dailyChallenge.Cups.LoadLargeQvrCupSprite(_settings.Month.Month);
        popup.SetMonth(_settings.Month);
    }

    protected override void OnSubscribe() => popup.Collect.Subscribe(() => _manager.Back());

    protected override void AfterHide()
    {
        if (IsShown) return;
        popup.Clear();
        _cup?.Dispose();
        _cup = null;
    }
}

/// <summary>The arguments for opening the cup window.</summary>
/// <param name="Month">The first day of the month.</param>
/// <param name="CupRectCorners">The position of the cup in the calendar.</param>
/// <param name="Days">Returns the nodes of the month's days in the calendar. They change when the window is resized.</param>
public sealed record DailyChallengeCupWindowSettings(DateTime Month, ScreenArea CupRectCorners, Func<IReadOnlyList<Node>> Days);

/// <summary>The content of the cup window.</summary>
public sealed class CupPopup : Component
{
    private const float BackSeconds = 0.4f, MoveSeconds = 0.6f, CardDelay = 0.4f, CardSeconds = 0.4f, WreathSeconds = 0.9f, ConfettiSeconds = 3.5f,
        ConfettiFade = 1;

    // Sizes in the design, measured from the top of the wreath.
    private const float Reach = 236, Above = 406, Over = 18, CupSize = 320, CupTop = 120;

    private readonly Node _card, _place;
    private readonly Group _back;
    private readonly Text _title, _text;
    private readonly CupWreath _wreath;
    private readonly DayStars _stars;
    private readonly Particles _confetti;
    private readonly Image _cup;
    private readonly Material _light = new();
    private Func<IReadOnlyList<Node>> _days = static () => [];

    private CupPopup(Node window, PopupBody popup, Group back)
    {
        float scale = Measures.Of(1f, phone: 0.66f);
        (_card, _back) = (popup.Node, back);
        var top = popup.PutOnTop(new Vector2(2 * Reach, Above + Over) * scale, Above * scale);
        _wreath = new Node("Wreath", top).At(0, 0, 2 * Reach * scale, 2 * Reach * scale).Add(new CupWreath());
        _place = new Node("Place", top).At((Reach - CupSize / 2) * scale, CupTop * scale, CupSize * scale, CupSize * scale);
        _cup = new Node("Cup", window) { Size = _place.Size, Active = false }
            .Add(new Image { Fit = PictureFit.Inside, CatchesInput = false, Material = _light });
        var around = new Node("Rays", popup.Behind) { Offset = new Vector2(0, (Above + Over) / 2 - Reach) * scale };
        Rays.PutLight(around, 660 * scale);
        popup.LightNode = around;
        _stars = new Node("Lights", popup.Screen).Stretch().Add(new DayStars { ExcludedNode = _wreath.Node });
        _confetti = Confetti.Put(popup.Screen);
        _confetti.Node.Active = false;
        var texts = new Node("Texts", popup.Content);
        texts.Add(new Column { Spacing = 8, ExpandWidth = true });
        _title = Labels.Put(texts, TypeStyle.LargeTitle, "dc_cup_title").AsHeadline(Headline.Gold.In(DailyThemeColorKey.text_cup_title));
        _text = Labels.Body(texts, Words.Plain("")).In(DailyThemeColorKey.text_cup_description).Centred();
        Collect = Buttons.Primary(popup.Buttons, "dc_cup_collect").InDailyColors();
    }

    public SimpleButton Collect { get; }

    public static CupPopup Build(Node window)
    {
        var (popup, back) = PopupFrame.PutWithoutAnimation(window);
        popup.WithBackdrop(BackdropColors.Celebration);
        window.Add(new PopupHideAnimation(popup.Node.Add(new Group())) { Back = back });
        return new CupPopup(window, popup, back);
    }

    public void SetMonth(DateTime month)
    {
        _wreath.Count = DateTime.DaysInMonth(month.Year, month.Month);
        _text.SetText(Words.Format("dc_complete_reward", Words.Format($"month_{month.Month:00}_year_in_sentence", month.Year)));
    }

    /// <summary>Moves the cup from its place in the calendar, then shows everything else around it.</summary>
    /// <param name="cup">The picture of the cup, or null if it is not available.</param>
    public void Play(DailyChallengeCupWindowSettings settings, Picture? cup, Action onComplete)
    {
        var card = _card.GetOrAdd<Group>();
        (card.Alpha, _back.Alpha, _wreath.VisiblePart, _cup.Picture) = (0, 0, 0, cup);
        _days = settings.Days;
        OnResize();
        _card.Scale = Vector2.One;
        _cup.Node.MoveTo(Node);
        _cup.Node.Active = true;
        _cup.Node.Anchor = new Vector2(0.5f);
        _cup.Node.LocalPosition = settings.CupRectCorners.MiddleIn(Node);
        _cup.Node.Scale = new Vector2(settings.CupRectCorners.SizeIn(Node).X / _cup.Node.Width);
        Run(WinAnimationRoutine(card, onComplete));
    }

    /// <summary>Resets the popup for its next use.</summary>
    public void Clear()
    {
        // Otherwise the pending fade-out would end the confetti of the next cup.
        App.Current.Tweens.Stop(_confetti);
        _confetti.Node.Active = _cup.Node.Active = false;
        _cup.Picture = null;
    }

    protected override void OnResize()
    {
        // The days are drawn as lights above the background, so they are left out of the blurred background.
        var days = _days();
        _stars.Days = days;
        _back.Node.GetBelow<PopupBackdrop>(inactive: true)?.ExcludedNodes = days;
    }

    protected override void OnDestroy() => _light.Dispose();

    private IEnumerator<Wait> WinAnimationRoutine(Group card, Action onComplete)
    {
        // The height of the card is known only after the layout.
        yield return Wait.EndOfFrame;
        _title.PaintAhead();
        PlaybackController.PlaySound(DailyChallengeSoundType.CupScreenAnimation);
        _back.AlphaTo(1, BackSeconds);
        _cup.Node.LocalPositionTo(Node.FromWorld(_place.WorldPoint(_place.Rect.Middle)), MoveSeconds).Ease(Easing.InOutCubic);
        _cup.Node.ScaleTo(1, MoveSeconds).Ease(Easing.InOutCubic);
        yield return Wait.Seconds(CardDelay);
        _confetti.Area = new Vector2(Node.Width, 0);
        _confetti.Node.Active = true;
        Tween.Call(ConfettiSeconds, () => _confetti.FadeOut(ConfettiFade), _confetti);
        card.AlphaTo(1, CardSeconds).Ease(Easing.InOutCubic);
        _title.Node.GetOrAdd<Headline>().Pop(CardSeconds / 2);
        Tween.Value(0, 1, WreathSeconds, shown => _wreath.VisiblePart = shown, _wreath).Ease(Easing.Linear);
        yield return Wait.Seconds(MoveSeconds - CardDelay);
        // From now on the cup moves with the card.
        _cup.Node.MoveTo(_place);
        Tween.Value(0.85f, 0, 0.5, light => _light.Glow = light, _cup);
        PutSparks();
        yield return Wait.Seconds(CardSeconds + CardDelay - MoveSeconds);
        onComplete();
    }

    /// <summary>Adds three sparks at the rim of the cup.</summary>
    private void PutSparks()
    {
        float unit = _place.Width / CupSize;
        foreach (var (x, y, size, delay) in (ReadOnlySpan<(float, float, float, double)>)[(-92, 130, 54, 0), (104, 94, 34, 0.12), (60, 168, 26, 0.24)])
        {
            var spark = Pictures.Icon(_place, "spark", size * unit, Tone.White).Node;
            (spark.Offset, spark.Scale) = (new Vector2(x, y) * unit, Vector2.Zero);
            new Sequence(spark)
                .Append(spark.ScaleTo(1, 0.3).Ease(Easing.OutBack)).Interval(0.7).Append(spark.ScaleTo(0, 0.4))
                .After(delay).OnEnd(spark.Destroy);
        }
    }
}
