namespace Twinsight.Framework.Sound;

/// <summary>Plays and stops sounds by a value whose text is the sound's id, such as an enumeration member.</summary>
public static class PlaybackByValue
{
    extension(PlaybackController)
    {
        public static void StopLastSound(object id) => PlaybackController.StopLastSound(TextOf(id));

        public static void StopAllSounds(object id) => PlaybackController.StopAllSounds(TextOf(id));

        public static void PlayPlaylist(object id) => PlaybackController.PlayPlaylist(TextOf(id));
    }

    private static string TextOf(object id) => id.ToString() ?? "";
}
