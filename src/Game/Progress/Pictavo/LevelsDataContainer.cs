namespace Twinsight.Game;

/// <summary>What is placed in the pictures that are not finished, as the file "levels_data" keeps it.</summary>
[QuorSerializerContainer(containerId: 1, classId: 1, containerVersion: 1)]
public sealed class LevelsDataContainer
{
    [QuorSerializerField(1)]
    public Dictionary<int, LevelDataModel>? LevelsData { get; set; }
}

/// <summary>What the player has done in one picture.</summary>
[QuorSerializerClass(2)]
public sealed class LevelDataModel
{
    [QuorSerializerField(1)]
    public int Id { get; set; }

    /// <summary>The pieces in the order in which they were placed.</summary>
    [QuorSerializerField(2)]
    public List<string>? MatchedPiecesIds { get; set; } = [];

    [QuorSerializerField(3)]
    public int PiecesCount { get; set; }

    [QuorSerializerField(4)]
    public bool WasRestarted { get; set; }

    [QuorSerializerField(5)]
    public bool WasUsedHint { get; set; }

    [QuorSerializerField(6)]
    public int TimeSpentPerLevelInSeconds { get; set; }

    /// <summary>How much of the picture is placed, from 0 to 1.</summary>
    public float Progress => PiecesCount > 0 ? (float)(MatchedPiecesIds?.Count ?? 0) / PiecesCount : 0;
}
