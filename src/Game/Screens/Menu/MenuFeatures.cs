namespace Twinsight.Game;

/// <summary>A feature of the game as the main menus know it. One that does not exist is not bound, and the menus leave no gap for it.</summary>
public interface IMenuFeature
{
    /// <summary>Builds what the feature shows in a menu. It fills the place, which takes no room while it is hidden.</summary>
    IMenuBanner PutBanner(Node place);
}

/// <summary>What a feature shows in a menu. It knows by itself whether there is something to show.</summary>
public interface IMenuBanner
{
    void Show();

    void Hide();

    /// <summary>The menu takes input from now on.</summary>
    void Subscribe();

    void Unsubscribe();
}

/// <summary>The timed events.</summary>
public interface IMenuEvents : IMenuFeature
{
    /// <summary>Raised when an event has something to say over the menu.</summary>
    event Action? RequestToShowPopup;

    /// <summary>Says it, if there is anything.</summary>
    void ShowPopup();
}

/// <summary>The tournament.</summary>
public interface IMenuTournament : IMenuFeature
{
    /// <summary>Shows the result of a tournament that ended meanwhile, once.</summary>
    void ShowPendingPopUp();
}

/// <summary>The daily challenge, which also has a tab in the menus.</summary>
public interface IMenuDailyChallenge : IMenuFeature
{
    /// <summary>Raised when a day's level can't be had now.</summary>
    event Action? LevelLoadError;

    void OpenCalendar();

    /// <summary>Begins today's next level, or says why that is impossible.</summary>
    void StartToday();
}

/// <summary>Today's goals.</summary>
public interface IMenuGoals : IMenuFeature;

/// <summary>The trophy cabinet, which has a button in the menus.</summary>
public interface IMenuAwards
{
    event Action? UnwatchedCountChanged;

    /// <summary>How many awards the player has not looked at yet.</summary>
    int GetTotalUnwatched();

    void Open(IWindowsManager windows);
}
