namespace Twinsight.Game;

/// <summary>Tells the player why something can't be done now. What it says depends on its kind.</summary>
public sealed class AlertPopupController : AbstractWindowController<AlertPopupView>, IOpen<AlertPopupSettings>
{
    private readonly AlertContentSettings _contents = ProjectContext.Require<AlertContentSettings>();
    private readonly LocalizationHelper _texts = ProjectContext.Require<LocalizationHelper>();
    private readonly TwinsightAnalytics _analytics = ProjectContext.Require<TwinsightAnalytics>();
    private readonly QuorAppController _app = ProjectContext.Require<QuorvaneUtils>().AppController;

    private AlertPopupSettings _settings = new();
    private AlertContentObject? _content;

    public override string ScreenId => _content is { ScreenId.Length: > 0 } ? _content.ScreenId : _settings.ScreenId;

    /// <summary>Whether it says the same already.</summary>
    public bool Says(AlertPopupSettings alert) => _settings with { ScreenId = "" } == alert with { ScreenId = "" };

    public static AlertPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("no-wifi"), CommonTexts.NoInternetTitle, CommonTexts.NoInternetText);
        return new AlertPopupView(
            popup, Buttons.Primary(popup.Buttons, CommonTexts.Ok), Buttons.Text(popup.Buttons, CommonTexts.WentWrongHelp), ClickBeside.Put(window, popup));
    }

    public void Open(AlertPopupSettings value)
    {
        _settings = value;
        _content = _contents.Find(value.AlertMessageType);
        var custom = value.CustomContent;
        if (_content == null && custom == null) return;
        _view.Say(
            GetTranslate(_content?.LocalizationTitleKey, custom?.LocalizationTitleKey),
            GetTranslate(_content?.LocalizationTextKey, custom?.LocalizationTextKey).Replace("{0}", value.Subject),
            GetTranslate(_content?.LocalizationMainButtonKey, custom?.LocalizationMainButtonKey),
            GetTranslate(_content?.LocalizationAdditionalButtonKey, custom?.LocalizationAdditionalButtonKey),
            _content?.Icon ?? "info");
    }

    /// <summary>The text of the custom key if there is one, else of the default key; empty without either.</summary>
    public string GetTranslate(string? defaultKey, string? customKey)
    {
        string? key = string.IsNullOrEmpty(customKey) ? defaultKey : customKey;
        return string.IsNullOrEmpty(key) ? "" : _texts.GetValueByKey(key, fixAr: false, useHinduNumbers: false);
    }

    protected override void Fill()
    {
        _analytics.SendAlertShownEvent(_content?.AnalyticsValue ?? "", ScreenId);
        // It flies over all windows, and may wait for a level that does not come.
        FlyingPrint.Current?.Fade();
    }

    protected override void OnSubscribe()
    {
        _app.AppStateChanged += OnAppStateChanged;
        _manager.OnEscape = Close;
        _view.Main.Subscribe(_settings.MainButtonAction ?? GoBack);
        _view.Additional.Subscribe(_settings.AdditionalButtonAction ?? AskSupport);
        _view.Beside.Clicked += Close;
    }

    protected override void OnUnsubscribe()
    {
        _app.AppStateChanged -= OnAppStateChanged;
        _view.Beside.Clicked -= Close;
    }

    private void OnAppStateChanged(QuorAppState state) => _settings.ChangeState?.Invoke(state);

    private void Close() => (_settings.BackButtonAction ?? GoBack)();

    private void AskSupport()
    {
        ProjectContext.Require<QuorZendeskTws>().ShowUserTickets();
        GoBack();
    }

    private void GoBack() => _manager.Back();
}

/// <summary>What an alert is about, and what is done when the player answers it. Without an action of its own, an answer closes it.</summary>
public sealed record AlertPopupSettings
{
    public AlertMessageType AlertMessageType { get; init; }

    /// <summary>What the text is about, where it leaves a place for that.</summary>
    public string Subject { get; init; } = "";

    /// <summary>The screen that the alert belongs to, under whose id it is counted too: that on top, unless another one is given.</summary>
    public string ScreenId { get; init; } = QuorUi.TopControllerScreenId;

    /// <summary>Hears when the player leaves the program or comes back to it meanwhile.</summary>
    public Action<QuorAppState>? ChangeState { get; init; }

    public Action? MainButtonAction { get; init; }

    /// <summary>Opens the player's messages to the support unless set.</summary>
    public Action? AdditionalButtonAction { get; init; }

    /// <summary>For the back key and a click beside the alert.</summary>
    public Action? BackButtonAction { get; init; }

    /// <summary>Keys that take the place of the kind's own; empty ones don't.</summary>
    public AlertContent? CustomContent { get; init; }
}

/// <summary>What a player sees of an alert.</summary>
public sealed class AlertPopupView(PopupBody popup, SimpleButton main, SimpleButton additional, ClickBeside beside) : AbstractWindowView
{
    public SimpleButton Main => main;

    public SimpleButton Additional => additional;

    public ClickBeside Beside => beside;

    /// <param name="title">Empty for an alert without one.</param>
    /// <param name="additional">Empty for an alert with one button.</param>
    public void Say(string title, string message, string main, string additional, string icon)
    {
        popup.Medallion = new Medallion(icon);
        Write(popup.Title, title);
        popup.Title?.Node.Active = title.Length > 0;
        Write(popup.Text, message);
        Write(Main.Node.GetBelow<Text>(inactive: true), main);
        Write(Additional.Node.GetBelow<Text>(inactive: true), additional);
        Additional.Node.Active = additional.Length > 0;
    }

    private static void Write(Text? label, string text) => label?.Say(Words.Plain(text));
}
