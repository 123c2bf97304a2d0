namespace Twinsight.Framework.Sound;

/// <summary>A source of sounds and playlists. Of those with the same id, the one with the highest priority is heard.</summary>
public interface ISoundEngineSettings
{
    SoundModel[] SoundsModels { get; }

    MusicPlaylist[] Playlists { get; }

    byte Priority { get; }
}

/// <summary>Sounds and music that a feature brings along while the program runs.</summary>
public sealed record SoundEngineSettingsDynamic(SoundModel[] SoundsModels, MusicPlaylist[] Playlists, byte Priority) : ISoundEngineSettings;

/// <summary>The game's own sounds and music.</summary>
public sealed class SoundEngineSettingsScriptable : ISoundEngineSettings
{
    public SoundModel[] SoundsModels { get; init; } = [];

    public MusicPlaylist[] Playlists { get; init; } = [];

    public byte Priority { get; init; } = 127;
}

/// <summary>Effects and music are silenced apart.</summary>
public enum AudioCategory : byte { Sound, Music }

/// <summary>One variant of a sound, or one piece of a playlist.</summary>
public sealed class AudioClipModel
{
    /// <summary>Null while it is still being made; until then nothing plays it.</summary>
    public Clip? AudioClip { get; set; }

    /// <summary>Below <see cref="MaxPitch"/>: each play has a pitch of its own between the two.</summary>
    public float MinPitch { get; init; } = 1;

    public float MaxPitch { get; init; } = 1;

    public float VolumeFactor { get; init; } = 1;
}

/// <summary>A sound effect.</summary>
public sealed record SoundModel(string Id, params AudioClipModel[] AudioClipModels)
{
    /// <summary>How many may be heard at once; 0 for any number.</summary>
    public float MaxCountSameTime { get; init; }
}

/// <summary>Pieces of music that play one after the other, again and again.</summary>
public sealed record MusicPlaylist(string Id, params AudioClipModel[] AudioClipModels)
{
    public bool ShuffleClips { get; init; }

    /// <summary>A note of the playlist's makers; the player begins every playlist anew.</summary>
    public bool SavePositionBetweenReloads { get; init; }
}
