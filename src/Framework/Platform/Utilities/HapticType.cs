namespace Twinsight.Framework.Platform;

/// <summary>The ways in which a device can answer the player's hand.</summary>
public enum HapticType
{
    Notification_Success = 1,
    Notification_Warning,
    Notification_Failure,
    Impact_Light,
    Impact_Medium,
    Impact_Heavy,
    Selection,
}
