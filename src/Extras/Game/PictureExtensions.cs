using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>Additional operations on the pictures of the picture-pieces game.</summary>
public static class PictureExtensions
{
    /// <summary>Deletes the progress of all pictures, so that each starts from the beginning.</summary>
    public static void ClearAllLevelsData(this LevelDataProvider saves)
    {
        foreach (int id in BinaryDataManager.GetLevelsDataContainer().LevelsData?.Keys.ToArray() ?? []) saves.Clear(id);
    }

    /// <summary>Fades out a piece that was placed in the picture.</summary>
    public static void Hide(this OriginalPiece place, double seconds)
    {
        if (place.Node.Get<Sprite>() is { } sprite) sprite.AlphaTo(0, seconds).OnEnd(() => sprite.Enabled = false);
    }
}
