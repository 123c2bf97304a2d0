namespace Twinsight.Game.Pictavo;

/// <summary>Tells the rest of the game when a picture of the picture-pieces game is completed.</summary>
public sealed class PictavoEventSystem
{
    /// <summary>Raised when a picture is completed or skipped, with whether a hint was used.</summary>
    public event Action<LevelModel, bool>? CompleteLevelEvent;

    public void LevelComplete(LevelModel level, bool isHintUsed) => CompleteLevelEvent?.Invoke(level, isHintUsed);
}
