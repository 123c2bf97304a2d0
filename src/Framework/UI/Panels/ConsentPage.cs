namespace Twinsight.Framework.UI.Panels;

/// <summary>The first page that new players see: the animated logo, then a card that explains which data is saved and asks for the player's consent.</summary>
public sealed class ConsentPage : Component, IClickListener
{
    // DiscsAbove is the part of the logo above the card's edge, as a fraction of the logo's size.
    private const float Width = 560, DiscsAbove = 0.2875f, MinEdge = 12;

    // Moves the card up a little, so that long texts don't cover the animals at the bottom.
    private const float Lift = 22;

    private const double RiseAfter = 1.5, RiseSeconds = 0.4;

    private readonly Splash _splash;
    private readonly float _logoSize = Measures.Of(250, phone: 170);
    private Tween? _waiting;
    private float _progress, _fromSize, _fromAbove;

    // The height of the card at the time the player refused. Text that is added later extends the card downwards.
    private float? _height;

    private ConsentPage(Node sheet, Splash splash) => (Sheet, _splash) = (sheet, splash);

    internal Node Sheet { get; }

    internal AnimatedLogo Logo => _splash.Logo;

    /// <param name="choose">Called with the player's decision.</param>
    /// <param name="open">Opens one of the pages that the player can read first.</param>
    /// <param name="isAtOnce">Whether to show the card at once, without the logo's animation.</param>
    public static ConsentPage Build(Node page, Action<PanelChoice> choose, Action<PanelPage> open, bool isAtOnce = false)
    {
        page.Add(new ScreenBackground());
        ConsentPage? consent = null;
        var sheet = PutSheet(page, Choose, open);
        consent = page.Add(new ConsentPage(sheet, Splash.Put(page)));
        sheet.Add(new SizeListener(consent.Place));
        if (isAtOnce) consent.ShowSheet(0);
        else
        {
            sheet.Active = false;
            consent._splash.Play();
            consent._waiting = Tween.Call(RiseAfter, () => consent.ShowSheet(RiseSeconds), consent);
        }
        return consent;

        void Choose(PanelChoice choice)
        {
            consent?._height = consent.Sheet.Height;
            choose(choice);
        }
    }

    /// <summary>Skips the logo's animation.</summary>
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

    private void ShowSheet(double seconds)
    {
        _waiting = null;
        _splash.SkipAnimation();
        (_fromSize, _fromAbove) = (Logo.Size, Logo.Above);
        Sheet.Active = true;
        Tween.Value(0, 1, seconds, way =>
        {
            _progress = way;
            Place();
        }, this).Ease(Easing.OutCubic);
    }

    /// <summary>Positions the card in the middle of the page, with the logo at its upper edge. Also used while they move there.</summary>
    private void Place()
    {
        if (!Sheet.Active) return;
        float above = _logoSize * DiscsAbove, low = -(above + Sheet.Height - (_height ?? Sheet.Height)) / 2 + Lift;
        if (_height != null) low = Math.Max(low, (Sheet.Height - Node.Height) / 2 + MinEdge);
        Sheet.Offset = new Vector2(0, low - (1 - _progress) * (Node.Height + Sheet.Height) / 2);
        // The text that is added after a refusal leaves less room for the logo.
        float top = low + Sheet.Height / 2, markSize = Math.Clamp((Node.Height / 2 - MinEdge - top) / DiscsAbove, 0, _logoSize);
        (Logo.Size, Logo.Above) = (float.Lerp(_fromSize, markSize, _progress), float.Lerp(_fromAbove, top, _progress));
        _splash.Name.Alpha = 1 - Math.Min(1, _progress * 2);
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

        var words = AddColumn(sheet, "Words", 8);
        Labels.Put(words, Measures.Of(TypeStyle.LargeTitle, phone: TypeStyle.H2), PanelTexts.ConsentTitle).AsHeadline(ButtonColors.Coral);
        Labels.Put(words, Measures.Of(TypeStyle.Body, phone: TypeStyle.Small), PanelTexts.ConsentText).Centred();

        var links = Cards.Inset(sheet).Node;
        links.Add(new Column { ExpandWidth = true });
        AddLink(links, "document", Tone.Teal, PanelTexts.TermsTitle, () => open(PanelPage.Terms));
        var line = Cards.Put(links, Tone.Line, 0).Node;
        line.Add(new LayoutItem { MinHeight = 1, PreferredHeight = 1 });
        AddLink(links, "shield", Tone.Violet, PanelTexts.PolicyTitle, () => open(PanelPage.PrivacyPolicy));

        var buttons = AddColumn(sheet, "Buttons", 10);
        var accept = Buttons.Primary(buttons, PanelTexts.Accept, size: Measures.Of(ButtonSize.Large, phone: ButtonSize.Normal));
        accept.Node.Name = "Accept";
        accept.Subscribe(choose, PanelChoice.Accept);
        var refuse = Buttons.Text(buttons, PanelTexts.Refuse);
        refuse.Node.Name = "Refuse";
        refuse.Subscribe(() =>
        {
            refuse.Node.Active = false;
            ShowRefusalNotice(buttons);
            choose(PanelChoice.Refuse);
        });
        return sheet;
    }

    /// <summary>Shows after a refusal that the game can't start without consent, and adds a button to quit.</summary>
    private static void ShowRefusalNotice(Node buttons)
    {
        var answer = Cards.Put(buttons, Tone.HoneySoft, 16).Node;
        answer.Name = "Answer";
        // The removed button had more space around its text.
        buttons.GetOrAdd<Column>().Spacing = Measures.Of(20, phone: 14);
        answer.Add(new Column { Padding = new Padding(16, 12), ExpandWidth = true });
        Labels.Put(answer, TypeStyle.Small.In(Tone.Ink), PanelTexts.ConsentRefused).Centred();
        answer.Add(new Group { Alpha = 0 }).AlphaTo(1, 0.3);
        // In full screen mode, there is no window that the player could close.
        var quit = Buttons.Text(buttons, PanelTexts.Quit);
        quit.Node.Name = "Quit";
        quit.Subscribe(static () => App.Current.Quit());
    }

    private static Node AddColumn(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        return node;
    }

    private static void AddLink(Node group, string icon, Tone tone, string words, Action open)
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
        var label = Labels.Line(row, TypeStyle.Small.WithSize(16).In(Tone.Ink), words);
        label.Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Capline);
        label.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        Pictures.Icon(row, "chevron-right", 18, Tone.Ink3);
    }
}
