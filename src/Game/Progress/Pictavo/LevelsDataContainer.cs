namespace Twinsight.Game;

/// <summary>The contents of the file "levels_data": the progress in unfinished pictures.</summary>
[QuorSerializerContainer(containerId: 1, classId: 1, containerVersion: 1)]
public sealed class LevelsDataContainer
{
    [QuorSerializerField(1)]
    public Dictionary<int, LevelDataModel>? LevelsData { get; set; }
}

/// <summary>The player's progress in one picture.</summary>
[QuorSerializerClass(2)]
public sealed class LevelDataModel
{
    [QuorSerializerField(1)]
    public int Id { get; set; }

    /// <summary>The ids of the placed pieces, in the order in which they were placed.</summary>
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

    /// <summary>The fraction of pieces that are placed, from 0 to 1.</summary>
    public float Progress => PiecesCount > 0 ? (float)(MatchedPiecesIds?.Count ?? 0) / PiecesCount : 0;
}
