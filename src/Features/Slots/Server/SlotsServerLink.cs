namespace Twinsight.Slots;

/// <summary>The address of the tournament's server, and the key with which requests are signed.</summary>
public sealed class SlotsServerLink : BaseServerLink
{
    public override string ModuleName => Constants.ModuleName;

    /// <summary>A part of each request's hash. The server rejects requests with another one.</summary>
    public string Salt { get; init; } = "gem-tournament";

    public override string GetLink() => $"{ServerSettings.Address}/{ModuleName}";

    public override int GetTimeout() => 5;

    public override List<int>? GetRequestDelays() => null;
}
