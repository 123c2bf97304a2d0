namespace Twinsight.Framework.Sound;

/// <summary>Sounds and music by a value whose text is their id, such as the member of an enumeration.</summary>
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
