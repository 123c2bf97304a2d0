/*
 * Picks a random variant of an effect and passes it to the mixer, within the effect's limit.
 */
namespace Twinsight.Framework.Sound;

/// <summary>Plays sound effects.</summary>
internal sealed class BaseSoundController(BaseMixerController mixer)
{
    private bool _isMuted;

    public void Mute(bool isMuted)
    {
        // Kept for later plays, as the mixer's Mute reaches only sounds already playing.
        _isMuted = isMuted;
        mixer.Mute(AudioCategory.Sound, isMuted);
    }

    public void Play(SoundModel sound, float delay, uint repeatTime, Action? finished)
    {
        var clips = sound.AudioClipModels;
        // A limit of 0 means none; with 2, a third play is dropped while two sound, and finished
        // isn't called.
        if (clips.Length == 0 || sound.MaxCountSameTime != 0 && sound.MaxCountSameTime <= mixer.CountPlaying(sound.Id)) return;
        mixer.Play(sound.Id, AudioCategory.Sound, clips[App.Current.Random.Next(clips.Length)], _isMuted, delay, repeatTime, finished);
    }
}
