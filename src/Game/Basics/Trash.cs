namespace Twinsight.Game;

/// <summary>Values that one scene passes to the next. They are not saved.</summary>
public sealed class Trash
{
    /// <summary>Why a level could not be played. The menu shows the message once.</summary>
    public LevelError LevelError { get; set; }

    /// <summary>The id of a level whose damaged file was deleted and is being downloaded again.</summary>
    public string DamagedLevelId { get; set; } = "";

    /// <summary>Whether the last level could not be played and was skipped.</summary>
    public bool IsLevelSkipped { get; set; }

    /// <summary>Whether the player got hints for opening a notification. The menu then shows a message.</summary>
    public bool IsAddRewardedForNotification { get; set; }

    /// <summary>Whether the player returned to the menu by leaving a level.</summary>
    public bool IsFromGame { get; set; }

    /// <summary>Whether no menu has been shown yet since the program started.</summary>
    public bool IsFirstStart { get; set; } = true;
}

/// <summary>The reasons why a level could not be played.</summary>
public enum LevelError
{
    None,
    NoNetwork,
    /// <summary>The level of a calendar day has not been published yet.</summary>
    NoLevelOfDay,
    DiskFull,
    /// <summary>The level does not exist, or is still damaged after a second download.</summary>
    SomethingWrong,
}
