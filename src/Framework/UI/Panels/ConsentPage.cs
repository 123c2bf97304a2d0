namespace Twinsight.Framework.UI.Panels;

/// <summary>
/// The first thing that a new player sees: the game's mark, which winks, and then what is kept, where and why, and the choice to accept that.
/// </summary>
public sealed class ConsentPage : Component, IClickListener
{
    // The discs fill a little more than half of the mark's height, and half of them is above the sheet.
    private const float Width = 560, DiscsAbove = 0.2875f, LeastEdge = 12;

    // A long text would else reach down to the heads of hedgehog and mouse.
    private const float Lift = 22;

    private const double RiseAfter = 1.5, RiseSeconds = 0.4;

    private readonly Splash _splash;
    private readonly float _markSize = Measures.Of(250, phone: 170);
    private Tween? _waiting;
    private float _way, _fromSize, _fromAbove;

    // Of the sheet when the player refused; what it has grown since hangs below.
    private float? _height;

    private ConsentPage(Node sheet, Splash splash) => (Sheet, _splash) = (sheet, splash);

    internal Node Sheet { get; }

    internal TwinMark Mark => _splash.Mark;

    /// <param name="choose">Hears what the player decides.</param>
    /// <param name="open">Opens one of the pages that can be read first.</param>
    /// <param name="isAtOnce">Whether the question is there without the mark's greeting.</param>
    public static ConsentPage Build(Node page, Action<PanelChoice> choose, Action<PanelPage> open, bool isAtOnce = false)
    {
        page.Add(new Ground());
        ConsentPage? consent = null;
        var sheet = PutSheet(page, Choose, open);
        consent = page.Add(new ConsentPage(sheet, Splash.Put(page)));
        sheet.Add(new SizeListener(consent.Place));
        if (isAtOnce) consent.Rise(0);
        else
        {
            sheet.Active = false;
            consent._splash.Play();
            consent._waiting = Tween.Call(RiseAfter, () => consent.Rise(RiseSeconds), consent);
        }
        return consent;

        void Choose(PanelChoice choice)
        {
            consent?._height = consent.Sheet.Height;
            choose(choice);
        }
    }

    /// <summary>Whoever has seen enough goes on.</summary>
    void IClickListener.OnClick(Pointer pointer)
    {
        if (_waiting is { IsActive: true }) _waiting.Complete();
    }

    protected override void OnResize()
    {
        _height = null;
        Sheet.Width = WidthIn(Node);
        Place();
    }

    private void Rise(double seconds)
    {
        _waiting = null;
        _splash.Settle();
        (_fromSize, _fromAbove) = (Mark.Size, Mark.Above);
        Sheet.Active = true;
        Tween.Value(0, 1, seconds, way =>
        {
            _way = way;
            Place();
        }, this).Ease(Easing.OutCubic);
    }

    /// <summary>The sheet and the mark on its edge stand in the middle, or are on their way there.</summary>
    private void Place()
    {
        if (!Sheet.Active) return;
        float above = _markSize * DiscsAbove, low = -(above + Sheet.Height - (_height ?? Sheet.Height)) / 2 + Lift;
        if (_height != null) low = Math.Max(low, (Sheet.Height - Node.Height) / 2 + LeastEdge);
        Sheet.Offset = new Vector2(0, low - (1 - _way) * (Node.Height + Sheet.Height) / 2);
        // After a refusal a long text leaves less room above the sheet.
        float top = low + Sheet.Height / 2, markSize = Math.Clamp((Node.Height / 2 - LeastEdge - top) / DiscsAbove, 0, _markSize);
        (Mark.Size, Mark.Above) = (float.Lerp(_fromSize, markSize, _way), float.Lerp(_fromAbove, top, _way));
        _splash.Name.Alpha = 1 - Math.Min(1, _way * 2);
        _splash.Name.Node.Active = _splash.Name.Alpha > 0;
    }

    private static float WidthIn(Node page) => Math.Min(Width, page.Width - 32);

