namespace Twinsight.Slots;

/// <summary>The sounds of the slot machine.</summary>
public static class SlotsSoundController
{
    private const string SlotsActivate = "um_slots_activate", SlotsSpin = "um_slots_spin", SlotsStop = "um_slots_stop", SlotsReel = "um_slots_reel";

    // The sound of the reels starts shortly after that of the lever.
    private const float SpinDelay = 0.1f;

    public static void StartLever() => PlaybackController.PlaySound(SlotsActivate);

    public static void StopLever() => PlaybackController.PlaySound(SlotsStop);

    /// <summary>Plays the sound of the turning reels until <see cref="StopSpin"/> is called.</summary>
    public static void StartSpin() => PlaybackController.PlaySound(SlotsSpin, SpinDelay, repeatTime: 0);

    /// <summary>Plays the sound of a reel that stops.</summary>
    public static void StopReel() => PlaybackController.PlaySound(SlotsReel);

    public static void StopSpin() => PlaybackController.StopAllSounds(SlotsSpin);

    public static void KillMachineSpinSounds()
    {
        foreach (string sound in (ReadOnlySpan<string>)[SlotsActivate, SlotsSpin, SlotsStop]) PlaybackController.StopAllSounds(sound);
    }

    public static void PlayWon(SlotsDiamondsParticleSystemType size) => PlaybackController.PlaySound(size switch
    {
        SlotsDiamondsParticleSystemType.Small => "um_slots_win_1",
        SlotsDiamondsParticleSystemType.Medium => "um_slots_win_2",
        _ => "um_slots_win_3",
    });
}

/// <summary>The size of the celebration for a win.</summary>
public enum SlotsDiamondsParticleSystemType { Small, Medium, Jackpot }
