namespace Twinsight.Framework.Sound;

/// <summary>Sounds and music that a feature brings along while the program runs.</summary>
public sealed record SoundEngineSettingsDynamic(SoundModel[] SoundsModels, MusicPlaylist[] Playlists, byte Priority) : ISoundEngineSettings;
