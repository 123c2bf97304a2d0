namespace Twinsight.Framework.Platform;

/// <summary>Why a request to the social network failed.</summary>
public readonly record struct FbLoginError(int Code, string? Message);
