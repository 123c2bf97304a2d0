namespace Twinsight.Awards;

/// <summary>The cabinet as it is saved, under these names.</summary>
public sealed class AwardsManagerData
{
    /// <summary>Which version of the cabinet wrote it last.</summary>
    public string VersionStr { get; set; } = "";

    /// <summary>The calendar brings a cup back that is left out because nobody knows its month.</summary>
    public List<AwardChallenge> MedalsChallenges { get; set => field = value.FindAll(static cup => cup is { Year: > 0, Month: > 0 and <= 12 }); } = [];

    public List<AwardEvent> MedalsEvents { get; set; } = [];

    /// <summary>The packages with pictures that are on the disk, by their numbers.</summary>
    public Dictionary<int, AwardsGraphicPackage> GraphicsPackages { get; set; } = [];

    public ActiveOptions Options { get; set; }

    public bool IsChallengesMigrated { get; set; }

    public bool IsEventsMigrated { get; set; }

    /// <summary>The number of new awards that was last told.</summary>
    public int TotalUnwatched { get; set; }
}

/// <summary>The kinds of awards that the cabinet shows.</summary>
[Flags]
public enum ActiveOptions { None = 0, Challenges = 1, Events = 2 }

/// <summary>The cabinet's parts, in their order.</summary>
public enum AwardsTabType { None, Challenges, Events }