    private static Node PutSheet(Node page, Action<PanelChoice> choose, Action<PanelPage> open)
    {
        var sheet = Cards.Popup(page).Themed(static p => p.Shadows = [new(0, 24, 60, Tones.ShadowMiddle)]).Node;
        sheet.Name = "Sheet";
        sheet.Size = new Vector2(WidthIn(page), 0);
        sheet.Add(new Fitter { Height = Fit.Preferred });
        float edge = Measures.Of(48, phone: 24);
        sheet.Add(new Column
        {
            Padding = new Padding(edge, Measures.Of(100, phone: 64), edge, Measures.Of(28, phone: 20)),
            Spacing = Measures.Of(24, phone: 18),
            ExpandWidth = true
        });

        var words = Column(sheet, "Words", 8);
        Labels.Put(words, Measures.Of(TypeStyle.LargeTitle, phone: TypeStyle.H2), PanelTexts.ConsentTitle).AsHeadline(ButtonColors.Coral);
        Labels.Put(words, Measures.Of(TypeStyle.Body, phone: TypeStyle.Small), PanelTexts.ConsentText).Centred();

        var links = Cards.Inset(sheet).Node;
        links.Add(new Column { ExpandWidth = true });
        Link(links, "document", Tone.Teal, PanelTexts.TermsTitle, () => open(PanelPage.Terms));
        var line = Cards.Put(links, Tone.Line, 0).Node;
        line.Add(new LayoutItem { MinHeight = 1, PreferredHeight = 1 });
        Link(links, "shield", Tone.Violet, PanelTexts.PolicyTitle, () => open(PanelPage.PrivacyPolicy));

        var buttons = Column(sheet, "Buttons", 10);
        var accept = Buttons.Primary(buttons, PanelTexts.Accept, size: Measures.Of(ButtonSize.Large, phone: ButtonSize.Normal));
        accept.Node.Name = "Accept";
        accept.Subscribe(choose, PanelChoice.Accept);
        var refuse = Buttons.Text(buttons, PanelTexts.Refuse);
        refuse.Node.Name = "Refuse";
        refuse.Subscribe(() =>
        {
            refuse.Node.Active = false;
            SayWhatNow(buttons);
            choose(PanelChoice.Refuse);
        });
        return sheet;
    }

    /// <summary>Answers a refusal where the player looks: what the game can't do now, and what the player can.</summary>
    private static void SayWhatNow(Node buttons)
    {
        var answer = Cards.Put(buttons, Tone.HoneySoft, 16).Node;
        answer.Name = "Answer";
        // The words of the button that stood there had air around them.
        buttons.Need<Column>().Spacing = Measures.Of(20, phone: 14);
        answer.Add(new Column { Padding = new Padding(16, 12), ExpandWidth = true });
        Labels.Put(answer, TypeStyle.Small.In(Tone.Ink), PanelTexts.ConsentRefused).Centred();
        answer.Add(new Group { Alpha = 0 }).AlphaTo(1, 0.3);
        // Where the game fills the screen there is no window to be closed.
        var quit = Buttons.Text(buttons, PanelTexts.Quit);
        quit.Node.Name = "Quit";
        quit.Subscribe(static () => App.Current.Quit());
    }

    private static Node Column(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        return node;
    }

    private static void Link(Node group, string icon, Tone tone, string words, Action open)
    {
        float height = Measures.Of(58, phone: 52);
        var row = new Node(icon, group);
        row.Add(new LayoutItem { MinHeight = height, PreferredHeight = height });
        row.Add(new Plate { Radius = 20 }).In(Tone.Inset);
        row.Add(new Row { Padding = new Padding(14, 0, 16, 0), Spacing = 14, Align = new Vector2(0, 0.5f) });
        row.Add(new SimpleButton()).Subscribe(open);
        var tile = Cards.Put(row, tone, 9).Node;
        tile.Add(new LayoutItem { MinWidth = 34, MinHeight = 34, PreferredWidth = 34, PreferredHeight = 34 });
        Pictures.Icon(tile, icon, 20, Tone.White);
        var label = Labels.Line(row, TypeStyle.Small.At(16).In(Tone.Ink), words);
        label.Align = new TextAlign(TextAcross.Left, TextDown.Capline);
        label.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        Pictures.Icon(row, "chevron-right", 18, Tone.Ink3);
    }
}
