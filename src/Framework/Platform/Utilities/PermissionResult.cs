namespace Twinsight.Framework.Platform;

/// <summary>The player's answer to a request for a permission, as the device sends it.</summary>
public sealed record PermissionResult(string? permission, bool result);
