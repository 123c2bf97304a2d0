namespace Twinsight.Framework.UI.Panels;

/// <summary>An ad that covers the screen: a small scene of our own. It can be closed after a moment; one with a reward at any time, but then there is none.</summary>
public sealed class AdPanel(AdFormat format, Action<bool> closed) : Component
{
    private const double LeastSeconds = 5, RewardSeconds = 9;

    private readonly double _length = format == AdFormat.Rewarded ? RewardSeconds : LeastSeconds;
    private double _watched;
    private bool _isClosed;
    private Node? _progress;
    private Chip? _rest;
    private ProgressBar? _bar;
    private SimpleButton? _close;

    private static float Top => Measures.Of(20, phone: 10);

    private bool IsWatched => _watched >= _length;

    protected override void OnCreate()
    {
        Node.Add(new Ground());
        float width = Math.Min(560, Node.Width - 32), gap = Measures.Of(26, phone: 20);
        var middle = new Node("Middle", Node) { Width = width };
        middle.Add(new Column { Spacing = gap, Align = new Vector2(0.5f) });
        middle.Add(new Fitter { Height = Fit.Preferred });
        var scene = AdScene.Put(middle, width);
        scene.Node.Add(new LayoutItem { PreferredWidth = scene.Node.Width, PreferredHeight = scene.Node.Height, IsFirm = true });
        Centre(Labels.Put(middle, Measures.Of(TypeStyle.H1, phone: TypeStyle.H2), PanelTexts.SceneTitle));
        float edge = Measures.Of(24, phone: 12), top = Top;
        Chip.Put(Node, PanelTexts.Ad, tone: Tone.Surface, ink: Tone.Ink2).At(edge, top + Measures.Of(11, phone: 7));
        _close = Buttons.Round(Node, "close").AtRight(edge, top);
        _close.Node.Name = "Close";
        _close.Subscribe(Close);
        if (format == AdFormat.Rewarded)
        {
            _progress = new Node("Progress", Node);
            _progress.Add(new Row { Spacing = 10, Align = new Vector2(0.5f) });
            _progress.Add(new Fitter { Width = Fit.Preferred, Height = Fit.Preferred }).AtMiddle(top + Measures.Of(8, phone: 4));
            Pictures.Icon(_progress, "gift-color", 32);
            _bar = ProgressBar.Put(_progress, 0, ButtonColors.Honey);
            _bar.Node.Add(new LayoutItem { MinWidth = Measures.Of(280, phone: 110), PreferredWidth = Measures.Of(280, phone: 110) });
            _rest = Chip.Put(_progress, Words.Plain(""), tone: Tone.Surface, ink: Tone.Ink2);
        }
        else
        {
            _close.Node.Active = false;
            _rest = Chip.Put(Node, Words.Plain(""), tone: Tone.Surface, ink: Tone.Ink2).AtRight(edge + 8, top + Measures.Of(11, phone: 7));
        }
        Count();
    }

    protected override void OnUpdate()
    {
        // What could not be drawn to its end may lack the button that closes it.
        if (_rest == null) Close();
        if (!IsWatched)
        {
            _watched += App.Current.Clock.RealDelta;
            Count();
        }
        if (App.Current.Input.WasPressed(Key.Escape) && _close is { Node.Active: true }) Close();
    }

    // Whatever takes the panel away, somebody waits for its end.
    protected override void OnDestroy() => Close();

    private void Close()
    {
        if (_isClosed) return;
        _isClosed = true;
        closed(IsWatched);
    }

    private void Count()
    {
        if (_rest == null || _close == null) return;
        _bar?.Show((float)(_watched / _length));
        _rest.Text = (int)Math.Ceiling(_length - _watched);
        if (!IsWatched) return;
        _close.Node.Active = _close.Button.IsMain = true;
        _rest.Node.Active = false;
        if (_progress == null) return;
        _progress.Active = false;
        Chip.Put(Node, PanelTexts.RewardEarned, "check", Tone.TealSoft, Tone.TealText).AtMiddle(Top + Measures.Of(11, phone: 7));
    }

    private static Text Centre(Text text)
    {
        (text.Align, text.HasEvenLines) = (new TextAlign(TextAcross.Centre), true);
        return text;
    }
}

/// <summary>What our own ads are for: things that nobody has to buy.</summary>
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
