namespace Twinsight.Game;

/// <summary>The blurred background of a popup. Opens the popup on top of itself, and closes after the popup has closed.</summary>
public sealed class BlurBackController : AbstractWindowController<BlurBackView>, IOpen<BlurBackSettings>
{
    private BlurBackSettings _settings = new();
    private Action? _onOpen;
    private Routine? _pendingStep;

    public override string ScreenId => "BluredBack";

    public static BlurBackView Build(Node window) => BlurBackView.Build(window);

    public void Open(BlurBackSettings value)
    {
        (_settings, _onOpen) = (value, value.OnOpen);
        _view.SetShadowActive(value.ShowShadow);
    }

    protected override void OnSubscribe()
    {
        // Ignore the back key until the popup is open. If only the background closed, the code waiting for the popup's result would never continue.
        if (_onOpen != null) _manager.OnEscape = static () => { };
        _pendingStep = _view.Run(OpenPopupOrClose());
    }

    // Another window has opened on top; the routine must not close this one.
    protected override void OnUnsubscribe() => _pendingStep?.Stop();

    /// <summary>Opens the popup, or closes the background if the popup has closed. Waits a frame because the window stack is still changing.</summary>
    private IEnumerator<Wait> OpenPopupOrClose()
    {
        yield return Wait.NextFrame;
        var open = _onOpen;
        _onOpen = null;
        if (open != null) open();
        else if (_settings.AutoClose) _manager.Back();
    }
}

/// <summary>Extension methods that open popups over a blurred background.</summary>
public static class BlurredPopupExtensions
{
    /// <param name="open">Opens the popup. The background closes after the popup has closed.</param>
    public static void OpenOverBlur(this IWindowsManager windows, Action<IWindowsManager> open)
    {
        // Another popup is already open over the background and still needs it after this one closes, so open this one on top.
        if (windows.IsOpened<BlurBackController>() && windows.GetTop() is not BlurBackController) open(windows);
        else windows.OpenBlur(new BlurBackSettings { OnOpen = () => open(windows) });
    }

    /// <summary>Opens the blurred background. If another one is just opening or closing, retries in the next frame.</summary>
    public static void OpenBlur(this IWindowsManager windows, BlurBackSettings settings)
    {
        if (windows.GetTop() is BlurBackController busy) Tween.Call(0, () => windows.OpenBlur(settings), busy.GetView()).InRealTime();
        else windows.Open<BlurBackController, BlurBackSettings>(settings, isPopup: true);
    }
}

/// <summary>Options for the blurred background.</summary>
public sealed record BlurBackSettings
{
    /// <summary>Opens the popup; called once.</summary>
    public Action? OnOpen { get; init; }

    /// <summary>Whether to darken the screen as well.</summary>
    public bool ShowShadow { get; init; } = true;

    /// <summary>Whether the background closes together with its popup. If false, the caller has to close it.</summary>
    public bool AutoClose { get; init; } = true;
}
