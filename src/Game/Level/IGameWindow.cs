namespace Twinsight.Game;

/// <summary>What a level needs from the screen on which it is played.</summary>
public interface IGameWindow
{
    GameImagesController GameImagesController { get; }

    /// <param name="isTimeMode">True for a time limit, false for lives.</param>
    void SetMode(bool isTimeMode);

    void SetTime(float seconds);

    /// <summary>Starts or stops the pulsing of the clock.</summary>
    void TimerAnimation(bool state, float duration);

    /// <summary>Shows how many seconds a miss has cost.</summary>
    void MissClick(int mulct);

    /// <summary>Shows how many seconds were added.</summary>
    void AddTime(int time);

    void CreateLives(int lives, int total);

    void SetLives(int lives);

    /// <summary>Animates a star from the tapped position to its place, and the points of the find to the combo.</summary>
    /// <param name="count">The number of differences found, including this one.</param>
    void SetActiveStarsWithParticle(int count, Vector2 trueClickPosition, Action? callback);

    void SetActiveStarsWithoutParticle(int count);

    void SetActiveHintButton(bool state, bool isDisableAnimation);

    /// <summary>Pauses or resumes the timers of the level.</summary>
    void SetPauseLevelTimer(bool pause);

    /// <summary>Offers the player to continue a lost level for coins or a video.</summary>
    /// <param name="goOn">Called when the player accepts.</param>
    /// <param name="giveUp">Called when the player restarts the level instead, with the placement of the ad that may be shown first.</param>
    void OfferSecondChance(Action goOn, Action<AdsPlacements> giveUp);

    /// <summary>Plays the win animation over the marks of the differences found, then calls back.</summary>
    void AnimateOnWin(Action onComplete, IReadOnlyList<ClickItem> items);
}
