namespace Twinsight.TodaysGoals;

/// <summary>A view of today's goals and the secret level: large in a menu, or small after a win.</summary>
public interface ITodaysGoalsView
{
    Node Node { get; }

    /// <summary>The button that starts the secret level; null if the view has none.</summary>
    SimpleButton? Button { get; }

    /// <summary>The time until the goals end.</summary>
    TimeSpan TimeLeft { set; }

    /// <summary>Whether an animation is running or waiting to start.</summary>
    bool IsMoving { get; }

    void Hide();

    /// <summary>Shows the goals. New progress is animated as soon as the surrounding window has faded in.</summary>
    /// <param name="onOpen">Called when the animation has unlocked the secret level.</param>
    void SetGoalsState(TodaysGoalsWidgetModel model, bool animated, Action onOpen);

    /// <summary>Shows the secret level, which can be played now.</summary>
    /// <param name="won">The number of secret levels that the player has won today.</param>
    /// <param name="count">The number of secret levels per day.</param>
    /// <param name="isBegun">Whether the player has already started the next one.</param>
    /// <param name="afterGoals">Whether the goals are still visible and must fade out first.</param>
    void SetSecretLevelState(int won, int count, bool isBegun, bool animated, bool afterGoals);

    /// <inheritdoc cref="SetSecretLevelState"/>
    void SetCompletedState(int won, int count, bool animated);
}
