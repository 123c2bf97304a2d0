namespace Twinsight.Game;

/// <summary>Which level teaches the game, and with which of its differences.</summary>
public sealed record TutorialSettings
{
    public string LevelUrl { get; init; } = "/levels/balloon";

    /// <summary>What the player is to tap first.</summary>
    public string ImageOneStepName { get; init; } = "star_1";

    /// <summary>What is small enough to be looked at closely.</summary>
    public string ImageThreeStepName { get; init; } = "toy_4";

    /// <summary>The seconds in which the cameras go there.</summary>
    public float StepThreeAnimationTime { get; init; } = 0.8f;

    /// <summary>All differences, in the order in which they are shown when fewer are asked for.</summary>
    public IReadOnlyList<string> ImagesAll { get; init; } =
    [
        "star_1", "toy_4", "stork_2", "roof_3", "goose_5", "neighbour_6", "hat_7", "periscope_8", "picnic_9", "dress_10", "rug_11", "robin_12",
    ];

    public bool IsTutorial(Level? level) => level?.ContentUrl == LevelUrl;
}
