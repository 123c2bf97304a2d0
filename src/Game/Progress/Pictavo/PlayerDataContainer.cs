namespace Twinsight.Game;

/// <summary>The contents of the file "player_data": what the player owns in the picture-pieces game.</summary>
[QuorSerializerContainer(containerId: 3, classId: 5, containerVersion: 1)]
public sealed class PlayerDataContainer
{
    [QuorSerializerField(1)]
    public SyncPlayerDataModel? SyncPlayerData { get; set; } = new();
}

/// <summary>The player's record. Only the hints are used; the other fields are saved again unchanged.</summary>
[QuorSerializerClass(6)]
public sealed class SyncPlayerDataModel
{
    [QuorSerializerField(1)]
    public int HintsCount { get; set; }

    [QuorSerializerField(2)]
    public int CompletedLevelsCount { get; set; }

    [QuorSerializerField(3)]
    public int TotalCompletedLevelsCount { get; set; }

    [QuorSerializerField(4)]
    public int CoinsCount { get; set; }

    [QuorSerializerField(5)]
    public bool IsSoundEnabled { get; set; }

    [QuorSerializerField(6)]
    public bool IsVibrationEnabled { get; set; }

    [QuorSerializerField(7)]
    public int LevelsAttempts { get; set; }
}
