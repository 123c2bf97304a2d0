namespace Twinsight.Framework.Sound;

/// <summary>Pieces of music that play one after the other, again and again.</summary>
public sealed record MusicPlaylist(string Id, params AudioClipModel[] AudioClipModels)
{
    public bool ShuffleClips { get; init; }

    /// <summary>A note of the playlist's makers; the player begins every playlist anew.</summary>
    public bool SavePositionBetweenReloads { get; init; }
}
