namespace Twinsight.Framework.Sound;

/// <summary>Pieces of music that play one after the other, again and again.</summary>
public sealed record MusicPlaylist(string Id, params AudioClipModel[] AudioClipModels)
{
    public bool ShuffleClips { get; init; }
}
