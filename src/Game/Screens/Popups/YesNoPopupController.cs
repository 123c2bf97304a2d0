namespace Twinsight.Game;

/// <summary>Asks a question with two answers. The popup doesn't close by itself; the answers' actions have to close it.</summary>
public sealed class YesNoPopupController : AbstractWindowController<YesNoPopupView>, IOpen<YesNoSettings>
{
    private const float FadeSeconds = 0.2f;

    private YesNoSettings _settings = new();

    public override string ScreenId => "YesNoPopup";

    public static YesNoPopupView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("play", Tone.TealSoft, Tone.TealText), Words.Plain(""), Words.Plain(""));
        return new YesNoPopupView(popup, Buttons.Primary(popup.Buttons, Words.Plain("")), Buttons.Text(popup.Buttons, Words.Plain("")), ScreenCover.Put(window));
    }

    public void Open(YesNoSettings value) => _settings = value;

    protected override void Fill() => _view.ShowQuestion(_settings, _localization?.IsArabic() == true);

    protected override void OnSubscribe()
    {
        _view.Cover.Remove();
        _manager.OnEscape = _settings.OnYes;
        _view.Yes.Subscribe(() => Answer(_settings.OnYes, _settings.NeedFadeContinue));
        _view.No.Subscribe(() => Answer(_settings.OnNo, _settings.NeedFadeBack));
    }

    private void Answer(Action answer, bool needFade)
    {
        if (!needFade)
        {
            answer();
            return;
        }
        // Ignore further answers, also from the back key.
        Unsubscribe();
        _view.Cover.HideWindow(FadeSeconds, answer);
    }
}

/// <summary>The texts of a question in the player's language, and the actions of its answers.</summary>
public sealed record YesNoSettings
{
    /// <summary>The action of the first button and of the back key.</summary>
    public Action OnYes { get; init; } = static () => { };

    public Action OnNo { get; init; } = static () => { };

    public string Title { get; init; } = "";

    public string Text { get; init; } = "";

    public string YesText { get; init; } = "";

    public string NoText { get; init; } = "";

    /// <summary>Whether the window fades out before <see cref="OnNo"/>, because another scene follows.</summary>
    public bool NeedFadeBack { get; init; }

    /// <summary>Whether the window fades out before <see cref="OnYes"/>, because another scene follows.</summary>
    public bool NeedFadeContinue { get; init; }
}

/// <summary>The view of a question.</summary>
public sealed class YesNoPopupView(PopupBody popup, SimpleButton yes, SimpleButton no, ScreenCover cover) : AbstractWindowView
{
    public SimpleButton Yes => yes;

    public SimpleButton No => no;

    public ScreenCover Cover => cover;

    public void ShowQuestion(YesNoSettings question, bool isArabic)
    {
        popup.Title?.SetText(Words.Plain(question.Title));
        popup.Text?.SetText(Words.Plain(question.Text));
        popup.Text?.FixArabicLines(isArabic);
        Yes.SetText(Words.Plain(question.YesText));
        No.SetText(Words.Plain(question.NoText));
    }
}
