namespace Twinsight.Game;

/// <summary>The features of the game that the main menus lead to. The menus leave no gap for one that does not exist.</summary>
public sealed record MenuFeatures
{
    public IMenuEvents? Events { get; init; }

    public IMenuTournament? Tournament { get; init; }

    public IMenuDailyChallenge? Daily { get; init; }

    public IMenuGoals? Goals { get; init; }

    public IMenuAwards? Awards { get; init; }

    /// <summary>Whether each knows by now what it has to show.</summary>
    public bool AreKnown => new IMenuFeature?[] { Events, Tournament, Daily, Goals }.All(static feature => feature?.IsKnown != false);

    /// <summary>Those that are bound as services.</summary>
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
    /// <summary>Whether it is known by now what there is to show. The first menu waits a moment for that.</summary>
    bool IsKnown => true;

    /// <summary>Whether something stands in its place until that is known.</summary>
    bool KeepsPlace => false;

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

    /// <summary>Whether it is being said.</summary>
    bool IsShowingPopup { get; }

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
