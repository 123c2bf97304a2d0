namespace Twinsight.Game.Pictavo;

/// <summary>Covers every way into the game of picture pieces and out of it. It outlives the scenes between which the player goes.</summary>
public sealed class LoadingWindow(WindowsManager windows)
{
    /// <summary>Raised when the player no longer wants to wait.</summary>
    public event Action? BackEvent;

    /// <param name="showBackButton">Whether the player may go back; the back key does the same.</param>
    public void Show(bool showBackButton)
    {
        // What is there in a moment needs no other screen before it.
        if (!windows.IsOpened<LoadingWindowViewController>()) Afterimage.Leave(isHeld: true);
        // One that is open already hears of it too.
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

/// <summary>What is seen while a picture or a scene is on its way.</summary>
public sealed class LoadingWindowViewController(SimpleButton back) : AbstractWindowViewController, IOpen<LoadingWindowSettings>
{
    private LoadingWindowSettings? _settings;

    public override string ScreenId => "loading";

    public static LoadingWindowViewController Build(Node window)
    {
        var screen = ScreenFrame.Put(window, hasBack: false, isBetween: true);
        var back = Buttons.Round(screen.Left, "back");
        back.Button.IsWayOut = true;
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

/// <param name="OnBack">Called when the player goes back, if that is allowed.</param>
public sealed record LoadingWindowSettings(bool IsNeedBackButton, Action OnBack);
