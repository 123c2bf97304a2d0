namespace Twinsight.Game.Pictavo;

/// <summary>Opens the loading window when the player enters or leaves the picture-pieces game. The window stays open while the scene changes.</summary>
public sealed class LoadingWindow(WindowsManager windows)
{
    /// <summary>Raised when the player cancels the loading.</summary>
    public event Action? BackEvent;

    /// <param name="showBackButton">Whether the player may cancel, by the back button or the back key.</param>
    public void Show(bool showBackButton)
    {
        // The previous screen stays visible at first, so that the loading window doesn't flash up when loading is quick.
        if (!windows.IsOpened<LoadingWindowViewController>()) Afterimage.Show(isHeld: true);
        // A window that is already open needs the new settings too.
        windows.Open<LoadingWindowViewController, LoadingWindowSettings>(new LoadingWindowSettings(showBackButton, Back))
            .Open(new LoadingWindowSettings(showBackButton, Back));
    }

    public void Hide() => windows.Close<LoadingWindowViewController>();

    private void Back()
    {
        Hide();
        BackEvent?.Invoke();
    }
}

/// <summary>The screen shown while a picture or a scene is loading.</summary>
public sealed class LoadingWindowViewController(SimpleButton back) : AbstractWindowViewController, IOpen<LoadingWindowSettings>
{
    private LoadingWindowSettings? _settings;

    public override string ScreenId => "loading";

    public static LoadingWindowViewController Build(Node window)
    {
        var screen = ScreenFrame.Put(window, hasBack: false, isBetween: true);
        var back = Buttons.Round(screen.Left, "back");
        back.Button.IsCancel = true;
        MagnifierAnimation.Put(window);
        return new LoadingWindowViewController(back);
    }

    public void Open(LoadingWindowSettings value)
    {
        _settings = value;
        back.Node.Active = value.IsNeedBackButton;
    }

    protected override void OnSubscribe() => back.Subscribe(() => _settings?.OnBack());
}

/// <param name="OnBack">Called when the player presses the back button.</param>
public sealed record LoadingWindowSettings(bool IsNeedBackButton, Action OnBack);
