namespace Twinsight.Game;

/// <summary>Shows the maker's other games over the first menu of a run, and again when a session begins there.</summary>
public sealed class MainMenuSceneHelper(QuorvaneUtils utils, AdvertiseManager ads, Trash trash)
{
    /// <summary>Raised when the player has closed them.</summary>
    public event Action? CrossPromoClosed;

    /// <summary>Whether they may come when a session begins: the menu is open, and nothing lies over it.</summary>
    public bool NeedCrossPromo { get; set; }

    /// <summary>Whether they cover the menu now.</summary>
    public bool IsWaitingForForCrossPromo => throw new NotImplementedException();

    /// <summary>To be called by every menu that is made.</summary>
    public void Init() => throw new NotImplementedException();

    public void Unsubscribe() => throw new NotImplementedException();
}
