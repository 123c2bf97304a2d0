namespace Twinsight.Game;

/// <summary>The screen out of focus behind a popup. It opens the popup over itself, and closes when that has closed.</summary>
public sealed class BlurBackController : AbstractWindowController<BlurBackView>, IOpen<BlurBackSettings>
{
    private BlurBackSettings _settings = new();
    private Action? _onOpen;
    private Routine? _next;

    public override string ScreenId => "BluredBack";

    public static BlurBackView Build(Node window) => BlurBackView.Build(window);

    public void Open(BlurBackSettings value)
    {
        (_settings, _onOpen) = (value, value.OnOpen);
        _view.SetShadowActive(value.ShowShadow);
    }

    protected override void OnSubscribe()
    {
        // Without its popup, whoever waits for the player's answer would wait for ever.
        if (_onOpen != null) _manager.OnEscape = static () => { };
        _next = _view.Run(GoOn());
    }

    // Whatever covers it now decides what comes next.
    protected override void OnUnsubscribe() => _next?.Stop();

    /// <summary>Opens the popup, and when it is uncovered again closes too. The stack of windows is at rest only in the next frame.</summary>
    private IEnumerator<Wait> GoOn()
    {
        yield return Wait.NextFrame;
        var open = _onOpen;
        _onOpen = null;
        if (open != null) open();
        else if (_settings.AutoClose) _manager.Back();
    }
}

/// <summary>The way to open a popup over the blurred screen, in every scene.</summary>
public static class BlurBack
{
    /// <param name="open">Opens the popup; when that closes, the screen is clear again.</param>
    public static void OpenOverBlur(this IWindowsManager windows, Action<IWindowsManager> open)
    {
        // Another popup lies over it already, and needs it still when this one has closed.
        if (windows.IsOpened<BlurBackController>() && windows.GetTop() is not BlurBackController) open(windows);
        else windows.OpenBlur(new BlurBackSettings { OnOpen = () => open(windows) });
    }

    /// <summary>Opens the blurred screen, as soon as no other popup is just coming or going over it.</summary>
    public static void OpenBlur(this IWindowsManager windows, BlurBackSettings settings)
    {
        if (windows.GetTop() is BlurBackController busy) Tween.Call(0, () => windows.OpenBlur(settings), busy.GetView()).InRealTime();
        else windows.Open<BlurBackController, BlurBackSettings>(settings, isPopup: true);
    }
}

/// <summary>What is opened over the blurred screen.</summary>
public sealed record BlurBackSettings
{
    /// <summary>Opens the popup, once.</summary>
    public Action? OnOpen { get; init; }

    /// <summary>Whether the screen is darkened too.</summary>
    public bool ShowShadow { get; init; } = true;

    /// <summary>Whether the backdrop closes when its popup has closed; if not, whoever opened it closes it.</summary>
    public bool AutoClose { get; init; } = true;
}
