namespace Twinsight.Game;

/// <summary>An alert that says why something can't be done now. The text depends on the kind of alert.</summary>
public sealed class AlertPopupController : AbstractWindowController<AlertPopupView>, IOpen<AlertPopupSettings>
{
    private readonly AlertContentSettings _contents = ProjectContext.Require<AlertContentSettings>();
    private readonly LocalizationHelper _texts = ProjectContext.Require<LocalizationHelper>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly QuorAppController _app = ProjectContext.Require<QuorvaneUtils>().AppController;

    private AlertPopupSettings _settings = new();
    private AlertContentObject? _content;

    public override string ScreenId => _content is { ScreenId.Length: > 0 } ? _content.ScreenId : _settings.ScreenId;

    /// <summary>Whether this alert already shows the same content.</summary>
    public bool IsShowing(AlertPopupSettings alert) => _settings with { ScreenId = "" } == alert with { ScreenId = "" };

    public static AlertPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("no-wifi"), CommonTexts.NoInternetTitle, CommonTexts.NoInternetText);
        return new AlertPopupView(
            popup, Buttons.Primary(popup.Buttons, CommonTexts.Ok), Buttons.Text(popup.Buttons, CommonTexts.WentWrongHelp),
            OutsideClickListener.Put(window, popup));
    }

    public void Open(AlertPopupSettings value)
    {
        _settings = value;
        _content = _contents.Find(value.AlertMessageType);
        var custom = value.CustomContent;
        if (_content == null && custom == null) return;
        _view.SetContent(
            GetTranslate(_content?.LocalizationTitleKey, custom?.LocalizationTitleKey),
            GetTranslate(_content?.LocalizationTextKey, custom?.LocalizationTextKey).Replace("{0}", value.Subject),
            GetTranslate(_content?.LocalizationMainButtonKey, custom?.LocalizationMainButtonKey),
            GetTranslate(_content?.LocalizationAdditionalButtonKey, custom?.LocalizationAdditionalButtonKey),
            _content?.Icon ?? "info");
    }

    /// <summary>Returns the text of the custom key if there is one, otherwise that of the default key; empty without either.</summary>
    public string GetTranslate(string? defaultKey, string? customKey)
    {
        string? key = string.IsNullOrEmpty(customKey) ? defaultKey : customKey;
        return string.IsNullOrEmpty(key) ? "" : _texts.GetValueByKey(key, fixAr: false, useHinduNumbers: false);
    }

    protected override void Fill()
    {
        _analytics.SendAlertShownEvent(_content?.AnalyticsValue ?? "", ScreenId);
        // The print is in front of all windows, and may be waiting for a level that doesn't come.
        FlyingPrint.Current?.Fade();
    }

    protected override void OnSubscribe()
    {
        _app.AppStateChanged += OnAppStateChanged;
        _manager.OnEscape = Close;
        _view.Main.Subscribe(_settings.MainButtonAction ?? GoBack);
        _view.Additional.Subscribe(_settings.AdditionalButtonAction ?? OpenSupport);
        _view.OutsideArea.Clicked += Close;
    }

    protected override void OnUnsubscribe()
    {
        _app.AppStateChanged -= OnAppStateChanged;
        _view.OutsideArea.Clicked -= Close;
    }

    private void OnAppStateChanged(QuorAppState state) => _settings.ChangeState?.Invoke(state);

    private void Close() => (_settings.BackButtonAction ?? GoBack)();

    private void OpenSupport()
    {
        ProjectContext.Require<QuorZendeskTws>().ShowUserTickets();
        GoBack();
    }

    private void GoBack() => _manager.Back();
}

/// <summary>The content of an alert and the actions of its buttons.</summary>
public sealed record AlertPopupSettings
{
    public AlertMessageType AlertMessageType { get; init; }

    /// <summary>Replaces the placeholder {0} in the text.</summary>
    public string Subject { get; init; } = "";

    /// <summary>The id of the screen to which the alert belongs, also for analytics; by default the top screen.</summary>
    public string ScreenId { get; init; } = QuorUi.TopControllerScreenId;

    /// <summary>Called when the player leaves the program or returns to it while the alert is open.</summary>
    public Action<QuorAppState>? ChangeState { get; init; }

    public Action? MainButtonAction { get; init; }

    /// <summary>The action of the second button; by default it opens the player's messages to the support.</summary>
    public Action? AdditionalButtonAction { get; init; }

    /// <summary>The action of the back key and of a click beside the alert.</summary>
    public Action? BackButtonAction { get; init; }

    /// <summary>Text keys that replace those of the alert's kind, unless they are empty.</summary>
    public AlertContent? CustomContent { get; init; }
}

/// <summary>The view of an alert.</summary>
public sealed class AlertPopupView(PopupBody popup, SimpleButton main, SimpleButton additional, OutsideClickListener beside) : AbstractWindowView
{
    public SimpleButton Main => main;

    public SimpleButton Additional => additional;

    public OutsideClickListener OutsideArea => beside;

    /// <param name="title">The title; empty for none.</param>
    /// <param name="additional">The text of the second button; empty for no second button.</param>
    public void SetContent(string title, string message, string main, string additional, string icon)
    {
        popup.Medallion = new Medallion(icon);
        SetText(popup.Title, title);
        popup.Title?.Node.Active = title.Length > 0;
        SetText(popup.Text, message);
        SetText(Main.Node.GetBelow<Text>(inactive: true), main);
        SetText(Additional.Node.GetBelow<Text>(inactive: true), additional);
        Additional.Node.Active = additional.Length > 0;
    }

    private static void SetText(Text? label, string text) => label?.SetText(Words.Plain(text));
}
