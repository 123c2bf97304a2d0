namespace Twinsight.Game;

/// <summary>The appearance of the privacy notice.</summary>
public sealed record PrivacyNotificationSettings
{
    public string Icon { get; init; } = "shield";
}
