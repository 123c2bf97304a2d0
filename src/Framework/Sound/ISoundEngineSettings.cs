namespace Twinsight.Framework.Sound;

/// <summary>A source of sounds and playlists. Of those with the same id, the one with the highest priority is heard.</summary>
public interface ISoundEngineSettings
{
    SoundModel[] SoundsModels { get; }

    MusicPlaylist[] Playlists { get; }

    byte Priority { get; }
}
