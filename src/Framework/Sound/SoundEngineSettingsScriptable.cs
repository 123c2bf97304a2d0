/*
 * Carries sounds and playlists set at creation, both empty by default.
 */
namespace Twinsight.Framework.Sound;

/// <summary>The game's own sounds and music.</summary>
public sealed class SoundEngineSettingsScriptable : ISoundEngineSettings
{
    public SoundModel[] SoundsModels { get; init; } = [];

    public MusicPlaylist[] Playlists { get; init; } = [];

    /// <summary>
    /// For a shared id, settings with 128 to 255 outrank this default.
    /// </summary>
    public byte Priority { get; init; } = 127;
}
