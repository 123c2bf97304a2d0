namespace Twinsight.Game;

/// <summary>The ways to play. Saved keys hold the value or the name, so neither may change.</summary>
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
    /// <summary>The picture pieces. They are a game of their own: a request for this mode plays the main ladder.</summary>
    Pictavo = 8,
}

/// <summary>Where the player came from to a level.</summary>
public enum GameStartSource { Default = 0, Dc = 1, LiveOps = 2, Library = 3, Settings = 4, TodaysGoals = 5 }

/// <summary>The difficulty that the player chose; none wherever there is no such choice.</summary>
public enum DifficultySelectorState { None = 0, Easy = 1, Medium = 2, Hard = 3 }

/// <summary>The two games that this program holds: differences, and picture pieces.</summary>
public enum GameType { Twinsight = 0, Pictavo = 1 }
