namespace Twinsight.Game;

/// <summary>Starts the menu scene: its music, the menu that fits the way to play, and what the player has to hear first.</summary>
public sealed class MainMenuUIResolver(Trash trash, WindowsManager windows, MainMenuHelper mainMenu)
{
    public void Initialize() => throw new NotImplementedException();

    /// <summary>Shows the first notice that another scene left, over the screen of that id.</summary>
    public void CheckAndShowAlerts(string screenId) => throw new NotImplementedException();

    public void ShowAlert(AlertMessageType type, string screenId) => throw new NotImplementedException();
}
