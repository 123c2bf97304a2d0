namespace Twinsight.Game;

/// <summary>Follows a link that comes while the game runs, if the player is on a screen that can be left for it.</summary>
public sealed class DeepLinkController(DeepLinkManager links, WindowsManager windows, MainMenuHelper mainMenu) : IDisposable
{
    private bool CanLeaveScreen => (mainMenu.IsOpened(windows) || windows.IsOpened<SettingsWindowController>())
        && !windows.IsOpened<AlertPopupController>() && !windows.IsOpened<LoadLevelController>();

    public void Initialize() => links.DeepLinkUpdatedEvent += OnDeepLinkUpdated;

    public void Dispose() => links.DeepLinkUpdatedEvent -= OnDeepLinkUpdated;

    private void OnDeepLinkUpdated(string link)
    {
        if (CanLeaveScreen && links.TryOpen(link)) windows.CloseAll();
    }
}
