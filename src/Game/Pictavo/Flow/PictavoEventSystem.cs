namespace Twinsight.Game.Pictavo;

/// <summary>Tells the rest of the game what happens to the pictures of the picture-pieces game.</summary>
public sealed class PictavoEventSystem
{
    /// <summary>Raised when a picture is done with, with whether a hint was used in it.</summary>
    public event Action<LevelModel, bool>? CompleteLevelEvent;

    public void LevelComplete(LevelModel level, bool isHintUsed) => CompleteLevelEvent?.Invoke(level, isHintUsed);
}
