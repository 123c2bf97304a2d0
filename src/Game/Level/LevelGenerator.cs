namespace Twinsight.Game;

/// <summary>Builds a level's two pictures in the world, where one camera each leaves out what only the other shows.</summary>
public sealed class LevelGenerator(GeneratorSettings settings, PriorityLoadManager priorityLoadManager)
{
    /// <summary>How many pieces the layout has.</summary>
    public int CountAllImages => throw new NotImplementedException();

    public int CountBgImages => throw new NotImplementedException();

    /// <summary>Reads and places all pictures, and answers once.</summary>
    /// <param name="onInitialize">Gets what can be tapped: picture B's differences, then picture A's.</param>
    public void ManualInitialize(Level actual, PsdLevel actualPsd, Action<IReadOnlyList<Sprite>> onInitialize, LevelLoadError onGenerationError) =>
        throw new NotImplementedException();

    /// <summary>Turns a place on the layout's canvas into one in the world, where 100 pixels are a unit.</summary>
    public Vector2 PsdCoordinatesToWorld(float x, float y) => throw new NotImplementedException();

    /// <summary>Hides the pictures, as when the level is won.</summary>
    public void HideParents() => throw new NotImplementedException();

    /// <summary>Takes the pictures away; what still comes is thrown away, and nobody hears of it.</summary>
    public void StopGenerateProcessing() => throw new NotImplementedException();
}
