namespace Twinsight.Game;

/// <summary>The tutorial level and the differences that it uses.</summary>
public sealed record TutorialSettings
{
    public string LevelUrl { get; init; } = "/levels/balloon";

    /// <summary>The difference that the player has to tap first.</summary>
    public string ImageOneStepName { get; init; } = "star_1";

    /// <summary>The small difference on which the player learns to zoom in.</summary>
    public string ImageThreeStepName { get; init; } = "toy_4";

    /// <summary>How many seconds the cameras take to move to the small difference.</summary>
    public float StepThreeAnimationTime { get; init; } = 0.8f;

    /// <summary>All differences of the level, in the order in which they are used when fewer are asked for.</summary>
    public IReadOnlyList<string> ImagesAll { get; init; } =
    [
        "star_1", "toy_4", "stork_2", "roof_3", "goose_5", "neighbour_6", "hat_7", "periscope_8", "picnic_9", "dress_10", "rug_11", "robin_12",
    ];

    public bool IsTutorial(Level? level) => level?.ContentUrl == LevelUrl;
}
