namespace Twinsight.Game;

/// <summary>The game modes. Values and names are part of saved keys and must not change.</summary>
public enum GameModeType
{
    /// <summary>The main ladder.</summary>
    Default = 0,
    Random = 1,
    Tutorial = 2,
    Daily = 3,
    LiveOps = 4,
    TodaysGoals = 5,
    Premium = 6,
    Replay = 7,
    /// <summary>The picture-pieces game, which is separate from the levels: requesting a level in this mode plays the main ladder.</summary>
    Pictavo = 8,
}

/// <summary>The screen or feature from which a level was started.</summary>
public enum GameStartSource { Default = 0, Dc = 1, LiveOps = 2, Library = 3, Settings = 4, TodaysGoals = 5 }

/// <summary>The difficulty that the player chose; None where there is no choice.</summary>
public enum DifficultySelectorState { None = 0, Easy = 1, Medium = 2, Hard = 3 }

/// <summary>The two games in this program: find the differences, and picture pieces.</summary>
public enum GameType { Twinsight = 0, Pictavo = 1 }
