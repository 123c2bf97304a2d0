namespace Twinsight.Game;

/// <summary>Lets the device answer the player's hand, if the player wants that.</summary>
public sealed class VibrationController(SettingsManager settingsManager)
{
    /// <summary>Raised for every haptic that may be felt. A desktop has nothing that moves, so nobody needs to listen.</summary>
    public event Action<HapticKind>? Played;

    /// <summary>Whether the game offers vibration: where nothing can move there is nothing to switch.</summary>
    public static bool GetSupportVibration() => App.Current.Device.CanVibrate;

    /// <summary>Belongs to the start of the game, like that of other services; a desktop has no motor to ask for.</summary>
    public void Initialize() { }

    public void Haptic(HapticKind kind)
    {
        if (settingsManager.Vibration) Played?.Invoke(kind);
    }
}

/// <summary>The ways in which a device can answer the player's hand.</summary>
public enum HapticKind { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, None }
