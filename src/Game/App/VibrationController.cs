namespace Twinsight.Game;

/// <summary>Lets the device answer the player's hand, if the player wants that.</summary>
/// <param name="isWanted">The player's setting of this moment.</param>
public sealed class VibrationController(Func<bool> isWanted)
{
    /// <summary>Raised for every haptic that may be felt. A desktop has nothing that moves, so nobody needs to listen.</summary>
    public event Action<HapticKind>? Played;

    public void Haptic(HapticKind kind)
    {
        if (isWanted()) Played?.Invoke(kind);
    }
}
