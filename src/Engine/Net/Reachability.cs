namespace Twinsight.Engine;

/// <summary>The kind of network through which servers can be reached.</summary>
public enum Reachability
{
    None,
    MobileData,
    LocalNetwork,
}
