namespace Twinsight.Framework.UI.Panels;

/// <summary>
/// A full-screen ad: a card with a picture of a level that the player has won. It shows the remaining
/// time and closes itself. A rewarded ad can be closed earlier, but then there is no reward.
/// </summary>
/// <param name="levelsWon">The number of levels that the player has won. Only pictures of these levels are shown.</param>
public sealed class AdPanel(AdFormat format, Action<bool> closed, int levelsWon = 1) : Component
{
    private const double MinSeconds = 5, RewardSeconds = 9, FadeSeconds = 0.25, MaxWaitSeconds = 1;
    private const float Width = 440, Tilt = -2.5f;

    private readonly double _length = format == AdFormat.Rewarded ? RewardSeconds : MinSeconds;
    private double _watched;
    private int _shownSeconds;
    private bool _isClosed;
    private Text? _remainingText;
    private ProgressBar? _bar;
    private SimpleButton? _close;

    private bool IsWatched => _watched >= _length;

    protected override void OnCreate()
    {
        Node.Add(new ScreenBackground());
        float width = Math.Min(Width, Node.Width - 32), edge = Measures.Of(24, phone: 12), top = Measures.Of(20, phone: 10);
        var card = Cards.Popup(Node).Node;
        card.Name = "Card";
        card.Width = width;
        card.Add(new Fitter { Height = Fit.Preferred });
        card.Add(new Column { Padding = new Padding(28, 34, 28, 28), Spacing = 20, Align = new Vector2(0.5f) });
        // Show the card only when its picture is loaded, or without the picture if loading takes too long.
        var group = card.Get<Group>() ?? card.Add(new Group());
        group.Alpha = 0;
        var waiting = group.AlphaTo(1, FadeSeconds).After(MaxWaitSeconds).InRealTime();
        var print = AdScene.Put(card, width - 72, levelsWon, () =>
        {
            waiting.Stop();
            group.AlphaTo(1, FadeSeconds).InRealTime();
        }).Node;
        print.Rotation = Tilt;
        print.Add(new LayoutItem { PreferredWidth = print.Width, PreferredHeight = print.Height, KeepsPreferredSize = true });
        Labels.Put(card, TypeStyle.H2, PanelTexts.SceneTitle).Centred();
        _bar = ProgressBar.Put(card, 0, format == AdFormat.Rewarded ? ButtonColors.Honey : ButtonColors.Teal);
        _bar.Node.GetOrAdd<LayoutItem>().PreferredWidth = width - 72;
        _remainingText = Labels.Put(card, TypeStyle.Small, Words.Plain("")).Centred();
        Chip.Put(Node, PanelTexts.Ad, tone: Tone.Surface, ink: Tone.Ink2).At(edge, top + Measures.Of(11, phone: 7));
        if (format == AdFormat.Rewarded)
        {
            _close = Buttons.Round(Node, "close").AtRight(edge, top);
            _close.Node.Name = "Close";
            _close.Subscribe(Close);
        }
        Count();
    }

    protected override void OnUpdate()
    {
        _watched += App.Current.Clock.RealDelta;
        // If OnCreate has failed halfway, close the panel, because nothing else would.
        if (IsWatched || _remainingText == null || _close != null && App.Current.Input.WasPressed(Key.Escape)) Close();
        else Count();
    }

    // The caller waits for the end, so report it even if other code destroys the panel.
    protected override void OnDestroy() => Close();

    private void Close()
    {
        if (_isClosed) return;
        _isClosed = true;
        if (!IsDestroyed) Afterimage.Show();
        closed(IsWatched);
    }

    private void Count()
    {
        _bar?.Show((float)(_watched / _length));
        int rest = (int)Math.Ceiling(_length - _watched);
        if (rest == _shownSeconds) return;
        _shownSeconds = rest;
        _remainingText?.SetText(Words.Format(format == AdFormat.Rewarded ? PanelTexts.RewardIn : PanelTexts.GoesOnIn, rest));
    }
}

/// <summary>The game's own small ads. They advertise things that cost nothing.</summary>
internal sealed record HouseAd(string Icon, ButtonColors Colors, string Title, string Text)
{
    private static readonly HouseAd[] All =
    [
        new("sun", ButtonColors.Honey, PanelTexts.AirTitle, PanelTexts.AirText),
        new("moon", ButtonColors.Violet, PanelTexts.SleepTitle, PanelTexts.SleepText),
        new("music", ButtonColors.Teal, PanelTexts.WhistleTitle, PanelTexts.WhistleText),
    ];

    public static HouseAd Any => All[App.Current.Random.Next(All.Length)];
}
