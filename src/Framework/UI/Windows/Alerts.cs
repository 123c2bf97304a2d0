namespace Twinsight.Framework.UI.Windows;

/// <summary>The alert window of the feature modules, with a title, a text, and one or two buttons.</summary>
public sealed class QuorPopupController : AbstractWindowController<QuorPopupView>, IOpen<QuorPopupData>
{
    private QuorPopupData? _data;

    public override string? ScreenId => _data?.ScreenId;

    public void Open(QuorPopupData value)
    {
        _data = value;
        _view.Node.Order = value.OverrideSorting ? value.SortingOrder : null;
    }

    protected override void Fill()
    {
        if (_data != null) _view.SetContent(_data);
    }

    protected override void OnSubscribe()
    {
        if (_data == null) return;
        if (_data.Button1Data.ButtonClick is { } first) _view.Button1.Subscribe(first);
        if (_data.Button2Data?.ButtonClick is { } second) _view.Button2.Subscribe(second);
        _manager.OnEscape = _data.BackButtonClick;
    }
}

/// <summary>The text keys of an alert and the actions of its buttons. The buttons must close the alert themselves.</summary>
public class QuorPopupData(string titleKey, string textKey, string screenId, QuorPopupButtonData button1Data, QuorPopupButtonData? button2Data = null)
{
    public string TitleKey => titleKey;

    public string TextKey => textKey;

    public string ScreenId => screenId;

    public QuorPopupButtonData Button1Data => button1Data;

    public QuorPopupButtonData? Button2Data => button2Data;

    /// <summary>The picture above the title.</summary>
    public Medallion Medallion { get; init; } = new(titleKey == CommonTexts.NoInternetTitle ? "no-wifi" : "info");

    /// <summary>Whether the alert uses its own <see cref="SortingOrder"/> instead of that of its window manager.</summary>
    public bool OverrideSorting { get; init; }

    public int SortingOrder { get; init; }

    /// <summary>The action of the back key; by default that of the first button.</summary>
    public Action? BackButtonClick { get; init; } = button1Data.ButtonClick;
}

/// <summary>A button of an alert.</summary>
public sealed record QuorPopupButtonData(string ButtonTextKey, Action? ButtonClick);

/// <summary>The view of an alert.</summary>
public sealed class QuorPopupView(PopupBody popup) : AbstractWindowView
{
    public required SimpleButton Button1 { get; init; }

    public required SimpleButton Button2 { get; init; }

    public void SetContent(QuorPopupData data)
    {
        popup.Medallion = data.Medallion;
        popup.Title?.SetText(data.TitleKey);
        popup.Text?.SetText(data.TextKey);
        SetText(Button1, data.Button1Data);
        SetText(Button2, data.Button2Data);
    }

    private static void SetText(SimpleButton button, QuorPopupButtonData? data)
    {
        button.Node.Active = data != null;
        if (data != null) button.SetText(data.ButtonTextKey);
    }
}

/// <summary>Creates the alert: a popup over the darkened screen.</summary>
public static class QuorPopupLayout
{
    public static QuorPopupView Build(Node window)
    {
        // Placeholder content; it is replaced when the alert is opened.
        var (popup, back) = PopupFrame.PutWithoutAnimation(window, new Medallion("no-wifi"), CommonTexts.NoInternetTitle, CommonTexts.NoInternetText);
        window.Add(new QuorPopupAnimation(back, popup.Node.Add(new Group())));
        return new QuorPopupView(popup)
        {
            Button1 = Buttons.Primary(popup.Buttons, CommonTexts.Ok),
            Button2 = Buttons.Text(popup.Buttons, CommonTexts.WentWrongHelp),
        };
    }
}

/// <summary>The show and hide animations of an alert. They also run while the game is paused.</summary>
public sealed class QuorPopupAnimation(Group back, Group content) : Component, IShowAnimation, IHideAnimation
{
    private const float BackAnimationDuration = 0.3f, ShowAnimationDuration = 0.4f, HideAnimationDuration = 0.2f;
    private const float StartScale = 0.785f, ScaleFactor = 2;

    private static readonly Func<float, float> Jump = Easing.OutBackBy(ScaleFactor);

    public void PlayShow(Action showLogic, Action onComplete)
    {
        Stop();
        (back.Alpha, content.Alpha, content.Node.Scale) = (0, 0, new Vector2(StartScale));
        showLogic();
        back.AlphaTo(1, BackAnimationDuration).Ease(Easing.InOutCirc).InRealTime();
        content.AlphaTo(1, ShowAnimationDuration).Ease(Jump).InRealTime();
        content.Node.ScaleTo(1, ShowAnimationDuration).Ease(Jump).InRealTime().OnEnd(onComplete);
    }

    public void PlayHide(Action hideLogic, Action onComplete)
    {
        Stop();
        back.AlphaTo(0, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime();
        content.AlphaTo(0, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime();
        content.Node.ScaleTo(StartScale, HideAnimationDuration).Ease(Easing.OutCubic).InRealTime().OnEnd(() =>
        {
            (back.Alpha, content.Alpha, content.Node.Scale) = (1, 1, Vector2.One);
            hideLogic();
            onComplete();
        });
    }

    private void Stop()
    {
        App.Current.Tweens.Stop(back);
        App.Current.Tweens.Stop(content.Node);
    }
}
