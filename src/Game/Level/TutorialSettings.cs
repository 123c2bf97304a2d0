namespace Twinsight.Game;

/// <summary>Which level teaches the game, and with which of its differences.</summary>
public sealed record TutorialSettings
{
    public string LevelUrl { get; init; } = "/levels/balloon";

    /// <summary>What the player is to tap first.</summary>
    public string ImageOneStepName { get; init; } = "goose_1";

    /// <summary>What is small enough to be looked at closely.</summary>
    public string ImageThreeStepName { get; init; } = "toy_4";

    /// <summary>The seconds in which the cameras go there.</summary>
    public float StepThreeAnimationTime { get; init; } = 0.8f;

    /// <summary>All differences, in the order in which they are shown when not all are.</summary>
    public IReadOnlyList<string> ImagesAll { get; init; } = [];

    public bool IsTutorial(Level? level) => level?.ContentUrl == LevelUrl;
}
