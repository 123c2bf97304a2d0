namespace Twinsight.Game;

/// <summary>Plays haptic effects if the player has vibration switched on.</summary>
public sealed class VibrationController(SettingsManager settingsManager)
{
    /// <summary>Raised for each haptic effect. Has no handlers on a desktop, which can't vibrate.</summary>
    public event Action<HapticKind>? Played;

    /// <summary>Whether the device can vibrate. If not, the settings don't show the switch.</summary>
    public static bool GetSupportVibration() => App.Current.Device.CanVibrate;

    /// <summary>Called at startup like the Initialize methods of other services. There is nothing to initialize on a desktop.</summary>
    public void Initialize() { }

    public void Haptic(HapticKind kind)
    {
        if (settingsManager.Vibration) Played?.Invoke(kind);
    }
}

/// <summary>The kinds of haptic effects.</summary>
public enum HapticKind { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }
