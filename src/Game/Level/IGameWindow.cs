namespace Twinsight.Game;

/// <summary>What a level says to the screen on which it is played.</summary>
public interface IGameWindow
{
    GameImagesController GameImagesController { get; }

    /// <param name="isTimeMode">Whether the clock counts, or lives.</param>
    void SetMode(bool isTimeMode);

    void SetTime(float seconds);

    /// <summary>Lets the clock pulse, or stops that.</summary>
    void TimerAnimation(bool state, float duration);

    /// <summary>Shows the seconds that a miss took.</summary>
    void MissClick(int mulct);

    /// <summary>Shows seconds that were given.</summary>
    void AddTime(int time);

    void CreateLives(int lives, int total);

    void SetLives(int lives);

    /// <summary>Lets a star fly from a tap to its place, and the points of the find to the combo.</summary>
    /// <param name="count">How many are found, with this one.</param>
    void SetActiveStarsWithParticle(int count, Vector2 trueClickPosition, Action? callback);

    void SetActiveStarsWithoutParticle(int count);

    void SetActiveHintButton(bool state, bool isDisableAnimation);

    /// <summary>Stops or continues the clocks of the level.</summary>
    void SetPauseLevelTimer(bool pause);

    /// <summary>Lets a player who has lost go on for coins or a video.</summary>
    /// <param name="goOn">The player has taken it.</param>
    /// <param name="giveUp">The player begins anew, and may see an ad first.</param>
    void OfferSecondChance(Action goOn, Action<AdsPlacements> giveUp);

    /// <summary>Celebrates over the marks of all that was found, and calls back.</summary>
    void AnimateOnWin(Action onComplete, IReadOnlyList<ClickItem> items);
}
