namespace Twinsight.Framework.Sound;

/// <summary>A collection of sounds and playlists. If several contain the same id, the one with the highest priority is used.</summary>
public interface ISoundEngineSettings
{
    SoundModel[] SoundsModels { get; }

    MusicPlaylist[] Playlists { get; }

    byte Priority { get; }
}

/// <summary>Sounds and playlists that a feature adds while the program is running.</summary>
public sealed record SoundEngineSettingsDynamic(SoundModel[] SoundsModels, MusicPlaylist[] Playlists, byte Priority) : ISoundEngineSettings;

/// <summary>The game's own sounds and playlists.</summary>
public sealed class SoundEngineSettingsScriptable : ISoundEngineSettings
{
    public SoundModel[] SoundsModels { get; init; } = [];

    public MusicPlaylist[] Playlists { get; init; } = [];

    public byte Priority { get; init; } = 127;
}

/// <summary>The categories of sounds, which are muted separately.</summary>
public enum AudioCategory : byte { Sound, Music }

/// <summary>A variant of a sound effect, or a piece of a playlist.</summary>
public sealed class AudioClipModel
{
    /// <summary>The sound data; null while it is still being created.</summary>
    public Clip? AudioClip { get; set; }

    /// <summary>The lowest pitch. If it is below <see cref="MaxPitch"/>, each playback uses a random pitch between the two.</summary>
    public float MinPitch { get; init; } = 1;

    public float MaxPitch { get; init; } = 1;

    public float VolumeFactor { get; init; } = 1;
}

/// <summary>A sound effect with one or more variants.</summary>
public sealed record SoundModel(string Id, params AudioClipModel[] AudioClipModels)
{
    /// <summary>The maximum number of simultaneous playbacks; 0 for no limit.</summary>
    public float MaxCountSameTime { get; init; }
}

/// <summary>Pieces of music that are played in a loop.</summary>
public sealed record MusicPlaylist(string Id, params AudioClipModel[] AudioClipModels)
{
    public bool ShuffleClips { get; init; }

    /// <summary>Has no effect: playlists always start from the beginning.</summary>
    public bool SavePositionBetweenReloads { get; init; }
}
