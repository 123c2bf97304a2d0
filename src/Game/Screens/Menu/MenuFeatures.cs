namespace Twinsight.Game;

/// <summary>The features that can be opened from the main menus. Missing features leave no gap.</summary>
public sealed record MenuFeatures
{
    public IMenuEvents? Events { get; init; }

    public IMenuTournament? Tournament { get; init; }

    public IMenuDailyChallenge? Daily { get; init; }

    public IMenuGoals? Goals { get; init; }

    public IMenuAwards? Awards { get; init; }

    /// <summary>Whether all features know what they have to show.</summary>
    public bool AreReady => new IMenuFeature?[] { Events, Tournament, Daily, Goals }.All(static feature => feature?.IsReady != false);

    /// <summary>Returns the features that are registered as services.</summary>
    public static MenuFeatures Find() => new()
    {
        Events = ProjectContext.GetInstance<IMenuEvents>(),
        Tournament = ProjectContext.GetInstance<IMenuTournament>(),
        Daily = ProjectContext.GetInstance<IMenuDailyChallenge>(),
        Goals = ProjectContext.GetInstance<IMenuGoals>(),
        Awards = ProjectContext.GetInstance<IMenuAwards>(),
    };
}

/// <summary>A feature with something to show in the main menus.</summary>
public interface IMenuFeature
{
    /// <summary>Whether the feature knows what it has to show. The first menu waits a moment for this.</summary>
    bool IsReady => true;

    /// <summary>Whether a placeholder is shown until the feature knows what it has to show.</summary>
    bool HasPlaceholder => false;

    /// <summary>Creates the feature's banner in a menu. The banner fills the node, which takes no space while it is hidden.</summary>
    IMenuBanner PutBanner(Node place);
}

/// <summary>A feature's banner in a menu. It decides by itself whether there is something to show.</summary>
public interface IMenuBanner
{
    void Show();

    void Hide();

    /// <summary>Called when the menu starts to take input.</summary>
    void Subscribe();

    void Unsubscribe();
}

/// <summary>The timed events.</summary>
public interface IMenuEvents : IMenuFeature
{
    /// <summary>Raised when an event wants to show a popup over the menu.</summary>
    event Action? RequestToShowPopup;

    /// <summary>Whether an event's popup is open or about to open.</summary>
    bool IsShowingPopup { get; }

    /// <summary>Shows the pending popup, if there is one.</summary>
    void ShowPopup();
}

/// <summary>The tournament.</summary>
public interface IMenuTournament : IMenuFeature
{
    /// <summary>Shows the result of a tournament that has ended, once.</summary>
    void ShowPendingPopUp();
}

/// <summary>The daily challenge, which also has a tab in the menus.</summary>
public interface IMenuDailyChallenge : IMenuFeature
{
    void OpenCalendar();

    /// <summary>Starts today's next level, or shows why that isn't possible.</summary>
    void StartTodaysLevel();
}

/// <summary>Today's goals.</summary>
public interface IMenuGoals : IMenuFeature;

/// <summary>The trophy cabinet, which has a button in the menus.</summary>
public interface IMenuAwards
{
    event Action? UnwatchedCountChanged;

    /// <summary>Returns the number of awards that the player hasn't looked at yet.</summary>
    int GetTotalUnwatched();

    void Open(IWindowsManager windows);
}
