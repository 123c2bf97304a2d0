namespace Twinsight.Framework.Platform;

/// <summary>The data of the messages that tell a state.</summary>
/// <param name="state">The name of the state, as its enumeration writes it.</param>
public sealed record StateMessage(string? state);
