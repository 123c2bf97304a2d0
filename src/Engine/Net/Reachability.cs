namespace Twinsight.Engine;

/// <summary>Over what the program can reach a server.</summary>
public enum Reachability
{
    None,
    MobileData,
    LocalNetwork,
}
