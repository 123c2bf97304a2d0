namespace Twinsight.Slots;

/// <summary>What the tournament's windows ask of the game.</summary>
public interface ISlotsAdapter
{
    /// <summary>Where the tournament opens its windows now; null as long as the game is starting, and has no place for any.</summary>
    IWindowsManager? GetWindowsManager();

    /// <summary>A tournament has ended, and the player is to hear of it as soon as that disturbs nothing.</summary>
    void RequestShowFinishPopUp();

    /// <summary>The player has heard of it.</summary>
    void CancelRequestShowFinishPopup();
}

/// <summary>Tells the tournament what happens in the game.</summary>
public interface ISlotsAppStateSender
{
    /// <summary>The player is another one now, or has another name.</summary>
    event Action? OnAuthenticated;

    /// <summary>The player has earned so many chips.</summary>
    event Action<int>? OnChipsReceived;

    AuthUserInfo AuthUserInfo { get; }

    /// <summary>Players of one group play against each other; 0 when the server is to choose.</summary>
    int ScoreGroup { get; }
}

/// <summary>Keeps what the player has done in each tournament.</summary>
public interface ISlotsProgressCollection
{
    EventProgress? GetProgress(string id);

    void SetProgress(string id, EventProgress progress);

    /// <summary>Whether there was any.</summary>
    bool DeleteProgress(string id);
}

/// <summary>Who plays.</summary>
/// <param name="token">The player's id; empty when nobody is logged in.</param>
/// <param name="name">What others call the player; null when the server is to find a name.</param>
public sealed record AuthUserInfo(string token, string? name = null);

/// <summary>From where a window of the tournament was opened; the names are those of the statistics.</summary>
public enum SlotsOpenPlacement
{
    g_slot_banner,
    g_winscreen,
    debug_window,
    /// <summary>The game itself, when a tournament has ended.</summary>
    client,
}
