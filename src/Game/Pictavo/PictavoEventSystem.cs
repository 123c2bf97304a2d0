namespace Twinsight.Game.Pictavo;

/// <summary>Tells the rest of the game what happens to the art levels.</summary>
public sealed class PictavoEventSystem
{
    /// <summary>Raised when a level is over, with whether a hint was used.</summary>
    public event Action<LevelModel, bool>? CompleteLevelEvent;

    public void LevelComplete(LevelModel level, bool isHintUsed) => CompleteLevelEvent?.Invoke(level, isHintUsed);
}

/// <summary>One art level that can be played.</summary>
/// <param name="TwsLevelData">What the catalogue says of it.</param>
public sealed record LevelModel(Level TwsLevelData);
