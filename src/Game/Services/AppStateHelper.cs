namespace Twinsight.Game;

/// <summary>Reports the open screen to the device whenever the window gets the focus.</summary>
public sealed class AppStateHelper(QuorvaneUtils utils) : IDisposable
{
    public void Initialize() => utils.AppController.LumenFocusChanged += OnFocusChanged;

    public void Dispose() => utils.AppController.LumenFocusChanged -= OnFocusChanged;

    private void OnFocusChanged(bool focused)
    {
        if (focused) utils.SetCurrentScreen(QuorUi.TopControllerScreenId);
    }
}
