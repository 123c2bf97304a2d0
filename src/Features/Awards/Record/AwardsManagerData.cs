namespace Twinsight.Awards;

/// <summary>The saved data of the cabinet. The property names are part of the file format.</summary>
public sealed class AwardsManagerData
{
    /// <summary>The version of the cabinet that saved the data.</summary>
    public string VersionStr { get; set; } = "";

    /// <summary>The cups. Cups without a valid month are removed; the daily challenge reports them again.</summary>
    public List<AwardChallenge> MedalsChallenges { get; set => field = value.FindAll(static cup => cup is { Year: > 0, Month: > 0 and <= 12 }); } = [];

    public List<AwardEvent> MedalsEvents { get; set; } = [];

    /// <summary>The packages of pictures on disk, by number.</summary>
    public Dictionary<int, AwardsGraphicPackage> GraphicsPackages { get; set; } = [];

    public ActiveOptions Options { get; set; }

    public bool IsChallengesMigrated { get; set; }

    public bool IsEventsMigrated { get; set; }

    /// <summary>The last reported number of new awards.</summary>
    public int TotalUnwatched { get; set; }
}

/// <summary>The kinds of awards that the cabinet shows.</summary>
[Flags]
public enum ActiveOptions { None = 0, Challenges = 1, Events = 2 }

/// <summary>The tabs of the cabinet, in display order.</summary>
public enum AwardsTabType { None, Challenges, Events }
