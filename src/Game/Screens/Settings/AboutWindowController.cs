/*
 * Builds the about sheet from the configured addresses and connects its rows to the browser, to
 * the game's own legal texts and to the ways out. Build pairs each optional row with its address
 * in the view's Links, and OnSubscribe turns those pairs into handlers. Open stores where the
 * settings were opened, which Done needs to choose between the level and the main menu. Escape
 * goes back a single step instead.
 */
namespace Twinsight.Game;

/// <summary>Shows the version of the game, its terms, and links to more information.</summary>
public sealed class AboutWindowController : AbstractWindowController<AboutWindowView>, IOpen<AboutWindowSettings>
{
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly AboutLinks _links = ProjectContext.Require<AboutLinks>();
    private readonly QuorAppController _app = ProjectContext.Require<QuorvaneUtils>().AppController;

    private WindowSource _source;

    public override string ScreenId => "About";

    public static AboutWindowView Build(Node window) => AboutWindowView.Build(window, ProjectContext.Require<AboutLinks>());

    public void Open(AboutWindowSettings value) => _source = value.Source;

    /// <summary>
    /// Replaces the empty text that Build put under the icon.
    /// </summary>
    protected override void Fill() => _view.Version.SetText(Words.Format("about_version", ApplicationUtils.Version));

    protected override void OnSubscribe()
    {
        _manager.OnEscape = () => _manager.Back(SettingsSheets.Back);
        _view.Done.Subscribe(Done);
        _view.Terms.Subscribe(() => OpenTerms("more_screen_terms", _links.Terms, _app.ShowTerms));
        _view.PrivacyPolicy.Subscribe(() => OpenTerms("more_screen_policy", _links.PrivacyPolicy, _app.ShowPrivacyPolicy));
        // The loop declares a new row and address for each pair, so each handler keeps its own
        // address.
        foreach (var (row, address) in _view.Links) row.Subscribe(() => App.Current.Device.OpenAddress(address));
    }

    /// <param name="showHere">Shows the game's own text, if there is no web page.</param>
    private void OpenTerms(string screen, string address, Action showHere)
    {
        _analytics.SendScreenShow(screen, "about");
        if (address.Length > 0) App.Current.Device.OpenAddress(address);
        else showHere();
    }

    /// <summary>Closes this window and the settings.</summary>
    private void Done()
    {
        // Tests for Game alone, so None takes the same path as Menu: to the main menu, with a
        // swipe of 0.4 seconds on phones and a null transition elsewhere.
        if (_source == WindowSource.Game) _manager.BackToSelectWindow<UI.GameWindowController>();
        else ProjectContext.Require<MainMenuHelper>()
            .BackToSelectWindow(_manager, Measures.IsPhone ? new WindowSwipeTransitionBack(ESwipeAnimationType.DownUp, 0.4f) : null);
    }
}

/// <summary>The arguments for opening the window: the screen from which the settings were opened.</summary>
public sealed record AboutWindowSettings(WindowSource Source);

/// <summary>The view of the window: icon and version above groups of rows.</summary>
public sealed class AboutWindowView : AbstractWindowView
{
    private static readonly SKColor Sky = new(0x2F, 0x8F, 0xCB), Plum = new(0x8E, 0x7A, 0x9C);

    private AboutWindowView(SimpleButton done, Text version, SimpleButton terms, SimpleButton policy) =>
        (Done, Version, Terms, PrivacyPolicy) = (done, version, terms, policy);

    public SimpleButton Done { get; }

    public Text Version { get; }

    public SimpleButton Terms { get; }

    public SimpleButton PrivacyPolicy { get; }

    /// <summary>The rows that open a page in the browser.</summary>
    public List<(SimpleButton Row, string Address)> Links { get; } = [];

    public static AboutWindowView Build(Node window, AboutLinks links)
    {
        var sheet = PopupFrame.PutSheet(window, "settings_about", CommonTexts.Done, hasBack: true);
        var head = new Node("Head", sheet.Column);
        head.Add(new Column { Spacing = 12, Align = new Vector2(0.5f), Padding = new Padding(0, 6, 0, 10) });
        AppIcon.Put(head, 88);
        var version = Labels.Small(head, Words.Plain(""));
        var terms = RowGroup.Put(sheet.Column);
        // These two rows exist even if their addresses are empty, because OpenTerms can then show
        // the game's own text. The rows made by PutLink have no such fallback.
        var view = new AboutWindowView(sheet.Done, version, terms.Link("document", Tone.Teal, "device_terms_title"),
            terms.Link("shield", Tone.Violet, "device_policy_title"));
        view.PutLink(terms, "heart", Tone.Rose, "about_licenses", links.Licenses);
        // The joined text is empty just when all three addresses are, and then no second group is
        // put, which would have no rows. If Site alone is set, the group is put and holds one row.
        if ((links.MoreGames + links.Site + links.Social).Length == 0) return view;
        var others = RowGroup.Put(sheet.Column);
        view.PutLink(others, "grid", Tone.Coral, "about_more_games", links.MoreGames);
        view.PutLink(others, "globe", Sky, "about_site", links.Site);
        view.PutLink(others, "chat", Plum, "about_social", links.Social);
        return view;
    }

    /// <summary>
    /// Creates the row and records its address together, or does neither if the address is empty.
    /// Links therefore holds no empty address, and its handlers can open the address without a
    /// check.
    /// </summary>
    private void PutLink(RowGroup group, string icon, ThemeColor tile, Words words, string address)
    {
        if (address.Length > 0) Links.Add((group.Link(icon, tile, words), address));
    }
}
