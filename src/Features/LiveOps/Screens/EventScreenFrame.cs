namespace Twinsight.LiveOps;

/// <summary>The elements above every event's screen: a back button, the title with the remaining time, and an info button.</summary>
public sealed class EventScreenFrame : Component
{
    // The width of the title on a phone without its texts, but with the clock.
    private const float FixedTitleWidth = 15 + 9 + 8 + 14 + 6 + 8 + 8;

    /// <summary>The time until all parts of a screen have faded in, in seconds.</summary>
    internal const double TotalFadeInSeconds = FadeInDelay + 2 * FadeInSeconds;

    private const double FadeInDelay = 0.18, FadeInSeconds = 0.18;

    private readonly Plate _chip;
    private readonly Image _clock;
    private readonly Text _time;

    private EventScreenFrame(SimpleButton back, SimpleButton info, Text title, Plate chip, Image clock, Text time)
    {
        (Back, Info, Title, _chip, _clock, _time) = (back, info, title, chip, clock, time);
        Timer = chip.Node.Add(new QuorTimer(chip.Node, time));
    }

    public SimpleButton Back { get; }

    public SimpleButton Info { get; }

    public Text Title { get; }

    public QuorTimer Timer { get; }

    /// <summary>Adds the frame. Must be called last, because it lies above the screen's content.</summary>
    public static EventScreenFrame Put(Node window)
    {
        var safe = new Node("Frame", window).Stretch();
        safe.Add(new SafeAreaContent());
        float edge = Measures.Of(24, phone: 12), top = Measures.Of(20, phone: 10), height = Measures.Of(62, phone: 40);
        var back = Buttons.Round(safe, "back").At(edge, top);
        var info = Buttons.Round(safe, "info").AtRight(edge, top);
        var pill = Cards.Put(safe, LiveOpsColors.TitleBack).Themed(static p => p.Shadows = Elevation.Middle);
        var node = pill.Node;
        node.Name = "Title";
        node.Add(new LayoutItem { MinHeight = height, PreferredHeight = height });
        node.Add(new Row
        {
            Padding = new Padding(Measures.Of(24, phone: 15), 0, Measures.Of(20, phone: 8), 0),
            Spacing = Measures.Of(14, phone: 9),
            Align = new Vector2(0.5f)
        });
        node.FitContent();
        pill.AtMiddle(Measures.Of(16, phone: 10));
        node.Get<Fitter>()?.Margin = edge + Measures.Of(64, phone: 48);
        var title = Labels.Line(node, Measures.Of(TypeStyle.H2.WithSize(26), phone: TypeStyle.H3.WithSize(17)), nameof(LiveOpsLKeys.liveops_title))
            .In(LiveOpsColors.TitleText).InFont(LiveOpsFontStyle.DisplayBold);
        // On a phone, the title is too small for the headline style.
        if (!Measures.IsPhone) title.AsHeadline(ButtonColors.Coral);
        var chip = new Node("Time", node).Add(new Plate { Radius = Plate.Pill });
        float chipHeight = Measures.Of(32, phone: 24);
        chip.Node.Add(new LayoutItem { MinHeight = chipHeight, PreferredHeight = chipHeight, KeepsPreferredSize = true });
        chip.Node.Add(new Row { Padding = new Padding(Measures.Of(11, phone: 8), 0), Spacing = 6, Align = new Vector2(0.5f) });
        var clock = Pictures.Icon(chip.Node, "clock", Measures.Of(16, phone: 14));
        clock.Node.Get<ThemeTint>()?.Remove();
        var time = Labels.Line(chip.Node, TypeStyle.H3.WithSize(Measures.Of(15, phone: 13)).In(null), Words.Plain("")).InFont(LiveOpsFontStyle.Semibold);
        return window.Add(new EventScreenFrame(back, info, title, chip, clock, time));
    }

    /// <summary>Fades in a part of the screen after the previous screen has faded out. Until then, only the background is visible.</summary>
    /// <param name="isLast">Whether the part waits for the other parts too.</param>
    internal static void FadeIn(Node part, bool isLast = false)
    {
        var group = part.GetOrAdd<Group>();
        App.Current.Tweens.Stop(group);
        group.Alpha = 0;
        group.AlphaTo(1, FadeInSeconds).After(isLast ? FadeInDelay + FadeInSeconds : FadeInDelay).InRealTime();
    }

    // The menu's title is in the same place and must fade out first.
    protected override void OnEnable() => FadeIn(_chip.Node.Parent!); // created in Put

    // If both don't fit, hide the clock so that the event's name stays readable.
    protected override void OnLateUpdate()
    {
        if (!Measures.IsPhone) return;
        var row = _chip.Node.Parent!; // created in Put
        float room = Node.Width - 2 * (row.Get<Fitter>()?.Margin ?? 0);
        _clock.Node.Active = Title.PreferredWidth + _time.PreferredWidth + FixedTitleWidth <= room;
    }

    /// <summary>Applies the event's colour to its name and the remaining time.</summary>
    public void SetColor(SKColor color)
    {
        Title.Node.Get<Headline>()?.Colors = Headline.CreateColors(ThemeManager.GetColorStatic(LiveOpsColors.Title, out var own) ? own : color);
        _chip.Color = color.Mix(SKColors.White, 0.84f);
        _clock.Color = _time.Color = color.Mix(SKColors.Black, 0.34f);
    }
}

/// <summary>Shows the remaining time until a given moment.</summary>
/// <param name="place">The node that is shown when the timer starts, and hidden when the time is over.</param>
public sealed class QuorTimer(Node place, Text label) : Component
{
    private DateTime _target;
    private Action? _callback;
    private string _shownText = "";

    public bool IsStarted { get; private set; }

    /// <param name="callback">Called when the time is over.</param>
    public void StartTimer(DateTime targetTime, Action? callback)
    {
        (_target, _callback, IsStarted, place.Active) = (targetTime, callback, true, true);
        Refresh();
    }

    public void StopTimer() => IsStarted = false;

    public void Hide() => (IsStarted, place.Active) = (false, false);

    protected override void OnUpdate()
    {
        if (IsStarted) Refresh();
    }

    private void Refresh()
    {
        var left = _target - LiveOpsTimeManager.Now;
        Show(LiveOpsLocalization.FormatTimer(left));
        if (left.TotalMinutes >= 0) return;
        Hide();
        _callback?.Invoke();
    }

    private void Show(string text)
    {
        if (text == _shownText) return;
        label.Content = _shownText = text;
    }
}
