namespace Twinsight.Game;

/// <summary>Tells the device which screen is open, each time that the player comes back to the window.</summary>
public sealed class AppStateHelper(QuorvaneUtils utils) : IDisposable
{
    public void Initialize() => utils.AppController.LumenFocusChanged += OnFocusChanged;

    public void Dispose() => utils.AppController.LumenFocusChanged -= OnFocusChanged;

    private void OnFocusChanged(bool focused)
    {
        if (focused) utils.SetCurrentScreen(QuorUi.TopControllerScreenId);
    }
}
