namespace Twinsight.Slots;

/// <summary>Where the tournament's server is, and what its requests are signed with.</summary>
public sealed class SlotsServerLink : BaseServerLink
{
    public override string ModuleName => Constants.ModuleName;

    /// <summary>What both sides mix into the hash of a request; the server refuses requests with another one.</summary>
    public string Salt { get; init; } = "gem-tournament";

    public override string GetLink() => $"{ServerSettings.Address}/{ModuleName}";

    public override int GetTimeout() => 5;

    public override List<int>? GetRequestDelays() => null;
}
