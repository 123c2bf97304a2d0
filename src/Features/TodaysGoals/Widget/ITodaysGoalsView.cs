namespace Twinsight.TodaysGoals;

/// <summary>What a player sees of today's goals and of the secret level behind them, large in a menu or small after a win.</summary>
public interface ITodaysGoalsView
{
    Node Node { get; }

    /// <summary>Starts the secret level; null where nothing can be pressed.</summary>
    SimpleButton? Button { get; }

    /// <summary>Until the goals end.</summary>
    TimeSpan TimeLeft { set; }

    /// <summary>Whether the player has yet to see all that is new.</summary>
    bool IsMoving { get; }

    void Hide();

    /// <summary>Shows the goals, and lets the player see what is new in them as soon as whoever hosts this has faded it in.</summary>
    /// <param name="onOpen">Called when that has opened the secret level.</param>
    void SetGoalsState(TodaysGoalsWidgetModel model, bool animated, Action onOpen);

    /// <summary>Shows the way to the secret level.</summary>
    /// <param name="won">How many of them are won today.</param>
    /// <param name="count">How many a day has.</param>
    /// <param name="isBegun">Whether the next one was played before.</param>
    /// <param name="afterGoals">Whether the goals are there still, and go first.</param>
    void SetSecretLevelState(int won, int count, bool isBegun, bool animated, bool afterGoals);

    /// <inheritdoc cref="SetSecretLevelState"/>
    void SetCompletedState(int won, int count, bool animated);
}
