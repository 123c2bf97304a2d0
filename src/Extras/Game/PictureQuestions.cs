using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>What else can be done with the pictures of the picture-pieces game.</summary>
public static class PictureQuestions
{
    /// <summary>Forgets what is placed in all pictures: each begins anew the next time.</summary>
    public static void ClearAllLevelsData(this LevelDataProvider saves)
    {
        foreach (int id in BinaryDataManager.GetLevelsDataContainer().LevelsData?.Keys.ToArray() ?? []) saves.Clear(id);
    }

    /// <summary>Lets a place of a picture become empty again.</summary>
    public static void Hide(this OriginalPiece place, double seconds)
    {
        if (place.Node.Get<Sprite>() is { } sprite) sprite.AlphaTo(0, seconds).OnEnd(() => sprite.Enabled = false);
    }
}
