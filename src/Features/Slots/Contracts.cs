namespace Twinsight.Slots;

/// <summary>Gives the tournament access to the game's windows.</summary>
public interface ISlotsAdapter
{
    /// <summary>Returns the manager that opens the tournament's windows; null while the game is starting.</summary>
    IWindowsManager? GetWindowsManager();

    /// <summary>Called when a tournament has ended. The game shows the result as soon as it doesn't interrupt the player.</summary>
    void RequestShowFinishPopUp();

    /// <summary>Called when the result is shown.</summary>
    void CancelRequestShowFinishPopup();
}

/// <summary>Tells the tournament about the player and about earned chips.</summary>
public interface ISlotsAppStateSender
{
    /// <summary>Raised when another player has logged in, or the player's name has changed.</summary>
    event Action? OnAuthenticated;

    /// <summary>Raised with the number of chips that the player has earned.</summary>
    event Action<int>? OnChipsReceived;

    AuthUserInfo AuthUserInfo { get; }

    /// <summary>The group of players who compete with each other; 0 lets the server choose.</summary>
    int ScoreGroup { get; }
}

/// <summary>Saves the player's progress in each tournament.</summary>
public interface ISlotsProgressCollection
{
    EventProgress? GetProgress(string id);

    void SetProgress(string id, EventProgress progress);

    /// <summary>Deletes the progress of a tournament; returns false when there was none.</summary>
    bool DeleteProgress(string id);
}

/// <summary>The logged-in player.</summary>
/// <param name="token">The player's id; empty when nobody is logged in.</param>
/// <param name="name">The name that other players see; null lets the server choose one.</param>
public sealed record AuthUserInfo(string token, string? name = null);

/// <summary>The place from which a window of the tournament was opened. The names are sent to analytics.</summary>
public enum SlotsOpenPlacement
{
    g_slot_banner,
    g_winscreen,
    debug_window,
    /// <summary>The game itself, after the end of a tournament.</summary>
    client,
}
