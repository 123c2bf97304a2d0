namespace Twinsight.Game;

/// <summary>What one scene leaves for the next one to know. Nothing of it is saved.</summary>
public sealed class Trash
{
    /// <summary>Why a level could not be played; the menu says so, once.</summary>
    public LevelError LevelError { get; set; }

    /// <summary>The id of a level whose file was damaged, and which is fetched anew.</summary>
    public string DamagedLevel { get; set; } = "";

    /// <summary>A level could not be played, and the next one was begun in its place.</summary>
    public bool IsLevelPassedOver { get; set; }

    /// <summary>Hints were given for opening a reminder; the menu says so.</summary>
    public bool IsAddRewardedForNotification { get; set; }

    /// <summary>The player came back from a level by leaving it.</summary>
    public bool IsFromGame { get; set; }

    /// <summary>No menu was shown yet in this run.</summary>
    public bool IsFirstStart { get; set; } = true;
}

/// <summary>Why a level could not be played.</summary>
public enum LevelError
{
    None,
    NoNetwork,
    /// <summary>It is that of a calendar day, and does not exist yet.</summary>
    NoLevelOfDay,
    DiskFull,
    /// <summary>It does not exist, or is damaged also when it is fetched anew.</summary>
    SomethingWrong,
}
