namespace Twinsight.Game;

/// <summary>What the notice about privacy looks like. Its texts have keys of their own, and its buttons sound like all others.</summary>
public sealed record PrivacyNotificationSettings
{
    public string Icon { get; init; } = "shield";
}
