namespace Twinsight.Framework.Platform;

/// <summary>What the social network tells about the player.</summary>
public sealed record FbUserData(string? id, string? name, string? url, string? email);
